/*
 * Checks in a real browser store that the note tying files to an entry survives a full device, and
 * that photos go at the right moment. The first two tests fill localStorage and expect room to be
 * made; the others put an entry into the offline queue and follow its note through replacing,
 * deleting and cancelling. They share that storage and queue, so each clears up what it has put
 * there.
 */
import { expect, onTestFinished, test } from 'vitest'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { canSpare } from '../../core/storage/makeRoom.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { spareCopies } from '../../device/files/spareCopies.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { store } from '../queue/queue.ts'
import {
  addAttachCachingId,
  attachCachingIds,
  dropAttachments,
  dropLostPhotos,
  noteStoredFiles,
  removeTakenOut,
  takeOutPhoto,
} from './entryFiles.ts'

test.each([
  ['ANDROID', true],
  // There is no other store that has the reply.
  ['OTHER', false],
])('on a full device (%s) a copied reply makes way for the note that a photo belongs to an entry: %s', async (platform, makesWay) => {
  // Registered before anything is filled, so that a failing expectation can't leave the store full
  // for the next test.
  onTestFinished(() => localStorage.clear())
  openStartPage()
  localStorage.clear()
  ZynStorage.start()
  session.device.platform = platform as typeof session.device.platform
  await ZynStorage.setItem('reply', 'x'.repeat(1_000_000))
  // A filler that no longer fits is passed over and half its length is tried, down to a single
  // character.
  for (let length = 4_000_000; length >= 1; length = Math.floor(length / 2)) keyValueStore.set(`filler${length}`, 'x'.repeat(length))
  expect(await addAttachCachingId('visitDEMO1', 'a photo of the shelf')).toBe(makesWay)
  expect(attachCachingIds('visitDEMO1')).toHaveLength(makesWay ? 1 : 0)
  // Only a copy may make way: the reply can still be read at its full length in both cases.
  expect((await ZynStorage.getItem('reply')).length).toBe(1_000_000)
})

test('lists of documents that have come together in months make way for the note that a photo belongs to an entry', async () => {
  onTestFinished(() => localStorage.clear())
  openStartPage()
  localStorage.clear()
  ZynStorage.start()
  canSpare(spareCopies)
  // The number of stored keys is part of the name, so each list that fits gets a key of its own
  // instead of replacing the one before.
  const fill = (length: number): boolean => keyValueStore.set(`attachments_list_<S-ORD><SO-${keyValueStore.length}>`, 'x'.repeat(length))
  for (let length = 1_000_000; length >= 1; length = Math.floor(length / 2)) while (fill(length));
  expect([await addAttachCachingId('visitDEMO1', 'a photo of the shelf'), attachCachingIds('visitDEMO1').length]).toEqual([true, 1])
})

const about = { objectType: 'T', title: '', key: '', objectKey: '', savedAt: 0, owner: { user: 'DEMO', server: '', application: '' } }

test('a photo that waits with its entry stays behind where its user has replaced it, also days later', async () => {
  openStartPage()
  const add = (file_name: string): Promise<string> =>
    ContentCache.addFileRecord({ file_name, obj_name: 'visit', file_type: 'image/jpeg', content: new Blob(['x']) })
  const attachments = [await add('shelf-1.jpg'), await add('contract.jpg')]
  const finish = { object: 'visit', form: 1, formType: '', editorId: 'DEMO1', mode: 'A', keys: '', forced: false } as const
  const details = '<Detail1><shelf>shelf-1.jpg</shelf></Detail1>'
  await offlineStore.change(() => store([], { ...about, finish: { ...finish, details }, attachments }))
  // Notes both files for the entry, as opening it from the queue does. Nothing here calls
  // addPhoto, so only the stored details can tell that shelf-1.jpg once stood in a field.
  noteStoredFiles('visitDEMO1')
  await dropLostPhotos('visitDEMO1', details.replace('1.jpg', '2.jpg'))
  // The new details name shelf-2.jpg, so shelf-1.jpg is lost. contract.jpg stays, because it stood
  // in no field before either and so was not replaced.
  expect(attachCachingIds('visitDEMO1')).toEqual([attachments[1]])

  // With a booked line that is deleted goes what was taken there.
  noteStoredFiles('visitDEMO1')
  // "$&" puts the matched tag back behind the flag. The name is still in the text, but in a row
  // that is marked as deleted and so doesn't count.
  await dropLostPhotos('visitDEMO1', details.replace('<shelf>', '<attribute updateFlag="D"/>$&'))
  expect(attachCachingIds('visitDEMO1')).toEqual([attachments[1]])
  await offlineStore.change(() => [])
})

test('a photo that was taken out of a record without a network goes once that is booked, also where its user has given up a later change', async () => {
  openStartPage()
  const finish = { object: 'visit', form: 1, formType: '', editorId: 'DEMO2', mode: 'E', keys: 'V1:', details: '', forced: false } as const
  const gone: string[] = []
  takeOutPhoto('visitDEMO2', 'shelf.jpg', async () => gone.push('shelf.jpg'))
  await offlineStore.change(() => store([], { ...about, finish, attachments: [] }))
  // The entry still waits in the queue, so giving up the later change must not forget which photos
  // were taken out.
  await dropAttachments('visitDEMO2')
  // No files are noted or stored here, so there is no arrival to wait for, and the deletion runs
  // at once.
  await removeTakenOut('visitDEMO2', finish.details)
  expect(gone).toEqual(['shelf.jpg'])
  await offlineStore.change(() => [])
})
