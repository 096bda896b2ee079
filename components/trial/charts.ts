/*
 * Builds cards with sample charts and tables. The charts are plain descriptions, which `figures`
 * goes through twice: once as they are and once emptied of categories and series. `place` draws a
 * description into an element of its own, and `card` puts a title above it.
 */
import { html } from 'lit'
import type { Chart } from '../../kit/charts/Chart.ts'
import { drawChart } from '../../kit/charts/charts.ts'
import { drawTable } from '../../kit/rows/dataTable.ts'

/**
 * The series below match these by position, so a week added here needs a value in each of them.
 */
const weeks = ['W49', 'W50', 'W51', 'W52', 'W53', 'W1']
const sales = { name: 'Sales', values: [38_200, 41_700, 52_900, 61_310, 24_800, 35_600] }
/**
 * Holds the awkward values: W51 has none at all, W53 is zero and W1 is negative.
 */
const returns = { name: 'Returns', values: [1200, 800, undefined, 2400, 0, -300] }
/**
 * `as const` keeps 'line' and 'second' as literal types; without it they would widen to `string`.
 */
const visits = { name: 'Visits', values: [14, 22, 9, 31, 4, 12], kind: 'line', axis: 'second' } as const

/**
 * The figures in the pie's centre are typed by hand and equal its sum: 12480 + 8127 + 6840 + 5288
 * + 2900 = 35635, so change both together. The 60 days follow a formula that gives 0, 37, 74, 11
 * and so on, the same on every load. The regions mix full names, short codes in capitals and small
 * letters, and one place outside India.
 */
const charts: Chart[] = [
  { kind: 'column', title: 'Sales a week, EUR', categories: weeks, series: [sales] },
  {
    kind: 'column',
    title: 'Sales and visits',
    categories: weeks,
    series: [sales, returns, visits],
    settings: { valueTitle: 'EUR', secondTitle: 'Visits' },
  },
  { kind: 'column', title: 'Sales and returns', categories: weeks, series: [sales, returns], settings: { stacked: true } },
  {
    kind: 'column',
    title: 'Sales a day',
    categories: Array.from({ length: 60 }, (_, day) => `Day ${day + 1}`),
    series: [{ name: 'Sales', values: Array.from({ length: 60 }, (_, day) => (day * 37) % 100) }],
  },
  {
    kind: 'bar',
    title: 'Best customers, EUR',
    categories: ['Distribuciones Muñiz e Hijos', 'Bjørnstad Dagligvare AS', 'Großhandel Schönfelder GmbH & Co. KG'],
    series: [{ name: 'Sales', values: [12_480, 8127.8, 6840] }],
  },
  { kind: 'line', title: 'Sales and returns a week', categories: weeks, series: [sales, returns] },
  {
    kind: 'pie',
    title: 'Sales by category, EUR',
    categories: ['Cheese', 'Preserves', 'Coffee & tea', 'Fish', 'Others'],
    series: [{ name: 'Sales', values: [12_480, 8127, 6840, 5288, 2900] }],
    settings: { hole: 60, centre: ['35,635', 'January'] },
  },
  { kind: 'pie', title: 'Nothing sold', categories: ['Cheese', 'Fish'], series: [{ name: 'Sales', values: [0, 0] }] },
  {
    kind: 'heat',
    title: 'Orders by day and time',
    categories: ['8', '10', '12', '14', '16', '18'],
    series: [
      { name: 'Mon', values: [14, 22, 9, 12, 18, 4] },
      { name: 'Tue', values: [11, 19, 8, 15, 21, 6] },
      { name: 'Wed', values: [9, 16, 7, 11, 14, 3] },
    ],
  },
  {
    kind: 'bubble',
    title: 'Orders and visits, 2026',
    categories: ['Schönfelder', 'Muñiz', 'Bjørnstad', 'Nicolò', 'Grünwald'],
    series: [
      { name: 'Visits', values: [20, 12, 8, 16, 4] },
      { name: 'Orders', values: [62, 48, 26, 22, 54] },
      { name: 'Sales', values: [88_000, 52_000, 36_000, 21_000, 9000] },
    ],
  },
  {
    kind: 'regions',
    title: 'Bought in India, 2026, EUR',
    categories: ['Kerala', 'Karnataka', 'WB', 'as', 'Tamil Nadu', 'Bavaria'],
    series: [{ name: 'Sales', values: [118_000, 92_000, 84_000, 61_000, 45_000, 15_000] }],
  },
]

/** Its mark follows a tap, as what lies behind a point would open. */
function place(chart: Chart): HTMLElement {
  const element = document.createElement('div')
  // The callback uses `drawn` before it seems to exist. That works as long as it runs on a later
  // tap: called while `drawChart` is still at work, it would throw.
  const drawn = drawChart(element, chart, new AbortController().signal, (point) => drawn.mark(point))
  return element
}

const card = (title: string, inside: unknown): unknown =>
  html`<section class="card"><h2 class="componantTtl">${title}</h2>${inside}</section>`

/**
 * Cells are computed from the line's position, so a table looks the same each time: the third line
 * (place 2) has 2 orders and sales of 15838 % 10000, shown as 5838.00. The totals are fixed texts
 * and don't depend on `count`.
 */
const table = (count: number): HTMLElement =>
  drawTable(
    {
      title: 'Sales by customer',
      sorts: true,
      columns: [
        { name: 'Customer' },
        { name: 'Orders', group: 'January 2027', align: 'right' },
        { name: 'Sales', group: 'January 2027', align: 'right' },
        { name: 'Sales', group: 'December 2026', align: 'right' },
        { name: 'Overdue', group: 'Year 2026', align: 'right' },
      ],
      lines: Array.from({ length: count }, (_, place) => ({
        cells: [
          { text: `Großhandel Schönfelder GmbH & Co. KG ${place + 1}`, leads: place % 2 === 1 },
          String(place % 7),
          ((place * 7919) % 10_000).toFixed(2),
          '88,214.50',
          { text: '3,120.00', tone: 'bad' as const },
        ],
      })),
      totals: { cells: ['Total', '8', '35,635.31', '172,148.20', '4,084.10'] },
    },
    new AbortController().signal,
  ).element

/**
 * The emptied charts are copies, so the descriptions stay whole, and they keep their settings: the
 * pie still brings its centre text.
 */
export const figures = (): unknown => html`<div class="cards">
  ${charts.map((chart) => card(chart.title, place(chart)))}
  ${card('Sales by customer, EUR', table(5))}${card('Sales by customer, all', table(2000))}
  ${charts.map((chart) => card(`${chart.title}: nothing`, place({ ...chart, categories: [], series: [] })))}
</div>`
