/*
 * Builds filters, applies them to a single order and compares the outcome, then checks which
 * answers a column offers for a set of rows. A shared map of descriptors decides whether a value
 * is compared as a number, a day or the words that people read. Each case of the table lays its
 * differences over one base filter, has `filterHolds` make the predicate and calls it with the
 * order. The second test sends rows through `writtenIn` and `valuesOf` instead, with no filter in
 * between.
 */
import { expect, test } from 'vitest'
import type { QuickFilter } from '../../../wire/search/tagging.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { Columns } from '../../fields/describeFields.ts'
import { plainField } from '../../fields/layout/LooseForm.ts'
import type { FilteredRow } from './columns.ts'
import { valuesOf, writtenIn } from './columns.ts'
import { filterHolds } from './filterHolds.ts'

const of = (name: string, label: string, more: Partial<Descriptor> = {}) => [name, plainField(`Detail1.0.${name}`, label, more)] as const
const lists = { R: 'Retail', G: 'Gastronomy' }
/**
 * Options hold the words first and the kept value second, so the entries are turned round: D:
 * 'Draft' becomes ['Draft', 'D'].
 */
const options = Object.entries({ D: 'Draft', C: 'Confirmed' }).map(([kept, shown]) => [shown, kept] as const)
const columns: Columns = new Map([
  of('city', 'City'),
  of('amount', 'Amount', { type: 'decimal', precision: 2 }),
  of('due', 'Due', { type: 'java.util.Date' }),
  of('status', 'Status', { options }),
  of('lift', 'Needs a tail lift', { format: '[yes/no]' }),
  of('days', 'Delivery days', {
    format: '[multiInput]',
    options: [
      ['Monday', 'MO'],
      ['Friday', 'FR'],
    ],
  }),
  of('list', 'Price list', { options: Object.entries(lists).map(([kept, shown]) => [shown, kept]) }),
])
/**
 * A field that a row lacks reads as an empty string, so `row({})` is empty in every column.
 */
const row = (fields: Record<string, string>): FilteredRow => ({ value: (field) => fields[field] ?? '' })
const order = row({
  city: 'Béziers, Old Town',
  amount: '900.50',
  due: '05-Jan-2027 14:00',
  status: 'C',
  lift: 'false',
  days: 'MO,WE',
  list: 'G',
})

// 'MO,WE' answers to the whole as well as to 'MO' alone, and so fails "!= 'WE'". A chosen
// 'béziers, old town' has to match exactly and fails on its capitals, while an expression
// overlooks case and accents. Typed amounts are read as numbers: '900,50' equals 900.50, but '900'
// doesn't.
test.each<[Partial<QuickFilter>, string[], boolean | undefined]>([
  [{ column: 'status' }, ['D', 'C'], true],
  [{ column: 'status' }, ['D'], false],
  [{ column: 'lift' }, ['N'], true],
  [{ column: 'lift' }, ['Y'], false],
  [{ column: 'days' }, ['MO'], true],
  [{ column: 'days' }, ['MO,WE'], true],
  [{ column: 'days' }, ['FR', 'TU'], false],
  [{ type: 'E', expression: "days = 'MO' And lift = 'N'" }, [], true],
  [{ type: 'E', expression: "days != 'WE'" }, [], false],
  [{ type: 'E', expression: "days != 'FR' And days LIKE '%mond%'" }, [], true],
  [{ column: 'city' }, ['béziers, old town'], false],
  [{ type: 'E', expression: "city = 'beziers, old town' And status = 'D'" }, [], false],
  [{ type: 'E', expression: "city = 'beziers, old town' And status = 'C'" }, [], true],
  [{ column: 'amount', gui: 'R' }, ['900.5'], true],
  [{ column: 'amount', gui: 'T' }, ['900'], false],
  [{ column: 'amount', gui: 'T' }, ['900,50'], true],
  [{ column: 'list', gui: 'T' }, ['gastro'], true],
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
  // An unreadable filter, or one that asks for a field that is gone, gives no predicate; `?.` then
  // yields undefined, which the table keeps apart from false.
  expect(filterHolds({ ...own, ...finds }, chosen, columns)?.(order)).toBe(isThrough)
})

test('the answers of a column are offered once each, in their order and words, with those that are chosen', () => {
  const rows = [
    order,
    row({ status: 'D', amount: '1000', due: '12-Feb-2026', lift: 'N', days: 'FR' }),
    row({ status: 'x', amount: '900.5', due: '05-Jan-2027', lift: 'Y', days: 'MO' }),
    row({ status: 'X', lift: 'true' }),
    row({}),
  ]
  const offered = (name: string, chosen: string[] = []) => valuesOf(writtenIn(rows, name), columns.get(name)!, chosen)
  // Known options come first in their own order, then unknown values, with 'x' and 'X' apart. The
  // empty row adds nothing.
  expect(offered('status').map(([words]) => words)).toEqual(['Draft', 'Confirmed', 'x', 'X'])
  // 'false' and 'N' come to one answer, as do 'true' and 'Y'.
  expect(offered('lift', ['N'])).toEqual([
    ['No', 'N'],
    ['Yes', 'Y'],
  ])
  expect(offered('days').map(([words]) => words)).toEqual(['Monday', 'Friday', 'WE'])
  // 900.50 and 900.5 are one number, so they are offered once.
  expect(offered('amount', ['900.5'])).toEqual([
    ['900.50', '900.5'],
    ['1,000.00', '1000'],
  ])
  // The chosen day is in no row, yet it is offered, in its place by date.
  expect(offered('due', ['01-Mar-2026']).map(([words]) => words)).toEqual(['12-Feb-2026', '01-Mar-2026', '05-Jan-2027'])
})
