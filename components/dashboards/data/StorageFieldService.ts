/*
 * Reads and writes single members of JSON objects in the key-value store. A write reads the whole
 * object, replaces one member and stores it again, so the others survive.
 */
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { readObject } from '../../../kit/texts/readObject.ts'

const read = (store: string): Record<string, unknown> | undefined => readObject(keyValueStore.get(store) ?? '')

/** Members of objects that the device keeps: "store~member". */
export const StorageFieldService = {
  getItem(key: string): unknown {
    const [store = '', member = ''] = key.split('~')
    const object = read(store)
    // A kept object that lacks the member gives undefined, not the empty string.
    return object ? object[member] : ''
  },
  setItem(key: string, value: unknown): void {
    const [store = '', member = ''] = key.split('~')
    keyValueStore.set(store, JSON.stringify({ ...read(store), [member]: value }))
  },
}
