/*
 * Feeds made-up server replies and reports into `updateJsonFromXmlValues` and compares the rows it
 * returns, first for the day, then for the month. Nothing is stored: `count` passes the same
 * reports to whichever source asks, and a fixed date and month keep the results independent of the
 * clock.
 */
import { expect, test } from 'vitest'
import { readDailyReport } from '../../../wire/figures/dailyReport.ts'
import { type Replies, type SummaryName, updateJsonFromXmlValues } from './updateJsonFromXmlValues.ts'

/**
 * The closing Detail7 counts as one display, which is why `display` is '1' in the results.
 */
const report = (date: string, calls: number, lines: [item: string, quantity: string, value: string, customer: string][]) =>
  readDailyReport(
    `<Detail1><event_date>${date}</event_date></Detail1>${'<Detail4/>'.repeat(calls)}${lines
      .map(
        ([item, quantity, value, customer]) =>
          `<Detail5><item_descr><![CDATA[${item}]]></item_descr><Quantity>${quantity}</Quantity><value>${value}</value><strg_code>${customer}</strg_code></Detail5>`,
      )
      .join('')}<Detail7/>`,
  )
const today = '05-JAN-2027'
const count = (replies: Replies, ...reports: ReturnType<typeof report>[]): Replies =>
  updateJsonFromXmlValues(replies, () => reports, { today, isOfMonth: (date) => /jan-2027/i.test(date) })

test('today shows the report of this phone: items with their sums, calls that are left, customers who have ordered', () => {
  // Both spellings of Tea end up as one item with 2 + 3 = 5. An empty quantity or value counts as
  // 0, and C2 with 0.5 stays below a whole unit, so C1 is the only customer in `pc`.
  const lines: Parameters<typeof report>[2] = [
    ['Tea: "Assam", 1 kg', '2', '10.20', 'C1'],
    ['Rice', '', '0.5', 'C2'],
    ['Tea*: "Assam", 1 kg', '3', '20.10', 'C1'],
    ['Salt', '1', '', 'C3'],
  ]
  const { CurrentDayWorkSKUDtlServlet: items, CurrentDaySummaryServlet: day } = count(
    { CurrentDayWorkSKUDtlServlet: [{ unit: 'kg' }], CurrentDaySummaryServlet: [{ To_Calls: '10' }] },
    report('05-Jan-2027', 3, lines),
  )
  expect(items?.map(({ sku_name, outlet_booked, qty_booked, unit }) => [sku_name, outlet_booked, qty_booked, unit])).toEqual([
    ['Tea: "Assam", 1 kg', '2', '5', 'kg'],
    ['Rice', '1', '0', 'kg'],
    ['Salt', '1', '1', 'kg'],
  ])
  // Of 10 calls 3 are made; the 7 left are above 0, so one more comes off and `callbal` is 6. The
  // amount is 10.20 + 0.5 + 20.10.
  expect(day).toEqual([{ To_Calls: '10', ordval: '30.8', tc: '3', callbal: '6', pc: '1', display: '1', tlsd: '4' }])
  // Nobody knows how many are left where the server hasn't said how many there were to be.
  const { CurrentDaySummaryServlet: unplanned } = count({ CurrentDaySummaryServlet: [] }, report(today, 3, lines))
  expect(unplanned).toEqual([{ ordval: '30.8', tc: '3', pc: '1', display: '1', tlsd: '4' }])
})

/**
 * `day_tlsd` and `day_count` are running totals up to that day; `tlsd` is the first divided by the
 * second.
 */
const row = (event_date: string, day_tlsd: string, day_count: string, Strg_Code: string) => ({
  event_date,
  day_tlsd,
  day_count,
  Strg_Code,
  tc: '2',
  pc: '1',
  ordval: '100.5',
  tlsd: '2.5',
})
const month: Replies = {
  MTDWorkDetailServlet: [row('03-Jan-2027', '7', '1', 'A,B'), row('04-Jan-2027', '10', '4', '')],
  MTDWorkSummaryServlet: [{ tc: '4', month: 'January' }],
}

test('a new day joins the month, and the month has the sums of its days', () => {
  const { MTDWorkDetailServlet: days, MTDWorkSummaryServlet: whole } = count(
    month,
    report(today, 3, Array(5).fill(['Tea', '1', '10', 'B'])),
  )
  // The new day builds on the last row: 10 + 5 = 15 lines, 4 + 1 = 5 days, 15 / 5 = 3.
  expect(days?.at(-1)).toMatchObject({ event_date: today, day_tlsd: '15', day_count: '5', tlsd: '3', Strg_Code: 'B' })
  // The amount is 100.5 + 100.5 + 50. B appears on two days but counts once, so `eco` is 2.
  expect(whole).toEqual([{ month: 'January', tc: '7', pc: '3', ordval: '251', display: '1', tlsd: '3', eco: '2' }])
})

test('a report of a day that the server has counted takes its place, and counts once', () => {
  const { MTDWorkDetailServlet: days } = count(month, report('03-JAN-2027', 1, [['Tea', '1', '1', 'A']]))
  // The first day falls from 7 lines to 1, and the same 6 come off the next day's total: 10 - 6 =
  // 4.
  expect(days?.map(({ day_tlsd, tc }) => [day_tlsd, tc])).toEqual([
    ['1', '1'],
    ['4', '2'],
  ])
})

test('what cannot be worked out stays as the server gave it; the other figures follow', () => {
  const broken: Replies = { ...month, CurrentDaySummaryServlet: [{ To_Calls: 'n/a' }] }
  const counted = count(broken, report(today, 1, []))
  expect(counted.CurrentDaySummaryServlet).toEqual([{ To_Calls: 'n/a' }])
  expect(counted.MTDWorkDetailServlet).toHaveLength(3)
  const untouched: SummaryName[] = ['MTDWorkParentServlet', 'CurrentDayWorkDtlServlet']
  // A source without a reply gets no rows, even though there is a report.
  expect(untouched.map((name) => counted[name])).toEqual([undefined, undefined])
})
