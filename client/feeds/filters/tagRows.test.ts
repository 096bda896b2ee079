/*
 * Checks that the marks follow the server when the answer to a change is lost. The server first
 * names two tagged records, then loses the reply and names only one. `updateTaggingDtl` can't tell
 * what happened, so it fetches the tags anew.
 */
import { expect, test } from 'vitest'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { writeTagDetails } from '../../../wire/records/tagDetails.ts'
import { session } from '../../core/session.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { FeedRow } from '../list/Feed.ts'
import { downloadTagInfo } from '../list/TaggedRowCache.ts'
import { isTagged, updateTaggingDtl } from './tagRows.ts'

test('a tag that the server has taken off is gone, also where its answer is lost', async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await startAfresh()
  await enter('DEMO')
  const details = new ObjDetails('sales_order')
  // The series is part of each cache key, so it has to be the one downloaded below.
  details.object.refSeries = 'SO'
  /** The server names the records that have a tag, and no other; its columns may have a fixed length. */
  const tagged = (...keys: string[]) =>
    ({
      what: 'text',
      action: 'GET_REF_SER_TAG_DTL',
      message: writeTagDetails(new Map(keys.map((key) => [key.padEnd(9), ['T1  ']]))),
    }) as const
  const found = (): boolean[] => ['A:', 'B:'].map((key) => isTagged(details, key, 'T1'))
  // Both marks must stand first, or a missing mark at the end would prove nothing.
  await letFail(tagged('A:', 'B:'))
  await downloadTagInfo('SO')
  expect(found()).toEqual([true, true])
  await letFail([{ what: 'lost answer', action: 'INSERT_TAG_TRANS' }, tagged('B:')])
  expect((await updateTaggingDtl(details, [{ key: 'A:' } as FeedRow], 'T1', false)).kind).toBe('unknown')
  expect(found()).toEqual([false, true])
  await startAfresh()
})
