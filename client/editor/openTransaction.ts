import type { Editor } from './Editor.ts'

/** From the description of the object to the first form. What can't be had is told, with another try. */
export const openTransaction: (editor: Editor) => Promise<void> = () => {
  throw new Error('openTransaction is not there yet')
}

/** The same editor with a new, empty record and an editor id of its own. */
export const startAnew: (editor: Editor) => Promise<void> = () => {
  throw new Error('startAnew is not there yet')
}
