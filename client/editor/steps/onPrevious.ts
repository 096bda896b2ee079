import type { Editor } from '../Editor.ts'
import { showForm } from '../place/showForm.ts'
import { needLayout } from '../requests/loadLayouts.ts'

/** Back to the form before, without asking anybody; from a sub-form to the form that it belongs to. */
export async function onPrevious(editor: Editor): Promise<void> {
  const { details, formNo } = editor
  const previous = details.forms.map(({ no }) => Number(no)).findLast((form) => form < formNo && !details.isSubForm(form))
  if (previous && (await needLayout(editor, previous))) showForm(editor, previous)
}
