import type { Booked } from '../../../wire/finishTransaction.ts'
import type { Editor } from '../Editor.ts'

/** A transaction that is through. */
export interface Finished {
  editor: Editor
  booked: Booked
  /** That of the transaction: its editor has got a new one since. */
  editorId: string
}
