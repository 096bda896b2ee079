import type { Editor } from '../Editor.ts'
import { fieldChanged } from './fieldChanged.ts'

/** Fills in a field of the record's header as if the user had done it, whether it is on screen or not. */
export function setElemValue(editor: Editor, field: string, value: string): void {
  const { model } = editor
  const id = `Detail1.1.${field}` as const
  const before = model.get(id).value
  model.type(id, value)
  fieldChanged(editor, id, before)
}
