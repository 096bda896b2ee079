/*
 * Flattens sets of points into the three series that a bubble chart needs: across, up and size.
 * All three are read from the same list, so one place means the same bubble in each.
 */
import { readFigure } from '../texts/readFigure.ts'
import type { Chart } from './Chart.ts'

interface Bubbles {
  datasets?: { label?: unknown; data?: { x?: unknown; y?: unknown; r?: unknown }[] }[]
}

/** Bubbles from their configuration: a named set of points each. */
export function readBubbles({ datasets = [] }: Bubbles, categoryTitle: string, valueTitle: string): Chart {
  // Each point carries its set's label, so a set of two gives two categories of the same name; a
  // label of the point's own would win.
  const points = datasets.flatMap(({ label, data = [] }) => data.map((point) => ({ label: String(label ?? ''), ...point })))
  return {
    kind: 'bubble',
    title: '',
    categories: points.map(({ label }) => label),
    series: [
      { name: categoryTitle, values: points.map(({ x }) => readFigure(x)) },
      { name: valueTitle, values: points.map(({ y }) => readFigure(y)) },
      { name: '', values: points.map(({ r }) => readFigure(r)) },
    ],
    settings: { categoryTitle, valueTitle },
  }
}
