import { debug, errorText } from '../../../kit/log.ts'
import { Database, DatabaseError } from '../../../kit/stores/database.ts'
import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import { offerFileReader } from '../window.ts'
import { pageValues } from './pageValues.ts'
import { ownName } from './userServers.ts'

/** A cached file; its fields are the business of whoever keeps it. */
export type FileRecord = { local_id: string } & Record<string, unknown>

const values = 'ZYNSTORAGE'
const database = new Database('ZynStorageIDB', (made) => {
  made.createObjectStore(values, { keyPath: 'keyId' })
})

/**
 * The tables that exist, by the names that this page would give them: the server doesn't mind in which case a user types his name, and his
 * files must not lie apart for that.
 */
const tables = new Map<string, string>()
const fileTable = (user = ownName(String(pageValues.get('userName')))): string => tables.get(`Contents_${user}`) ?? `Contents_${user}`

type Request<T> = (store: IDBObjectStore) => IDBRequest<T>

/** One request. When it fails, the caller hears of it; the user too, unless it was only for want of room. */
async function run<T>(
  store: string,
  mode: IDBTransactionMode,
  mistake: string,
  request: Request<T>,
  durability?: IDBTransactionDurability,
): Promise<T> {
  try {
    return await database.run(store, mode, request, durability)
  } catch (error) {
    debug(`${mistake}${errorText(error)}`)
    if (!(error instanceof DatabaseError)) ZynAlert.showOnce(`${mistake}${errorText(error)}`)
    else if (error.step === 'open') ZynAlert.showOnce('Failed to open Database')
    throw mode === 'readonly' ? new Error('Unable to get data', { cause: error }) : error
  }
}
const read = <T>(store: string, mistake: string, request: Request<T>): Promise<T> => run(store, 'readonly', mistake, request)
const write = async <T>(store: string, mistake: string, request: Request<T>, durability?: IDBTransactionDurability): Promise<void> => {
  await run(store, 'readwrite', mistake, request, durability)
}

/** The web view's indexed store: values under their full keys, and a table of cached files for each user. */
export const ZynStorageIndexedDB = {
  setIndexedDBStoreItem: (keyId: string, keyValue: string): Promise<void> =>
    write(values, 'setIndexedDBStoreItem ', (store) => store.put({ keyId, keyValue })),
  /** Empty when there is none. */
  getIndexedDBStoreItem: async (key: string): Promise<string> =>
    (await read<{ keyValue: string } | undefined>(values, 'Error reading from IndexedDB', (store) => store.get(key)))?.keyValue ?? '',
  removeIndexedDbItem: (key: string): Promise<void> => write(values, 'removeIndexedDbItem ::  ', (store) => store.delete(key)),
  getIndexedDBStoreKeys: async (): Promise<string[]> =>
    (await read(values, 'Error reading keys from IndexedDB [ getIndexedDBStoreKeys() ]', (store) => store.getAllKeys())).map(String),

  /** Makes a user's table of files, unless he has one. `user` is his `ownName`; without it the present user is meant, here and below. */
  async createTable(user?: string): Promise<void> {
    const name = fileTable(user)
    await database.change(
      (made) => {
        const found = [...made.objectStoreNames].find((one) => one.toLowerCase() === name.toLowerCase())
        if (found) tables.set(name, found)
        return found !== undefined
      },
      (made) => {
        const table = made.createObjectStore(name, { keyPath: 'local_id' })
        table.createIndex('DOC_ID', 'doc_id')
        table.createIndex('OFFLINE_FILE_NAME', 'offline_file_name')
        debug(`Object store created111 : [${name}]`)
      },
    )
  },
  async deleteTable(user: string): Promise<void> {
    const name = fileTable(user)
    tables.clear()
    await database.change(
      (made) => !made.objectStoreNames.contains(name),
      (made) => {
        made.deleteObjectStore(name)
        debug(`After UserId :::: ${name}`)
      },
    )
  },
  /**
   * Fails when there is a record of that id already. The file is on the disk before it counts as kept: nobody can take the same picture
   * again.
   */
  insertData(record: FileRecord, user?: string): Promise<void> {
    offerFileReader()
    return write(fileTable(user), 'Exception insertData : ', (table) => table.add(record), 'strict')
  },
  updateData: (record: FileRecord, user?: string): Promise<void> =>
    write(fileTable(user), 'Exception updateData : ', (table) => table.put(record)),
  getData: (localId: string, user?: string): Promise<FileRecord | undefined> =>
    read(fileTable(user), 'Exception getData : ', (table) => table.get(localId)),
  getAllData: (user?: string): Promise<FileRecord[]> => read(fileTable(user), 'Exception getAllData : ', (table) => table.getAll()),
  deleteData: (localId: string, user?: string): Promise<void> =>
    write(fileTable(user), 'Exception in deleteData  ::  ', (table) => table.delete(localId)),
  /** The first record that has the value. */
  getFileFromIndex: (index: 'DOC_ID' | 'OFFLINE_FILE_NAME', value: string): Promise<FileRecord | undefined> =>
    read(fileTable(), 'Exception in getFileFromIndex() : ', (table) => table.index(index).get(value)),

  /** What the web view can do, as the text that `getPreference` reads; undefined when the indexed store doesn't answer. */
  async probe(): Promise<string | undefined> {
    if (!globalThis.indexedDB) return 'isIDBSupported=No&isTableCreated=No&isBlobSupported=No'
    const works = <T>(request: Request<T>): Promise<boolean> =>
      database.run(values, 'readwrite', request).then(
        () => true,
        () => false,
      )
    if (!(await works((store) => store.count()))) return undefined
    const keepsBlobs = await works((store) => {
      store.put({ keyId: 'probe', keyValue: new Blob(['.']) })
      return store.delete('probe')
    })
    return `isIDBSupported=Yes&isTableCreated=Yes&isBlobSupported=${keepsBlobs ? 'Yes' : 'No'}`
  },
}
