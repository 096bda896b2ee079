import { logged } from '../../../kit/log.ts'
import type { FileCache } from './OfflineAttachmentRecord.ts'

/**
 * The indexed store of some web views doesn't answer at the first start, and photos go among the files of the phone. From the next start on
 * the store answers and gets the new photos; the older ones are still found among the files.
 */
export function besideFiles(store: FileCache, files: FileCache): FileCache {
  const older = <T>(work: () => Promise<T>): Promise<T | undefined> =>
    logged('ZynFileSystemCache', 'besideFiles', work) as Promise<T | undefined>
  return {
    ...store,
    read: async (localId) => (await store.read(localId)) ?? older(() => files.read(localId)),
    readAll: async () => [...(await store.readAll()), ...((await older(files.readAll)) ?? [])],
    update: async (record) => ((await store.read(record.local_id)) ? store : files).update(record),
    async remove(localId) {
      await store.remove(localId)
      await older(() => files.remove(localId))
    },
    contentOf: (record) => (record.content === undefined ? files : store).contentOf(record),
  }
}
