/*
 * Follows charts from the descriptions of servers to what stands on the page. The readers and the
 * placing of a ring are tried by their results alone, while drawChart runs in a real browser,
 * where taps are sent to the canvas and blue pixels are counted to tell what was drawn. Drawing is
 * asynchronous, so the tests await a picture or poll before they touch or measure a canvas. Each
 * test that draws ends by aborting its signal, which disposes of the drawing, and by removing its
 * element.
 */
import '../theme.css'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { formatShortNumber } from '../texts/shortNumber.ts'
import type { Chart, ChartPoint } from './Chart.ts'
import { drawChart } from './charts.ts'
import { pie } from './kinds/pie.ts'
import { regions } from './kinds/regions.ts'
import { lookOf } from './look.ts'
import { placeRing } from './placeRing.ts'
import { readBubbles } from './readBubbles.ts'
import { readKitChart } from './readKitChart.ts'
import { readSerialChart } from './readSerialChart.ts'

/** Whether a map can be had. */
const network = vi.hoisted(() => ({ isCut: false }))
// Everything but the loading of the map stays real. The flag is read at each call, so a test can
// let the first try fail and the next one succeed. It has to be hoisted because this mock is moved
// above the imports.
vi.mock('./ChartDrawing.ts', async (load: () => Promise<typeof import('./ChartDrawing.ts')>) => {
  const drawing = await load()
  return { ...drawing, loadIndia: () => (network.isCut ? Promise.reject(new Error('No network.')) : drawing.loadIndia()) }
})

// Digits are cut off, not rounded: 9999 gives 9.9K, where rounding would give 10K.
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
  // What is no number becomes undefined instead of being dropped, so each value keeps the place of
  // its category. A graph without a title is named by its field.
  expect(readSerialChart({ type: 'serial', dataProvider: rows, categoryField: 'week', graphs })).toMatchObject({
    kind: 'column',
    categories: ['W1', 'W2'],
    series: [
      { name: 'Sales', values: [1200.5, undefined] },
      { name: 'visits', values: [3, undefined], kind: 'line' },
    ],
  })
  // The null stands for a missing first value: the 1 after it must stay with Feb. A value of 0 is
  // a value and must not get lost as if it were missing.
  const several = {
    chart: { caption: 'Sales', showValues: '1', yAxisName: 'EUR' },
    categories: [{ category: [{ label: 'Jan' }, { label: 'Feb' }] }],
    dataset: [
      { seriesname: 'A', data: [null, { value: '1' }] },
      { seriesname: 'B', renderAs: 'Line', parentYAxis: 'S', data: [{ value: 2 }, { value: 0 }] },
    ],
  }
  expect(readKitChart(several, 'StackedColumn2D')).toMatchObject({
    kind: 'column',
    title: 'Sales',
    categories: ['Jan', 'Feb'],
    series: [
      { name: 'A', values: [undefined, 1] },
      { name: 'B', values: [2, 0], kind: 'line', axis: 'second' },
    ],
    settings: { stacked: true, labels: true, valueTitle: 'EUR' },
  })
  // Only two of the four cells are given. Rows become series, columns become categories, and the
  // other two cells are left undefined.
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
  // The three series are the place from left to right, the height and the size; this point has no
  // size.
  expect(
    readBubbles({ datasets: [{ label: 'East', data: [{ x: 3, y: 4 }] }] }, 'Visits', 'Orders').series.map(({ values }) => values),
  ).toEqual([[3], [4], [undefined]])
})

function tap(place: HTMLElement, x: number, y: number): void {
  const canvas = place.querySelector('canvas')!
  const { left, top } = canvas.getBoundingClientRect()
  // The library takes a click only after a press and a release at about the same spot, so all
  // three are sent. They must bubble, for it listens on an element around the canvas.
  for (const type of ['mousedown', 'mouseup', 'click'])
    canvas.dispatchEvent(new MouseEvent(type, { bubbles: true, clientX: left + x, clientY: top + y }))
}

test('a chart is drawn once it stands on the page, follows other values, tells what was tapped and gives its picture', async () => {
  const until = new AbortController()
  const place = document.createElement('div')
  place.style.width = '320px'
  const taps: ChartPoint[] = []
  const chart: Chart = { kind: 'column', title: 'Sales', categories: ['W1', 'W2'], series: [{ name: 'EUR', values: [1, 100] }] }
  // The element isn't in the document yet and has no width, so this call draws nothing by itself.
  const drawn = drawChart(place, chart, until.signal, (point) => taps.push(point))
  document.body.append(place)
  expect(place.querySelector('[role="img"]')?.getAttribute('aria-label')).toBe('Sales. W1: 1; W2: 100')
  expect((await drawn.picture())?.type).toBe('image/png')

  // Far above the low column, where a thumb lands, and on the label below it.
  tap(place, 80, 60)
  // With two columns on 320 pixels, 80 is the middle of the left half. The chart is at least 220
  // high, which puts 210 among the names.
  tap(place, 80, 210)
  expect(taps).toMatchObject(Array(2).fill({ category: 0, name: 'W1', value: 1 }))
  drawn.change({ ...chart, kind: 'bar' })
  // Waits for the bars to be drawn, since the canvas gets another height with them and the next
  // tap is measured by it.
  await drawn.picture()
  const { height } = place.querySelector('canvas')!.getBoundingClientRect()
  // Ten pixels from the left is on the names, outside the grid. Three quarters down is the second
  // of two bars, as the first stands on top.
  tap(place, 10, height * 0.75)
  expect(taps.at(-1)).toMatchObject({ category: 1, name: 'W2', value: 100 })

  drawn.change({ ...chart, categories: [], series: [] })
  expect(place.textContent.trim()).toBe('No data found')
  expect(await drawn.picture()).toBeUndefined()
  until.abort()
  place.remove()
})

/** How much of each half of a picture is blue. */
async function columnsIn(picture: Blob): Promise<number[]> {
  const image = await createImageBitmap(picture)
  const { width, height } = image
  const drawing = new OffscreenCanvas(width, height).getContext('2d')!
  drawing.drawImage(image, 0, 0)
  // Pixels come as four bytes, red, green, blue and alpha: place 2 of each four is blue, and two
  // before it is its red.
  return [0, width / 2].map((left) => {
    const { data } = drawing.getImageData(left, 0, width / 2, height)
    return data.filter((blue, at) => at % 4 === 2 && blue > 200 && data[at - 2]! < 120).length
  })
}

test('the picture of a chart that has just been drawn has all of it; losses are told apart by their size, too', async () => {
  const until = new AbortController()
  const place = document.createElement('div')
  document.body.append(place)
  const chart: Chart = { kind: 'column', title: '', categories: ['W1', 'W2'], series: [{ name: 'EUR', values: [-100, -50] }] }
  const drawn = drawChart(place, chart, until.signal)
  const [first = 0, second = 0] = await columnsIn((await drawn.picture())!)
  // Losses of 100 and 50 must cover areas of two to one, within 0.05.
  expect(first / second).toBeCloseTo(2, 1)
  // Nobody pushes the last weeks into a PDF.
  const weeks = Array.from({ length: 24 }, (_, place) => `W${place + 1}`)
  // Only the last four of 24 weeks have anything to show, so a picture of just the categories in
  // sight at first would have no blue.
  const late = [{ name: 'EUR', values: weeks.map((_, place) => (place < 20 ? 0 : 100)) }]
  for (const kind of ['column', 'bar'] as const) {
    drawn.change({ ...chart, kind, categories: weeks, series: late })
    expect((await columnsIn((await drawn.picture())!))[1]).toBeGreaterThan(1000)
  }
  // So many columns would make a canvas larger than browsers can turn into a picture, unless its
  // pixel ratio is lowered.
  const many = Array.from({ length: 1000 }, (_, place) => `W${place}`)
  drawn.change({ ...chart, categories: many, series: [{ name: 'EUR', values: many.map(() => 1) }] })
  expect(await drawn.picture()).toBeDefined()
  const series = ['Not yet released', 'The samples are on their way'].map((name) => ({ name, values: [1, 2] }))
  place.style.width = '200px'
  drawn.change({ ...chart, series })
  // A picture has at most two pixels for each one of the page, so 200 would give no more than 400.
  // Beyond 600 it must have been widened to fit both names.
  expect((await createImageBitmap((await drawn.picture())!)).width).toBeGreaterThan(2 * 300)

  const ringOf = (values: (number | undefined)[]) => {
    const given = { ...chart, series: [{ name: 'EUR', values }] }
    return pie({ chart: given, look: lookOf(place), leads: false, width: 300, height: 200, from: 0 })
  }
  const losses = ringOf([-100, -50])
  // A slice can't have a negative size, so it is drawn by the amount without its sign, while the
  // tip still says -50.
  expect(losses.series).toMatchObject([{ data: [{ value: 100 }, { value: 50 }] }])
  const said = (losses.tooltip as { formatter: (point: object) => string }).formatter
  expect(said({ dataIndex: 1 })).toBe('W2\n-50')
  const { formatter } = ringOf([undefined, 5]).legend as { formatter: (name: string) => string }
  expect(['W1', 'W2'].map(formatter)).toEqual(['{name|W1}{value|-}', '{name|W2}{value|5}'])
  until.abort()
  place.remove()
})

test.each([
  ['beside the ring', 326, undefined, 168],
  ['beside a smaller ring', 300, 120, 120],
  ['below it, where it is narrow', 141, undefined, 228],
  ['below it, where they fit', 150, 300, 300],
  ['nowhere', 150, 150, 150],
])('the names of slices stand %s', (where, width, given, height) => {
  const chart: Chart = { kind: 'pie', title: '', categories: ['Fish', 'Wine', 'Tea'], series: [] }
  const placed = placeRing(chart, width, given)
  const { radius, middle, names } = placed
  // The first word of the case's title is itself the expected place. "nowhere" doesn't begin with
  // a b, which gives undefined, just as a ring without names does.
  expect([placed.height, names && (names.top === 'middle' ? 'beside' : 'below')]).toEqual([height, /^b\w+/.exec(where)?.[0]])
  expect(middle[1] + radius).toBeLessThan(height)
  if (names) expect(names.left + names.width).toBeLessThanOrEqual(width)
})

test('a map shows all of itself in a given size, by percent each region’s share, and can be tried again when it hasn’t come', async () => {
  // Set before the chart is made, for its first drawing already asks for the map.
  network.isCut = true
  const until = new AbortController()
  const place = document.createElement('div')
  document.body.append(place)
  const data = [
    { id: 'TN', value: 3 },
    { id: 'JK', value: 1 },
  ]
  const chart = readKitChart({ chart: { mapByPercent: '1' }, data }, 'india')
  const drawn = drawChart(place, chart, until.signal)
  drawn.resize(350, 220)
  await expect.element(page.getByText('This couldn’t be loaded')).toBeVisible()
  network.isCut = false
  // Trying again only clears the loss and shows the element. As that gets a size once more, the
  // observer hears it and starts the drawing.
  await page.getByRole('button', { name: 'Try again' }).click()
  // In the far south, what is worth most has the strongest blue.
  await vi.waitFor(() => {
    // Reads from halfway down the given height of 220, where only the south of the map can be.
    const pixels = place.querySelector('canvas')!.getContext('2d')!.getImageData(0, 110, 350, 110).data
    expect(pixels.some((blue, at) => at % 4 === 2 && blue > 200 && pixels[at - 2]! < 120)).toBe(true)
  })
  const part = { chart, look: lookOf(place), leads: false, width: 350, height: 220, from: 0 }
  // The sum is 4, so 3 becomes 75% and 1 becomes 25%; the highest comes first.
  expect(regions(part).visualMap).toMatchObject({ text: ['75%', '25%'] })
  until.abort()
  place.remove()
})
