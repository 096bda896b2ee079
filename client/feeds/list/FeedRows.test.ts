/*
 * Plays the server for FeedRows and checks filtering, the joining of pages, renewal and what is
 * asked for next. askNext gives the request that is due, add answers it with a file of rows, and
 * rangeOf tells which row numbers a request covers. The number given to the constructor is the
 * length of a page; how many rows an answer has against it helps decide whether the list is
 * complete.
 */
import { expect, test } from 'vitest'
import { writeFeedRow } from '../../../wire/records/feedRows.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { FeedRows } from './FeedRows.ts'
import type { Loading } from './feedLoading.ts'

/**
 * The city is the key. The ids begin at 1 in every file, so rows of different pages share them.
 */
const file = (...cities: string[]) => ({
  sheet: '',
  rows: cities.map((city, index) => writeFeedRow('1', { domID: String(index + 1), keys: ['city'], fields: { city } })),
})

test('only rows that hold every test are shown, also of those that arrive later, and each test ends alone', () => {
  const rows = new FeedRows(new ObjDetails('customer'), 3)
  const shown = (): string => rows.shown.map(({ data }) => data.city).join()
  rows.filter('find', ({ searchText }) => searchText.includes('b'))
  rows.filter('tags', ({ data }) => data.city!.length > 4)
  rows.add(rows.askNext()!, file('Bonn', 'Bremen', 'Kiel'), false)
  expect(rows.add(rows.askNext()!, file('Hamburg', 'Berlin'), false).map(({ key }) => key)).toEqual(['Hamburg:', 'Berlin:'])
  // Kiel has no "b", and Bonn with its 4 letters fails the test of length. The second page brings
  // 2 rows where 3 were asked for, which completes the list.
  expect([shown(), rows.arrived.length, rows.paging.kind]).toEqual(['Bremen,Hamburg,Berlin', 5, 'complete'])
  // Another test of the same name takes the place of the first.
  rows.filter('find', ({ searchText }) => searchText.includes('n'))
  expect(shown()).toBe('Bremen,Berlin')
  rows.filter('tags')
  expect(shown()).toBe('Bonn,Bremen,Berlin')
  // Until something else is filtered, a new record is seen in any case.
  rows.enter(writeFeedRow('1', { domID: '6', keys: [], fields: { city: 'Ulm' } }))
  // Ulm has no "n" and still stands first. It names no key fields itself, so its key rests on
  // those that the list knows.
  expect([shown(), rows.shown[0]?.key]).toEqual(['Ulm,Bonn,Bremen,Berlin', 'Ulm:'])
  rows.filter('find')
  expect([rows.isFiltered, rows.shown]).toEqual([false, rows.arrived])
})

test('lines that share the key of their order are all there, on both sides of the end of a page, and follow the server', () => {
  // The order is the first letter of the item: B1, B2 and B3 all have the key "B:" and differ only
  // in their other words.
  const lines = (...goods: string[]) => ({
    ...file(),
    rows: goods.map((item, index) => writeFeedRow('2', { domID: String(index + 1), keys: ['order'], fields: { order: item[0]!, item } })),
  })
  const details = new ObjDetails('invoice')
  details.object.feedForm = '2'
  const rows = new FeedRows(details, 3)
  const goods = (): string => rows.arrived.map(({ data }) => data.item).join()
  rows.add(rows.askNext()!, lines('A1', 'B1', 'B2'), false)
  // Somebody has entered a line meanwhile: the page begins with one that is here.
  rows.add(rows.askNext()!, lines('B2', 'B3', 'C1'), false)
  // B2 comes twice and is kept once, while B3 stays: comparing keys alone would lose it.
  expect(goods()).toBe('A1,B1,B2,B3,C1')
  const [, oneOfB] = rows.arrived
  const last = rows.arrived.slice(-1)
  // A server that gives one page at a time says nothing of what follows.
  rows.renew(last, lines('A1', 'B1', 'B2'))
  expect(goods()).toBe('A1,B1,B2,B3,C1')
  rows.renew([oneOfB!], lines('A1', 'A2', 'B1', 'B4', 'C1', 'D1'))
  // B2 and B3 have gone, A2 and B4 have come in. D1 stays out, as it lies behind C1, the last row
  // that had arrived.
  expect(goods()).toBe('A1,A2,B1,B4,C1')
  rows.renew([oneOfB!], lines('A2', 'B1', 'B4', 'B5', 'C1', 'D1'))
  // Only B1 is named, yet A1 goes and B5 comes: the answer counts for the whole stretch that it
  // covers.
  expect(goods()).toBe('A2,B1,B4,B5,C1')
})

test('so many rows have come to a list that was complete that others may follow: they are asked for', () => {
  const rows = new FeedRows(new ObjDetails('customer'), 3)
  rows.add(rows.askNext()!, file('Bonn', 'Kiel'), false)
  rows.renew(rows.arrived, file('Aachen', 'Bonn', 'Celle', 'Emden'), 5)
  // Four rows came where the last argument says 5, so nothing follows them. Below, 7 rows for 7
  // leave the end open again.
  expect(rows.paging.kind).toBe('complete')
  // One has gone: for the server the next one is the eighth.
  rows.renew(rows.arrived, file('Aachen', 'Bonn', 'Celle', 'Emden', 'Fulda', 'Gotha', 'Halle'), 7)
  expect(rows.rangeOf(rows.askNext()!)).toEqual([8, 10])
})

test('a server that gives fewer rows at a time than it is asked for is asked for the rest, until nothing new comes', () => {
  const rows = new FeedRows(new ObjDetails('customer'), 5)
  const last = ['Lyon', 'Oslo', 'Riga']
  // Each entry holds a page and the range expected next. With pages of 5, two rows lead to 3 to 7
  // and five rows to 6 to 10; the repeated page brings nothing new and has no range.
  for (const [cities, next] of [
    [
      ['Bonn', 'Kiel'],
      [3, 7],
    ],
    [last, [6, 10]],
    [last],
  ] as const) {
    // The total of 9 keeps a short page from ending the list, as it does where no total is given.
    // It doesn't keep the list open once a page repeats, though only 5 rows are there.
    rows.add(rows.askNext()!, { ...file(...cities), total: 9 }, false)
    expect([rows.paging.kind, next]).toEqual(next ? ['more', rows.rangeOf(rows.paging as Loading)] : ['complete', undefined])
  }
})

test('what somebody has deleted goes when other rows are asked for, and the next page leaves out no record', () => {
  const rows = new FeedRows(new ObjDetails('customer'), 3)
  rows.add(rows.askNext()!, file('Bonn', 'Kiel', 'Lyon'), false)
  rows.renew(rows.arrived.slice(0, 1), file('Bonn', 'Lyon', 'Oslo', 'Riga'), 6)
  expect(rows.arrived.map(({ key }) => key).join('')).toBe('Bonn:Lyon:')
  // With Kiel gone two rows are left, and Oslo is now the server's third. Going on from 4, after
  // the three that had arrived, would skip it.
  expect(rows.rangeOf(rows.askNext()!)).toEqual([3, 5])
})

test('a record that has moved from the first page to the third stands there once', () => {
  const rows = new FeedRows(new ObjDetails('customer'), 2)
  // Bonn on the third page has a key that came with the first, so only Riga is added. Comparing
  // with just the page before would let Bonn in twice.
  for (const page of [file('Bonn', 'Kiel'), file('Lyon', 'Oslo'), file('Bonn', 'Riga')]) rows.add(rows.askNext()!, page, false)
  expect(rows.arrived.map(({ key }) => key).join('')).toBe('Bonn:Kiel:Lyon:Oslo:Riga:')
})
