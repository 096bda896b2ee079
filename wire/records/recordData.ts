import type { Exchange } from '../exchange.ts'
import { readMessages } from '../messages.ts'
import { type FormRows, hasRows, readFormRows, readRowsOnly } from './formRows.ts'

/** An open editor and the form that a request is about. */
export interface EditedForm {
  object: string
  form: number
  formType: string
  /** One transaction, one id: by it the server knows a transaction that it has booked already. */
  editorId: string
  mode: 'A' | 'E' | 'V'
  /** The values of the record's key fields, each followed by ":"; empty for a new one. */
  keys: string
}

/** To edit or view: all rows of all forms of the record. */
export const recordData: Exchange<EditedForm & { domID: string }, FormRows> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/ZynEditorHandlerServlet',
  body: 'form',
  parameters: ({ object, form, formType, editorId, mode, keys, domID }) => ({
    OBJ_NAME: object,
    OBJ_CTX: String(form),
    EDIT_FLAG: mode,
    EDITOR_ID: editorId,
    ACTION: 'XML_DATA_DETAIL',
    FORM_NO: String(form),
    PK_VALUES: keys,
    FORM_TYPE: formType,
    LAST_DOM_ID: domID,
    pageContext: '1',
    PG_CTX: '1',
  }),
  read: readRowsOnly,
  keeps: hasRows,
  errors: readMessages,
}

/** To add: one new row of the form, with what the server puts into it. A new record begins after any answer. */
export const newRecordData: typeof recordData = { ...recordData, needs: 'answer', read: readFormRows }
