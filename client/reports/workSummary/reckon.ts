import { countedFigure } from '../../../kit/texts/readFigure.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { DailyReport } from '../../../wire/figures/dailyReport.ts'

/** `countedFigure` of a column; where it fails, the figures stay as they were. */
export const numberOf = (row: FigureRow | undefined, name: string): number => countedFigure(row?.[name])

/** The shortest text of a number: sums of decimals drag a tail behind them. */
export const written = (number: number): string => String(Number(number.toFixed(6)))

/** An amount as the server writes it for people, "8,127.80", where it does so. */
export const writtenLike = (amount: number, before = ''): string =>
  /^-?\d{1,3}(?:,\d{3})*\.\d\d$/.test(before) ? writeFigure(amount, 2) : written(amount)

export const sum = (numbers: readonly number[]): number => numbers.reduce((all, one) => all + one, 0)

/** What was ordered on the day, and by whom: a customer counts from a whole unit of money on. */
export const orderedIn = ({ lines }: DailyReport) => ({
  amount: sum(lines.map(({ value }) => value)),
  customers: [...new Set(lines.filter(({ value }) => Math.trunc(value) > 0).map(({ customer }) => customer))],
})
