import type { Exchange } from '../exchange.ts'
import { saysSomething } from '../xmlReply.ts'
import { detailParameters, readDetails } from './detailXml.ts'
import { type Finish, type FinishReply, finishTransaction } from './finishTransaction.ts'
import { type FormRows, noting, readFormRows, readStep } from './formRows.ts'
import { itemChange } from './itemChange.ts'
import type { EditedForm } from './recordData.ts'
import { readRecordRows } from './recordRows.ts'

/** The page that is left, with its rows and those of its sub-forms. The server keeps them under the editor id, and knows no others. */
type LeftPage = Pick<EditedForm, 'object' | 'form' | 'formType' | 'editorId'> & { details: string }

/** What lies before the page is on the server already. */
function write({ object, form, formType, editorId, details }: LeftPage, action: string): Record<string, string> {
  const forms = [...new Set(readRecordRows(details).map((row) => row.form))].filter((one) => one >= form)
  return {
    ...Object.fromEntries(new URLSearchParams(detailParameters(forms.flatMap((one) => readDetails(details, one))))),
    OBJ_NAME: object,
    FORM_NO: String(form),
    ACTION: action,
    FORM_TYPE: formType,
    EDITOR_ID: editorId,
  }
}

/** A page without rows has a root. Other answers say nothing of what is in it. */
function readPage(text: string): FormRows {
  const root = readStep(text)
  return root && !saysSomething(root) ? { kind: 'rows', xml: text } : readFormRows(text)
}

const turnTo = (action: 'next' | 'previous'): Exchange<LeftPage, FormRows> => ({
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'form',
  parameters: (page) => write(page, action),
  ...noting,
  read: readPage,
  // An empty answer says no, like "false".
  errors: itemChange.errors,
})

/** Answered with the rows of the page to be shown. */
export const nextPage = turnTo('next')
export const previousPage = turnTo('previous')

/** The end of a wizard whose pages lie on the server: only the page that is left goes with it. */
export const finishPages: Exchange<Finish, FinishReply> = {
  ...finishTransaction,
  parameters: ({ forced, ...page }) => ({
    ...write(page, 'finish'),
    isAttachMandatory: 'false',
    // As the header of a transaction says it.
    forcedSave: forced ? 'true' : undefined,
  }),
}
