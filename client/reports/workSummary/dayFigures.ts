import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { DailyReport } from '../../../wire/figures/dailyReport.ts'
import { numberOf, orderedIn, sum, written, writtenLike } from './reckon.ts'

type Rows = readonly FigureRow[]

/** Item by item what was ordered today. Whatever else the server's rows have is taken over from them. */
export function modifyValuesInJson({ date, lines }: DailyReport, reply: Rows): Rows {
  const items = [...new Set(lines.map(({ item }) => item))]
  return items.map((item, place) => {
    const ordered = lines.filter((line) => line.item === item)
    const quantity = written(sum(ordered.map((line) => line.quantity)))
    return {
      ...(reply[place] ?? reply.at(-1)),
      date,
      sku_name: item,
      outlet_booked: String(ordered.length),
      qty_booked: quantity,
    }
  })
}

/** The day in one row: calls made and left, and what has come of them. */
export function modifyValuesInJsonForDaySummary(report: DailyReport, reply: Rows): Rows {
  const { amount, customers } = orderedIn(report)
  const left = numberOf(reply[0], 'To_Calls') - report.calls
  const counted = {
    ordval: writtenLike(amount, reply[0]?.ordval),
    tc: String(report.calls),
    ...(reply[0]?.To_Calls && { callbal: String(left > 0 ? left - 1 : left) }),
    pc: String(customers.length),
    display: String(report.displays),
    tlsd: String(report.lines.length),
  }
  return [{ ...reply[0], ...counted }]
}

/** The sum of all items of the day. */
export function modifyValuesForCurrentDayDtl(items: Rows, reply: Rows): Rows {
  const totals = ['outlet_booked', 'qty_booked'].map((name) => [name, written(sum(items.map((row) => numberOf(row, name))))])
  return [{ ...reply[0], ...(items[0] && { date: items[0].date }), ...Object.fromEntries(totals) }]
}
