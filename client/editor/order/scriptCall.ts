/*
 * Gathers what an object's scripts are handed about one field into a single plain object. The id
 * is taken apart by readChange, and the editor supplies the form's name and its rows as XML. Row
 * details come along only while the list of that same form is on screen.
 */
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { openParent, parentForm } from '../rows/store/parentRow.ts'
import { readChange } from './changedCell.ts'
import type { ScriptCall } from './objectScript.ts'

/** What the scripts of an object are told of a field that has changed, or of a row that is chosen or given up. */
export function scriptCall(editor: Editor, id: FieldId, before = ''): ScriptCall {
  const { entry, details, layouts, model, place } = editor
  const { form: formNo, domID, field, value } = readChange(editor, id)
  const object = entry.object.name
  // A multiValue column in form 2 of an object "visit" gives the event "next_visit_2".
  const column = layouts?.columnsOf(formNo).find(({ name }) => name === field)
  return {
    formNo,
    field,
    domID,
    value,
    detail: model.getEditorXMLFromMap(object, formNo),
    formName: details.getFormDetails(formNo)?.formName ?? '',
    event: column?.multiValue && `next_${object}_${formNo}`,
    listed: place.kind === 'rows' && place.formNo === formNo ? listedRow(editor, { formNo, domID, field, before }) : undefined,
  }
}

/**
 * A form that is its own parent belongs to the first row of form 1, any other to the parent row
 * that is open. For "select" the row's present quantity replaces the "before" passed in.
 */
function listedRow(
  editor: Editor,
  { formNo, domID, field, before }: { formNo: number; domID: string; field: string; before: string },
): ScriptCall['listed'] {
  const { rows, model } = editor
  const { quantity = '', item_code: item = '' } = model.buildRowMap(formNo, domID)
  return {
    parentForm: parentForm(editor, formNo),
    parent: (parentForm(editor, formNo) === formNo ? rows.of(1)[0]?.domID : openParent(editor)) ?? '',
    before: field === 'select' ? quantity : before,
    item,
  }
}
