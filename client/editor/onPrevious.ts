import type { Editor } from './Editor.ts'
import type { Press } from './order.ts'

/** Back to the form before, without asking anybody. */
export const onPrevious: (editor: Editor, press: Press) => Promise<void> = () => {
  throw new Error('onPrevious is not there yet')
}
