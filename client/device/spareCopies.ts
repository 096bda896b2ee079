import { hasFileSystem } from '../../bridges/phone/fileSystem.ts'
import { ZynStorage } from '../core/storage/ZynStorage.ts'
import { letUploadedGo } from './caches/ContentCache.ts'
import { deleteDirectory, fileNames } from './files.ts'

/** Lists of tags, which come with the next feed. Forms, layouts, scripts and what can be chosen are needed without a network, and stay. */
const lists = /^GET_REF_SER_TAG_DTL_/

async function letListsGo(): Promise<boolean> {
  const keys = (await ZynStorage.getKeys()).filter((key) => lists.test(key))
  for (const key of keys) await ZynStorage.removeStoredItem(key)
  return keys.length > 0
}

async function letImagesGo(): Promise<boolean> {
  if (!hasFileSystem() || !(await fileNames('orel/images')).length) return false
  await deleteDirectory('orel/images')
  return true
}

/** Gives up what the server can send again. */
export async function spareCopies(): Promise<boolean> {
  const gone = await Promise.all([letListsGo, letImagesGo, letUploadedGo].map((letGo) => letGo().catch(() => false)))
  return gone.includes(true)
}
