import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { readChange } from './changedCell.ts'
import type { ScriptCall } from './objectScript.ts'

/** What the scripts of an object are told of a field that has changed. */
export function scriptCall(editor: Editor, id: FieldId): ScriptCall {
  const { entry, details, layouts, model } = editor
  const { form: formNo, domID, field, value } = readChange(editor, id)
  const object = entry.object.name
  const column = layouts?.layouts.get(String(formNo))?.ColumnObject.find(({ name }) => name === field)
  return {
    ...{ formNo, field, domID, value, detail: model.getEditorXMLFromMap(object, formNo) },
    formName: details.getFormDetails(formNo)?.formName ?? '',
    event: column?.multiValue && `next_${object}_${formNo}`,
  }
}
