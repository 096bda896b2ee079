import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { readList } from '../../../kit/texts/lists.ts'

const key = 'OUTDATED_REPLIES'
const separator = '~~~'
const names = new Set(readList(keyValueStore.get(key), separator))

/**
 * Kept replies, by their keys as stored, that a newer build of the server may give otherwise. The server is asked anew as soon as it can be
 * reached; until then the kept replies serve, for without a network there is nothing else to work with.
 */
export const outdated = {
  has: (name: string): boolean => names.has(name),
  /** False when the device couldn't note the keys: after the next start these replies would count as current. */
  add(found: readonly string[]): boolean {
    for (const name of found) names.add(name)
    return keyValueStore.set(key, [...names].join(separator))
  },
  /** The reply has been replaced by a new one, or deleted. */
  remove(name: string): void {
    if (!names.delete(name)) return
    if (names.size) keyValueStore.set(key, [...names].join(separator))
    else keyValueStore.remove(key)
  },
}
