import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { text as frame } from '../../core/texts.ts'
import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { forgetChanges } from '../order/pendingEvents.ts'
import { checkForm } from '../place/checkForm.ts'
import { showForm, showFreeFormPage, showTableFormPage } from '../place/showForm.ts'
import { getNoEntriesWidget } from '../rows/getNoEntriesWidget.ts'
import { openParent } from '../rows/parentRow.ts'
import { hasOtherParts, restore } from '../rows/rowBefore.ts'
import { text } from '../texts.ts'
import { onAddClick } from './onAddClick.ts'
import { onNext } from './onNext.ts'

/** Shows another row or form of the record. */
export async function onOpen(editor: Editor, { form = editor.formNo, row }: Press): Promise<void> {
  if (row !== undefined) showFreeFormPage(editor, form, row)
  else if (editor.details.isSubForm(form)) await openSubForm(editor, form)
  else if (form < editor.formNo) showForm(editor, form)
  else await goOnTo(editor, form)
}

/** What belongs to the row on screen. */
async function openSubForm(editor: Editor, form: number): Promise<void> {
  const { details, subFormRows, rows, place } = editor
  if (!checkForm(editor)) return
  const parent = subFormRows.parentIn(form, place)
  const [row] = rows.of(form, parent)
  if (details.hasSeveralRows(form)) showTableFormPage(editor, form, parent)
  else if (row) showFreeFormPage(editor, form, row.domID)
  else if (editor.mode === 'V') await ZynAlert.showAlert(getNoEntriesWidget(editor, form).textContent!)
  else await onAddClick(editor, { form })
}

/** The server checks each form that the user leaves behind, and puts something into the next. */
async function goOnTo(editor: Editor, form: number): Promise<void> {
  while (editor.formNo < form) {
    const { formNo } = editor
    await onNext(editor)
    if (editor.formNo === formNo) return
  }
}

/** The row is as it should be: back to where it was opened from. */
export async function onDone(editor: Editor): Promise<void> {
  if (!checkForm(editor)) return
  const { place } = editor
  wayUp(editor)()
  if (place.kind === 'form' && place.before?.isNew) showLastRow(editor)
}

/** Where a new one stands. */
function showLastRow({ place }: Editor): void {
  if (place.kind === 'rows') place.element.querySelector('.list')?.lastElementChild?.scrollIntoView({ block: 'nearest' })
}

/** Back to where it was opened from, with the row and what belongs to it as they were before; a new one goes. */
export async function onCancel(editor: Editor): Promise<void> {
  const { place } = editor
  if (place.kind !== 'form' || !place.before) return editor.leave()
  const { formNo, domID, before } = place
  // He has finished these rows one by one, and sees none of them here.
  if (hasOtherParts(editor, formNo, before) && !(await ZynAlert.confirmLoss(text.dropParts, frame.dropChanges, frame.keepEditing))) return
  const up = wayUp(editor)
  restore(editor, formNo, before)
  if (before.isNew) editor.model.clear(formNo, domID)
  up()
}

/** Takes the row out of the record. */
export async function onDelete(editor: Editor): Promise<void> {
  const { place } = editor
  if (place.kind !== 'form') return
  const { formNo, domID } = place
  forgetChanges(editor, formNo, domID)
  const up = wayUp(editor)
  takeOut(editor, formNo, domID)
  up()
}

/** What belongs to a row goes with it, unless it belongs to another as well. */
function takeOut(editor: Editor, formNo: number, domID: string): void {
  const { subFormRows, rows } = editor
  const row = rows.get(formNo, domID)
  const parts = subFormRows.formsOf(formNo).filter(subFormRows.parentKeyCol)
  const keys = parts.map((form) => [form, subFormRows.parentOf(form, row)] as const)
  rows.remove(formNo, domID)
  for (const [form, key] of keys) {
    const isShared = rows.of(formNo).some((one) => subFormRows.parentOf(form, one) === key)
    if (!isShared) for (const part of rows.of(form, key)) rows.remove(form, part.domID)
  }
}

/** From a row to the rows of its form, from those of a sub-form to the row that they belong to: found while the row is still there. */
function wayUp(editor: Editor): () => void {
  const { place, details, subFormRows, formNo } = editor
  if (place.kind === 'form' && details.hasSeveralRows(formNo)) {
    const parent = subFormRows.parentIn(formNo, place)
    return () => showTableFormPage(editor, formNo, parent)
  }
  const form = details.getParentFormNo(formNo)
  const row = openParent(editor)
  return () => (row ? showFreeFormPage(editor, form, row) : showForm(editor, form))
}
