import type { Editor } from './Editor.ts'

/** The fields of a row with their boxes, in an element that is drawn once. Throws when the layout has no field. */
export const drawFreeformPage: (editor: Editor, formNo: number, domID: string, until: AbortSignal) => HTMLElement = () => {
  throw new Error('drawFreeformPage is not there yet')
}
