import { keyValueStore } from '../../../kit/keyValueStore.ts'
import { readList } from '../../../kit/lists.ts'

const key = 'OUTDATED_REPLIES'
const separator = '~~~'
const names = new Set(readList(keyValueStore.get(key), separator))

/**
 * Kept replies, by their keys as stored, that a newer server may give otherwise: it is asked anew as soon as it can be reached. Until
 * then they are as good as ever, for nobody can work without them where there is no network.
 */
export const outdated = {
  has: (name: string): boolean => names.has(name),
  /** False when the next start would know nothing of it. */
  add(found: readonly string[]): boolean {
    for (const name of found) names.add(name)
    return keyValueStore.set(key, [...names].join(separator))
  },
  /** There is a new one, or none any more. */
  remove(name: string): void {
    if (!names.delete(name)) return
    if (names.size) keyValueStore.set(key, [...names].join(separator))
    else keyValueStore.remove(key)
  },
}
