import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { nameInStorage } from '../../core/storage/keyOwner.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { listedKeys } from '../../offline/queue/rawLists.ts'
import { prefixOf } from './StoredConnection.ts'

/** Where somebody has answered a survey, and the server doesn't have it yet; with the date that says whether it has newer ones. */
const answers = /^SURVEY_(RESULT|DATE)_/

/** Such keys, as stored, but for what waits to be sent, and for pictures. */
async function keysLike(isMeant: (name: string) => boolean): Promise<string[]> {
  const lists = new Set(listedKeys(keyValueStore))
  const isWaiting = (name: string): boolean => lists.has(name) || name.endsWith('_upload_images_url') || answers.test(name)
  return (await ZynStorage.getKeys()).filter((name) => isMeant(name) && !isWaiting(name))
}

/** What a connection keeps on the device. */
export const cachedKeys = (connection: string): Promise<string[]> => keysLike((name) => name.includes(prefixOf(connection)))

/** What a user has here, whichever his connection: records that he has seen, his months, his notifications. */
export const keysOfUser = (owner: string): Promise<string[]> =>
  keysLike((name) => !name.startsWith('/') && nameInStorage(name, owner) !== undefined)
