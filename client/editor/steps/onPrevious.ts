import type { Editor } from '../Editor.ts'
import { showForm } from '../place/showForm.ts'

/** Back to the form before, without asking anybody; from a sub-form to the form that it belongs to. */
export async function onPrevious(editor: Editor): Promise<void> {
  const { details, formNo } = editor
  const previous = details.forms.map(({ no }) => Number(no)).findLast((form) => form < formNo && !details.isSubForm(form))
  if (previous) showForm(editor, previous)
}
