import { Database } from '../../kit/database.ts'
import { keyValueStore } from '../../kit/keyValueStore.ts'
import { readOlderLists } from './rawLists.ts'

const [transactions, notes] = ['transactions', 'notes']

/** Beside the queue lies what its pages must know of it: the stamp that tells a store from the one that takes its place. */
const addNotes = (made: IDBDatabase): void => void made.createObjectStore(notes).put(`${Date.now()} ${Math.random()}`, 'stamp')

/** Strict: what the user was told is on the disk, also when the phone goes off at that moment. */
const database = new Database(
  'OfflineTransactions',
  (made) => {
    const entries = made.createObjectStore(transactions, { keyPath: 'id' })
    for (const one of readOlderLists(keyValueStore)) entries.put(one)
    addNotes(made)
  },
  'strict',
)

export const queueDatabase = {
  /** One request, with the stored transactions and the notes beside them. */
  async run<T>(mode: IDBTransactionMode, request: (transactions: IDBObjectStore, notes: IDBObjectStore) => IDBRequest<T>): Promise<T> {
    // The first version of this database had none.
    await database.change((made) => made.objectStoreNames.contains(notes), addNotes)
    return database.run([transactions, notes], mode, (entries) => request(entries, entries.transaction.objectStore(notes)))
  },
  /** The browser has taken the database away, perhaps with all that was in it. */
  set onLost(run: () => void) {
    database.onLost = run
  },
}
