import type { Editor } from './Editor.ts'

/** Puts what a script has answered into the fields of a row, and protects the further forms that it names. */
export const applyScriptAnswer: (editor: Editor, formNo: number, domID: string, answer: string) => void = () => {
  throw new Error('applyScriptAnswer is not there yet')
}
