import type { Content } from '../core/WallToWallPanel.ts'
import type { Editor } from './Editor.ts'

/** What the form on screen offers: as the server lists it, fit for what the user may do. None while there is nothing on screen. */
export const drawButtons: (editor: Editor) => Content = () => {
  throw new Error('drawButtons is not there yet')
}
