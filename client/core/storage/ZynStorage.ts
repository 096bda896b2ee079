import { debug, errorText, logged } from '../../../kit/log.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { nameOfPlace, type Place } from '../../../kit/stores/noted.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { outdated } from '../requests/outdated.ts'
import { onPhone, session } from '../session.ts'
import { hasConnection } from './connectionKey.ts'
import { globalKeys, isGlobalKey } from './globalKeys.ts'
import { pageValues } from './pageValues.ts'
import { getPreference, hasIndexedStore } from './preference.ts'
import { presentOwner, presentPlace } from './userServers.ts'
import { ZynStorageIndexedDB as indexedStore } from './ZynStorageIndexedDB.ts'

/** The server's page for its own failures; it comes in place of a reply. */
const errorPage = '/vetra/login/500.html'

/** A key for all users stays as it is, any other belongs to a user, in an application, at a site. */
function storedKey(key: string, { site, ...others } = presentPlace()): string {
  if (isGlobalKey(key)) return key
  return `${key}_${nameOfPlace(hasConnection(key) ? { ...others, application: null } : others)}_${site}`
}
const userKey = (key: string, owner = presentOwner()): string => `${key}_${owner}`

/** Where the indexed store rules, it answers the reads. The key-value store has all texts, too, for callers that can't wait. */
const usesIndexedStore = (): boolean => session.page.callerInterface === 'BROWSER' || session.hostedMode || (onPhone() && hasIndexedStore())

/** Ends when it is known which of the two stores rules on this device. */
let decided: Promise<unknown> = Promise.resolve()

function writeNow(key: string, value: string): boolean {
  const length = (when: string): void => debug(`ZynStorage :: SetItem Exception zynLocalStorage length ${when}:: ${keyValueStore.length}`)
  return keyValueStore.set(key, value, (error) => {
    debug(`ZynStorage :: SetItem Exception :: ${errorText(error)}`)
    length('')
    // An outdated value would be worse than none.
    keyValueStore.remove(key)
    length('after remove ')
  })
}

/**
 * The one door to named texts on the device. `place`: whoever keeps an answer, or changes what he has read, takes it before he waits
 * (`presentPlace`); without it the text belongs to where its user is by now.
 */
export const ZynStorage = {
  /** First thing at every start: on a new device, or one that has forgotten it, it finds out what the web view can do. */
  start(): void {
    if (!keyValueStore.lasting || getPreference().isIDBSupported !== undefined) return
    decided = indexedStore.probe().then((found) => found && keyValueStore.set('Preference', found))
  },

  /** The text under a key: that of this user and site, unless the key is one for all. Empty when there is none. */
  async getItem(key: string, place?: Place): Promise<string> {
    const name = storedKey(key, place)
    await decided
    const own = pageValues.own(key)
    if (own !== undefined) return checkNull(own).trim()
    const found = usesIndexedStore() && (await indexedStore.getIndexedDBStoreItem(name).catch(() => ''))
    // What was saved before the indexed store first answered lies in the key-value store only.
    return found || checkNull(keyValueStore.get(name)).trim()
  },

  isOutdated: (key: string): boolean => outdated.has(storedKey(key)),
  setOutdated: (key: string): void => void outdated.add([storedKey(key)]),

  /** The text under this very key, at once; neither user nor site is added to the key. */
  getLocalItem: (key: string): string | null => pageValues.get(key),

  /** Null removes the text. False when the device couldn't keep it. */
  async setItem(key: string, value: string | null, place?: Place): Promise<boolean> {
    if (value === null) return ZynStorage.removeItem(key, place)
    if (['', 'null'].includes(key.trim())) return false
    const name = storedKey(key, place)
    if (value.includes(errorPage)) {
      debug(`Value contains error String .. not added inside storage key [${name}]`)
      return false
    }
    outdated.remove(name)
    pageValues.note(key, value)
    const now = writeNow(name, value)
    await decided
    if (!usesIndexedStore()) return now
    try {
      await indexedStore.setIndexedDBStoreItem(name, value)
      if (now) return true
      await ZynStorage.dropCopies()
      return !isGlobalKey(key) || keyValueStore.get(name) !== null || writeNow(name, value)
    } catch {
      // The indexed store must not give back the value from before, unless a newer one came meanwhile. A store that doesn't answer isn't
      // read.
      if (![value, null].includes(keyValueStore.get(name))) return false
      return indexedStore.removeIndexedDbItem(name).then(
        () => false,
        () => now,
      )
    }
  },

  /** What a user has whatever his site, such as the list of his dashboards; page scripts read it under that very key. `owner`: as for `place`. */
  getUserItem: (key: string, owner?: string): string | null => keyValueStore.get(userKey(key, owner)),
  setUserItem: (key: string, value: string, owner?: string): boolean => keyValueStore.set(userKey(key, owner), value),

  /** False when the device couldn't delete the text. */
  removeItem: (key: string, place?: Place): Promise<boolean> => ZynStorage.removeStoredItem(storedKey(key, place)),

  /** `removeItem` for a key as `getKeys` gives it. */
  async removeStoredItem(name: string): Promise<boolean> {
    outdated.remove(name)
    pageValues.forget(name)
    keyValueStore.remove(name)
    await decided
    if (!usesIndexedStore()) return true
    return indexedStore.removeIndexedDbItem(name).then(
      () => true,
      () => false,
    )
  },

  /**
   * A few megabytes are all that the key-value store holds. Copies of what the indexed store answers make way for what has no other place. True
   * when something has gone; where no other store answers, these texts are no copies.
   */
  async dropCopies(): Promise<boolean> {
    await decided
    if (!usesIndexedStore()) return false
    const before = keyValueStore.length
    const copies = await indexedStore.getIndexedDBStoreKeys().catch(() => [])
    for (const key of copies) if (!isGlobalKey(key)) keyValueStore.remove(key)
    return keyValueStore.length < before
  },

  /** From now on this key is one for all users, until the next start. */
  addGlobalKey: (key: string): void => void globalKeys.add(key),

  /** Every stored key, as stored, of both stores. */
  async getKeys(): Promise<string[]> {
    await decided
    const indexed = usesIndexedStore() ? await indexedStore.getIndexedDBStoreKeys().catch(() => []) : []
    return [...new Set([...indexed, ...keyValueStore.keys()])]
  },

  /** The keys that can be read at once: their number, and each by its place. */
  getLength: (): number => keyValueStore.length,
  key: (index: number): string | null => keyValueStore.key(index),

  /** After a stored connection was written: its user can keep files that wait for the network. */
  async prepareFiles(): Promise<void> {
    if (hasIndexedStore()) await logged('ZynStorage', 'prepareFiles', indexedStore.createTable)
  },
}
