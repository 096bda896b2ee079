import { Database, DatabaseError } from '../../kit/database.ts'
import { keyValueStore } from '../../kit/keyValueStore.ts'
import { readList } from '../../kit/lists.ts'
import { debug, errorText } from '../../kit/log.ts'
import { tell } from '../core/news.ts'
import { makeRoom } from '../core/storage/makeRoom.ts'
import type { Queue } from './queue.ts'
import { listedKeys, rawLists, readOlderLists } from './rawLists.ts'
import { readStored, type StoredTransaction } from './StoredTransaction.ts'

const table = 'transactions'
/** Strict: what the user was told is on the disk, also when the phone goes off at that moment. */
const database = new Database(
  'OfflineTransactions',
  (made) => {
    const transactions = made.createObjectStore(table, { keyPath: 'id' })
    for (const one of readOlderLists(keyValueStore)) transactions.put(one)
  },
  'strict',
)

let queue: Queue = []
let loading: Promise<boolean> | undefined

/** Reads the queue, applies a step and writes the difference, all in one: another page of the client can't come between. */
async function carryOut(step: (queue: Queue) => Queue): Promise<void> {
  let [after, mistake]: [Queue, unknown] = [queue, undefined]
  const work = database.run<object[]>(table, 'readwrite', (transactions) => {
    const reading: IDBRequest<object[]> = transactions.getAll()
    reading.onsuccess = () => {
      try {
        const before: Queue = reading.result.map(readStored).sort((one, other) => one.place - other.place)
        after = step(before)
        for (const one of after) if (!before.includes(one)) transactions.put(one)
        for (const { id } of before) if (!after.some((one) => one.id === id)) transactions.delete(id)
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
  queue = after
  writeLists(before)
  tell('offline list changed', {})
}

const uploadList = 'ATTACH_CACHING_IDS'
const toUpload = (of: Queue): string[] => of.flatMap((one) => (one.state.kind === 'booked' ? one.attachments : []))

/** Copies for page scripts: when there is no room for them, what counts is safe all the same. */
function writeLists(before: Queue): void {
  const lists = rawLists(queue)
  for (const key of new Set([...rawLists(before).keys(), ...(before.length ? [] : listedKeys(keyValueStore))]))
    if (!lists.has(key)) keyValueStore.remove(key)
  // An older client has left the rows of its transactions there.
  for (const { id } of before) if (!offlineStore.find(id)) keyValueStore.remove(id)
  // Others put ids of their own into this one.
  const others = readList(keyValueStore.get(uploadList)).filter((id) => ![...toUpload(before), ...toUpload(queue)].includes(id))
  lists.set(uploadList, [...others, ...toUpload(queue)].join(','))
  for (const [key, value] of lists) if (keyValueStore.get(key) !== value) keyValueStore.set(key, value, (error) => debug(errorText(error)))
}

/** The one place where stored transactions lie. Memory follows the device. */
export const offlineStore = {
  /** Once a page, before anything is asked of it. False: the device doesn't answer; the next call tries again. */
  load(): Promise<boolean> {
    loading ??= offlineStore
      .change((found) => found)
      .then((found) => {
        if (!found) loading = undefined
        return found
      })
    return loading
  },

  /** As the device has it. */
  get queue(): Queue {
    return queue
  },
  find: (id: string): StoredTransaction | undefined => queue.find((one) => one.id === id),

  /** Applies a step of `queue.ts`. False: the device couldn't keep it, and everything is as it was. */
  async change(step: (queue: Queue) => Queue): Promise<boolean> {
    const attempt = (): Promise<true> => carryOut(step).then(() => true)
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
