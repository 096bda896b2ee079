import type { Editor } from '../Editor.ts'
import { drawRowList } from '../rows/drawRowList.ts'
import { noteBefore } from '../rows/rowBefore.ts'
import { keepForm, loadForm, storedRows } from '../rows/storedForms.ts'
import { drawFreeformPage } from './drawFreeformPage.ts'
import { showPlace } from './showPlace.ts'

/** What was typed on the way here, while a reply was awaited, is stored first. */
function leaveFor(editor: Editor, formNo: number): void {
  const { place } = editor
  if ('formNo' in place) keepForm(editor, place.formNo)
  loadForm(editor, formNo)
}

/** Loads a row of a form from its stored XML and shows its fields. */
export function showFreeFormPage(editor: Editor, formNo: number, domID?: string, isNew = false): void {
  const { details, openRow } = editor
  leaveFor(editor, formNo)
  // Without a row the form is empty, and what is entered becomes the first.
  const row = domID ?? storedRows(editor, formNo)[0]?.domID ?? '1'
  const isPart = details.hasSeveralRows(formNo) || details.isSubForm(formNo)
  // Who comes back from one of its sub-forms has had it open all the time.
  const isOpen = openRow?.formNo === formNo && openRow.domID === row
  const before = isOpen ? openRow.before : isPart ? noteBefore(editor, formNo, row, isNew) : undefined
  showPlace(editor, { kind: 'form', formNo, domID: row, before }, (until) => drawFreeformPage(editor, formNo, row, until))
}

/** Shows the titles of a form's rows; of a sub-form, those that belong to a row. */
export function showTableFormPage(editor: Editor, formNo: number, parent?: string): void {
  leaveFor(editor, formNo)
  showPlace(editor, { kind: 'rows', formNo, parent }, (until) => drawRowList(editor, formNo, until, parent))
}

/** One or the other, as the form wants it. */
export function showForm(editor: Editor, formNo: number): void {
  if (editor.details.hasSeveralRows(formNo)) showTableFormPage(editor, formNo)
  else showFreeFormPage(editor, formNo)
}
