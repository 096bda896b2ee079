import type { Editor } from './Editor.ts'
import { takeRows } from './takeRows.ts'

/** Puts what a script has answered into the fields of a row, and protects the further forms that it names. */
export function applyScriptAnswer(editor: Editor, formNo: number, domID: string, answer: string): void {
  takeRows(editor, formNo, domID, answer)
}
