/*
 * Puts the two widgets on a page with two rows each and reads what they tell the dashboard.
 * `place` gives an element its data, listens to three events and waits until the rows are drawn.
 * What the listeners collect in `heard`, in the order of arrival, is what the tests compare.
 */
import { afterEach, expect, test } from 'vitest'
import type { ComponentData } from '../data/componentRows.ts'
import './PivotGrid.ts'
import './PvChart.ts'

const until = new AbortController()
/**
 * The signs "&", "=" and "<b>" would show at once if a value were read as part of a query or as
 * markup.
 */
const rows = [
  { REGION: 'North & South=1', AMOUNT: '<b>7</b>' },
  { REGION: 'East', AMOUNT: '5' },
]
const heard: unknown[] = []

// The list is emptied in place, or a test would also find the events of the one before it.
afterEach(() => {
  document.body.replaceChildren()
  heard.length = 0
})

async function place(name: string, dashboardData: ComponentData): Promise<HTMLElement> {
  const element = Object.assign(document.createElement(name), { dashboardData, until: until.signal })
  for (const event of ['onDrillDown', 'onRowSelect', 'onGetData'])
    element.addEventListener(event, ({ detail }: Event & { detail?: unknown }) => heard.push([event, detail]))
  // The listeners must be there first: the chart sends its sum without a tap, as soon as it has
  // its data.
  document.body.append(element)
  await expect.poll(() => element.textContent).toContain('East')
  return element
}

test('a tap chooses the row, and leads behind the value where there is a report', async () => {
  const chosen = await place('simple-grid', { data: { data: rows } })
  chosen.querySelector<HTMLElement>('tbody td')!.click()
  const led = await place('simple-grid', { data: rows, linkMetadata: 'by_region' })
  led.querySelector<HTMLElement>('tbody button')!.click()
  expect(heard).toEqual([
    ['onRowSelect', rows[0]],
    ['onRowSelect', rows[0]],
    ['onDrillDown', { linkMetadata: 'by_region', column: 'REGION', value: 'North & South=1' }],
  ])
})

test('a template has the values as text, and leads where it says so', async () => {
  const template = '<p drilldown="REGION">{{REGION}}: <i>{{AMOUNT}}</i>{{NOTE}}</p>'
  const element = await place('simple-grid', { data: rows, template, linkMetadata: 'by_region' })
  // No row has a NOTE, so that part of the template comes out empty.
  expect(element.querySelector('p')?.textContent).toBe('North & South=1: <b>7</b>')
  element.querySelector<HTMLElement>('p')!.click()
  expect(heard).toEqual([
    ['onRowSelect', rows[0]],
    ['onDrillDown', { linkMetadata: 'by_region', column: 'REGION', value: 'North & South=1' }],
  ])
})

// 7 + 5 is 12. "(7.00)" can't be read, so the answer is null and not the 5 that is left.
test.each([
  ['the sum of its figures', '7', 12],
  ['no sum where one can’t be read', '(7.00)', null],
])('a chart tells %s', async (_, AMOUNT, total) => {
  const column_group = [
    { id: 'x-axis', value: 'REGION' },
    { id: 'y-axis', value: 'AMOUNT' },
  ]
  await place('pv-chart', { data: [{ ...rows[0], AMOUNT }, rows[1]], column_group })
  expect(heard).toEqual([['onGetData', total]])
})
