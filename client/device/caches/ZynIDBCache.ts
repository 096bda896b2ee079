import { getPreference } from '../../core/storage/preference.ts'
import { ZynStorageIndexedDB as indexedStore } from '../../core/storage/ZynStorageIndexedDB.ts'
import type { FileCache, OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'

/** Cached files in the table that a user has in the indexed store, under his `ownName`. */
export function ZynIDBCache(user: string): FileCache {
  /** The table is made with a stored connection; not everybody who works here has one. */
  async function withTable<T>(work: () => Promise<T>): Promise<T> {
    await indexedStore.createTable(user)
    return work()
  }
  return {
    name: 'ZynIDBCache',
    async add(record) {
      const { content } = record
      const bare = content instanceof Blob && getPreference().isBlobSupported === 'No'
      const kept = bare ? { ...record, content: await content.arrayBuffer() } : record
      await withTable(() => indexedStore.insertData(kept, user))
    },
    read: (localId) => withTable(() => indexedStore.getData(localId, user) as Promise<OfflineAttachmentRecord | undefined>),
    readAll: () => withTable(() => indexedStore.getAllData(user) as Promise<OfflineAttachmentRecord[]>),
    update: (record) => withTable(() => indexedStore.updateData(record, user)),
    remove: (localId) => withTable(() => indexedStore.deleteData(localId, user)),
    contentOf: async ({ content }) => (content instanceof Blob ? content : new Blob(content ? [content] : [])),
  }
}
