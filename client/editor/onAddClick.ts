import type { Editor } from './Editor.ts'
import type { Press } from './order.ts'

/** Asks the server for another row of the form, and opens it. */
export const onAddClick: (editor: Editor, press: Press) => Promise<void> = () => {
  throw new Error('onAddClick is not there yet')
}
