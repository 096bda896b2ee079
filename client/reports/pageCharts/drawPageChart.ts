import type { Chart, ChartPoint } from '../../../kit/charts/Chart.ts'
import { type DrawnChart, drawChart } from '../../../kit/charts/charts.ts'
import { readBubbles } from '../../../kit/charts/readBubbles.ts'
import { readKitChart } from '../../../kit/charts/readKitChart.ts'
import { readSerialChart } from '../../../kit/charts/readSerialChart.ts'
import { queryText } from '../../../kit/requests/queryText.ts'
import { onPage } from '../../../kit/window.ts'
import { announce, exportEnded, savePicture } from './batchExport.ts'
import { drillDownAddress, drillDownFrame, lifeIn } from './frames.ts'
import { readChartLink } from './readChartLink.ts'

/** By the names that pages give them. */
const drawn = new Map<string, DrawnChart>()
let lastSerial: DrawnChart | undefined

/** The height that its page has given an element, in pixels; nothing where it is as high as what stands in it. */
function heightOf(place: HTMLElement): number | undefined {
  const isGiven = place.hasAttribute('height') || String(place.computedStyleMap?.().get('height') ?? 'auto') !== 'auto'
  if (!isGiven) return undefined
  place.replaceChildren()
  const { paddingTop, paddingBottom } = getComputedStyle(place)
  return place.clientHeight - Number.parseFloat(paddingTop) - Number.parseFloat(paddingBottom) || undefined
}

function draw(place: HTMLElement, chart: Chart, width?: number, height?: number): DrawnChart {
  const life = lifeIn(place)
  const given = height ?? heightOf(place)
  const leads = chart.series.some(({ links }) => links?.some(Boolean))
  const follow = ({ series, category }: ChartPoint): void => openBehind(place, chart.series[series]?.links?.[category])
  const made = drawChart(place, chart, life, leads ? follow : undefined)
  made.resize(width, given)
  return made
}

/** The page may have a way of its own to show a report; without one, it comes in a frame below the chart. */
function openBehind(place: HTMLElement, link = ''): void {
  const found = readChartLink(link)
  if (!found) return
  const { metadataName, values } = found
  const { CELL_VAL = '', ...others } = values
  const address = drillDownAddress(metadataName, CELL_VAL, `&${queryText(others)}`)
  const load = onPage<(name: string, address: string, parent: string) => void>('getModuleLoad')
  if (load) load(metadataName, address, place.id)
  else {
    if (place.nextElementSibling?.id === 'frame1') place.nextElementSibling.remove()
    place.after(drillDownFrame(address, 400))
  }
}

/** The first three categories; the others are pushed in. */
export const zoomLast = (): void => lastSerial?.zoom(0, 2)

/** "pie" has the sum of its values in the middle of a ring; "serial" and "stack" begin with three categories. */
export function drawSerial(place: HTMLElement, config: Record<string, unknown>, kind?: string): void {
  const chart = readSerialChart(config, kind)
  if (kind === 'pie' && chart.settings?.hole) {
    // The first label is the kit's own.
    const labels = (Array.isArray(config.allLabels) ? config.allLabels : []).slice(1).map((label: { text?: unknown }) => String(label.text))
    const total = chart.series[0]!.values.reduce<number>((sum, value) => sum + Math.trunc(value ?? 0), 0)
    chart.settings.centre = labels.map((label) => `${total} ${label}`)
  }
  lastSerial = draw(place, chart)
  if (kind === 'serial' || kind === 'stack') zoomLast()
}

interface KitChart {
  /** "heatmap", "india", or a file whose name tells the kind. */
  file: string
  name: string
  width?: number
  height?: number
  /** With a user, its picture goes into the PDF of its page. */
  user: string
  /** What that PDF is about. */
  subject: string
}

export async function drawKit(
  place: HTMLElement,
  config: object,
  { file, name, width, height, user, subject }: KitChart,
  close: () => void,
): Promise<void> {
  if (user) announce(name, user, subject)
  const chart = draw(place, readKitChart(config, file), width, height)
  drawn.set(name, chart)
  place.scrollIntoView()
  if (user) await exportEnded(await savePicture(name, await chart.picture()), close)
}

export function resize(name: string, width?: number, height?: number): void {
  const chart = drawn.get(name)
  if (!chart) throw new Error(`There is no chart "${name}".`)
  chart.resize(width, height)
}

export function drawBubbles(place: HTMLElement, data: object, across: string, up: string): void {
  draw(place, readBubbles(data, across, up))
}
