import { Database } from '../../../kit/stores/database.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { readOlderLists } from './rawLists.ts'

const [transactions, notes] = ['transactions', 'notes']

const isWhole = ({ objectStoreNames }: IDBDatabase): boolean => [transactions, notes].every((name) => objectStoreNames.contains(name))

/**
 * Beside the queue lie notes for all pages, such as the stamp that tells this store from one that takes its place. The first version of
 * this database had no notes.
 */
function addStores(made: IDBDatabase): void {
  if (!made.objectStoreNames.contains(transactions)) {
    const entries = made.createObjectStore(transactions, { keyPath: 'id' })
    for (const one of readOlderLists(keyValueStore)) entries.put(one)
  }
  if (!made.objectStoreNames.contains(notes)) made.createObjectStore(notes).put(`${Date.now()} ${Math.random()}`, 'stamp')
}

/** Strict: what the user was told is on the disk, also when the phone goes off at that moment. */
const database = new Database('OfflineTransactions', addStores, 'strict')

export const queueDatabase = {
  /** One request, with the stored transactions and the notes beside them. */
  async run<T>(mode: IDBTransactionMode, request: (transactions: IDBObjectStore, notes: IDBObjectStore) => IDBRequest<T>): Promise<T> {
    await database.change(isWhole, addStores)
    return database.run([transactions, notes], mode, (entries) => request(entries, entries.transaction.objectStore(notes)))
  },
  /** The browser has taken the database away, perhaps with all that was in it. */
  set onLost(run: () => void) {
    database.onLost = run
  },
}
