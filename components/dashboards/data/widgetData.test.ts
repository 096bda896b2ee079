/*
 * Checks the way from a raw reply to what a widget shows, and from filter definitions to the
 * values and subtitle of a dashboard. readWidgetData first picks the part of a reply that the
 * filters choose, or a message; readRows then narrows its rows to what was tapped. The filter
 * tests build their metadata as JSON and send it through the real reader. Dates are counted from a
 * fixed day.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type DashboardFilter, type DashboardMetadata, readDashboardMetadata } from '../../../wire/figures/hosted/dashboards.ts'
import type { FilterValues } from '../../../wire/figures/hosted/filterText.ts'
import { applyFilters, getDashboardSubtitle } from './applyFilters.ts'
import { readRows, readWidgetData } from './widgetData.ts'

const bySite = { type: 'servlet', value: 'x', filterKey: 'SITE' }
/**
 * S3 is present but empty, unlike S9 below, which the reply lacks; both must end as nothing.
 */
const sites = { S1: [{ a: 1 }], S2: [{ a: 2 }], S3: [] }
const nothing = (message = 'No Data') => ({ kind: 'nothing', message })

// The status "OK" in one case is no list, so it is left out when the parts of all sites are
// joined.
test.each<[string, unknown, FilterValues, object]>([
  ['no rows', [], {}, nothing()],
  ['no rows in its data', { data: [] }, {}, nothing()],
  ['no members', {}, {}, nothing()],
  ['a failure', { status: 'Failure', data: [1] }, {}, nothing()],
  ['a failure in words', { result: { status: 'Failure', message: 'Not for you' } }, {}, nothing('Not for you')],
  ['nothing but words', { status: 'Success', message: 'Please wait' }, {}, nothing('Please wait')],
  ['rows in its data, whatever is chosen', { ...sites, data: [{ a: 0 }] }, { SITE: ['S1'] }, { kind: 'data', data: [{ a: 0 }] }],
  ['the part of a site', sites, { SITE: ['S1'] }, { kind: 'data', data: [{ a: 1 }] }],
  ['the parts of two sites', sites, { SITE: ['S1', 'S2'] }, { kind: 'data', data: [{ a: 1 }, { a: 2 }] }],
  ['the parts of all sites', { ...sites, status: 'OK' }, { SITE: [] }, { kind: 'data', data: [{ a: 1 }, { a: 2 }] }],
  ['no parts', { a: 1 }, { SITE: [] }, { kind: 'data', data: { a: 1 } }],
  ['nothing of a site', sites, { SITE: ['S9'] }, nothing()],
  ['a site without rows', sites, { SITE: ['S3'] }, nothing()],
])('a reply with %s is read as such', (_, reply, filters, read) => expect(readWidgetData(bySite, filters, reply)).toEqual(read))

/**
 * The blank after the first "Retail" is meant to be there: values are compared trimmed, so a tap
 * on "Retail" still finds that row.
 */
const orders = [
  { country: 'DE', kind: 'Retail ', sum: 1 },
  { country: 'DE', kind: 'Wholesale', sum: 2 },
  { country: 'FR', kind: 'Retail', sum: 3 },
]
// No row has a column "town", so that condition is dropped and country "DE" alone leaves the sums
// 1 and 2. A column that the rows do have must match, so "NO" leaves none.
test.each<[string, unknown, object, number[]]>([
  ['what was tapped, and what stands around it', orders, { column: 'kind', value: 'Retail', within: { country: 'DE' } }, [1]],
  ['columns that the rows have', { data: orders }, { column: 'town', value: 'Berlin', within: { country: 'DE' } }, [1, 2]],
  ['nothing', orders, { column: 'country', value: 'NO' }, []],
  ['nothing of a reply without rows', { country: 'DE' }, {}, []],
])('of its rows a widget gets those that match %s', (_, data, tapped, sums) => {
  const read = readRows({ kind: 'data', data }, tapped)
  expect(read).toEqual(sums.length ? { kind: 'data', data: sums.map((sum) => expect.objectContaining({ sum })) } : nothing())
})

// The last day of March shows what happens when the month before is shorter.
beforeEach(() => {
  localStorage.APPL_DATE_FORMAT = 'dd-MMM-yyyy'
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 2, 31) })
})
afterEach(() => void vi.useRealTimers())

/**
 * A filter belongs to the title unless the last argument, spread over the rest, says otherwise.
 */
const named = (col_name: string, type: string, default_value = '', more = {}): object => ({
  col_name,
  col_descr: col_name,
  type,
  default_value,
  show_ontitle: '1',
  ...more,
})
const board = (filter: object[], sub_title = ''): DashboardMetadata =>
  readDashboardMetadata(JSON.stringify({ sub_title, filters: { filter }, view: [{}] }))
const filtersOf = (...filter: object[]): readonly DashboardFilter[] => board(filter).filters.filter

test('filters begin with their defaults; what was chosen counts, also nothing', () => {
  const filters = filtersOf(
    named('A', '1', 'X'),
    named('DAY', '4', 'LAST(1,M)'),
    named('MONTH', '5', '02/2027'),
    named('YEAR', '6', 'LAST(1,Y)'),
  )
  // One month before 31 March 2027 is 28 February, the last day there is, and one year back gives
  // 2026.
  expect(applyFilters(filters)).toEqual({ A: ['X'], DAY: ['28-Feb-2027'], MONTH: ['02/2027'], YEAR: ['2026'] })
  // An empty list is a choice and keeps the default "X" out; only a filter missing from the
  // choices gets its default.
  expect(applyFilters(filters, { A: [], DAY: ['05-Jan-2027'] })).toMatchObject({ A: [], DAY: ['05-Jan-2027'] })
  expect(applyFilters(filtersOf(named('LIST', '1', 'X,Y', { multi_opt: '1' })))).toEqual({ LIST: ['X', 'Y'] })
})

// Blanks count here. Each date word adds one after itself and the whole subtitle another, so
// "March 2027" ends in two. "Sales" adds none, so the year sticks to it, and after CURRENT_YEAR it
// replaces the year. Filters without a value or not meant for the title are left out.
test.each([
  ['CURRENT_MONTH,CURRENT_YEAR', [], 'March 2027  '],
  ['Sales,CURRENT_YEAR', [], 'Sales2027  '],
  ['CURRENT_YEAR,Sales', [], 'Sales '],
  [
    '',
    [named('Region', '1', 'N'), named('Empty', '1'), named('Hidden', '1', 'x', { show_ontitle: '0' }), named('Month', '5', '02/2027')],
    'Region N, Month Feb 2027',
  ],
  ['CURRENT_YEAR', [named('Since', '4', 'CURRENT_DATE')], '2027  , Since 31-Mar-2027'],
])('below the title of a dashboard with "%s" and %j stands "%s"', (words, filters, text) =>
  expect(getDashboardSubtitle(board(filters, words))).toBe(text),
)
