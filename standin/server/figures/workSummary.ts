/*
 * Reckons the summaries of daily reports, for today and for a month, from the visitor's records.
 * Records are first gathered into one entry for each date, sorted by date; both summaries build on
 * that, and the running averages of the month rely on its order. Where the company has no such
 * object, or nothing was reported, the answers hold zeros or no rows.
 */
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import { writeFigures } from '../../../wire/figures/componentData.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { days, findObject, recordsFor } from '../businessData.ts'
import type { Row } from '../records/recipes.ts'
import type { Visitor } from '../visitors.ts'
import { sum } from './countFigures.ts'

const object = 'strg_meet_dcr_realtime_wiz'
/** How many customers somebody is to see on a day. */
const planned = 12

/** The forms of a daily report that are counted: calls, what was ordered, and what was displayed. */
interface Day {
  date: string
  calls: Row[]
  lines: Row[]
  displays: Row[]
}

/**
 * The Swedish locale writes a local date as year-month-day; it is then brought into the form of
 * the records, because dates are compared as texts.
 */
const today = (): string => days.write(days.read(new Date().toLocaleDateString('sv')))

/** One for each day, the oldest first. */
function reportsOf(visitor: Visitor): Day[] {
  if (!findObject(object)) return []
  const records = recordsFor(visitor, object)
  const byDate = new Map<string, Day>()
  // Later entries overwrite earlier ones of the same date, so after the reversal the record that
  // rows() lists first wins.
  for (const row of records.rows().reverse()) {
    // The forms are taken by their position: the fourth, fifth and seventh.
    const [, , , calls = [], lines = [], , displays = []] = records.whole(records.company.keyOf(row)) ?? []
    byDate.set(row.event_date!, { date: row.event_date!, calls, lines, displays })
  }
  return [...byDate.values()].sort((one, other) => days.read(one.date) - days.read(other.date))
}

/**
 * Lines with a value below 1 don't make a customer count, and several lines of one customer count
 * once.
 */
const customersIn = ({ lines }: Day): string[] => [...new Set(lines.filter(({ value }) => Number(value) >= 1).map((row) => row.strg_code!))]

/** The days of the month in which the last report lies; each has the lines so far, for their average. */
function monthOf(visitor: Visitor) {
  const reports = reportsOf(visitor)
  // Without the two digits of the day, month and year are left: "17-Nov-2026" gives "-Nov-2026".
  const month = reports.at(-1)?.date.slice(2)
  let lines = 0
  return reports
    .filter(({ date }) => date.slice(2) === month)
    .map((day, place) => {
      // Days with 10 and then 14 lines give totals of 10 and 24, and averages of 10.00 and 12.00.
      // Only days with a report are counted, not those of the calendar.
      lines += day.lines.length
      return {
        event_date: day.date,
        tc: day.calls.length,
        pc: customersIn(day).length,
        ordval: sum(day.lines, 'value').toFixed(2),
        display: day.displays.length,
        Strg_Code: customersIn(day).join(','),
        day_tlsd: lines,
        day_count: place + 1,
        tlsd: (lines / (place + 1)).toFixed(2),
      }
    })
}

function summarizeMonth({ visitor }: Asked): string {
  const rows = monthOf(visitor)
  const total = (name: 'tc' | 'pc' | 'display' | 'ordval'): number => rows.reduce((all, row) => all + Number(row[name]), 0)
  // Somebody who orders on two days adds 2 to pc but 1 to eco. Splitting an empty text gives one
  // empty code, which has to be filtered out.
  const customers = new Set(rows.flatMap(({ Strg_Code }) => Strg_Code.split(',')).filter(Boolean))
  const counted = { tc: total('tc'), pc: total('pc'), display: total('display'), ordval: writeFigure(total('ordval'), 2) }
  // The average of the last day already covers the whole month.
  return writeFigures([{ ...counted, tlsd: rows.at(-1)?.tlsd ?? '0', eco: customers.size }])
}

const dayOf = (visitor: Visitor): Day =>
  reportsOf(visitor).find(({ date }) => date === today()) ?? { date: today(), calls: [], lines: [], displays: [] }

function summarizeDay({ visitor }: Asked): string {
  const day = dayOf(visitor)
  // Falls below zero when there were more calls than planned: 14 calls leave -2.
  const left = planned - day.calls.length
  // Here tlsd is the plain number of lines, while in the month it is an average for each day.
  const counted = { tc: day.calls.length, pc: customersIn(day).length, display: day.displays.length, tlsd: day.lines.length }
  return writeFigures([{ To_Calls: planned, callbal: left, ordval: writeFigure(sum(day.lines, 'value'), 2), ...counted }])
}

function itemsOf(visitor: Visitor): Record<string, unknown>[] {
  const { date, lines } = dayOf(visitor)
  // One row for each description; outlet_booked counts its lines, so a customer with two lines of
  // an item counts twice.
  return [...new Set(lines.map((row) => row.item_descr))].map((item) => {
    const ordered = lines.filter((row) => row.item_descr === item)
    return { date, sku_name: item, outlet_booked: ordered.length, qty_booked: sum(ordered, 'quantity') }
  })
}

/** All figures of the daily reports: those of today, and those of the month. */
export const workSummary: SessionAnswers = {
  CurrentDayWorkSKUDtlServlet: ({ visitor }) => writeFigures(itemsOf(visitor)),
  CurrentDayWorkDtlServlet: ({ visitor }) => {
    const { date, lines } = dayOf(visitor)
    return writeFigures([{ date, outlet_booked: lines.length, qty_booked: sum(lines, 'quantity') }])
  },
  CurrentDaySummaryServlet: summarizeDay,
  CurrentDaySummaryDetailServlet: summarizeDay,
  MTDWorkDetailServlet: ({ visitor }) => writeFigures(monthOf(visitor)),
  MTDWorkSummaryServlet: summarizeMonth,
  MTDWorkDtlParentServlet: summarizeMonth,
  MTDWorkParentServlet: summarizeMonth,
}
