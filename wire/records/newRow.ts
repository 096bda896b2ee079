import type { Exchange } from '../exchange.ts'
import { readMessages } from '../messages.ts'
import { type FormRows, noting } from './formRows.ts'
import type { EditedForm } from './recordData.ts'

/** Another row for the page of a wizard, with what the server puts into it. */
export const newRow: Exchange<EditedForm & { domID: string }, FormRows> = {
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'form',
  parameters: ({ object, form, formType, editorId, domID }) => ({
    OBJ_NAME: object,
    FORM_NO: String(form),
    ACTION: 'BLANK_DOM_FOR_ADD',
    FORM_TYPE: formType,
    LAST_DOM_ID: domID,
    EDITOR_ID: editorId,
  }),
  ...noting,
  errors: readMessages,
}
