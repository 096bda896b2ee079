import { readProtectedForms } from '../../../wire/details/objectScript.ts'
import type { Editor } from '../Editor.ts'
import { protectSubForm, unprotectSubForm } from '../rows/store/protectSubForm.ts'
import { takeRows } from '../rows/store/takeRows.ts'

/** Puts what a script has answered into the fields of a row. The further forms that it names are closed for the row, or else open again. */
export function applyScriptAnswer(editor: Editor, formNo: number, domID: string, answer: string): void {
  takeRows(editor, formNo, domID, answer)
  if (!editor.details.isSubForm(formNo + 1)) return
  const forms = readProtectedForms(answer)
  if (forms) protectSubForm(editor, editor.rows.get(formNo, domID), forms)
  else unprotectSubForm(editor, formNo, domID)
}
