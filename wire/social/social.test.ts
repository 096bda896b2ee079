import { expect, test } from 'vitest'
import type { AnyExchange, Change } from '../exchange.ts'
import { readEnd } from '../readEnd.ts'
import { circleList, makeCircle, oneCircle } from './circles.ts'
import { comments } from './comments.ts'
import { groupList } from './groups.ts'
import { notificationLog } from './notifications.ts'
import { findEntities } from './people.ts'
import { allPosts } from './posts.ts'
import { react, reactions } from './reactions.ts'
import { sharePost } from './sharing.ts'
import { writePost } from './writing.ts'

const guestNetwork = '<?xml version="1.0"?><!-- Welcome --><html xmlns="http://www.w3.org/1999/xhtml"><body>Sign in</body></html>'

const lists: Record<string, AnyExchange<never, unknown[]>> = { groupList, notificationLog, findEntities, allPosts }
test.each(Object.entries(lists))('%s may be empty; the page of a guest network is no such list', (_, list) => {
  for (const text of ['', '<Root></Root>', '<Reply/>']) expect(readEnd(list, { status: 200, text })).toEqual({ kind: 'reply', reply: [] })
  expect(readEnd(list, { status: 200, text: guestNetwork }).kind).toBe('unknown')
})

test.each<[string, AnyExchange<never, unknown>, unknown]>([
  ['comments', comments, { comments: [], more: 0 }],
  ['reactions', reactions, []],
  ['circles', circleList, []],
])('there may be no %s: then the server may say nothing at all', (_, exchange, reply) => {
  expect(readEnd(exchange, { status: 200, text: '' })).toEqual({ kind: 'reply', reply })
  expect(readEnd(exchange, { status: 200, text: 'Please wait' }).kind).toBe('unknown')
})

test('of all circles only the one that was asked for is opened', () => {
  const text = '{"CIRCLES":[{"CIRCLE_ID":"C1","MEMBERS":[]},{"CIRCLE_ID":"C2"}]}'
  expect(readEnd(oneCircle('C2'), { status: 200, text })).toMatchObject({ kind: 'reply', reply: { circle: { id: 'C2' }, members: [] } })
})

const post =
  '<post id="P1"><A>ANN</A><B> 1 &lt; 2 </B><C>01-Jan-2027</C><D><E id="D1" type="pdf" url="">a.pdf</E></D><F>Ann</F><G>y</G></post>'
test.each<[AnyExchange<never, unknown[]>, string, object]>([
  [groupList, '<GROUP><GROUP_ID>G1</GROUP_ID><GROUP_NAME>Shop</GROUP_NAME></GROUP>', { id: 'G1', name: 'Shop', isActive: true }],
  [groupList, '<a><b><GROUP><GROUP_ID>G1</GROUP_ID></GROUP></b></a>', { id: 'G1' }],
  [findEntities, '<UserCode id=" u1 ">Ann</UserCode>', { kind: 'U', id: 'u1', name: 'Ann' }],
  [notificationLog, '<Root><Detail><MSG_ID>M1</MSG_ID><Message>Late</Message></Detail></Root>', { msg_id: 'M1', message: 'Late' }],
  [
    allPosts,
    post,
    { id: 'P1', owner: 'ANN', message: ' 1 < 2 ', ownerName: 'Ann', mayDelete: true, documents: [{ id: 'D1', name: 'a.pdf' }] },
  ],
  [allPosts, `<Root><posts>${post}</posts></Root>`, { id: 'P1', date: '01-Jan-2027', isDisabled: false }],
])('of a list only its entries count, wherever they stand: %#', (list, text, entry) => {
  expect(readEnd(list, { status: 200, text })).toMatchObject({ kind: 'reply', reply: [entry] })
})

const love = { id: '2', count: 1 }
test.each<[string, Change<never, unknown>, string, object]>([
  ['a post', writePost, '<Root><a/><b>P1</b></Root>', { kind: 'reply', reply: 'P1' }],
  ['a post', writePost, '<Reply><Root><a/><b>P1</b></Root><x><Root><a/><b>P2</b></Root></x></Reply>', { kind: 'reply', reply: 'P2' }],
  ['a post', writePost, 'true', { kind: 'unknown' }],
  ['a reaction', react, '{"2":{"count":1}}', { kind: 'reply', reply: [love] }],
  ['a reaction', react, '{"STATUS":"OK"}', { kind: 'reply', reply: undefined }],
  ['a share', sharePost, '', { kind: 'unknown' }],
  ['a circle', makeCircle, ' ', { kind: 'unknown' }],
  ['a circle', makeCircle, '<Root><CircleName>Shop</CircleName></Root>', { kind: 'unknown' }],
  ['a circle', makeCircle, '<Root><CircleName>Shop</CircleName><CircleId>C7</CircleId></Root>', { kind: 'reply' }],
])('%s: %#', (_, change, text, end) => {
  expect(readEnd(change, { status: 200, text })).toMatchObject(end)
})
