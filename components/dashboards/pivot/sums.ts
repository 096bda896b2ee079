import { readFigure } from '../../../kit/texts/readFigure.ts'
import { type Row, textOf } from '../data/componentRows.ts'
import type { ReportField, SumWay } from './PivotReport.ts'

/** What is known of one measure in one cell. What is no number is counted, and left out of everything else. */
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
  if (figure < sum.min) sum.min = figure
  if (figure > sum.max) sum.max = figure
}

const results: Record<SumWay, (sum: Sum) => number | undefined> = {
  sum: ({ total, numbers }) => (numbers ? total : undefined),
  count: ({ count }) => count || undefined,
  average: ({ total, numbers }) => (numbers ? total / numbers : undefined),
  min: ({ min, numbers }) => (numbers ? min : undefined),
  max: ({ max, numbers }) => (numbers ? max : undefined),
}

export const resultOf = (sum: Sum | undefined, { aggrFunction = 'sum' }: ReportField): number | undefined =>
  sum && results[aggrFunction](sum)

/** Amounts have their decimals always or never. */
export function decimalsOf(rows: readonly Row[], { id, aggrFunction }: Pick<ReportField, 'id' | 'aggrFunction'>): number {
  if (aggrFunction === 'count') return 0
  return rows.some((row) => !Number.isInteger(readFigure(row[id]) ?? 0)) ? 2 : aggrFunction === 'average' ? 1 : 0
}

export function sumOf(rows: readonly Row[], { id }: ReportField): Sum {
  const sum = emptySum()
  for (const row of rows) add(sum, readFigure(row[id]), textOf(row[id]) !== '')
  return sum
}
