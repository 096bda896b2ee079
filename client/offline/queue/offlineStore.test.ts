/*
 * Carries one visit through its life in the store: kept, untouched by a later write that fails,
 * read again by a fresh copy of the module, and at last removed with its lists. Each step builds
 * on what the one before has left on the device.
 */
import { expect, test, vi } from 'vitest'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { offlineStore } from './offlineStore.ts'
import { store } from './queue.ts'
import type { NewTransaction } from './StoredTransaction.ts'

const visit: NewTransaction = {
  finish: { object: 'visit', form: 1, formType: '', editorId: 'ANN5', mode: 'A', keys: '', details: '<Detail1/>', forced: false },
  objectType: 'T',
  title: 'Visits',
  key: 'K',
  objectKey: 'visit',
  savedAt: 1,
  attachments: [],
  owner: { user: 'ANN', server: '', application: '' },
}

test('What is stored is there for the next page, and a write that fails changes nothing', async () => {
  expect(await offlineStore.load()).toBe(true)
  expect(await offlineStore.change((all) => store(all, visit))).toBe(true)
  expect(keyValueStore.get('offlineDataIDList')).toBe('visit@K~SEP~visitANN5')

  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore) {
    // With its transaction aborted the write fails as a whole, and change answers false.
    this.transaction.abort()
    return undefined as never
  })
  expect(await offlineStore.change((all) => store(all, { ...visit, key: 'other' }))).toBe(false)
  full.mockRestore()
  expect(offlineStore.find('visitANN5')?.key).toBe('K')
  expect(keyValueStore.get('visit')).toBe('visit@K~SEP~visitANN5')

  // The import below gets a new module with an empty queue and no stamp, so what it finds can only
  // come from the device.
  vi.resetModules()
  const next = await import('./offlineStore.ts')
  await next.offlineStore.load()
  expect(next.offlineStore.find('visitANN5')?.finish).toEqual(visit.finish)
  keyValueStore.set('visitANN5', '<Detail1/>') // where an older client kept them
  expect(await next.offlineStore.change(() => [])).toBe(true)
  expect(['offlineDataIDList', 'visit', 'visit_title', 'visitANN5'].filter((key) => keyValueStore.get(key) !== null)).toEqual([])
})
