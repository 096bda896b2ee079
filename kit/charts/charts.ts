import chartColumn from 'lucide-static/icons/chart-column.svg?raw'
import { icon } from '../icon.ts'
import { logged } from '../log.ts'
import type { Chart, ChartPoint } from './Chart.ts'
import type { ChartDrawing } from './ChartDrawing.ts'
import { chartHeight, chartKinds } from './chartKinds.ts'
import { chartPoints, type Mark } from './chartPoints.ts'

export interface DrawnChart {
  change(chart: Chart): void
  /** Shows the categories from one place to another, both included. */
  zoom(from: number, to: number): void
  /** To a size in pixels; without one, to that of its place, which it follows by itself. */
  resize(width?: number, height?: number): void
  /** Marks what was tapped, until another point is, or none. */
  mark(point?: Mark): void
  /** As PNG; nothing when there is nothing to draw. */
  picture(): Promise<Blob | undefined>
}

/** What draws charts is large: whoever knows that he will need it has it come while he waits for the figures. */
export const loadDrawing = (): Promise<typeof import('./ChartDrawing.ts')> => import('./ChartDrawing.ts')

/** Whether anything of it can be drawn. */
export const hasValues = ({ series }: Chart): boolean => series.some(({ values }) => values.some((value) => value !== undefined))

/** A chart in words, for those who don't see it. */
function spoken({ title, kind, categories, series }: Chart): string {
  const parts =
    kind === 'heat'
      ? series.map(({ name, values }) => `${name}: ${values.map((value) => value ?? '-').join(', ')}`)
      : categories.map((name, place) => `${name}: ${series.map(({ values }) => values[place] ?? '-').join(', ')}`)
  return [title, parts.join('; ')].filter(Boolean).join('. ')
}

function noData(): HTMLElement {
  const element = Object.assign(document.createElement('div'), { className: 'empty' })
  const words = Object.assign(document.createElement('span'), { textContent: 'No data found' })
  element.append(icon(chartColumn), words)
  return element
}

/** Draws a chart into an element, whose width it follows. */
export function drawChart(place: HTMLElement, chart: Chart, until: AbortSignal, tapped?: (point: ChartPoint) => void): DrawnChart {
  const area = Object.assign(document.createElement('div'), { className: 'chart', role: 'img' })
  const nothing = noData()
  const points = Object.assign(document.createElement('div'), { className: 'spoken' })
  let marked: Mark | undefined
  let size: { width?: number; height?: number } = {}

  let isOpen = false
  let begin!: (drawn: ChartDrawing | undefined | Promise<ChartDrawing | undefined>) => void
  const drawing = new Promise<ChartDrawing | undefined>((resolve) => {
    begin = resolve
  })
  const open = (): void => {
    if (isOpen) return
    isOpen = true
    begin(
      logged('charts', 'drawChart', async () => {
        const { ChartDrawing } = await loadDrawing()
        return until.aborted ? undefined : new ChartDrawing(area, chart, until, tapped)
      }),
    )
  }
  /** What is asked for before there is a drawing waits for it. */
  const draw = (work: (drawn: ChartDrawing) => void): void => void drawing.then((drawn) => drawn && !until.aborted && work(drawn))
  const reached = {
    focus: (point: Mark) => draw((drawn) => drawn.mark(point)),
    leave: () => draw((drawn) => drawn.mark(marked)),
    press: (point: Mark) => draw((drawn) => drawn.tap(point)),
  }
  const settle = (): void => {
    area.setAttribute('aria-label', spoken(chart))
    area.style.width = size.width ? `${size.width}px` : ''
    area.style.height = `${size.height ?? chartHeight(chart)}px`
    area.classList.toggle('grows', !size.height && !chartKinds[chart.kind].height)
    const shown = hasValues(chart) ? area : nothing
    if (shown.parentNode !== place) place.replaceChildren(shown, points)
    points.replaceChildren(...(tapped && shown === area ? chartPoints(chart, reached) : []))
  }
  settle()

  // Only what has a width can be drawn: many are made before they stand on the page.
  const observer = new ResizeObserver(() => {
    if (!area.clientWidth) return
    open()
    draw((drawn) => drawn.follow())
  })
  observer.observe(area)
  until.addEventListener('abort', () => observer.disconnect(), { once: true })

  return {
    change(next) {
      chart = next
      settle()
      draw((drawn) => drawn.show(next))
    },
    zoom: (from, to) => draw((drawn) => drawn.zoom(from, to)),
    resize(width, height) {
      size = { width, height }
      settle()
    },
    mark(point) {
      marked = point
      draw((drawn) => drawn.mark(point))
    },
    async picture() {
      if (!hasValues(chart)) return undefined
      open()
      return (await drawing)?.picture()
    },
  }
}
