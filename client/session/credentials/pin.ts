import { sha256Digest } from '../../../kit/digest.ts'
import { protectedStore } from '../../../kit/protectedStore.ts'

export const pinLength = 4

const pinKey = (userId: string): string => `iPin_${userId}`

/** The digest of a user's PIN; empty when he has none on this device. */
export const storedPin = async (userId: string): Promise<string> => ((await protectedStore.get(pinKey(userId))) ?? '').trim()

/** Some phones write digests in capitals. */
export const isPin = (digits: string, stored: string): boolean => sha256Digest(digits) === stored.toLowerCase()

export const setPin = (userId: string, digits: string): Promise<boolean> => protectedStore.set(pinKey(userId), sha256Digest(digits))
export const removePin = (userId: string): Promise<void> => protectedStore.remove(pinKey(userId))
