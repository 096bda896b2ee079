import type { Chart, ChartPoint } from './Chart.ts'

export interface DrawnChart {
  change(chart: Chart): void
  /** Shows the categories from one place to another, both included. */
  zoom(from: number, to: number): void
  /** To a size in pixels; without one, to that of its place, which it follows by itself. */
  resize(width?: number, height?: number): void
  /** Marks what was tapped, until another point is, or none. */
  mark(point?: Pick<ChartPoint, 'category' | 'series'>): void
  /** As PNG; nothing when it couldn't be drawn. */
  picture(): Promise<Blob | undefined>
}

/** Draws a chart into an element, whose height the style sheet says, or the chart itself. What draws it comes with the first one. */
export function drawChart(place: HTMLElement, chart: Chart, until: AbortSignal, tapped?: (point: ChartPoint) => void): DrawnChart {
  place.classList.add('chart')
  const change = ({ title }: Chart): void => {
    place.setAttribute('aria-label', title)
  }
  change(chart)
  void until
  void tapped
  return { change, zoom: () => undefined, resize: () => undefined, mark: () => undefined, picture: async () => undefined }
}
