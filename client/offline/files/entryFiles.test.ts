import { expect, onTestFinished, test } from 'vitest'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { canSpare } from '../../core/storage/makeRoom.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { spareCopies } from '../../device/files/spareCopies.ts'
import { addAttachCachingId, attachCachingIds } from './entryFiles.ts'

test.each([
  ['ANDROID', true],
  // There is no other store that has the reply.
  ['OTHER', false],
])('on a full device (%s) a copied reply makes way for the note that a photo belongs to an entry: %s', async (platform, makesWay) => {
  onTestFinished(() => localStorage.clear())
  openStartPage()
  localStorage.clear()
  ZynStorage.start()
  session.device.platform = platform as typeof session.device.platform
  await ZynStorage.setItem('reply', 'x'.repeat(1_000_000))
  for (let length = 4_000_000; length >= 1; length = Math.floor(length / 2)) keyValueStore.set(`filler${length}`, 'x'.repeat(length))
  expect(await addAttachCachingId('visitDEMO1', 'a photo of the shelf')).toBe(makesWay)
  expect(attachCachingIds('visitDEMO1')).toHaveLength(makesWay ? 1 : 0)
  expect((await ZynStorage.getItem('reply')).length).toBe(1_000_000)
})

test('lists of documents that have come together in months make way for the note that a photo belongs to an entry', async () => {
  onTestFinished(() => localStorage.clear())
  openStartPage()
  localStorage.clear()
  ZynStorage.start()
  canSpare(spareCopies)
  const fill = (length: number): boolean => keyValueStore.set(`attachments_list_<S-ORD><SO-${keyValueStore.length}>`, 'x'.repeat(length))
  for (let length = 1_000_000; length >= 1; length = Math.floor(length / 2)) while (fill(length));
  expect([await addAttachCachingId('visitDEMO1', 'a photo of the shelf'), attachCachingIds('visitDEMO1').length]).toEqual([true, 1])
})
