import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { fieldChanged } from './fieldChanged.ts'

/** Fills in a field as if the user had done it, whether it is on screen or not. */
export function enterValue(editor: Editor, id: FieldId, value: string): void {
  const { model } = editor
  const before = model.get(id).value
  model.type(id, value)
  fieldChanged(editor, id, before)
}
