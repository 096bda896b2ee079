/*
 * Runs small sets of rows through `pivotTable` and `pivotChart` and compares the texts, figures
 * and meanings that come out. Most tests share five rows and one slice, which `report` changes in
 * a few fields and passes through `readReport`, as a saved report would be. Which groups are open
 * is no state of the table: the caller hands over a set with each call, filled from `groupsAt`.
 * Lines and columns are addressed by their place, so the order of groups matters to nearly every
 * expectation.
 */
import { expect, test } from 'vitest'
import type { TableLine } from '../../../kit/rows/dataTable.ts'
import { meantBy } from '../data/DrillDownRequest.ts'
import { ownReport, type PivotReport, readReport } from './PivotReport.ts'
import { pivotChart } from './pivotChart.ts'
import { pivotTable } from './pivotTable.ts'

/**
 * The amounts mix text with a thousands comma, plain numbers, "n/a" and null, and one country is
 * empty. Germany has two customers, Italy has one customer with two rows.
 */
const rows = [
  { COUNTRY: 'Italy', CUSTOMER: 'Nicolò', MONTH: 'Nov', AMOUNT: '1,200.50' },
  { COUNTRY: 'Italy', CUSTOMER: 'Nicolò', MONTH: 'Dec', AMOUNT: 'n/a' },
  { COUNTRY: 'Germany', CUSTOMER: 'Grünwald', MONTH: 'Dec', AMOUNT: 10 },
  { COUNTRY: 'Germany', CUSTOMER: 'Schönfelder', MONTH: 'Dec', AMOUNT: 30 },
  { COUNTRY: '', CUSTOMER: 'North & South=1', MONTH: 'Nov', AMOUNT: null },
]
/**
 * The caption is in small letters to tell it from the id: headings show "country", while a tap
 * answers with "COUNTRY".
 */
const field = (id: string, more = {}) => ({ id, value: id.toLowerCase(), ...more })
const slice = {
  rows: [field('COUNTRY'), field('CUSTOMER')],
  columns: [field('MONTH')],
  measures: [field('AMOUNT')],
  showTotals: '1',
  showGrandTotals: true,
}
/**
 * A change replaces a whole list of the slice, so `columns: []` takes the months away.
 */
const report = (changes = {}, type = 'tree'): PivotReport => readReport({ type, slice: { ...slice, ...changes } })!
const texts = ({ cells }: TableLine): string[] => cells.map((cell) => (typeof cell === 'string' ? cell : cell.text))

test('groups begin closed with their sums, open one by one or all, and the total comes first', () => {
  const pivot = pivotTable(report(), rows)
  const closed = pivot.table('', new Set())
  expect(closed.columns.map(({ name }) => name)).toEqual(['country', 'Total', 'Nov', 'Dec'])
  // Germany is 10 + 30. Italy's "n/a" adds nothing and does not spoil the sum, so its Dec stays
  // empty. Groups are sorted by name with the blank one first, although Italy comes first in the
  // rows.
  expect(closed.lines.map(texts)).toEqual([
    ['(blank)', '', '', ''],
    ['Germany', '40.00', '', '40.00'],
    ['Italy', '1,200.50', '1,200.50', ''],
  ])
  expect(texts(closed.totals!)).toEqual(['Grand Total', '1,240.50', '1,200.50', '40.00'])
  // The second group is Germany, so its two customers are the only lines at depth 1.
  const open = pivot.table('', new Set([pivot.groupsAt()[1]!]))
  expect(open.lines.map((line) => [line.depth, texts(line)[0]])).toEqual([
    [0, '(blank)'],
    [0, 'Germany'],
    [1, 'Grünwald'],
    [1, 'Schönfelder'],
    [0, 'Italy'],
  ])
  // Three countries and the 1 + 2 + 1 customers below them make seven lines.
  expect(pivot.table('', new Set(pivot.groupsAt(0))).lines).toHaveLength(7)
})

test.each<[string, PivotReport, number, number, object]>([
  ['a name: its group and those above', report(), 3, 0, { COUNTRY: 'Germany', CUSTOMER: 'Schönfelder' }],
  ['a sum: its column, too', report(), 3, 3, { MONTH: 'Dec', COUNTRY: 'Germany', CUSTOMER: 'Schönfelder' }],
  ['a total: all columns', report(), 4, 1, { COUNTRY: 'Italy' }],
  ['a figure of a list: its line', report({ columns: [] }, 'flat'), 3, 2, { COUNTRY: 'Germany' }],
  ['a text of a list: itself', report({ columns: [] }, 'flat'), 3, 1, { CUSTOMER: 'Schönfelder' }],
])('a tap stands for what is around %s', (_, given, line, column, meant) => {
  const pivot = pivotTable(given, rows)
  // A list has no groups, and `slice` then gives an empty set where an index would give
  // `undefined`.
  const { lines } = pivot.table('', new Set(pivot.groupsAt().slice(1, 2)))
  const tapped = pivot.meaningOf(lines[line]!, column)
  expect(meantBy(tapped)).toEqual(meant)
  // `toEqual` doesn't heed the order of keys, so the innermost field, which comes last, is checked
  // by itself.
  expect(tapped?.column).toBe(Object.keys(meant).at(-1))
})

test('a column a level leaves the sums of open groups out, if it shall', () => {
  const pivot = pivotTable(report({ showTotals: false, showGrandTotals: false, columns: [] }, 'olap'), rows)
  const { columns, lines, totals } = pivot.table('', new Set(pivot.groupsAt()))
  expect(columns.map(({ name }) => name)).toEqual(['country', 'customer', 'amount'])
  // The first two lines, left out here, are the blank country and its customer.
  expect(lines.slice(2).map(texts)).toEqual([
    ['Germany', '', ''],
    ['', 'Grünwald', '10.00'],
    ['', 'Schönfelder', '30.00'],
    ['Italy', '', ''],
    ['', 'Nicolò', '1,200.50'],
  ])
  expect(totals).toBeUndefined()
})

// Italy has 1,200.50 and "n/a". The average divides by the one number, while the count is 2, as
// "n/a" is a filled cell. "MAX" shows that capitals don't matter.
test.each([
  ['sum', ['40.00', '1,200.50']],
  ['count', ['2', '2']],
  ['average', ['20.00', '1,200.50']],
  ['min', ['10.00', '1,200.50']],
  ['MAX', ['30.00', '1,200.50']],
])('%s leaves out what is no number', (aggrFunction, expected) => {
  const { lines } = pivotTable(report({ columns: [], measures: [field('AMOUNT', { aggrFunction })] }), rows).table('', new Set())
  expect(lines.slice(1).map((line) => texts(line)[1])).toEqual(expected)
})

test('a figure that can’t be read leaves no sum of which it is a part', () => {
  // Brackets look like a figure that can't be read, unlike "n/a". The blank month keeps its 300,
  // but Nov and the total of Italy, which would need the 200, stay empty.
  const given = [
    { COUNTRY: 'Italy', MONTH: '', AMOUNT: '300.00' },
    { COUNTRY: 'Italy', MONTH: 'Nov', AMOUNT: '(200.00)' },
  ]
  const table = (type: string) => pivotTable(report({ rows: [field('COUNTRY')] }, type), given).table('', new Set())
  expect(texts(table('tree').lines[0]!)).toEqual(['Italy', '', '300', ''])
  expect(texts(table('flat').totals!).at(-1)).toBe('')
  expect(pivotChart(report(), given, '').chart.series.map(({ name }) => name)).toEqual(['(blank)', 'Nov'])
})

// Two decimals are the least and six the most in these cases: a third is cut to 0.333333, and
// 0.0045 + 12.5 needs all four of its decimals.
test.each([
  [['0.0045', 12.5], ['0.0045', '12.50'], '12.5045'],
  [[0.1, 0.2], ['0.10', '0.20'], '0.30'],
  [[1 / 3, 2], ['0.333333', '2.00'], '2.333333'],
])('figures such as %j keep the decimals that they need', (amounts, shown, total) => {
  const given = amounts.map((AMOUNT, place) => ({ CUSTOMER: String(place), AMOUNT }))
  for (const type of ['tree', 'flat']) {
    const { lines, totals } = pivotTable(report({ rows: [field('CUSTOMER')], columns: [] }, type), given).table('', new Set())
    expect([...lines, totals!].map((line) => texts(line)[1])).toEqual([...shown, total])
  }
  // The chart gets numbers, and they must be equal to the last digit: 0.1 + 0.2 has to arrive as
  // 0.3, not as 0.30000000000000004.
  expect(pivotChart(report({ rows: [], columns: [] }), given, '').chart.series[0]!.values).toEqual([Number(total)])
})

test('a hundred columns have room, and an export has them all', () => {
  const many = Array.from({ length: 120 }, (_, place) => ({ COUNTRY: 'Italy', MONTH: `M${place}`, AMOUNT: 1 }))
  const [drawn, whole] = [pivotTable(report(), many), pivotTable(report(), many, false, Number.POSITIVE_INFINITY)]
  const count = (pivot: typeof drawn): number => pivot.table('', new Set()).columns.length
  // The name, the Total and 100 of the 120 months make 102 columns, with 20 missing. Without a
  // limit it is 2 + 120.
  expect([count(drawn), drawn.missing, count(whole), whole.missing]).toEqual([102, 20, 122, 0])
})

test('a list shows each value as it is, however its total is reckoned', () => {
  const measures = [field('AMOUNT', { aggrFunction: 'count', saysWay: true })]
  const { columns, lines, totals } = pivotTable(report({ rows: [field('CUSTOMER')], columns: [], measures }, 'flat'), rows).table(
    '',
    new Set(),
  )
  expect(columns.map(({ name }) => name)).toEqual(['customer', 'amount, count'])
  // The way of summing touches the last line alone: four of the five amounts are filled, as null
  // isn't counted.
  expect([...lines, totals!].map((line) => texts(line)[1])).toEqual(['1,200.50', 'n/a', '10.00', '30.00', '', '4'])
})

test('values stand in the order of their field, and a report without fields shows all columns of its rows', () => {
  const { chart } = pivotChart(report({ rows: [field('MONTH', { sortOrder: 'Dec, Nov' })], columns: [] }, 'bar'), rows, 'Sales')
  // Dec comes first by the given order, with 10 + 30, then Nov with 1200.5.
  expect(chart).toMatchObject({ kind: 'bar', categories: ['Dec', 'Nov'], series: [{ name: 'amount', values: [40, 1200.5] }] })
  const flat = pivotTable(ownReport({}), rows, true).table('', new Set())
  expect(flat.columns.map(({ name }) => name)).toEqual(['Country', 'Customer', 'Month', 'Amount'])
  // "n/a" keeps this column from being one of amounts, so 10 stays "10" where a measure would show
  // "10.00".
  expect(flat.lines.map((line) => texts(line)[3])).toEqual(['1,200.50', 'n/a', '10', '30', ''])
  const group = (id: string, value: string) => ({ id, value, aggrFunction: 'count' })
  const axes = { viewType: 'charts', column_group: [group('x-axis', 'COUNTRY'), group('y-axis', 'CUSTOMER')] }
  // The customers are counted for each country: one without a country, two in Germany, two in
  // Italy.
  expect(pivotChart(ownReport(axes), rows, '').chart).toMatchObject({ kind: 'bar', series: [{ values: [1, 2, 2] }] })
  // Here the rows use the axes as keys, so "Country" and "EUR" are mere captions. The value is 1
  // and not 5 because it is a count.
  const named = { ...axes, column_group: [group('x-axis', 'Country'), group('y-axis', 'EUR')], data: [{ 'x-axis': 'Italy', 'y-axis': 5 }] }
  expect(pivotChart(ownReport(named), named.data, '').chart).toMatchObject({
    categories: ['Italy'],
    series: [{ name: 'EUR', values: [1] }],
  })
})

// The ring adds up Italy's months to 1200.5 and has no value for the blank country. Without rows
// there is one category, with a series each for Nov and Dec.
test.each([
  [
    'a ring has the sums of all columns',
    {},
    'pie',
    { categories: ['(blank)', 'Germany', 'Italy'], series: [{ values: [undefined, 40, 1200.5] }] },
  ],
  [
    'without an axis the sums stand alone',
    { rows: [] },
    'bar',
    { categories: ['Total'], series: [{ values: [1200.5] }, { values: [40] }] },
  ],
])('in a chart nothing is left out: %s', (_, changes, type, expected) =>
  expect(pivotChart(report(changes, type), rows, '').chart).toMatchObject(expected),
)

test('a bar stands for its name and its series', () => {
  const measures = [field('AMOUNT'), field('AMOUNT', { aggrFunction: 'count' })]
  const { chart, meaningOf } = pivotChart(report({ measures }, 'bar'), rows, '')
  // The series are Nov and Dec with two measures each, so "Dec · amount" is number 2. Divided by
  // the two measures that gives column 1, which is Dec.
  const series = chart.series.findIndex(({ name }) => name === 'Dec · amount')
  const category = chart.categories.indexOf('Germany')
  expect(meaningOf({ category, series })).toEqual({ column: 'COUNTRY', value: 'Germany', within: { MONTH: 'Dec' } })
})
