import type { Booked } from '../../../../wire/records/finishTransaction.ts'
import type { Editor } from '../../Editor.ts'
import { text } from '../../texts.ts'

/** A finished transaction. */
export interface Finished {
  editor: Editor
  /** Nothing while the transaction waits on this phone. */
  booked?: Booked
  /** The id with which the transaction was sent: the editor has a new one since. */
  editorId: string
  /** The finished record as XML. */
  summary: string
}

export const summaryTitle = ({ booked }: Finished): string => (booked ? `${text.completed} ${booked.key}` : text.keptOnPhone)
