import { debug, errorText } from '../../../kit/log.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { isOpenElsewhere, marks } from '../opened/marks.ts'
import { queueDatabase } from './queueDatabase.ts'
import type { StoredTransaction } from './StoredTransaction.ts'

/** What this page is sending. */
const own = new Set<string>()
const inTurn = oneByOne()
const markOf = (id: string): string => `on its way ${id}`

function letGo(id: string): void {
  own.delete(id)
  marks.remove(markOf(id))
}

/**
 * A transaction that goes to the server straight from its editor is noted beside the queue until it is answered: whoever closes a client
 * that seems to hang would lose it. No list, counter or run knows of it, as long as its page lives.
 */
export const onTheWay = {
  /** Whether this page has noted it, and waits for the answer. */
  has: (id: string): boolean => own.has(id),
  /** Whether no page waits for the answer any more, as far as this one saw when it last looked. */
  isForgotten: (id: string): boolean => !own.has(id) && !isOpenElsewhere(markOf(id)),

  /** The mark comes first: what other pages find without one is theirs to send. */
  note(entry: StoredTransaction): Promise<unknown> {
    // At once: on a slow phone the answer may be there before the note, which would stay for good.
    own.add(entry.id)
    return inTurn(async () => {
      own.add(entry.id) // an earlier note of it may have been forgotten just now
      await marks.set(markOf(entry.id))
      await queueDatabase.run('readwrite', (_, notes) => notes.put(entry, [entry.id]))
    })
  },

  /** The server has answered, and its user knows what. */
  forget: (id: string): Promise<void> =>
    inTurn(async () => {
      await queueDatabase.run('readwrite', (_, notes) => notes.delete([id])).catch((error) => debug(errorText(error)))
      letGo(id)
    }),

  /** Its page was left: nobody waits for the answer there. */
  leave: (id: string): Promise<void> => inTurn(async () => letGo(id)),

  /** The other notes have names as their keys, which come before all lists. */
  readAll: (notes: IDBObjectStore): IDBRequest<StoredTransaction[]> => notes.getAll(IDBKeyRange.lowerBound([])),
}
