import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { listedKeys } from '../../offline/queue/rawLists.ts'
import { prefixOf } from './StoredConnection.ts'

/** The keys, as stored, of what a connection keeps on the device; the lists of what waits to be sent are no part of it, nor are its pictures. */
export async function cachedKeys(connection: string): Promise<string[]> {
  const lists = new Set(listedKeys(keyValueStore))
  const isWaiting = (name: string): boolean => lists.has(name) || name.endsWith('_upload_images_url')
  return (await ZynStorage.getKeys()).filter((name) => name.includes(prefixOf(connection)) && !isWaiting(name))
}
