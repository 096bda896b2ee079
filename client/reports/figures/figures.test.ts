/*
 * Checks the pure steps between the server's rows and what a report shows: cards, tables, totals,
 * groups, filters and times. The tables and totals share one component, whose column `sum` serves
 * both as a figure and as the subtitle's total.
 */
import { expect, test } from 'vitest'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportComponent, ReportFilter } from '../../../wire/figures/reportMetadata.ts'
import { inWords } from '../filters/formatPeriod.ts'
import { createCardView, fillCard } from './createCardView.ts'
import { getFltrDataJson } from './getFltrDataJson.ts'
import { plainValue, valuesOf } from './ReportValues.ts'
import { getRefreshTimeText } from './refreshTime.ts'
import { creatFlxTbl, type FigureLine } from './tableOf.ts'
import { subTitleValTotal } from './totals.ts'
import { ZynDashBoardPage } from './ZynDashBoardPage.ts'

const manner = { parentId: 'chart1', parameters: '&region=N' }

// In turn: plain values; a name that begins with another name, where the longer has to match
// first; a value with braces and markup, which is escaped and not filled again; and a name the row
// lacks, which becomes empty, while the "&" of the parameters is escaped.
test.each([
  ['<b>{name}</b>: {amount}', { name: 'A', amount: '10' }, '<b>A</b>: 10'],
  ['{name_long} {name}', { name: 'short', name_long: 'long' }, 'long short'],
  ['{note} {name}', { note: 'name {x} <img onerror="a">', name: 'B' }, 'name {x} &lt;img onerror=&quot;a&quot;&gt; B'],
  ['<a href="x?PARAMETERLIST" id="{a_tag_parentid}">{missing}</a>', {}, '<a href="x?&amp;region=N" id="chart1"></a>'],
])('a card, "%s", says what its row says, and no markup of it', (layout, row: Record<string, string>, markup) => {
  expect(fillCard(layout, row, manner)).toBe(markup)
})

test('each line of a card leads to what lies behind its own row', () => {
  const taps: unknown[] = []
  const markup = '<table><tbody><tr><td>{name}</td></tr><tr><td>{sum}</td></tr></tbody></table>'
  const layout = { markup, orientation: '', kind: 'table', width: '', height: '' }
  const rows = [{ name: 'A' }, { name: 'B' }]
  const cards = createCardView(layout, rows, { ...manner, tapped: ({ name }) => taps.push(name) })
  for (const line of cards.querySelectorAll('tr')) line.click()
  expect(taps).toEqual(['A', 'A', 'B', 'B'])
})

const columns = (id: string, title: string, ...names: string[]) => ({
  id,
  title,
  columns: names.map((name) => ({ name, caption: name, align: id === 'x-axis' ? '' : 'right', renderAs: '', parentAxis: '' })),
})
/**
 * The cast lets the component have only what these tests read.
 */
const component = {
  title: 'Sales',
  groups: [columns('x-axis', '', 'city'), columns('2026', '2026', 'sum'), columns('subtitle', '', 'sum')],
} as unknown as ReportComponent
/**
 * The first name begins with "Total" and yet is an ordinary row; only the last is a total. The
 * sums are written so that any reformatting would show.
 */
const rows = [
  { city: 'Total Garden Supplies', sum: '007' },
  { city: 'Bonn', sum: '0.12345' },
  { city: 'Grand Total', sum: '1,234.5' },
]

test('a table has the columns of its groups as the server wrote them, and its last row below the others where that is their total', () => {
  const { lines, totals } = creatFlxTbl(component, rows, false)
  const textsIn = ({ cells }: Pick<FigureLine, 'cells'>): string[] => cells.map(({ text }) => text)
  expect(lines.map(textsIn)).toEqual([
    ['Total Garden Supplies', '007'],
    ['Bonn', '0.12345'],
  ])
  expect(textsIn(totals as FigureLine)).toEqual(['Grand Total', '1,234.5'])
  expect([lines[0], totals].map((line) => (line as FigureLine).cells[1]?.style)).toEqual([
    'FlexTable-Even-Cell-Right',
    'FlexTable-LblCell-Right',
  ])
})

// 12.5 + 7.4 is 19.9 and comes out as 20. In the second case 5 + 4 is 9, without the two total
// lines. Where every line is a total they count after all, and one unreadable loss leaves no total
// instead of a wrong one.
test.each<[string, FigureRow[], number | undefined]>([
  ['what is no number', [{ sum: '12.5' }, { sum: 'n/a' }, { sum: '' }, { sum: '7.4' }], 20],
  ['lines that are sums themselves', [{ sum: '5' }, { city: 'Total', sum: '5' }, { sum: '4' }, { city: 'Grand Total', sum: '9' }], 9],
  ['no line where all are sums', [{ city: 'Grand Total', sum: '9' }], 9],
  ['no loss that can’t be read: then there is none', [{ sum: '1,500.00' }, { sum: '(200.00)' }], undefined],
])('a total leaves out %s', (_, given, total) => expect(subTitleValTotal(component, given)).toBe(total))

test('rows without a group are a group, too', () => {
  const given: FigureRow[] = [{ city: 'Bonn' }, { city: '', sum: '7' }]
  expect(getFltrDataJson(given, 'city')).toMatchObject({ names: ['Bonn', ''], shown: 'Bonn' })
  // An empty string is a choice here, unlike undefined, which falls back to the group of the first
  // row, "Bonn".
  expect(getFltrDataJson(given, 'city', '').rows).toEqual([given[1]])
})

test('behind a row that says nothing of a filter, the filter stays', () => {
  const report = new ZynDashBoardPage('', { REGION: 'DE' }, { changed: () => {}, until: new AbortController().signal })
  // The row's empty REGION doesn't overwrite the "DE" that the report was opened with, while
  // `item` is added.
  expect(report.valuesFor(valuesOf({ item: 'Tea', REGION: '' }))).toEqual({ item: plainValue('Tea'), REGION: 'DE' })
})

// The code "1" is found among the filter's values and read as the period 202701. The same digits
// under REGION stay as they are, since only a period is put into words.
test.each([
  ['PERIOD', '202612', '202612', '2026 - Dec'],
  ['PERIOD', '1', '1', '2027 - Jan'],
  ['REGION', 'DK', 'Denmark', 'Denmark'],
  ['REGION', '202612', '202612', '202612'],
])('a value of the filter %s, "%s", reads the same wherever it comes from', (fieldName, code, words, expected) => {
  const filter = { fieldName, values: [{ code: '1', description: '202701' }] } as ReportFilter
  expect(inWords(filter, [{ code, words }])).toEqual([{ code, words: expected }])
})

// 23:59 on the day before is less than 24 hours back from 23:55, and still counts as yesterday.
test.each([
  ['2027-01-05T23:50', 'Today, 11:50 PM'],
  ['2027-01-04T23:59', 'Yesterday'],
  ['2026-12-31T12:00', '31/12/26'],
])('the age of figures goes by calendar days: %s', (time, text) => {
  // The present is passed in, so the outcome doesn't hang on the day of the run. Both times lack a
  // zone and are read as local.
  expect(getRefreshTimeText(new Date(time).getTime(), new Date('2027-01-05T23:55'))).toBe(text)
})
