import { isOnline } from '../../../bridges/phone/network.ts'
import { nextForm } from '../../../wire/records/nextForm.ts'
import type { Editor } from '../Editor.ts'
import { checkForm } from '../place/checkForm.ts'
import { showForm } from '../place/showForm.ts'
import { needLayout } from '../requests/loadLayouts.ts'
import { settleAnswer } from '../requests/settleAnswer.ts'
import { validateParentForm } from '../requests/validateParentForm.ts'
import { offerRows } from '../rows/choice/offerRows.ts'
import { proposeRows } from '../rows/store/proposeRows.ts'

/** Has the server check the form, and shows the next one with what the reply puts into it. */
export async function onNext(editor: Editor): Promise<void> {
  const { details, formNo, left } = editor
  // Sub-forms are reached from the row that they belong to.
  const next = details.forms.map(({ no }) => Number(no)).find((form) => form > formNo && !details.isSubForm(form))
  if (!next || !checkForm(editor)) return
  // Soon after the opening it may still be on its way: the server checks the form meanwhile. Without a network the phone needs it to answer.
  const layout = needLayout(editor, next)
  if ((editor.isOffline || !isOnline()) && !(await layout)) return
  const rows = await settleAnswer(editor, nextForm, await validateParentForm(editor, next))
  if (!rows || !(await layout) || left.aborted) return
  if (rows.kind === 'rows') proposeRows(editor, next, rows.xml)
  await offerRows(editor, next)
  if (!left.aborted) showForm(editor, next)
}
