import { readList } from '../../../kit/texts/lists.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { DailyReport } from '../../../wire/figures/dailyReport.ts'
import { numberOf, orderedIn, sum, written, writtenLike } from './reckon.ts'

type Rows = readonly FigureRow[]

/** Lines a day so far, to two decimals. */
const average = (lines: number, days: number): string => written(days ? Math.round((100 * lines) / days) / 100 : 0)

/**
 * The month, a row a day. A day that has a row already gets another one in its place: the lines of the month that were counted up to then
 * change in the days after it, too. What the reply has of another month counts no more.
 */
export function modifyValuesInJsonForMtdDetail(report: DailyReport, reply: Rows, isOfMonth: (date: string) => boolean): Rows {
  const month = reply.filter(({ event_date = '' }) => isOfMonth(event_date))
  const known = month.findIndex(({ event_date = '' }) => event_date.toUpperCase() === report.date)
  const place = known < 0 ? month.length : known
  const before = month[place - 1]
  const { amount, customers } = orderedIn(report)
  const lines = numberOf(before, 'day_tlsd') + report.lines.length
  const days = known < 0 ? numberOf(before, 'day_count') + 1 : numberOf(month[known], 'day_count')
  const changed = lines - (known < 0 ? lines : numberOf(month[known], 'day_tlsd'))
  const like = month[known] ?? reply.at(-1)
  const day = {
    ...like,
    event_date: report.date,
    tc: String(report.calls),
    pc: String(customers.length),
    ordval: writtenLike(amount, like?.ordval),
    display: String(report.displays),
    Strg_Code: customers.join(','),
    day_count: String(days),
    day_tlsd: written(lines),
    tlsd: average(lines, days),
  }
  const after = month.slice(place + 1).map((row) => {
    const total = numberOf(row, 'day_tlsd') + changed
    return changed ? { ...row, day_tlsd: written(total), tlsd: average(total, numberOf(row, 'day_count')) } : row
  })
  return [...month.slice(0, place), day, ...after]
}

/** The month in one row, from those of its days. */
export function modifyValuesInJsonForMtdSummary(days: Rows, reply: Rows): Rows {
  const total = (name: string): string => written(sum(days.map((row) => numberOf(row, name))))
  const customers = new Set(days.flatMap(({ Strg_Code }) => readList(Strg_Code)))
  const counted = {
    tc: total('tc'),
    pc: total('pc'),
    ordval: writtenLike(sum(days.map((row) => numberOf(row, 'ordval'))), reply[0]?.ordval),
    display: total('display'),
    tlsd: days.at(-1)?.tlsd ?? '0',
    eco: String(customers.size),
  }
  return [{ ...reply[0], ...counted }]
}
