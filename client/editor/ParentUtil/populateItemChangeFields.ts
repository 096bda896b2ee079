import type { Editor } from '../Editor.ts'

/** Learns which fields the server wants to hear of. False when the user knows why that failed. */
export const populateItemChangeFields: (editor: Editor) => Promise<boolean> = () => {
  throw new Error('populateItemChangeFields is not there yet')
}
