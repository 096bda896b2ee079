import { debug, errorText } from '../../../kit/log.ts'
import { longestWait } from '../../../kit/requests/transport.ts'
import { queueDatabase } from '../queue/queueDatabase.ts'

/** Which page sends, and until when its turn lasts if the page ends without a word. */
interface Turn {
  page: string
  until: number
}

const page = `${Date.now()}${Math.random()}`
/** The note is renewed no more often than this while a file moves, though the file tells so several times a second. */
const pause = 30_000
let renewed = 0

/** Does work that only one page of a device may do at a time: two would send every transaction twice. Nothing comes back where another page is sending. */
export async function takeTurn<T>(work: () => Promise<T>): Promise<T | undefined> {
  const { locks } = navigator as { locks?: LockManager } // only secure pages have them
  if (locks) return locks.request('ZynSync', { ifAvailable: true }, (lock) => (lock ? work() : undefined))
  if (!(await keepTurn())) return undefined
  const over = new AbortController()
  addEventListener('pagehide', () => void endTurn(), { signal: over.signal })
  try {
    return await work()
  } finally {
    over.abort()
    await endTurn()
  }
}

/**
 * Where there are no locks, a note beside the queue stands in for one. The note is renewed before each request, and while a file moves.
 * False: the phone was asleep, the note has run out, and another page has begun to send.
 */
export async function keepTurn(isMoving = false): Promise<boolean> {
  const now = Date.now()
  if (navigator.locks || (isMoving && now - renewed < pause)) return true
  let isOurs = true
  const renew = (notes: IDBObjectStore): IDBRequest => {
    const reading: IDBRequest<Turn | undefined> = notes.get('turn')
    reading.onsuccess = () => {
      const { page: holder = page, until = 0 } = reading.result ?? {}
      // A note that reaches further into the future comes from a clock that has been put back since.
      isOurs = holder === page || until <= now || until > now + longestWait
      if (isOurs) notes.put({ page, until: now + longestWait } satisfies Turn, 'turn')
    }
    return reading
  }
  await queueDatabase.run('readwrite', (_, notes) => renew(notes)).catch((error) => debug(errorText(error)))
  if (isOurs) renewed = now
  return isOurs
}

async function endTurn(): Promise<void> {
  const clear = (notes: IDBObjectStore): IDBRequest => {
    const reading: IDBRequest<Turn | undefined> = notes.get('turn')
    reading.onsuccess = () => {
      if (reading.result?.page === page) notes.delete('turn')
    }
    return reading
  }
  await queueDatabase.run('readwrite', (_, notes) => clear(notes)).catch((error) => debug(errorText(error)))
}
