import { readFigure } from '../../../kit/texts/readFigure.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { DailyReport } from '../../../wire/figures/dailyReport.ts'

/** What is missing counts as 0; a text that is no number stops the reckoning, and the figures stay as they were. */
export function numberOf(row: FigureRow | undefined, name: string): number {
  const text = row?.[name] ?? ''
  const number = text ? readFigure(text) : 0
  if (number === undefined) throw new Error(`"${text}" is no number.`)
  return number
}

/** The shortest text of a number: sums of decimals drag a tail behind them. */
export const written = (number: number): string => String(Number(number.toFixed(6)))

export const sum = (numbers: readonly number[]): number => numbers.reduce((all, one) => all + one, 0)

/** What was ordered on the day, and by whom: a customer counts from a whole unit of money on. */
export const orderedIn = ({ lines }: DailyReport) => ({
  amount: sum(lines.map(({ value }) => value)),
  customers: [...new Set(lines.filter(({ value }) => Math.trunc(value) > 0).map(({ customer }) => customer))],
})
