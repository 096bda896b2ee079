import { getPreference } from '../../core/storage/preference.ts'
import { ZynStorageIndexedDB as indexedStore } from '../../core/storage/ZynStorageIndexedDB.ts'
import type { FileCache, OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'

/** The table is made with a stored connection; not everybody who works here has one. */
async function withTable<T>(work: () => Promise<T>): Promise<T> {
  await indexedStore.createTable()
  return work()
}

/** Cached files in the user's table of the indexed store. */
export const ZynIDBCache: FileCache = {
  name: 'ZynIDBCache',
  async add(record) {
    const { content } = record
    const bare = content instanceof Blob && getPreference().isBlobSupported === 'No'
    const kept = bare ? { ...record, content: await content.arrayBuffer() } : record
    await withTable(() => indexedStore.insertData(kept))
  },
  read: (localId) => withTable(() => indexedStore.getData(localId) as Promise<OfflineAttachmentRecord | undefined>),
  readAll: () => withTable(() => indexedStore.getAllData() as Promise<OfflineAttachmentRecord[]>),
  update: (record) => withTable(() => indexedStore.updateData(record)),
  remove: (localId) => withTable(() => indexedStore.deleteData(localId)),
  contentOf: async ({ content }) => (content instanceof Blob ? content : new Blob(content ? [content] : [])),
}
