import type { Editor } from './Editor.ts'

/** The titles of a form's rows; a tap opens one. */
export const drawRowList: (editor: Editor, formNo: number, until: AbortSignal) => HTMLElement = () => {
  throw new Error('drawRowList is not there yet')
}
