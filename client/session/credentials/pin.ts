import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { ownName } from '../../core/storage/userServers.ts'

export const pinLength = 4

const pinKey = (userId: string, serverUrl: string): string => `iPin_${ownName(userId, serverUrl)}`

/** The digest of the PIN that a user has on this device for his server; empty when he has none. */
export const storedPin = async (userId: string, serverUrl = ''): Promise<string> =>
  ((await protectedStore.get(pinKey(userId, serverUrl))) ?? '').trim()

/** Some phones write digests in capitals. */
export const isPin = (digits: string, stored: string): boolean => sha256Digest(digits) === stored.toLowerCase()

export const setPin = (userId: string, serverUrl: string, digits: string): Promise<boolean> =>
  protectedStore.set(pinKey(userId, serverUrl), sha256Digest(digits))
export const removePin = (userId: string, serverUrl: string): Promise<void> => protectedStore.remove(pinKey(userId, serverUrl))
