import { readFigure, summedFigure } from '../../../kit/texts/readFigure.ts'
import { type Row, textOf } from '../data/componentRows.ts'
import type { ReportField, SumWay } from './PivotReport.ts'

type Measure = Pick<ReportField, 'id' | 'aggrFunction'>

/** What is known of one measure in one cell. What has no figure is counted, and left out of everything else. */
export interface Sum {
  count: number
  numbers: number
  total: number
  min: number
  max: number
}

export const emptySum = (): Sum => ({ count: 0, numbers: 0, total: 0, min: Number.POSITIVE_INFINITY, max: Number.NEGATIVE_INFINITY })

export function add(sum: Sum, figure: number | undefined, isThere: boolean): void {
  if (isThere) sum.count++
  if (figure === undefined) return
  sum.numbers++
  sum.total += figure
  sum.min = Math.min(sum.min, figure)
  sum.max = Math.max(sum.max, figure)
}

const results: Record<SumWay, (sum: Sum) => number | undefined> = {
  sum: ({ total, numbers }) => (numbers ? total : undefined),
  count: ({ count }) => count || undefined,
  average: ({ total, numbers }) => (numbers ? total / numbers : undefined),
  min: ({ min, numbers }) => (numbers ? min : undefined),
  max: ({ max, numbers }) => (numbers ? max : undefined),
}

/** Behind the sixth decimal there is little but what reckoning with them leaves over. */
const rounded = (figure: number): number => Number(figure.toFixed(6))

export function resultOf(sum: Sum | undefined, { aggrFunction = 'sum' }: Pick<ReportField, 'aggrFunction'> = {}): number | undefined {
  const result = sum && results[aggrFunction](sum)
  return result === undefined || Number.isNaN(result) ? undefined : rounded(result)
}

const decimalsIn = (figure: number): number => (Number.isInteger(figure) ? 0 : (String(rounded(figure)).split('.')[1]?.length ?? 0))

/** How many there are at least and at most: amounts have their two always or never, and rates more where they need them. */
export function decimalsOf(rows: readonly Row[], { id, aggrFunction }: Measure): [least: number, most: number] {
  if (aggrFunction === 'count') return [0, 0]
  const most = rows.reduce((most, row) => Math.max(most, decimalsIn(readFigure(row[id]) ?? 0)), 0)
  return most ? [2, Math.max(2, most)] : aggrFunction === 'average' ? [1, 1] : [0, 0]
}

function sumOf(rows: readonly Row[], { id }: Measure): Sum {
  const sum = emptySum()
  for (const row of rows) add(sum, summedFigure(row[id]), textOf(row[id]) !== '')
  return sum
}

/** What all rows come to, as exactly as they say it. */
export function totalOf(rows: readonly Row[], field: Measure): number | undefined {
  const total = resultOf(sumOf(rows, field), field)
  return total === undefined ? undefined : Number(total.toFixed(decimalsOf(rows, field)[1]))
}
