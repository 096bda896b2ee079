import type { Editor } from '../Editor.ts'
import { enterValue } from './enterValue.ts'

/** Fills in a field of the record's header. */
export const setElemValue = (editor: Editor, field: string, value: string): void => enterValue(editor, `Detail1.1.${field}`, value)
