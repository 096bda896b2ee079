/*
 * Feeds partly broken replies to the list readers of several exchanges and checks where their
 * tolerance ends. Unusable entries are dropped one by one, an empty list stays empty, and a list
 * without a single usable entry throws. A table runs these checks over the readers; the second
 * test covers replies whose list itself is missing.
 */
import { expect, test } from 'vitest'
import { documentTypes } from './documents/documentTypes.ts'
import { usageLog } from './documents/usage.ts'
import { extractedPages } from './fieldForce/extractedPages.ts'
import { allPlaces } from './fieldForce/places.ts'
import { labelsOfNotice } from './fieldForce/shippingLabels.ts'
import { componentData } from './figures/componentData.ts'
import { invitations, userLicences } from './signIn/invitations.ts'
import { circleList } from './social/circles.ts'
import { comments } from './social/comments.ts'
import { groupMembers } from './social/members.ts'

type Reader = (text: string) => object
const time = '2027-01-05 08:30:00'

// The third column builds the reply around a list: figures stand under the keys "0", "1" and so
// on, and a place is itself JSON text, so its good entry is a string.
test.each<[string, Reader, (list?: unknown[]) => unknown, good: object | string]>([
  ['comments', (text) => comments.read(text).comments, (CMTS) => ({ RM: 0, CMTS }), { CI: '1' }],
  ['circles', circleList.read, (CIRCLES) => ({ CIRCLES }), { CIRCLE_ID: 'C1' }],
  ['members', groupMembers.read, (MEMBERS) => ({ MEMBERS }), { MEMBER_ID: 'ANNA' }],
  ['invitations', invitations.read, (list) => list, { code: 'I1' }],
  ['licences', userLicences.read, (list) => list, { User_Lic_Type: 'MF' }],
  ['pages of a packed document', extractedPages.read, (pages) => ({ pages }), { identity: 'a.html' }],
  ['types of documents', documentTypes.read, (docTypes) => ({ docTypes }), { docType: 'Photo' }],
  ['viewings', usageLog.read, (DATA) => ({ DATA }), { START_TIME: 1, END_TIME: 2, TOTAL_TIME: 1 }],
  ['labels', labelsOfNotice.read, (list) => list, { label_no: '1' }],
  ['figures', componentData.read, (rows) => ({ ...rows }), { units: 3 }],
  [
    'places',
    (text) => (allPlaces.read(text) as { places: object }).places,
    (status) => ({ status }),
    JSON.stringify({ descr: 'Home', addDate: time, chgDate: time }),
  ],
])('of %s, one that is broken costs no other; a list of something else is none', (_, read, wrap, good) => {
  const found = (list?: unknown[]): object => read(JSON.stringify(wrap(list)))
  // null and 'x' go, while both good ones stay although they are equal: 4 entries give 2.
  expect(found([null, good, 'x', good])).toHaveLength(2)
  expect(found([])).toEqual([])
  // Read as empty, a reply of the wrong kind would look like one with nothing in it.
  expect(() => found([null, 'x'])).toThrow()
})

test('only a record without comments may come without their list', () => {
  // The 3 is not passed on: without a list, more is 0.
  expect(comments.read('{"RM": 3}')).toEqual({ comments: [], more: 0 })
  for (const { read } of [comments, circleList, groupMembers, documentTypes, usageLog, extractedPages])
    expect(() => read('["Please sign in"]')).toThrow()
  expect(() => groupMembers.read('{"GROUP_ID": "G1"}')).toThrow()
})
