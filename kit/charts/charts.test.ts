import '../theme.css'
import { expect, test } from 'vitest'
import { formatShortNumber } from '../texts/shortNumber.ts'
import type { Chart, ChartPoint } from './Chart.ts'
import { drawChart } from './charts.ts'
import { readBubbles } from './readBubbles.ts'
import { readKitChart } from './readKitChart.ts'
import { readSerialChart } from './readSerialChart.ts'

test.each([
  [999, '999'],
  [1000, '1K'],
  [-1500, '-1.5K'],
  [9999, '9.9K'],
  [38_200, '38K'],
  [2_000_000, '2M'],
  [12.345, '12.34'],
])('%d is short %s', (number, short) => expect(formatShortNumber(number)).toBe(short))

test('each configuration of a chart becomes the same kind of record', () => {
  const rows = [
    { week: 'W1', amount: '1,200.5', visits: 3 },
    { week: 'W2', amount: 'n/a', visits: null },
  ]
  const graphs = [
    { valueField: 'amount', title: 'Sales' },
    { valueField: 'visits', type: 'line' },
  ]
  expect(readSerialChart({ type: 'serial', dataProvider: rows, categoryField: 'week', graphs })).toMatchObject({
    kind: 'column',
    categories: ['W1', 'W2'],
    series: [
      { name: 'Sales', values: [1200.5, undefined] },
      { name: 'visits', values: [3, undefined], kind: 'line' },
    ],
  })
  const several = {
    chart: { caption: 'Sales', showValues: '1', yAxisName: 'EUR' },
    categories: [{ category: [{ label: 'Jan' }, { label: 'Feb' }] }],
    dataset: [
      { seriesname: 'A', data: [{ value: '1' }, {}] },
      { seriesname: 'B', renderAs: 'Line', parentYAxis: 'S', data: [{ value: 2 }, { value: 0 }] },
    ],
  }
  expect(readKitChart(several, 'StackedColumn2D')).toMatchObject({
    kind: 'column',
    title: 'Sales',
    categories: ['Jan', 'Feb'],
    series: [
      { name: 'A', values: [1, undefined] },
      { name: 'B', values: [2, 0], kind: 'line', axis: 'second' },
    ],
    settings: { stacked: true, labels: true, valueTitle: 'EUR' },
  })
  const heat = {
    dataset: {
      data: [
        { rowid: 'Mon', columnid: '8', value: 5 },
        { rowid: 'Tue', columnid: '9', value: 7 },
      ],
    },
  }
  expect(readKitChart(heat, 'heatmap')).toMatchObject({
    categories: ['8', '9'],
    series: [
      { name: 'Mon', values: [5, undefined] },
      { name: 'Tue', values: [undefined, 7] },
    ],
  })
  expect(readKitChart({ data: [{ id: 'KL', value: '9' }] }, 'india')).toMatchObject({
    kind: 'regions',
    categories: ['KL'],
    series: [{ values: [9] }],
  })
  expect(
    readBubbles({ datasets: [{ label: 'East', data: [{ x: 3, y: 4 }] }] }, 'Visits', 'Orders').series.map(({ values }) => values),
  ).toEqual([[3], [4], [undefined]])
})

test('a chart is drawn once it stands on the page, follows other values, tells what was tapped and gives its picture', async () => {
  const until = new AbortController()
  const place = document.createElement('div')
  place.style.width = '320px'
  const taps: ChartPoint[] = []
  const chart: Chart = { kind: 'column', title: 'Sales', categories: ['W1', 'W2'], series: [{ name: 'EUR', values: [1, 100] }] }
  const drawn = drawChart(place, chart, until.signal, (point) => taps.push(point))
  document.body.append(place)
  expect(place.querySelector('[role="img"]')?.getAttribute('aria-label')).toBe('Sales. W1: 1; W2: 100')
  expect((await drawn.picture())?.type).toBe('image/png')

  // Far above the low column, where a thumb lands.
  const canvas = place.querySelector('canvas')!
  const { left, top } = canvas.getBoundingClientRect()
  for (const type of ['mousedown', 'mouseup', 'click'])
    canvas.dispatchEvent(new MouseEvent(type, { bubbles: true, clientX: left + 80, clientY: top + 60 }))
  expect(taps).toMatchObject([{ category: 0, name: 'W1', value: 1 }])

  drawn.change({ ...chart, categories: [], series: [] })
  expect(place.textContent.trim()).toBe('No data found')
  expect(await drawn.picture()).toBeUndefined()
  until.abort()
  place.remove()
})
