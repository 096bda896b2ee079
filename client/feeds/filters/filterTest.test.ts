/*
 * Applies `filterTest` to one order and checks the values that columns offer. The columns state
 * their `kind` outright, and that kind decides how a condition compares: codes exactly, text
 * without regard to case and accents, numbers and dates by what they are. Cases differ from a base
 * filter only in what they name.
 */
import { expect, test } from 'vitest'
import type { QuickFilter } from '../../../wire/search/tagging.ts'
import type { Column, FilteredRow } from './columns.ts'
import { valuesOf, writtenIn } from './columns.ts'
import { filterTest } from './filterTest.ts'

const columns: Column[] = [
  { name: 'city', label: 'City', kind: 'text', options: [] },
  { name: 'amount', label: 'Amount', kind: 'number', options: [] },
  { name: 'due', label: 'Due', kind: 'date', options: [] },
  {
    name: 'status',
    label: 'Status',
    kind: 'code',
    options: [
      ['Draft', 'D'],
      ['Confirmed', 'C'],
    ],
  },
]
const row = (fields: Record<string, string>): FilteredRow => ({ value: (field) => fields[field] ?? '' })
const order = row({ city: 'Béziers, Old Town', amount: '900.50', due: '05-Jan-2027 14:00', status: 'C', note: "O'Neil" })

// 'c' fails against the status 'C', as codes are exact. A value chosen from a text column is
// treated as a code too, so 'béziers, old town' fails. With gui 'T' each word becomes a condition
// of its own and all must hold: 'town beziers' passes in any order, 'Beziers Cork' fails for want
// of Cork.
test.each<[Partial<QuickFilter>, string[], boolean | undefined]>([
  [{ column: 'status' }, ['D', 'C'], true],
  [{ column: 'status' }, ['D'], false],
  [{ column: 'status' }, ['c'], false],
  [{ column: 'city' }, ['béziers, old town'], false],
  [{ type: 'E', expression: "city = 'beziers, old town' And status = 'c'" }, [], false],
  [{ type: 'E', expression: "city = 'beziers, old town' And status = 'C'" }, [], true],
  [{ column: 'amount', gui: 'R' }, ['900.5'], true],
  [{ column: 'amount', gui: 'T' }, ['900'], false],
  [{ column: 'due', gui: 'D' }, ['05-Jan-2027'], true],
  [{ column: 'city', gui: 'T' }, ['town beziers'], true],
  [{ column: 'city', gui: 'T' }, ['Beziers Cork'], false],
  [{ type: 'E', expression: " amount > '1000' Or due = '05-Jan-2027' " }, [], true],
  [{ type: 'E', expression: "gone = '1'" }, [], undefined],
  [{ type: 'E', expression: "city = 'Cork" }, [], undefined],
])('%o with %s lets the order through: %s', (finds, chosen, isThrough) => {
  const own = {
    form: '1',
    name: 'Own',
    title: 'Own',
    type: 'C',
    gui: 'C',
    isDefault: false,
    expression: '',
    column: '',
    values: [],
  } as const
  expect(filterTest({ ...own, ...finds }, chosen, columns)?.(order)).toBe(isThrough)
})

test('the values of a column are offered once each, in their order and words, with those that are chosen', () => {
  const rows = [
    order,
    row({ status: 'D', amount: '1000', due: '12-Feb-2026' }),
    row({ status: 'x', amount: '900.5', due: '05-Jan-2027' }),
    row({ status: 'X' }),
    row({}),
  ]
  // Columns are picked by their place in the list: 1 is the amount, 2 the due date, 3 the status.
  const values = (column: number, chosen: string[] = []) => valuesOf(writtenIn(rows, columns[column]!.name), columns[column]!, chosen)
  expect(values(3)).toEqual([
    ['Draft', 'D'],
    ['Confirmed', 'C'],
    ['x', 'x'],
    ['X', 'X'],
  ])
  expect(values(1, ['900.5']).map(([, value]) => value)).toEqual(['900.5', '1000'])
  // Two rows share 5 January, one with a time and one without; the day is offered once, as the
  // first row writes it.
  expect(values(2, ['01-Mar-2026']).map(([, value]) => value)).toEqual(['12-Feb-2026', '01-Mar-2026', '05-Jan-2027 14:00'])
})
