import type { Editor } from './Editor.ts'
import type { Press } from './order.ts'

/** Has the server check the form, and shows the next one with what the reply puts into it. */
export const onNext: (editor: Editor, press: Press) => Promise<void> = () => {
  throw new Error('onNext is not there yet')
}
