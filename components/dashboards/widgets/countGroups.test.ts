/*
 * Feeds a few rows and column groups to countGroups and compares the labels, values and count that
 * come back. The cases cover counting, grouping, summing and plain names with values, in different
 * orders and shapes of the groups.
 */
import { expect, test } from 'vitest'
import { countGroups } from './countGroups.ts'

/**
 * Customer A comes twice, which sets counting customers apart from counting rows; "n/a" stands for
 * a figure that can't be read.
 */
const rows = [
  { CUST: 'A', KIND: 'Doctor', VISITS: '3' },
  { CUST: 'B', KIND: 'Retailer', VISITS: 'n/a' },
  { CUST: 'A', KIND: 'Doctor', VISITS: '5' },
]
const count = { aggFunction: 'COUNT', value: 'CUST' }
const group = { aggFunction: 'GROUP_BY', value: 'KIND' }
const [names, visits] = [{ value: 'CUST', key: true }, { value: 'VISITS' }]

// With both columns only the first row of A counts, so Doctor has 1; grouped alone it has 2. The
// visits of Doctor are 3 + 5 = 8, while Retailer has only "n/a" and so no sum.
test.each([
  ['customers by kind', [{ columns: [count, group] }], { labels: ['Doctor', 'Retailer'], values: [1, 1], count: 2 }],
  ['the same in the other order', [{ columns: group }, { columns: count }], { labels: ['Doctor', 'Retailer'], values: [1, 1], count: 2 }],
  ['all rows by kind', [{ columns: group }], { labels: ['Doctor', 'Retailer'], values: [2, 1] }],
  [
    'visits by kind',
    [{ columns: [group, { aggFunction: 'SUM', value: 'VISITS' }] }],
    { labels: ['Doctor', 'Retailer'], values: [8, undefined] },
  ],
  ['rows of each customer', [{ columns: count }], { labels: ['A', 'B'], values: [2, 1], count: 2 }],
  ['values under their names, which stand last', [{ columns: [visits, names] }], { labels: ['A', 'B', 'A'], values: [3, undefined, 5] }],
  ['nothing without columns', [{}], undefined],
])('a chart shows %s', (_, groups, expected) => expect(countGroups(rows, groups)).toEqual(expected))

test('where no sum can be had, such as with "(2.00)", the rows aren’t counted in its place', () => {
  const given = [
    { KIND: 'Doctor', VALUE: '5.00' },
    { KIND: 'Doctor', VALUE: '(2.00)' },
  ]
  // "5.00" can be read, so the column counts as figures, and the unreadable second value leaves
  // the group without a sum: neither 5 nor the 2 rows are shown.
  expect(countGroups(given, [{ columns: [group, { value: 'VALUE' }] }])).toEqual({ labels: ['Doctor'], values: [undefined] })
})
