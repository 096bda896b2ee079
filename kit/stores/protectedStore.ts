import { logged } from '../log.ts'
import { oneByOne } from '../oneByOne.ts'
import { Database } from './database.ts'

interface Sealed {
  iv: BufferSource
  data: BufferSource
}

const algorithm = 'AES-GCM'
const database = new Database('ProtectedStore', (made) => {
  made.createObjectStore('keys')
  made.createObjectStore('values')
})
const memory = new Map<string, string>()
let key: CryptoKey | undefined

const readKey = (): Promise<CryptoKey | undefined> => database.run('keys', 'readonly', (keys) => keys.get('device'))

/** The key of this device. Of two pages that start together each makes one; the first that arrives in the store serves both. */
async function findKey(): Promise<CryptoKey> {
  key ??= await readKey()
  if (!key) {
    const made = await crypto.subtle.generateKey({ name: algorithm, length: 256 }, false, ['encrypt', 'decrypt'])
    await database.run('keys', 'readwrite', (keys) => keys.add(made, 'device')).catch(() => undefined)
    key = await readKey()
  }
  return key ?? Promise.reject(new Error('The device keeps no key.'))
}

async function write(name: string, text: string): Promise<true> {
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const data = await crypto.subtle.encrypt({ name: algorithm, iv }, await findKey(), new TextEncoder().encode(text))
  await database.run('values', 'readwrite', (values) => values.put({ iv, data } satisfies Sealed, name))
  return true
}

async function read(name: string): Promise<string | undefined> {
  const sealed = await database.run<Sealed | undefined>('values', 'readonly', (values) => values.get(name))
  if (!sealed) return undefined
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name: algorithm, iv: sealed.iv }, await findKey(), sealed.data))
}

const erase = (name: string): Promise<undefined> => database.run('values', 'readwrite', (values) => values.delete(name))
const names = (): Promise<IDBValidKey[]> => database.run('values', 'readonly', (values) => values.getAllKeys())

/** Only a secure page has the browser's encryption; without it, and where the device fails, there is memory alone. */
const onDevice = async <T>(method: string, work: () => Promise<T>): Promise<T | undefined> =>
  globalThis.crypto?.subtle && logged('protectedStore', method, work)

/** Encryption answers late, and no old value may overtake a new one. */
const inTurn = oneByOne()

/**
 * Credentials: the key can't be exported, the device keeps only ciphertext, and what was read stays in memory while the page lives.
 * Without a secure page nothing outlives the page.
 */
export const protectedStore = {
  /** Whether its values outlive the page. */
  lasting: globalThis.crypto?.subtle !== undefined && globalThis.indexedDB !== undefined,
  get: (name: string): Promise<string | undefined> =>
    inTurn(async () => {
      const found = memory.get(name) ?? (await onDevice('get', () => read(name)))
      if (found !== undefined) memory.set(name, found)
      return found
    }),
  /** False when it is kept in memory only. */
  set: (name: string, value: string): Promise<boolean> =>
    inTurn(async () => {
      memory.set(name, value)
      const kept = await onDevice('set', () => write(name, value))
      // The next start must not find the value from before.
      if (!kept) await onDevice('set', () => erase(name))
      return kept ?? false
    }),
  remove: (name: string): Promise<void> =>
    inTurn(async () => {
      memory.delete(name)
      await onDevice('remove', () => erase(name))
    }),
  keys: (): Promise<string[]> =>
    inTurn(async () => [...new Set([...memory.keys(), ...((await onDevice('keys', names)) ?? []).map(String)])]),
}
