import type { Exchange } from '../exchange.ts'
import { readTypedMessages } from '../messages.ts'
import type { ServerError } from '../refusal.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from './changeSet.ts'
import { type FormRows, noting } from './formRows.ts'
import type { EditedForm } from './recordData.ts'

interface ConfirmedRows {
  object: string
  form: number
  editorId: string
  /** "VALIDATE" those that are chosen, "DESELECT" those that are given up. */
  action: 'VALIDATE' | 'DESELECT'
  details: string
}

/** An empty answer says no here, like "false". */
const errors = (text: string): ServerError[] | undefined => (text.trim() ? readTypedMessages(text) : [])

/** The user is done with a list that he has filled in. Answered like the change of a field: with what follows, or with what is wrong. */
export const confirmRows: Exchange<ConfirmedRows, FormRows> = {
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'form',
  parameters: ({ object, form, editorId, action, details }) => ({
    OBJ_NAME: object,
    FORM_NO: String(form),
    ACTION: action,
    EDITOR_ID: editorId,
    EDITOR: 'MobWizard',
    DETAIL_XML: details,
    dummyInt: String(Math.random()),
  }),
  ...noting,
  errors,
}

interface ConfirmedRow extends EditedForm {
  domID: string
  /** The key by which others belong to the row. */
  key: string
  /** Its fields as parameters, and the row itself. */
  fields: string
  detail: string
}

/** The same for one row that was filled in by itself. */
export const confirmRow: Exchange<ConfirmedRow, FormRows> = {
  method: 'POST',
  path: '/vetra/ZynEditorHandlerServlet',
  body: 'form',
  parameters({ object, form, editorId, mode, domID, key, fields, detail }) {
    const header = {
      objName: object,
      pageContext: '2',
      objContext: String(form),
      elementName: 'false',
      keyValue: domID,
      taxKeyValue: domID,
    }
    return {
      ...Object.fromEntries(new URLSearchParams(fields)),
      OBJ_NAME: object,
      FORM_NO: String(form),
      OBJ_CTX: String(form),
      ACTION: 'ADD_DETAIL_DOM',
      EDITOR_ID: editorId,
      CHG_STR: ChangeSetEnvelope(writeChangeSetHeader(header), detail),
      PK_VALUES: key,
      EDIT_FLAG: mode,
      EDITOR: 'MobEditor',
      dummyInt: String(Math.random()),
    }
  },
  ...noting,
  errors,
}
