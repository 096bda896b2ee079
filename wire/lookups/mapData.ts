import { queryText } from '../../kit/requests/queryText.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import type { Exchange } from '../exchange.ts'
import { attributeNode, readDetails } from '../records/detailXml.ts'
import { isNothing } from '../xmlReply.ts'
import { type LookupRequest, type LookupRow, lookupList } from './lookup.ts'

interface MapRequest {
  object: string
  /** The values of a form by their keys ("Detail1.1.sales_pers"). */
  values: Readonly<Record<string, string>>
}

const path = '/vetra/RIAWizardHandlerServlet'

/** What a map shows for a form, as the page's map reads it. Where there is nothing to show, the server answers "false". */
export const mapData: Exchange<MapRequest, string> = {
  needs: 'proof',
  method: 'GET',
  path,
  // A field may be called like one of the request's own parameters.
  parameters: ({ object, values }) => ({ ...values, action: 'GET_DATA', obj_name: object, provider_type: 'MAP' }),
  read(text) {
    const data = isNothing(text) ? '' : text.trim()
    if (data && !readObject(data)) throw new Error('No data of a map.')
    return data
  },
}

/** The style sheet that draws what a tapped mark of that map tells. The map comes without it, too. */
export const mapSheet: Exchange<{ object: string }, string> = {
  needs: 'answer',
  method: 'GET',
  path: ({ object }) => `/vetra/webwxp/xsl/${encodeURIComponent(object)}_map.xsl`,
  parameters: () => ({}),
  read: (text) => text,
}

/** Suggestions for a field depend on the other values of its form. */
function suggestionParameters({ object, values, field }: MapRequest & { field: string }): Record<string, string> {
  const others = Object.entries(values)
    .map(([key, value]) => [key.replace('Detail1.1.', '').toUpperCase(), value] as const)
    .filter(([name]) => name !== field.toUpperCase())
  return { ...Object.fromEntries(others), OBJ_NAME: object, ACTION: 'AUTO_SEARCH_POPHELP', FIELD_NAME: field }
}

/** Where they lie, below the server. */
export const suggestionPath = (request: MapRequest & { field: string }): string => `${path}?${queryText(suggestionParameters(request))}`

/** The same for the fields of a form that the client draws. */
export const mapLookup: Exchange<LookupRequest, LookupRow[]> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters({ object, field, entry }) {
    const [row] = readDetails(entry, 1)
    const fields = [...(row?.fields ?? [])].filter(([name]) => name !== attributeNode)
    return suggestionParameters({ object, field, values: Object.fromEntries(fields.map(([name, { value }]) => [name, value])) })
  },
  read: lookupList.read,
}
