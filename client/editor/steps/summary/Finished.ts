import type { Booked } from '../../../../wire/records/finishTransaction.ts'
import type { Editor } from '../../Editor.ts'
import { text } from '../../texts.ts'

/** A transaction that is through. */
export interface Finished {
  editor: Editor
  /** Not there yet: it waits on this phone. */
  booked?: Booked
  /** That of the transaction: its editor has got a new one since. */
  editorId: string
  /** The finished record as XML. */
  summary: string
}

export const summaryTitle = ({ booked }: Finished): string => (booked ? `${text.completed} ${booked.key}` : text.keptOnPhone)
