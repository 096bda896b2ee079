import { taxForm } from '../../../wire/records/taxes.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { text as frame } from '../../core/texts.ts'
import type { Editor, Place } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { forgetChanges } from '../order/pendingEvents.ts'
import { checkForm } from '../place/checkForm.ts'
import { showForm, showFreeFormPage, showRow, showTableFormPage } from '../place/showForm.ts'
import { needLayout } from '../requests/loadLayouts.ts'
import { chooseRow } from '../rows/choice/chooseRow.ts'
import { confirmAtOnce } from '../rows/choice/confirmAtOnce.ts'
import { confirmRows } from '../rows/choice/confirmRows.ts'
import { isChoice, offerRows } from '../rows/choice/offerRows.ts'
import { getNoEntriesWidget } from '../rows/getNoEntriesWidget.ts'
import { closeInPlace, openInList } from '../rows/inPlace.ts'
import { openParent, parentForm } from '../rows/store/parentRow.ts'
import { protect } from '../rows/store/protectSubForm.ts'
import { removeParts } from '../rows/store/removeParts.ts'
import { hasOtherParts, restore } from '../rows/store/rowBefore.ts'
import { findEmptyPage } from '../rows/subForms.ts'
import { openTaxes } from '../taxes/openTaxes.ts'
import { text } from '../texts.ts'
import { cancelInPlace, endInPlace } from './endInPlace.ts'
import { onAddClick } from './onAddClick.ts'
import { onNext } from './onNext.ts'

/** Shows another row or form of the record. */
export async function onOpen(editor: Editor, { form = editor.formNo, row }: Press): Promise<void> {
  if (!(await needLayout(editor, form))) return
  if (form === taxForm && !editor.taxed) return openTaxes(editor)
  if (row !== undefined) {
    const { place, formNo, left } = editor
    if (place.kind === 'rows' ? !endInPlace(editor) : !checkForm(editor)) return
    // From one row to the next its user is done with the first.
    const isNeighbour = place.kind === 'form' && form === formNo
    if (isNeighbour && !((await isMandatorySubFormChecked(editor)) && (await confirmRows(editor)))) return
    if (!left.aborted) showRow(editor, form, row)
  } else if (editor.place.kind === 'rows' && editor.place.formNo === form) await offerAgain(editor, editor.place)
  else if (editor.details.isSubForm(form)) await openSubForm(editor, form)
  else if (form < editor.formNo) showForm(editor, form)
  else await goOnTo(editor, form)
}

/** The rows of a list from which nobody could choose, because the server wasn't reached. */
async function offerAgain(editor: Editor, { formNo, parent, before }: Extract<Place, { kind: 'rows' }>): Promise<void> {
  const row = editor.details.isSubForm(formNo) ? editor.rows.get(parentForm(editor, formNo), openParent(editor) ?? '') : undefined
  await offerRows(editor, formNo, row)
  if (!editor.left.aborted) showTableFormPage(editor, formNo, parent, before)
}

/** Opens a sub-form with the rows that belong to the row on screen. */
async function openSubForm(editor: Editor, form: number): Promise<void> {
  const { details, subFormRows, rows, place, left } = editor
  if (!checkForm(editor)) return
  if (place.kind === 'form') await offerRows(editor, form, rows.get(place.formNo, place.domID))
  if (left.aborted) return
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

/** The user is done with a row: back to the place from which he opened it. A row that stands open in its list goes first. */
export async function onDone(editor: Editor, { row }: Partial<Press> = {}): Promise<void> {
  if (!endInPlace(editor, row !== undefined) || row !== undefined) return
  const { place } = editor
  // Who only wanted to look at a row that is offered goes back.
  if (place.kind === 'form' && isChoice(editor, place.formNo)) chooseRow(editor, place.formNo, place.domID, true)
  if (!checkForm(editor) || !(await isMandatorySubFormChecked(editor)) || !(await confirmRows(editor)) || editor.left.aborted) return
  wayUp(editor)()
  if (place.kind === 'form' && place.before?.isNew) showLastRow(editor)
}

/** The pages of a row that must not stay empty. False: one does, and the user knows which. */
async function isMandatorySubFormChecked(editor: Editor): Promise<boolean> {
  const { place, mode, details } = editor
  const empty = mode !== 'V' && place.kind === 'form' ? findEmptyPage(editor, place.formNo, place.domID) : undefined
  if (empty !== undefined) await ZynAlert.showAlert(text.isMandatory.replaceAll('{}', details.getFormDetails(empty)?.title ?? ''))
  return empty === undefined
}

/** The user gives up the row that is open: it stays among those that can be chosen. */
export async function onDeselect(editor: Editor): Promise<void> {
  const { place } = editor
  if (place.kind !== 'form') return
  const up = wayUp(editor)
  chooseRow(editor, place.formNo, place.domID, false)
  confirmAtOnce(editor, place.formNo, place.domID)
  up()
}

/** A new row stands at the end of its list. */
function showLastRow({ place }: Editor): void {
  if (place.kind === 'rows') place.element.querySelector('.list')?.lastElementChild?.scrollIntoView({ block: 'nearest' })
}

/** Back to the place from which the row was opened. The row and what belongs to it are as they were then; a new row goes. */
export async function onCancel(editor: Editor, { row }: Partial<Press> = {}): Promise<void> {
  const { place } = editor
  if (row !== undefined) return cancelInPlace(editor)
  if (!('before' in place) || !place.before) return editor.leave()
  const { formNo, before } = place
  if (hasOtherRows(editor) && !(await ZynAlert.confirmLoss(text.dropRows, frame.dropChanges, frame.keepEditing))) return
  // The user has finished the rows that belong to this one each by itself, and sees none of them here.
  if (hasOtherParts(editor, formNo, before) && !(await ZynAlert.confirmLoss(text.dropParts, frame.dropChanges, frame.keepEditing))) return
  const up = wayUp(editor)
  restore(editor, formNo, before)
  if (before.isNew && place.kind === 'form') editor.model.clear(formNo, place.domID)
  up()
}

/** Whether rows were finished in the list on screen, each by itself. What is merely ticked is ticked again in no time. */
function hasOtherRows(editor: Editor): boolean {
  const { place, rows } = editor
  if (place.kind !== 'rows' || !place.before || isChoice(editor, place.formNo)) return false
  const { formNo, parent, before } = place
  const open = openInList(place)?.domID
  return rows.choiceOf(formNo, parent).some(({ domID }) => domID !== open && !rows.isAsBefore(before.rows, formNo, domID))
}

/** Takes the row out of the record. */
export async function onDelete(editor: Editor, { row }: Partial<Press> = {}): Promise<void> {
  const { place } = editor
  const listed = row ?? openInList(place)?.domID
  if (listed !== undefined) {
    forgetChanges(editor, editor.formNo, listed)
    editor.rows.remove(editor.formNo, listed)
    closeInPlace(editor)
    return editor.redraw()
  }
  if (place.kind !== 'form') return
  const { formNo, domID } = place
  forgetChanges(editor, formNo, domID)
  const up = wayUp(editor)
  const known = editor.rows.get(formNo, domID)
  editor.rows.remove(formNo, domID)
  // The next new row may get the same key.
  for (const form of known ? removeParts(editor, known) : []) protect(editor, form, known, false)
  up()
}

/**
 * The way from a row to the list of its form, or from the list of a sub-form to the row that it belongs to: found while the row is
 * still there.
 */
function wayUp(editor: Editor): () => void {
  const { place, details, subFormRows, formNo } = editor
  if (place.kind === 'form' && details.hasSeveralRows(formNo)) {
    const parent = subFormRows.parentIn(formNo, place)
    return () => showTableFormPage(editor, formNo, parent, place.list)
  }
  const form = parentForm(editor, formNo)
  const row = openParent(editor)
  return () => (row ? showFreeFormPage(editor, form, row) : showForm(editor, form))
}
