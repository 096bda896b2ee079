import type { Editor } from './Editor.ts'
import type { Press } from './order.ts'

/** Tells the user what he must wait for. "Move On" ends the waiting, and sends nothing. */
export const showPendingEvent: (editor: Editor, event: Press['event']) => void = () => {
  throw new Error('showPendingEvent is not there yet')
}
