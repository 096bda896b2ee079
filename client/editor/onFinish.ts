import type { Editor } from './Editor.ts'
import type { Press } from './order.ts'

/** Sends the whole record. It is booked once, however often it has to be sent. */
export const onFinish: (editor: Editor, press: Press) => Promise<void> = () => {
  throw new Error('onFinish is not there yet')
}
