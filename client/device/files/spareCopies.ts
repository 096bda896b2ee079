import { hasFileSystem } from '../../../bridges/phone/fileSystem.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { letUploadedGo } from '../caches/ContentCache.ts'
import { deleteDirectory, fileNames, unfinished } from './files.ts'

/**
 * Lists of tags, which come with the next feed, records that were looked at, figures of dashboards, and the lists of documents of those who
 * don't work here now.
 * Forms, layouts, scripts and what can be chosen are needed without a network, and stay.
 */
const lists = /^GET_REF_SER_TAG_DTL_|SEEN_RECORD_|^FIGURES~|^KEPT:[^:]*:att(achments_list|ch_data)_/
/** There is one for each record whose documents its user has seen, in months thousands. They go where nothing else is left to go. */
const ownLists = /^att(achments_list|ch_data)_/

async function letListsGo(): Promise<boolean> {
  const all = await ZynStorage.getKeys()
  const others = all.filter((key) => lists.test(key))
  const keys = others.length ? others : all.filter((key) => ownLists.test(key))
  for (const key of keys) await ZynStorage.removeStoredItem(key)
  return keys.length > 0
}

async function letFilesGo(folder: string): Promise<boolean> {
  if (!hasFileSystem() || !(await fileNames(folder)).length) return false
  await deleteDirectory(folder)
  return true
}

/** Deletes copies that the server can send again. True when something has gone. */
export async function spareCopies(): Promise<boolean> {
  const all = [letListsGo(), letFilesGo('orel/images'), letFilesGo(unfinished), letUploadedGo()]
  const gone = await Promise.all(all.map((one) => one.catch(() => false)))
  return gone.includes(true)
}
