import { debug, errorText } from '../../../kit/log.ts'
import { DatabaseError } from '../../../kit/stores/database.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { tell } from '../../core/news.ts'
import { makeRoom } from '../../core/storage/makeRoom.ts'
import { pageUploadList } from '../files/pageUploadList.ts'
import { lookElsewhere } from '../opened/marks.ts'
import { onTheWay } from './onTheWay.ts'
import { otherPages } from './otherPages.ts'
import { type Queue, takeIn } from './queue.ts'
import { queueDatabase } from './queueDatabase.ts'
import { filesKey, listedKeys, rawLists } from './rawLists.ts'
import { readStored, type StoredTransaction } from './StoredTransaction.ts'

let queue: Queue = []
/** The stamp of the store in which the queue was found. A store that the browser has emptied gets another one. */
let stamp: string | undefined
let loading: Promise<boolean> | undefined

/** A transaction that has been sent, and the key of its record. */
type Booked = readonly [id: string, key: string]
/** How many booked transactions are remembered: no editor in another tab stands open for longer than it takes to send that many. */
const mostBooked = 200

/** Gives the queue as it is to be. `noted`: what is being sent straight from its editor. */
type Step = (queue: Queue, noted: Queue) => Queue

const isIn = (entries: Queue, id: string): boolean => entries.some((one) => one.id === id)

/** Reads the queue, applies a step and writes the difference, all in one: another page of the client can't come between. */
async function carryOut(step: Step, booked?: Booked): Promise<void> {
  let [after, found, mistake, isWritten]: [Queue, string | undefined, unknown, boolean] = [queue, stamp, undefined, false]
  const work = queueDatabase.run<object[]>('readwrite', (transactions, notes) => {
    const marked: IDBRequest<string> = notes.get('stamp')
    const sending = onTheWay.readAll(notes)
    if (booked) note(notes, booked)
    const reading: IDBRequest<object[]> = transactions.getAll()
    reading.onsuccess = () => {
      try {
        const stored = reading.result.map(readStored)
        found = marked.result
        // Under another stamp, transactions that are missing are not sent or deleted, but lost: the browser has emptied the store, and this
        // page or another one has made a new one.
        const lost = stamp === undefined || stamp === found ? [] : queue.filter(({ id }) => !isIn(stored, id))
        const noted = sending.result.map(readStored)
        after = step(
          [...stored, ...lost].sort((one, other) => one.place - other.place),
          noted,
        )
        const [added, gone] = [after.filter((one) => !stored.includes(one)), stored.filter(({ id }) => !isIn(after, id))]
        for (const one of added) transactions.put(one)
        for (const { id } of gone) transactions.delete(id)
        // What lies in the queue needs no note.
        for (const { id } of noted) if (isIn(after, id)) notes.delete([id])
        isWritten = added.length + gone.length > 0
      } catch (error) {
        mistake = error
        transactions.transaction.abort()
      }
    }
    return reading
  })
  await work.catch((error) => {
    throw mistake ?? error
  })
  const before = queue
  const isFirst = stamp === undefined
  queue = after
  stamp = found
  if (isWritten || isFirst) writeLists(before)
  if (isWritten) otherPages.tell()
  if (queue.length) keepLasting()
  tell('offline list changed', {})
}

function note(notes: IDBObjectStore, booked: Booked): void {
  const list: IDBRequest<Booked[] | undefined> = notes.get('booked')
  list.onsuccess = () => notes.put([...(list.result ?? []), booked].slice(-mostBooked), 'booked')
}

let isLasting = false
/** Browsers empty the stores of a site when the device is full, unless they have been asked not to. */
function keepLasting(): void {
  if (!isLasting) void navigator.storage?.persist?.().catch((error) => debug(errorText(error)))
  isLasting = true
}

/** Page scripts read copies of the queue. Where there is no room for them, the queue itself is safe all the same. */
function writeLists(before: Queue): void {
  const lists = rawLists(queue)
  for (const key of new Set([...rawLists(before).keys(), ...(before.length ? [] : listedKeys(keyValueStore))]))
    if (!lists.has(key)) keyValueStore.remove(key)
  // An older client has left the rows of its transactions under their ids.
  for (const { id } of before) if (!offlineStore.find(id)) keyValueStore.remove(id)
  for (const [key, value] of lists) if (keyValueStore.get(key) !== value) keyValueStore.set(key, value, (error) => debug(errorText(error)))
  pageUploadList.follow(before, queue)
}

/** The one place where stored transactions lie. What the page knows of them is read from the device after every change. */
export const offlineStore = {
  /**
   * Reads the queue, once in each page and before anything else is asked of it. False: the device doesn't answer; the next call tries
   * again.
   */
  load(): Promise<boolean> {
    loading ??= offlineStore.refresh().then(async (found) => {
      if (found) await offlineStore.takeForgotten()
      else loading = undefined
      return found
    })
    return loading
  },

  /** Reads the queue as other pages have left it. False: the device doesn't answer. */
  refresh: (): Promise<boolean> => offlineStore.change((found) => found),

  /** Puts into the queue what pages were sending when they ended. False: there was nothing. */
  async takeForgotten(): Promise<boolean> {
    const seen = await queueDatabase.run('readonly', (_, notes) => onTheWay.readAll(notes)).catch(() => [])
    if (!seen.length) return false
    await lookElsewhere()
    let forgotten: Queue = []
    const isKept = await offlineStore.change((found, noted) => {
      // What was noted since may have a mark that this page hasn't seen.
      forgotten = noted.filter(({ id }) => isIn(seen, id) && onTheWay.isForgotten(id))
      return forgotten.reduce(takeIn, found)
    })
    if (!isKept) return false
    for (const { id } of forgotten) keyValueStore.remove(filesKey(id))
    return forgotten.length > 0
  },

  get isLoaded(): boolean {
    return stamp !== undefined
  },
  /** The stored transactions as the device has them. */
  get queue(): Queue {
    return queue
  },
  find: (id: string): StoredTransaction | undefined => queue.find((one) => one.id === id),

  /** Under which key a transaction that has left the queue was booked. Nothing: it was deleted. */
  async keyOfBooked(id: string): Promise<string | undefined> {
    const list = await queueDatabase.run<Booked[] | undefined>('readonly', (_, notes) => notes.get('booked')).catch(() => undefined)
    return list?.findLast(([one]) => one === id)?.[1]
  },

  /**
   * Applies a step of `queue.ts`. `booked`: the transaction that the step takes off the queue because the server has it. False: the device
   * couldn't keep the change, and everything is as it was.
   */
  async change(step: Step, booked?: Booked): Promise<boolean> {
    const attempt = (): Promise<true> => carryOut(step, booked).then(() => true)
    try {
      return await attempt().catch(async (error) => {
        if (error instanceof DatabaseError && error.step === 'device' && (await makeRoom())) return attempt()
        throw error
      })
    } catch (error) {
      if (!(error instanceof DatabaseError)) throw error
      debug(`OfflineTransactions: ${errorText(error)}`)
      return false
    }
  },
}

otherPages.hear(() => {
  if (loading) void offlineStore.refresh()
})

/** The browser empties one store after another: a new one that comes too early goes with the others. */
const untilEmptied = 1000
async function restore(): Promise<void> {
  if (loading && !(await offlineStore.refresh())) restoreLater()
}
const restoreLater = (): void => void setTimeout(() => void restore(), untilEmptied)
queueDatabase.onLost = restoreLater
