import type { Chart } from './Chart.ts'

/** In pixels, before anything is drawn, so that what stands below a chart doesn't jump. */
export function chartHeight({ kind, categories, series, settings = {} }: Chart): number {
  switch (kind) {
    case 'pie':
      return 168
    case 'regions':
      return 350
    case 'heat':
      return 24 + series.length * 34
    case 'bar': {
      const shown = Math.min(categories.length, settings.shown ?? mostBars)
      return 24 + shown * Math.max(36, settings.stacked ? 0 : series.length * 18 + 8)
    }
    default:
      return 220
  }
}

/** Of more, the user pushes the others in. */
export const mostBars = 15
