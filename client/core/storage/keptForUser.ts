import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { ownName } from './userServers.ts'
import { ZynStorage } from './ZynStorage.ts'

const ownerKey = 'DOCUMENTS_OF'
const isOurs = (key: string): boolean => /^(attachments_list_<|attch_data_)/.test(key)

/**
 * What the phone keeps of documents lies under keys that name no user, where page scripts look for it. So it goes as soon as somebody else
 * works here; another page of the device may have another user, so each look makes sure.
 */
function ownStore(): typeof keyValueStore {
  const owner = ownName(String(ZynStorage.getLocalItem('userName')))
  if (keyValueStore.get(ownerKey) === owner) return keyValueStore
  const keys = Array.from({ length: keyValueStore.length }, (_, index) => keyValueStore.key(index) ?? '')
  for (const key of keys.filter(isOurs)) keyValueStore.remove(key)
  keyValueStore.set(ownerKey, owner)
  return keyValueStore
}

export const keptForUser = {
  get: (key: string): string | null => ownStore().get(key),
  set: (key: string, value: string): void => void ownStore().set(key, value),
  remove: (key: string): void => ownStore().remove(key),
}
