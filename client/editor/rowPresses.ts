import type { Editor } from './Editor.ts'
import type { Press } from './order.ts'

/** Shows another row or form of the record. */
export const onOpen: (editor: Editor, press: Press) => Promise<void> = () => {
  throw new Error('onOpen is not there yet')
}

/** The row is as it should be: back to the rows of its form. */
export const onDone: (editor: Editor, press: Press) => Promise<void> = () => {
  throw new Error('onDone is not there yet')
}

/** Back to the rows, with this one as it was before. */
export const onCancel: (editor: Editor, press: Press) => Promise<void> = () => {
  throw new Error('onCancel is not there yet')
}

/** Takes the row out of the record. */
export const onDelete: (editor: Editor, press: Press) => Promise<void> = () => {
  throw new Error('onDelete is not there yet')
}
