import { readObject } from '../../../kit/texts/readObject.ts'
import { deleteFile, fileNames, readFile, saveFile } from '../files/files.ts'
import type { FileCache, OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'

const files = 'orel/cache/offline_data/files'
const metadata = 'orel/cache/offline_data/metadata'
const fileName = (localId: string): string => `${localId}.du`

/** A record as it is stored beside its file. `offline_file_name` is the caller's name for the file; older records don't name their user. */
type Stored = OfflineAttachmentRecord & { offline_file_name: string; user_name?: string }

const localIds = (): Promise<string[]> => fileNames(metadata)

/** Cached files among the files of the phone, each with its record beside it. `user` is his `ownName`. */
export function ZynFileSystemCache(user: string): FileCache {
  async function write({ content: _, ...record }: OfflineAttachmentRecord): Promise<void> {
    const stored: Stored = { ...record, file_name: fileName(record.local_id), offline_file_name: record.file_name, user_name: user }
    await saveFile(new Blob([JSON.stringify(stored)]), metadata, record.local_id)
  }
  async function read(localId: string): Promise<OfflineAttachmentRecord | undefined> {
    const stored = readObject(await (await readFile(metadata, localId)).text()) as Stored | undefined
    // Older versions left half a record where the phone went off meanwhile: the other files must be found all the same.
    if (!stored) return undefined
    const { offline_file_name, user_name = user, ...record } = stored
    return user_name === user ? { ...record, file_name: offline_file_name } : undefined
  }
  return {
    name: 'ZynFileSystemCache',
    /** The record comes last: whatever has one is whole. The file itself is copied, for what a camera leaves is soon tidied away. */
    async add(record) {
      await saveFile(new Blob(record.content ? [record.content] : []), files, fileName(record.local_id))
      await write(record)
    },
    read: async (localId) => ((await localIds()).includes(localId) ? read(localId) : undefined),
    readAll: async () => (await Promise.all((await localIds()).map(read))).flatMap((record) => record ?? []),
    update: write,
    async remove(localId) {
      if (!(await localIds()).includes(localId)) return
      await deleteFile(metadata, localId)
      await deleteFile(files, fileName(localId)).catch(() => {}) // without its record nobody finds it, if it is there at all
    },
    contentOf: ({ local_id }) => readFile(files, fileName(local_id)),
  }
}
