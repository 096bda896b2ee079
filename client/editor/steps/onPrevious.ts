import { isOnline } from '../../../bridges/phone/network.ts'
import type { Editor } from '../Editor.ts'
import { showForm } from '../place/showForm.ts'
import { hasLayout, needLayout } from '../requests/loadLayouts.ts'

/** Back to the form before, without asking anybody; from a sub-form to the form that it belongs to. */
export async function onPrevious(editor: Editor): Promise<void> {
  const { details, formNo } = editor
  const previous = details.forms.map(({ no }) => Number(no)).findLast((form) => form < formNo && !details.isSubForm(form))
  if (!previous) return
  // A record may begin at a later form. Where the one before isn't on the phone, only the way out is left without a network.
  if (!isOnline() && !(await hasLayout(editor, previous))) editor.leave()
  else if (await needLayout(editor, previous)) showForm(editor, previous)
}
