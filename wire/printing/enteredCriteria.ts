import { writeData, writeXml } from '../../kit/texts/xml.ts'
import { type ItemChangeFields, itemChangeFields } from '../details/itemChangeFields.ts'
import type { Exchange } from '../exchange.ts'
import { type LookupRequest, type LookupRow, lookupList } from '../lookups/lookup.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from '../records/changeSet.ts'
import type { FormRows } from '../records/formRows.ts'
import { itemChange } from '../records/itemChange.ts'
import { writeRecordDocument } from '../records/recordDocument.ts'

/** What was entered, by the names of the arguments. */
export type Criteria = Readonly<Record<string, string>>

/** What was entered, as every request that depends on it gets it. */
export function buildRequestParamOfPophelp(object: string, criteria: Criteria): string {
  const fields = Object.entries(criteria).map(([name, value]) => (name ? writeXml(name, writeData(value)) : ''))
  const detail = writeXml('Detail1', fields.join(''), { id: '1 ', domID: '1', objName: object })
  // Servers search the text itself for it.
  return writeRecordDocument(detail.replace(' objName="', ' objName = "'))
}

interface Entered {
  object: string
  editorId: string
  criteria: Criteria
  /** The argument that has changed; without one the server is asked for what the criteria are at first. */
  field?: string
}

/** Names the field that the server is to look at. */
const writeHeader = (objName: string, focusedColumn = 'wxp_default', elementName = ''): string =>
  ChangeSetEnvelope(writeChangeSetHeader({ objName, editFlag: 'E', focusedColumn, elementName, keyValue: '1', taxKeyValue: '1' }))

const parametersOf = ({ object, editorId, criteria, field }: Entered): Record<string, string | undefined> => ({
  OBJ_NAME: object,
  FORM_NO: '1',
  FIELD_NAME: field,
  EDITOR_ID: editorId,
  dummyInt: String(Math.random()),
  DOM_ID: '1',
  DETAIL_DOM: buildRequestParamOfPophelp(object, criteria),
  TRANS_DOM: writeHeader(object, field, field),
})

export const reportChangeFields: Exchange<Entered, ItemChangeFields> = {
  ...itemChangeFields,
  body: 'where long',
  parameters: (entered) => ({ ...parametersOf(entered), ACTION: 'OBJ_ITEMCHANGE_DET' }),
}

/** What follows from what was entered: values of other arguments. */
export const reportItemChange: Exchange<Entered, FormRows> = {
  needs: 'answer',
  method: 'POST',
  path: '/vetra/WebWXPStatelessItemChangeServlet',
  body: 'form',
  parameters: (entered) => ({ ...parametersOf(entered), ACTION: 'post_item_change' }),
  read: itemChange.read,
  errors: itemChange.errors,
}

/** The values that an argument may take. */
export const reportLookup: Exchange<LookupRequest, LookupRow[]> = {
  ...lookupList,
  path: '/vetra/WebWXPRequestHandlerServlet',
  parameters: ({ object, field, entry, record }) => ({
    OBJ_NAME: object,
    ACTION: 'OBJ_POPHELP',
    FORM_NO: '1',
    FIELD_NAME: field,
    PARAMXML: entry,
    dummyInt: String(Math.random()),
    PKVLAUE: record?.keys ?? '',
    EDIT_FLAG: record?.mode ?? 'A',
  }),
}
