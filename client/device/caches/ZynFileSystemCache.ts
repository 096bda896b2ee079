import { deleteFile, fileNames, readFile, saveFile } from '../files.ts'
import type { FileCache, OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'

const files = 'orel/cache/offline_data/files'
const metadata = 'orel/cache/offline_data/metadata'
const fileName = (localId: string): string => `${localId}.du`

/** As it lies beside its file: the caller's name of the file has a field of its own there. */
type Stored = OfflineAttachmentRecord & { offline_file_name: string }

async function writeMetadata({ content: _, ...record }: OfflineAttachmentRecord): Promise<void> {
  const stored = { ...record, file_name: fileName(record.local_id), offline_file_name: record.file_name }
  await saveFile(new Blob([JSON.stringify(stored)]), metadata, record.local_id)
}

async function readMetadata(localId: string): Promise<OfflineAttachmentRecord> {
  const { offline_file_name, ...record }: Stored = JSON.parse(await (await readFile(metadata, localId)).text())
  return { ...record, file_name: offline_file_name }
}

const localIds = (): Promise<string[]> => fileNames(metadata)

/** Cached files among the files of the phone, each with its record beside it. */
export const ZynFileSystemCache: FileCache = {
  name: 'ZynFileSystemCache',
  /** The record comes last: whatever has one is whole. The file itself is copied, for what a camera leaves is soon tidied away. */
  async add(record) {
    await saveFile(new Blob(record.content ? [record.content] : []), files, fileName(record.local_id))
    await writeMetadata(record)
  },
  read: async (localId) => ((await localIds()).includes(localId) ? readMetadata(localId) : undefined),
  readAll: async () => Promise.all((await localIds()).map(readMetadata)),
  update: writeMetadata,
  async remove(localId) {
    if (!(await localIds()).includes(localId)) return
    await deleteFile(metadata, localId)
    await deleteFile(files, fileName(localId))
  },
  contentOf: ({ local_id }) => readFile(files, fileName(local_id)),
}
