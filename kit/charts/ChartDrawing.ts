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
import { type EChartsType, init, use } from 'echarts/core'
import { LabelLayout } from 'echarts/features'
import { CanvasRenderer } from 'echarts/renderers'
import type { Chart, ChartPoint } from './Chart.ts'
import type { Mark } from './chartPoints.ts'
import { axes } from './kinds/axes.ts'
import { bubbles } from './kinds/bubbles.ts'
import { cells } from './kinds/cells.ts'
import { type ChartOption, type DrawnPart, toldApart } from './kinds/drawnPart.ts'
import { pie } from './kinds/pie.ts'
import { loadIndia, regions } from './kinds/regions.ts'
import { lookOf } from './look.ts'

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

/** The one place that knows the library. */
export class ChartDrawing {
  readonly #drawn: EChartsType
  #marked: DrawnPart['marked']
  #from = 0
  #to: number | undefined
  #isBehind = false
  #moves = !matchMedia('(prefers-reduced-motion: reduce)').matches

  constructor(
    private readonly area: HTMLElement,
    private chart: Chart,
    until: AbortSignal,
    private readonly tapped?: (point: ChartPoint) => void,
  ) {
    this.#drawn = init(area)
    until.addEventListener('abort', () => this.#drawn.dispose(), { once: true })
    this.#drawn.on('datazoom', () => this.#keepZoom())
    this.#hearTaps()
    this.#draw()
  }

  show(chart: Chart): void {
    this.chart = chart
    this.#marked = undefined
    this.#from = 0
    this.#to = undefined
    this.#draw()
  }

  follow(): void {
    const { clientWidth, clientHeight } = this.area
    if (!this.#isBehind && clientWidth === this.#drawn.getWidth() && clientHeight === this.#drawn.getHeight()) return
    this.#drawn.resize()
    this.#draw()
  }

  zoom(from: number, to: number): void {
    this.#from = from
    this.#to = to
    this.#draw()
  }

  mark(marked: DrawnPart['marked']): void {
    this.#marked = marked
    this.#draw()
  }

  async picture(): Promise<Blob | undefined> {
    await this.#draw()
    const canvas = this.#drawn.renderToCanvas({ pixelRatio: 2, backgroundColor: lookOf(this.area).surface })
    return new Promise((resolve) => canvas.toBlob((picture) => resolve(picture ?? undefined)))
  }

  async #draw(): Promise<void> {
    if (this.chart.kind === 'regions') await loadIndia()
    if (this.#drawn.isDisposed()) return
    const { chart, area } = this
    // Out of the document it has no colours: it is drawn once its page has come back.
    this.#isBehind = !area.isConnected
    if (this.#isBehind) return
    const part: DrawnPart = {
      chart,
      look: lookOf(area),
      leads: Boolean(this.tapped),
      width: area.clientWidth || this.#drawn.getWidth(),
      marked: this.#marked,
      from: this.#from,
      to: this.#to,
    }
    const option = kinds[chart.kind](part)
    // Only the first drawing grows: a mark or another width shouldn't.
    this.#drawn.setOption({ animation: this.#moves, animationDuration: 240, ...option }, { notMerge: true })
    this.#moves = false
  }

  #keepZoom(): void {
    const [zoom] = (this.#drawn.getOption() as { dataZoom?: { startValue: number; endValue: number }[] }).dataZoom ?? []
    if (!zoom) return
    this.#from = zoom.startValue
    this.#to = zoom.endValue
  }

  /** As if the user had tapped it. */
  tap({ category, series }: Mark, left = this.#leftOf(category)): void {
    const { categories, series: all } = this.chart
    if (category in categories) this.tapped?.({ category, series, name: categories[category]!, value: all[series]?.values[category], left })
  }

  get #hasColumns(): boolean {
    return ['column', 'line'].includes(this.chart.kind)
  }

  #leftOf(category: number): number {
    return this.#hasColumns ? (this.#drawn.convertToPixel({ xAxisIndex: 0 }, category) as unknown as number) : this.area.clientWidth / 2
  }

  #hearTaps(): void {
    /** With one series, a column's whole height counts: a thumb misses a low one. */
    const isWide = (): boolean => this.#hasColumns && this.chart.series.length === 1
    this.#drawn.on('click', ({ dataIndex, seriesIndex = 0, data, event }) => {
      const left = (event as unknown as { offsetX: number }).offsetX
      if (this.chart.kind === 'heat') {
        const [category = -1, series = 0] = (data as { value: number[] }).value
        this.tap({ category, series }, left)
      } else if (!isWide()) this.tap({ category: dataIndex, series: seriesIndex }, left)
    })
    this.#drawn.getZr().on('click', ({ offsetX, offsetY }) => {
      if (!isWide() || !this.#drawn.containPixel('grid', [offsetX, offsetY])) return
      const [category = -1] = this.#drawn.convertFromPixel({ gridIndex: 0 }, [offsetX, offsetY]) as number[]
      this.tap({ category: Math.max(0, Math.round(category)), series: 0 })
    })
    // A thin slice is easier to hit by its name.
    this.#drawn.on('legendselectchanged', (change) => {
      if (this.chart.kind !== 'pie') return
      this.#drawn.dispatchAction({ type: 'legendAllSelect' })
      this.tap({ category: toldApart(this.chart.categories).indexOf((change as { name: string }).name), series: 0 })
    })
  }
}
