import type { Exchange } from '../exchange.ts'
import { readMessages } from '../messages.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from './changeSet.ts'
import { type FormRows, noting } from './formRows.ts'
import type { EditedForm } from './recordData.ts'

interface LeftForm extends EditedForm {
  /** Its fields as parameters, and its rows. */
  fields: string
  detail: string
}

/** Checks a form before the next one opens. When it passes, the reply holds what the server puts into that next one. */
export const nextForm: Exchange<LeftForm, FormRows> = {
  method: 'POST',
  path: '/vetra/ZynEditorHandlerServlet',
  body: 'form',
  parameters: ({ object, form, editorId, mode, fields, detail }, { interface: callerInterface }) => {
    const header = { objName: object, objContext: String(form), editFlag: mode, keyValue: '1', forcedconfirm: 'false' }
    return {
      ...Object.fromEntries(new URLSearchParams(fields)),
      OBJ_NAME: object,
      CHG_STR: ChangeSetEnvelope(writeChangeSetHeader({ ...header, isSaveNConitinue: 'false' }), detail),
      OBJ_CTX: String(form),
      EDIT_FLAG: mode,
      PK_VALUES: '',
      EDITOR_ID: editorId,
      ACTION: 'NEXT',
      ISVALIDATEPARENT: 'Yes',
      FORM_NO: String(form),
      EDITOR: 'MobEditor',
      dummyInt: String(Math.random()),
      Caller: callerInterface,
      DOM_ID: '1',
    }
  },
  ...noting,
  errors: readMessages,
}
