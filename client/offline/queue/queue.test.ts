/*
 * Checks the steps of the queue without its database. The tests chain steps such as store, send
 * and refuse, and compare the order of sending, the raw lists or what a user is shown. A step
 * returns a new queue and leaves the given one as it was, so several tests can start from the same
 * three orders.
 */
import { expect, test } from 'vitest'
import * as queue from './queue.ts'
import { rawLists, readOlderLists, type TextStore } from './rawLists.ts'
import type { NewTransaction, Owner } from './StoredTransaction.ts'

const ann: Owner = { user: 'ANN', server: 'https://one', application: 'SFA' }
const order = (number: number, more: Partial<NewTransaction> = {}): NewTransaction => ({
  finish: { object: 'order', form: 1, formType: '', editorId: `ANN${number}`, mode: 'A', keys: '', details: '', forced: false },
  objectType: 'T',
  title: 'Orders',
  key: `K${number}`,
  objectKey: 'order',
  owner: ann,
  savedAt: 0,
  attachments: [],
  ...more,
})
/**
 * The ids are orderANN1 to orderANN3, at places 1 to 3: a new entry gets one more than the highest
 * place, and an empty queue counts as 0.
 */
const three = [1, 2, 3].reduce<queue.Queue>((all, number) => queue.store(all, order(number)), [])
const why = { message: 'Too much.', warning: false }
const ids = (of: queue.Queue): string =>
  queue
    .toSend(of, ann)
    .map(({ id }) => id.slice('orderANN'.length))
    .join()

// The two expectations can differ: toSend puts what was refused last, while the lists keep the
// order of the queue. So a refused first order gives "2,3,1" beside a list that still begins with
// K1.
test.each<[string, () => queue.Queue, sent: string, list: string]>([
  ['are sent in their order', () => three, '1,2,3', 'order@K1~SEP~orderANN1, order@K2~SEP~orderANN2, order@K3~SEP~orderANN3'],
  [
    'stored again with another key, one stays one',
    () => queue.store(three, order(2, { key: 'K9' })),
    '1,2,3',
    'order@K1~SEP~orderANN1, order@K9~SEP~orderANN2, order@K3~SEP~orderANN3',
  ],
  [
    'a refused one is kept, and comes last',
    () => queue.refuse(queue.send(three, 'orderANN1'), 'orderANN1', why),
    '2,3,1',
    'order@K1~SEP~orderANN1, order@K2~SEP~orderANN2, order@K3~SEP~orderANN3',
  ],
  [
    'without an answer it keeps its place',
    () => queue.send(three, 'orderANN1'),
    '1,2,3',
    'order@K1~SEP~orderANN1, order@K2~SEP~orderANN2, order@K3~SEP~orderANN3',
  ],
  [
    'an accepted one goes',
    () => queue.accept(queue.send(three, 'orderANN1'), 'orderANN1', 'SO-1'),
    '2,3',
    'order@K2~SEP~orderANN2, order@K3~SEP~orderANN3',
  ],
  [
    'new answers to a survey take the place of older ones, also of those that were sent without an answer',
    () =>
      queue.store(
        queue.send(queue.store(three, order(4, { objectType: 'S', key: 'S1' })), 'orderANN4'),
        order(5, { objectType: 'S', key: 'S1' }),
      ),
    '1,2,3,5',
    'order@K1~SEP~orderANN1, order@K2~SEP~orderANN2, order@K3~SEP~orderANN3, order@S1~SEP~orderANN5',
  ],
  [
    'ids are compared whole',
    () => queue.remove(queue.store(three, order(11)), 'orderANN1'),
    '2,3,11',
    'order@K2~SEP~orderANN2, order@K3~SEP~orderANN3, order@K11~SEP~orderANN11',
  ],
])('Stored transactions: %s', (_, make, sent, list) => {
  const all = make()
  expect(ids(all)).toBe(sent)
  expect(rawLists(all).get('offlineDataIDList')).toBe(list)
  expect(rawLists(all).get('order')).toBe(list.replaceAll(', ', ';'))
})

test('What has been sent without an answer cannot be changed until the server has spoken', () => {
  const refused = queue.refuse(queue.send(three, 'orderANN1'), 'orderANN1', why)
  expect(rawLists(refused).get('orderANN1_result')).toBe('Too much.')
  // The refusal is kept inside the sent state as what was before, so release can bring it back
  // with its message.
  const sent = queue.send(refused, 'orderANN1')
  expect(() => queue.store(sent, order(1))).toThrow()
  expect(queue.release(sent, 'orderANN1')).toEqual(refused)
  expect(rawLists(queue.store(refused, order(1))).has('offlineDataIDResultList')).toBe(false)
})

test('A booked transaction is kept out of sight until its last attachment is through', () => {
  // Only its attachments keep a booked order in the queue: with none, accept would drop it at
  // once.
  const booked = queue.accept(queue.store([], order(1, { attachments: ['a', 'b'] })), 'orderANN1', 'SO-1')
  expect([queue.listed(booked, ann), rawLists(booked).size]).toEqual([[], 0])
  const half = queue.uploaded(booked, ['a'])
  expect(half[0]).toMatchObject({ attachments: ['b'], state: { kind: 'booked', key: 'SO-1' } })
  expect(queue.uploaded(half, ['b'])).toEqual([])
})

// isOf compares the user's whole code and the name of the server, but not the application. So "AN"
// gets nothing of ANN's, although her editor ids begin with it.
test.each<[string, Partial<Owner>, number]>([
  ['his own', {}, 3],
  ['from another application, too', { application: 'FIN' }, 3],
  ['also when the server has moved to https, or is typed differently', { server: 'http://One' }, 3],
  ['not those of another user', { user: 'AN' }, 0],
  ['not those for another server', { server: 'https://two' }, 0],
])('A user sees what he has stored: %s', (_, other, count) => {
  expect(queue.listed(three, { ...ann, ...other })).toHaveLength(count)
})

test('Where the server of a connection gets another address, what waits for it goes along, and nothing else', () => {
  // Each of the three differs from Ann in one thing that moveTo compares. They become numbers 4 to
  // 6 and lie behind her own orders, which is why slice(3) finds just them.
  const others = [{ user: 'BEN' }, { server: 'https://two' }, { application: 'FIN' }].map((more) => ({ ...ann, ...more }))
  const all = others.reduce((found, owner, index) => queue.store(found, order(4 + index, { owner })), three)
  const moved = queue.moveTo(all, { ...ann, server: 'http://One/' }, 'https://new')
  expect(queue.listed(moved, { ...ann, server: 'new' }).map(({ id }) => id)).toEqual(['orderANN1', 'orderANN2', 'orderANN3'])
  expect(moved.slice(3)).toEqual(all.slice(3))
})

test('A list of before is taken over, for the user whose editor wrote it', () => {
  const texts: Record<string, string> = {
    offlineDataIDList: 'order@K1~SEP~orderANN1 ,order@SO-7:~SEP~orderANN22',
    orderANN1: '<Detail1 domID="1"/>',
    orderANN22: '<Detail1 domID="1" dbID="SO-7:"/><Detail2 domID="1"/>',
    orderANN22_result: 'Too much.',
  }
  const older: TextStore = { length: 4, key: (index) => Object.keys(texts)[index]!, get: (key) => texts[key] ?? null }
  const found = readOlderLists(older)
  // These entries name no user as their owner, so the editor id decides: ANN22 is ANN and a
  // number, as long as no longer code fits.
  expect(ids(found)).toBe('1,22')
  expect(found[1]).toMatchObject({ finish: { mode: 'E', keys: 'SO-7:' }, state: { message: 'Too much.' } })
  // Without "AN" the ids leave "N1" and "N22", which are no numbers.
  expect(queue.listed(found, { ...ann, user: 'AN' })).toEqual([])
  // From here on ANN22 is read as number 2 of ANN2, because the longer known code wins. ANN1 stays
  // with ANN. This has to come after the expectation of "1,22" above.
  localStorage.setItem('OFFLINE-OBJ-ANN2', '') // has worked here, too
  expect([ids(found), queue.listed(found, { ...ann, user: 'ANN2' }).length]).toEqual(['1', 1])
})
