import type { Exchange } from '../exchange.ts'
import { readMessages } from '../messages.ts'
import type { ServerError } from '../refusal.ts'
import { detailParameters, readDetails } from './detailXml.ts'
import { type Finish, type FinishReply, finishTransaction } from './finishTransaction.ts'
import { type FormRows, readFormRows } from './formRows.ts'
import type { EditedForm } from './recordData.ts'

/** The page that is left, and its fields as parameters. The server keeps it under the editor id. */
export type LeftPage = Pick<EditedForm, 'object' | 'form' | 'formType' | 'editorId'> & { fields: string }

/** An empty answer says no here, like "false": a page without rows has a root. */
const errors = (text: string): ServerError[] | undefined => (text.trim() ? readMessages(text) : [])

const write = ({ object, form, formType, editorId, fields }: LeftPage, action: string): Record<string, string> => ({
  ...Object.fromEntries(new URLSearchParams(fields)),
  ...{ OBJ_NAME: object, FORM_NO: String(form), ACTION: action, FORM_TYPE: formType, EDITOR_ID: editorId },
})

const turnTo = (action: 'next' | 'previous'): Exchange<LeftPage, FormRows> => ({
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'form',
  parameters: (page) => write(page, action),
  read: readFormRows,
  errors,
})

/** Answered with the rows of the page to be shown. */
export const nextPage = turnTo('next')
export const previousPage = turnTo('previous')

/** The end of a wizard whose pages lie on the server: only the last one goes with it. */
export const finishPages: Exchange<Finish, FinishReply> = {
  ...finishTransaction,
  parameters: ({ details, forced, ...page }) => ({
    ...write({ ...page, fields: detailParameters(readDetails(details, page.form)) }, 'finish'),
    isAttachMandatory: 'false',
    // As the header of a transaction says it.
    forcedSave: forced ? 'true' : undefined,
  }),
}
