import { writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readMessages } from '../messages.ts'
import { type FormRows, readFormRows } from './formRows.ts'

export interface WizardBean {
  object: string
  editorId: string
  /** The rows that the wizard begins with, of all forms; a new record has none. */
  details: string
  formCount: number
}

/**
 * The server begins a wizard, which it knows by its editor id from then on. The reply has the rows of the forms into which the server puts
 * something.
 */
export const createWizardBean: Exchange<WizardBean, FormRows> = {
  needs: 'answer',
  method: 'GET',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'where long',
  parameters: ({ object, editorId, details, formCount }) => ({
    OBJ_NAME: object,
    FORM_NO: '1',
    EDITOR_ID: editorId,
    ACTION: 'CREATE_WIZARD_BEAN',
    ALL_FORM_XML: writeXml('DocumentRoot', details),
    NO_OF_FORMS: String(formCount),
    dummyInt: String(Math.random()),
  }),
  read: readFormRows,
  errors: readMessages,
}
