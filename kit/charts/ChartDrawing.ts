import { BarChart, HeatmapChart, LineChart, MapChart, PieChart, ScatterChart } from 'echarts/charts'
import {
  DataZoomComponent,
  GeoComponent,
  GraphicComponent,
  GridComponent,
  LegendScrollComponent,
  TooltipComponent,
  VisualMapComponent,
} from 'echarts/components'
import { type EChartsType, format, init, use } from 'echarts/core'
import { LabelLayout } from 'echarts/features'
import { CanvasRenderer } from 'echarts/renderers'
import type { Chart, ChartPoint, ChartView, Mark } from './Chart.ts'
import { axes, zoomBar } from './kinds/axes.ts'
import { bubbles } from './kinds/bubbles.ts'
import { cells } from './kinds/cells.ts'
import { type ChartOption, type DrawnPart, fontOf, toldApart } from './kinds/drawnPart.ts'
import { pie } from './kinds/pie.ts'
import { regions } from './kinds/regions.ts'
import { lookOf } from './look.ts'
import { gapOfNames } from './placeRing.ts'

export { loadIndia } from './kinds/regions.ts'

use([BarChart, HeatmapChart, LineChart, MapChart, PieChart, ScatterChart, CanvasRenderer, LabelLayout])
use([DataZoomComponent, GeoComponent, GraphicComponent, GridComponent, LegendScrollComponent, TooltipComponent, VisualMapComponent])

const kinds: Record<Chart['kind'], (part: DrawnPart) => ChartOption> = {
  column: axes,
  bar: axes,
  line: axes,
  pie,
  bubble: bubbles,
  heat: cells,
  regions,
}

/** Of a picture, in pixels. */
const [longestSide, largestArea] = [65_000, 16_000_000]

/** A chart with room for all that it has: on its page further columns are pushed in, and names turned to. */
function drawWhole(chart: Chart, look: DrawnPart['look'], pageWidth: number, pageHeight: number) {
  const draw = (width: number, height: number, to?: number): ChartOption =>
    kinds[chart.kind]({ chart, look, leads: false, width, height, from: 0, to })
  // The names of slices stand below one another, those of series side by side, each with its colour.
  const below = chart.kind === 'pie' ? chart.categories : []
  const beside = chart.kind === 'pie' || chart.series.length < 2 ? [] : chart.series
  const words = beside.map(({ name }) => name).join('')
  const width = Math.max(pageWidth, format.getTextRect(words, fontOf(look)).width + 32 * beside.length)
  const height = Math.max(pageHeight, below.length * (look.size + 1 + gapOfNames))
  const option = draw(width, height)
  const [pushed] = [option.dataZoom ?? []].flat()
  if (!pushed) return { option, width, height }
  const times = chart.categories.length / (Number(pushed.endValue) + 1)
  const size = chart.kind === 'bar' ? { width, height: height * times } : { width: width * times, height }
  return { option: draw(size.width, size.height, chart.categories.length - 1), ...size }
}

/** The one place that knows the library. */
export class ChartDrawing {
  readonly #drawn: EChartsType
  #chart?: Chart
  #view?: ChartView
  #moves = !matchMedia('(prefers-reduced-motion: reduce)').matches

  /** `area`: an element of its own, or a canvas. */
  constructor(
    private readonly area: HTMLElement,
    until: AbortSignal,
    private readonly tapped?: (point: ChartPoint) => void,
  ) {
    this.#drawn = init(area, undefined, { devicePixelRatio })
    until.addEventListener('abort', () => this.#drawn.dispose(), { once: true })
    this.#drawn.on('datazoom', () => this.#keepZoom())
    this.#hearTaps()
  }

  /** What is there already is only drawn anew where its place has another size. */
  draw(chart: Chart, view: ChartView): void {
    const { area } = this
    // Out of the document it has no colours: it is drawn once its page has come back.
    if (!area.isConnected) return
    const isOther = chart !== this.#chart || view !== this.#view
    if (!this.#takeSize() && !isOther) return
    this.#chart = chart
    this.#view = view
    const [width, height] = [this.#drawn.getWidth(), this.#drawn.getHeight()]
    const option = kinds[chart.kind]({ ...view, chart, look: lookOf(area), leads: Boolean(this.tapped), width, height })
    // Only the first drawing grows: a mark or another width shouldn't.
    this.#drawn.setOption({ animation: this.#moves, animationDuration: 240, ...option }, { notMerge: true })
    this.#moves = false
  }

  /** True where its place has another size than before. */
  #takeSize(): boolean {
    const { clientWidth: width, clientHeight: height, style } = this.area
    if (!width || (width === this.#drawn.getWidth() && height === this.#drawn.getHeight())) return false
    const given = { width: style.width, height: style.height }
    this.#drawn.resize({ width, height })
    // The library would hold a canvas to the size of now.
    Object.assign(style, given)
    return true
  }

  /** Drawn by itself, for on its page a chart may still be growing. */
  picture(): Promise<Blob | undefined> {
    const look = lookOf(this.area)
    const { option, width, height } = drawWhole(this.#chart!, look, this.#drawn.getWidth(), this.#drawn.getHeight())
    const drawn = init(document.createElement('div'), undefined, { width, height })
    drawn.setOption({ ...option, animation: false })
    // Of a larger canvas browsers make no picture at all.
    const pixelRatio = Math.min(2, longestSide / Math.max(width, height), Math.sqrt(largestArea / (width * height)))
    const canvas = drawn.renderToCanvas({ pixelRatio, backgroundColor: look.surface })
    drawn.dispose()
    return new Promise((resolve) => canvas.toBlob((picture) => resolve(picture ?? undefined)))
  }

  #keepZoom(): void {
    const [zoom] = (this.#drawn.getOption() as { dataZoom?: { startValue: number; endValue: number }[] }).dataZoom ?? []
    if (zoom && this.#view) Object.assign(this.#view, { from: zoom.startValue, to: zoom.endValue })
  }

  /** As if the user had tapped it. */
  tap({ category, series }: Mark, left = this.#leftOf(category)): void {
    const { categories = [], series: all = [] } = this.#chart ?? {}
    if (category in categories) this.tapped?.({ category, series, name: categories[category]!, value: all[series]?.values[category], left })
  }

  get #hasColumns(): boolean {
    return this.#chart?.kind === 'column' || this.#chart?.kind === 'line'
  }

  #leftOf(category: number): number {
    return this.#hasColumns ? (this.#drawn.convertToPixel({ xAxisIndex: 0 }, category) as unknown as number) : this.area.clientWidth / 2
  }

  /** With one series, all that stands above and below a column counts for it, and what is beside a bar: a thumb misses a low one. */
  get #isWide(): boolean {
    return kinds[this.#chart!.kind] === axes && this.#chart!.series.length === 1
  }

  #categoryAt(x: number, y: number): number | undefined {
    const { clientWidth, clientHeight } = this.area
    if (y > clientHeight - zoomBar) return undefined
    // Names stand outside the grid: what is beside or above them is within it.
    const inside = this.#hasColumns ? [x, Math.min(y, clientHeight / 2)] : [Math.max(x, clientWidth / 2), y]
    if (!this.#drawn.containPixel('grid', inside)) return undefined
    const [across = -1, up = -1] = this.#drawn.convertFromPixel({ gridIndex: 0 }, inside) as number[]
    return Math.max(0, Math.round(this.#hasColumns ? across : up))
  }

  #hearTaps(): void {
    this.#drawn.on('click', ({ dataIndex, seriesIndex = 0, data, event }) => {
      const left = (event as unknown as { offsetX: number }).offsetX
      if (this.#chart!.kind === 'heat') {
        const [category = -1, series = 0] = (data as { value: number[] }).value
        this.tap({ category, series }, left)
      } else if (!this.#isWide) this.tap({ category: dataIndex, series: seriesIndex }, left)
    })
    this.#drawn.getZr().on('click', ({ offsetX, offsetY }) => {
      const category = this.#isWide ? this.#categoryAt(offsetX, offsetY) : undefined
      if (category !== undefined) this.tap({ category, series: 0 }, this.#hasColumns ? undefined : offsetX)
    })
    // A thin slice is easier to hit by its name.
    this.#drawn.on('legendselectchanged', (change) => {
      if (this.#chart!.kind !== 'pie') return
      this.#drawn.dispatchAction({ type: 'legendAllSelect' })
      this.tap({ category: toldApart(this.#chart!.categories).indexOf((change as { name: string }).name), series: 0 })
    })
  }
}
