import { checkForm } from './checkForm.ts'
import type { Editor } from './Editor.ts'
import type { Press } from './order.ts'
import { showForm, showFreeFormPage, showTableFormPage } from './showForm.ts'
import { deleteRow, keepForm } from './storedForms.ts'

/** Shows another row or form of the record. */
export async function onOpen(editor: Editor, { form = editor.formNo, row }: Press): Promise<void> {
  if (row === undefined) showForm(editor, form)
  else showFreeFormPage(editor, form, row)
}

/** The row is as it should be: back to the rows of its form. */
export async function onDone(editor: Editor): Promise<void> {
  if (!checkForm(editor)) return
  keepForm(editor)
  showTableFormPage(editor, editor.formNo)
}

/** Back to the rows, with this one as it was before. */
export async function onCancel(editor: Editor): Promise<void> {
  const { place, details, model } = editor
  if (place.kind !== 'form' || !details.hasSeveralRows(place.formNo)) return editor.leave()
  model.clear(place.formNo, place.domID)
  showTableFormPage(editor, place.formNo)
}

/** Takes the row out of the record. */
export async function onDelete(editor: Editor): Promise<void> {
  const { place } = editor
  if (place.kind !== 'form') return
  deleteRow(editor, place.formNo, place.domID)
  showTableFormPage(editor, place.formNo)
}
