import type { Editor } from '../Editor.ts'

/** The id for another row of a form: one more than the highest. */
export const getLastDomId: (editor: Editor, formNo: number) => string = () => {
  throw new Error('getLastDomId is not there yet')
}
