import type { Exchange } from '../exchange.ts'
import { readMessages } from '../messages.ts'
import type { ServerError } from '../refusal.ts'
import { type FormRows, noting } from './formRows.ts'

interface ItemChange {
  object: string
  form: number
  editorId: string
  field: string
  /** The row that the field stands in, and the row as it is now. */
  domID: string
  detail: string
}

/** An empty answer says no here, like "false". */
const errors = (text: string): ServerError[] | undefined => (text.trim() ? readMessages(text) : [])

/** What follows from the new value of a field: values, and which fields are protected or seen. */
export const itemChange: Exchange<ItemChange, FormRows> = {
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'form',
  parameters: ({ object, form, editorId, field, domID, detail }) => ({
    OBJ_NAME: object,
    FORM_NO: String(form),
    ACTION: 'ITEM_CHANGE',
    FIELD_NAME: field,
    EDITOR_ID: editorId,
    dummyInt: String(Math.random()),
    DETAIL_XML: detail,
    DOM_ID: domID,
  }),
  ...noting,
  errors,
}

/** The same in a process; `header` names the field. */
export const processItemChange: Exchange<ItemChange & { header: string }, FormRows> = {
  method: 'POST',
  path: '/vetra/WebWXPProcessServlet',
  body: 'form',
  parameters: ({ object, form, editorId, detail, header }) => ({
    OBJ_NAME: object,
    FORM_NO: String(form),
    ACTION: 'post_item_change',
    DETAIL_DOM: detail,
    TRANS_DOM: header,
    isClientProcess: 'Y',
    EDITORID: editorId,
    dummyInt: String(Math.random()),
  }),
  ...noting,
  errors,
}
