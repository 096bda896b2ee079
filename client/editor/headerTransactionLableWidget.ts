import type { Content } from '../core/WallToWallPanel.ts'
import type { Editor } from './Editor.ts'

/** "Adding", "Editing" or "View", and what the form's key info tells of the record. */
export const headerTransactionLableWidget: (editor: Editor) => Content = () => {
  throw new Error('headerTransactionLableWidget is not there yet')
}
