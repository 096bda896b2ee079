import { byName } from '../../kit/texts/byName.ts'
import { elementsOf, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, readReplyXml, writeListXml } from '../xmlReply.ts'
import { type DataModel, readDataModel } from './readDataModel.ts'

/** A value that a field may take, with what else its list says of it: column -> text. */
export type LookupRow = Readonly<Record<string, string>>

/** Which values a field may take. Nothing of it depends on what the user types there. */
export interface LookupRequest {
  object: string
  form: number
  /** As the lookup calls it. */
  field: string
  /** The names of the values on which the list depends (SQL_INPUT). */
  input: string
  /** The entry so far, as XML: the server finds those values in it. */
  entry: string
  editorId: string
  /** The record that is open. */
  record?: { keys: string; mode: 'A' | 'E' | 'V' }
  hosted: boolean
}

/** A "row" for each value, an attribute a column, or a "DETAIL", an element a column. "METADATA" tells of the lookup, also where it has no rows. */
function readLookup(text: string): LookupRow[] {
  const root = readReplyXml(text, 'row', 'DETAIL', 'METADATA')
  const rows = elementsOf(root, 'row').map(({ attributes }) => readRow(attributes))
  return withAllColumns(rows.length ? rows : elementsOf(root, 'DETAIL').map(({ children }) => readRow(children)))
}

/**
 * The same rows, each with the columns of all, in the order of the fullest one. Servers leave out what a row doesn't have, and a choice would
 * then leave in the form what belongs to the value before.
 */
export function withAllColumns(rows: readonly LookupRow[]): LookupRow[] {
  const countOf = (row: LookupRow): number => Object.keys(row).length
  const fullest = rows.reduce((most, row) => (countOf(row) > countOf(most) ? row : most), byName<string>())
  const columns = new Set([fullest, ...rows].flatMap(Object.keys))
  const blank = Object.fromEntries([...columns].map((column) => [column, '']))
  return rows.map((row) => (countOf(row) < columns.size ? byName(blank, row) : row))
}

function readRow(columns: Iterable<Attr | Element>): LookupRow {
  const row = byName<string>()
  for (const { nodeName, textContent } of columns) row[nodeName] = textContent ?? ''
  return row
}

export const writeLookup = (rows: readonly LookupRow[]): string => writeListXml(rows.map((row) => writeXml('row', '', row)))

const record = ({ editorId, record }: LookupRequest): Record<string, string | undefined> => ({
  EDITOR_ID: editorId,
  PKVLAUE: record?.keys,
  EDIT_FLAG: record?.mode,
})

/** For a list that the user opens. */
export const lookupList: Exchange<LookupRequest, LookupRow[]> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'form',
  parameters: (request) => ({
    OBJ_NAME: request.object,
    ACTION: 'OBJ_POPHELP',
    FORM_NO: String(request.form),
    FIELD_NAME: request.field,
    PARAMXML: request.entry,
    dummyInt: String(Math.random()),
    CALL_FROM: request.hosted ? undefined : 'CLIENT_WIZARD_EDITOR',
    SQL_INPUT: request.input,
    ...record(request),
  }),
  nothing: emptyList,
  read: readLookup,
}

/** The same rows, for suggestions while the user types. */
export const lookupSuggestions: Exchange<LookupRequest, LookupRow[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'where long',
  parameters: (request) => ({
    OBJ_NAME: request.object,
    ACTION: 'AUTO_SEARCH_POPHELP',
    FIELD_NAME: request.field,
    SQL_INPUT: request.input,
    FORM_NO: String(request.form),
    PARAMXML: request.entry,
    ...record(request),
  }),
  nothing: emptyList,
  read: readLookup,
}

/**
 * The rows that components ask for by an address of their own: a path with its query, always below the server. It may have them as a lookup or as
 * a data model.
 */
export const lookupAt: Exchange<{ path: string }, Pick<DataModel, 'rows' | 'filter'>> = {
  needs: 'proof',
  method: 'GET',
  path: ({ path }) => path.replace(/^[\s/\\]*/, '/'),
  parameters: () => ({}),
  read: (text) => (/^\s*[[{]/.test(text) ? readDataModel(text) : { rows: readLookup(text), filter: '' }),
}
