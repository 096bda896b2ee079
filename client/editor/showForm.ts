import { drawFreeformPage } from './drawFreeformPage.ts'
import { drawRowList } from './drawRowList.ts'
import type { Editor } from './Editor.ts'
import { showPlace } from './showPlace.ts'
import { keepForm, storedRows } from './storedForms.ts'

/** The model gets the rows of a form as they are stored. What was typed on the way here, while a reply was awaited, is stored first. */
function loadForm(editor: Editor, formNo: number): void {
  const { model, place } = editor
  if ('formNo' in place) keepForm(editor, place.formNo)
  const xml = model.formXml[formNo]
  if (xml) model.loadDetailXml(formNo, xml)
}

/** Loads a row of a form from its stored XML and shows its fields. */
export function showFreeFormPage(editor: Editor, formNo: number, domID?: string, isNew = false): void {
  const { model, entry, details, isChanged } = editor
  loadForm(editor, formNo)
  // Without a row the form is empty, and what is entered becomes the first.
  const row = domID ?? storedRows(editor, formNo)[0]?.domID ?? '1'
  const isPart = details.hasSeveralRows(formNo) || details.isSubForm(formNo)
  const before = isPart ? { isNew, isChanged, xml: model.getWizardDetailXml(entry.object.name, formNo, row) } : undefined
  showPlace(editor, { kind: 'form', formNo, domID: row, before }, (until) => drawFreeformPage(editor, formNo, row, until))
}

/** Shows the titles of a form's rows; of a sub-form, those that belong to a row. */
export function showTableFormPage(editor: Editor, formNo: number, parent?: string): void {
  loadForm(editor, formNo)
  showPlace(editor, { kind: 'rows', formNo, parent }, (until) => drawRowList(editor, formNo, until, parent))
}

/** One or the other, as the form wants it. */
export function showForm(editor: Editor, formNo: number): void {
  if (editor.details.hasSeveralRows(formNo)) showTableFormPage(editor, formNo)
  else showFreeFormPage(editor, formNo)
}
