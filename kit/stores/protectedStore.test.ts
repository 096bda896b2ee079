/*
 * Tries the store of credentials as several pages would, each a fresh copy of the module over one
 * indexed store. A page may answer from its memory, so another one is started wherever the device
 * itself is asked.
 */
import { expect, test, vi } from 'vitest'

/**
 * A new number makes a new module address, and with it an empty memory and no key yet.
 */
let pages = 0
/** A page of its own: it shares the device's store and remembers nothing. */
const startPage = async (): Promise<typeof import('./protectedStore.ts').protectedStore> =>
  (await import(/* @vite-ignore */ `./protectedStore.ts?page=${pages++}`)).protectedStore

test('what two pages keep at their first start is read by the next one, and lies on the device as ciphertext', async () => {
  const [first, second] = [await startPage(), await startPage()]
  // Both may find no key and make one; add refuses the second, and both read the stored one before
  // they encrypt.
  expect(await Promise.all([first.set('ann', 'digest of Ann'), second.set('bob', 'digest of Bob')])).toEqual([true, true])
  const next = await startPage()
  expect([await next.get('ann'), await next.get('bob'), await next.get('eve')]).toEqual(['digest of Ann', 'digest of Bob', undefined])
  expect((await next.keys()).sort()).toEqual(['ann', 'bob'])

  const database = await new Promise<IDBDatabase>((done) => {
    const request = indexedDB.open('ProtectedStore')
    request.onsuccess = () => done(request.result)
  })
  const values = await new Promise<{ data: ArrayBuffer }[]>((done) => {
    const request = database.transaction('values').objectStore('values').getAll()
    request.onsuccess = () => done(request.result)
  })
  database.close()
  expect(values.map(({ data }) => new TextDecoder().decode(data)).join()).not.toContain('digest')
})

test('quick changes end as the last one says', async () => {
  const store = await startPage()
  void store.set('ann', 'x'.repeat(1_000_000))
  void store.set('ann', 'new')
  // Waits its turn behind both writes, so the next page looks at the device only after them.
  expect(await store.get('ann')).toBe('new')
  expect(await (await startPage()).get('ann')).toBe('new')
  void store.set('ann', 'newer')
  await store.remove('ann')
  expect([await store.get('ann'), await (await startPage()).get('ann')]).toEqual([undefined, undefined])
})

test('without a secure page it remembers while the page lives', async () => {
  const store = await startPage()
  const subtle = vi.spyOn(crypto, 'subtle', 'get').mockReturnValue(undefined as unknown as SubtleCrypto)
  expect(await store.set('guest', 'digest')).toBe(false)
  expect(await store.get('guest')).toBe('digest')
  subtle.mockRestore()
  // With encryption back, a missing value shows that nothing was written.
  expect(await (await startPage()).get('guest')).toBeUndefined()
})
