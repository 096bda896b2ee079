import { fillIn } from '../../../../kit/texts/fillIn.ts'
import type { Booked } from '../../../../wire/records/finishTransaction.ts'
import type { Editor } from '../../Editor.ts'
import { text } from '../../texts.ts'

/** A finished transaction. */
export interface Finished {
  editor: Editor
  /** Nothing while the transaction waits on this phone. */
  booked?: Booked
  /** Why the server didn't take what has waited here, in its words. */
  refused?: string
  /** The id with which the transaction was sent: the editor has a new one since. */
  editorId: string
  /** The finished record as XML. */
  summary: string
}

export function summaryTitle({ booked, refused }: Finished): string {
  if (booked) return `${text.completed} ${booked.key}`
  return refused ? fillIn(text.toCorrect, refused) : text.keptOnPhone
}
