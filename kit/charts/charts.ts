import { html, render, type TemplateResult } from 'lit'
import chartColumn from 'lucide-static/icons/chart-column.svg?raw'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import { icon } from '../icon.ts'
import { logged } from '../log.ts'
import type { Chart, ChartKind, ChartPoint, ChartView, Mark } from './Chart.ts'
import type { ChartDrawing } from './ChartDrawing.ts'
import { chartHeight, chartKinds } from './chartKinds.ts'
import { chartPoints } from './chartPoints.ts'

export interface DrawnChart {
  change(chart: Chart): void
  /** Shows the categories from one place to another, both included. */
  zoom(from: number, to: number): void
  /** To a size in pixels; without one, it is as wide as its place, which it follows by itself, and as high as it needs. */
  resize(width?: number, height?: number): void
  /** Marks what was tapped, until another point is, or none. */
  mark(point?: Mark): void
  /** Tries again where what draws it hasn't come. */
  complete(): void
  /** As PNG; nothing when there is nothing to draw. */
  picture(): Promise<Blob | undefined>
}

/** What draws charts is large, and so is a map: whoever knows that he will need it has it come while he waits for the figures. */
export async function loadDrawing(kind?: ChartKind): Promise<typeof import('./ChartDrawing.ts')> {
  const drawing = await import('./ChartDrawing.ts')
  if (kind === 'regions') await drawing.loadIndia()
  return drawing
}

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

const noData = (): TemplateResult => html`<div class="empty">${icon(chartColumn)}<span>No data found</span></div>`

/** What draws the chart hasn't come. */
const drawLostChart = (again: () => void): TemplateResult =>
  html`<div class="empty bad" role="alert">${icon(circleAlert)}<strong>This couldn’t be loaded</strong>
    <button type="button" class="button" @click=${again}>Try again</button></div>`

/** Draws a chart into an element, whose width it follows, or on a canvas. `drawLost`: what stands in its place when it doesn't come. */
export function drawChart(
  place: HTMLElement,
  chart: Chart,
  until: AbortSignal,
  tapped?: (point: ChartPoint) => void,
  drawLost: (again: () => void) => unknown = drawLostChart,
): DrawnChart {
  const isCanvas = place instanceof HTMLCanvasElement
  const area = isCanvas ? place : document.createElement('div')
  area.classList.add('chart')
  area.role = 'img'
  /** Has what is said in place of the chart, or its points for those who can't tap them. */
  const beside = document.createElement('div')
  if (isCanvas) place.after(beside)
  else place.replaceChildren(area, beside)

  let drawn: ChartDrawing | undefined
  let isLost = false
  let marked: Mark | undefined
  let view: ChartView = { from: 0 }
  let size: { width?: number; height?: number } = {}

  const draw = async (): Promise<void> => {
    const wanted = chart
    const load = (): ReturnType<typeof loadDrawing> => loadDrawing(wanted.kind)
    const drawing = await logged('charts', 'drawChart', load)
    if (until.aborted || chart !== wanted) return
    if (drawing) {
      drawn ??= new drawing.ChartDrawing(area, until, tapped)
      drawn.draw(chart, view)
    } else {
      isLost = true
      settle()
    }
  }
  /** Only what has a width can be drawn: many are made before they stand on the page, and the observer sees to them. */
  const drawAnew = (more: Partial<ChartView>): void => {
    view = { ...view, ...more }
    if (area.clientWidth) void draw()
  }
  const reached = {
    focus: (point: Mark) => drawAnew({ marked: point }),
    leave: () => drawAnew({ marked }),
    press: (point: Mark) => void draw().then(() => drawn?.tap(point)),
  }

  const heightNow = (): string => `${size.height ?? Math.ceil(chartHeight(chart, area.clientWidth || Infinity))}px`
  const takeSize = (): void => {
    const width = size.width ? `${size.width}px` : isCanvas ? '100%' : ''
    // Who gives a height means all of it.
    Object.assign(area.style, { width, height: heightNow(), marginTop: size.height ? '0' : '' })
  }
  const settle = (): void => {
    const instead = !hasValues(chart) ? noData() : isLost ? drawLost(again) : undefined
    area.ariaLabel = spoken(chart)
    area.style.display = instead ? 'none' : ''
    area.classList.toggle('grows', !instead && !size.height && !chartKinds[chart.kind].height)
    takeSize()
    beside.className = instead ? '' : 'spoken'
    render(instead ?? (tapped && chartPoints(chart, reached)), beside)
  }
  const again = (): void => {
    isLost = false
    settle()
  }
  const complete = (): void => {
    if (isLost) again()
  }
  settle()

  const observer = new ResizeObserver(() => {
    if (!area.clientWidth) return
    // Changed here and now, the browser would take the height for an endless loop.
    if (area.style.height === heightNow()) void draw()
    else requestAnimationFrame(takeSize)
  })
  observer.observe(area)
  until.addEventListener(
    'abort',
    () => {
      observer.disconnect()
      if (!isCanvas) return
      beside.remove()
      area.style.display = ''
    },
    { once: true },
  )

  return {
    change(next) {
      chart = next
      marked = undefined
      again()
      drawAnew({ from: 0, to: undefined, marked })
    },
    zoom: (from, to) => drawAnew({ from, to }),
    resize(width, height) {
      size = { width, height }
      settle()
    },
    mark(point) {
      marked = point
      drawAnew({ marked })
    },
    complete,
    async picture() {
      if (!hasValues(chart)) return undefined
      await draw()
      return isLost ? undefined : drawn?.picture()
    },
  }
}
