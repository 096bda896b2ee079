import { nextForm } from '../../../wire/records/nextForm.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import type { Editor } from '../Editor.ts'
import { checkForm } from '../place/checkForm.ts'
import { showForm } from '../place/showForm.ts'
import { needLayout } from '../requests/loadLayouts.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { validateParentForm } from '../requests/validateParentForm.ts'
import { offerRows } from '../rows/offerRows.ts'

/** Has the server check the form, and shows the next one with what the reply puts into it. */
export async function onNext(editor: Editor): Promise<void> {
  const { details, formNo, left } = editor
  // Sub-forms are reached from the row that they belong to.
  const next = details.forms.map(({ no }) => Number(no)).find((form) => form > formNo && !details.isSubForm(form))
  if (!next || !(await needLayout(editor, next)) || !checkForm(editor)) return
  const answer = await validateParentForm(editor, next)
  if (answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
  const passed = answer.kind === 'reply' || (answer.kind === 'refused' && (await settleRefusal(editor, answer)))
  if (!passed || left.aborted) return
  // A warning comes with the rows that apply once it is confirmed.
  const rows = answer.kind === 'reply' ? answer.reply : nextForm.read(answer.text)
  if (rows.kind === 'rows') editor.rows.takeDefaultRows(next, rows.xml)
  await offerRows(editor, next)
  if (!left.aborted) showForm(editor, next)
}
