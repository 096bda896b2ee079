/*
 * Makes the JSON for three views of customers: the calls of the last days, the order history of
 * one customer, and single order lines for other figures. Each request reads the visitor's records
 * afresh and nothing is kept between requests. For the calls, visits and daily reports first
 * become one flat list, which is then filtered by region, grouped by day and city, and summed up
 * for the newest day. What the records do not hold, such as times and customer types, is derived
 * from codes and places in the list.
 */
import { readDate, writeDate } from '../../../kit/texts/dates.ts'
import type { CallsOfDay, CustomerRecord, CustomerVisit, PastCall, TodaysCallsData } from '../../../wire/figures/hosted/calls.ts'
import type { Asked } from '../answers.ts'
import { days, findObject, recordsFor } from '../businessData.ts'
import { company } from '../readCompany.ts'
import type { Row } from '../records/recipes.ts'
import type { Visitor } from '../visitors.ts'

const shownDays = 6
const customerTypes = [
  ['C', 'RETAILER'],
  ['S', 'DISTRIBUTER'],
  ['C', 'RETAILER'],
  ['D', 'DOCTOR'],
] as const
const times = ['08:15 AM', '09:40 AM', '10:05 AM', '11:00 AM', '01:45 PM', '03:10 PM', '04:30 PM']

/** A customer and the day on which he was called. */
interface Call {
  date: string
  customer: Row
}

/** From the visits, and from the reports of each day. */
function callsOf(visitor: Visitor): Call[] {
  // A company may lack any of these objects; its records are then undefined, and the steps below
  // treat that as no rows.
  const [customers, visits, reports] = ['customer', 'visit', 'strg_meet_dcr_realtime_wiz'].map((code) =>
    findObject(code) ? recordsFor(visitor, code) : undefined,
  )
  // Gives a list of one or none, so that flatMap drops calls without a date or with a customer who
  // is not found.
  const call = (date = '', code = ''): Call[] => {
    const customer = customers?.find(code)
    return date && customer ? [{ date, customer }] : []
  }
  return [
    ...(visits?.rows(0, 60) ?? []).flatMap(({ visit_date, cust_code }) => call(visit_date, cust_code)),
    ...(reports?.rows() ?? []).flatMap((row) => {
      // The customers of a report stand in the fourth entry of what whole gives; the three before
      // it are skipped.
      const [, , , lines = []] = reports!.whole(reports!.company.keyOf(row)) ?? []
      return lines.flatMap(({ strg_code }) => call(row.event_date, strg_code))
    }),
  ]
}

/** "North & South=1" stands for two countries. */
const isInRegion = ({ country = '' }: Row, wanted: string): boolean =>
  !wanted || wanted.split(',').some((region) => region === country || (region === 'North & South=1' && ['DK', 'IT'].includes(country)))

function describe({ cust_code = '', cust_name = '' }: Row, place: number): CustomerVisit {
  // The digits of the code decide, so a customer looks the same in each reply, apart from his
  // time. With 22, 22 % 4 = 2 gives "C", 22 % 3 = 1 makes him listed, and 22 % 7 = 1 shows
  // "MISSED" in place of "RETAILER". A code without digits counts as 0.
  const number = Number(cust_code.replace(/\D/g, ''))
  const [CUST_TYPE, type] = customerTypes[number % customerTypes.length]!
  return {
    CUST_CODE: cust_code,
    CUST_NAME: cust_name,
    LISTED: number % 3 ? 'Y' : 'N',
    CUST_TYPE,
    CUST_TYPE_DESCR: number % 7 === 1 ? 'MISSED' : type,
    EVENT_TIME: times[place % times.length]!,
  }
}

/** The last days on which anybody was called, the newest first. */
export function sendCalls({ visitor, values: { region = '' } }: Asked): string {
  // No region lets everybody through; "DE,North & South=1" lets through DE, DK and IT.
  const calls = callsOf(visitor).filter(({ customer }) => isInRegion(customer, region))
  // Doubles must go before the cut, so that six different days remain and not six calls. The dates
  // are texts and are read for sorting.
  const dates = [...new Set(calls.map(({ date }) => date))].sort((one, other) => days.read(other) - days.read(one)).slice(0, shownDays)
  const CALL_DETAILS = dates.map((date): CallsOfDay => {
    const byCity = new Map<string, CustomerVisit[]>()
    // The place counts all calls of the day, also those dropped below as doubles, and picks the
    // time; the eighth call gets the first time again.
    for (const [place, { customer }] of calls.filter((one) => one.date === date).entries()) {
      const visits = byCity.get(customer.city!) ?? []
      // A customer called twice on one day is listed once, with the time of his first call.
      if (!visits.some(({ CUST_CODE }) => CUST_CODE === customer.cust_code)) visits.push(describe(customer, place))
      byCity.set(customer.city!, visits)
    }
    return { EVENT_DATE: date, PLACES: [...byCity].map(([PLACE, CUSTOMERS]) => ({ PLACE, CUSTOMERS })) }
  })
  // The newest day with calls stands for today, whatever its date. Without any calls the counts
  // are 0 and both localities are left out of the JSON.
  const [today] = CALL_DETAILS
  const visits = today?.PLACES?.flatMap(({ CUSTOMERS = [] }) => CUSTOMERS) ?? []
  const count = (isMeant: (visit: Partial<CustomerVisit>) => boolean): number => visits.filter(isMeant).length
  const reply: TodaysCallsData = {
    VISIT_SUMMARY: [
      { OPTION_NAME: 'Doctor', OPTION_VALUE: count(({ CUST_TYPE }) => CUST_TYPE === 'D') },
      { OPTION_NAME: 'Distributer', OPTION_VALUE: count(({ CUST_TYPE }) => CUST_TYPE === 'S') },
      { OPTION_NAME: 'Retailer', OPTION_VALUE: count(({ CUST_TYPE }) => CUST_TYPE === 'C') },
      { OPTION_NAME: 'Unlisted', OPTION_VALUE: count(({ LISTED }) => LISTED !== 'Y') },
    ],
    ACTIVITY_START_LOCALITY: today?.PLACES?.[0]?.PLACE,
    ACTIVITY_END_LOCALITY: today?.PLACES?.at(-1)?.PLACE,
    CALL_DETAILS,
  }
  // Somebody whom the office has entered in a hurry.
  CALL_DETAILS[1]?.PLACES?.push({ PLACE: 'Without a place', CUSTOMERS: [{ CUST_TYPE_DESCR: 'RETAILER' }] })
  // The reply holds the same CALL_DETAILS list, so the entry just added to the second day is
  // written too. It comes after the counting, which looks at the first day only.
  return JSON.stringify(reply)
}

/**
 * Given out by the place of an order: the first three of the history get one each, the fourth and
 * fifth none.
 */
const photos = ['/vetra/CustomMenuImageServlet?fldValue=Estate', 'vetra/CustomMenuImageServlet?fldValue=Classic', 'vetra/images/lost.png']

/** What a customer has ordered lately, order by order. */
export function sendHistory({ visitor, values: { CUST_CODE = '' } }: Asked): string {
  const customer = recordsFor(visitor, 'customer').find(CUST_CODE)
  if (!customer) return JSON.stringify({ result: { status: 'Failure', message: `There is no customer "${CUST_CODE}".` } })
  const [orders, items] = [recordsFor(visitor, 'sales_order'), recordsFor(visitor, 'item')]
  const own = orders.rows(0, 1500).filter(({ cust_code }) => cust_code === CUST_CODE)
  // At most five orders are shown. The fourth has a text for its date that cannot be read as one,
  // so readers must cope with that.
  const CALL_HISTORY = own.slice(0, 5).map(({ order_no = '', order_date }, place): PastCall => {
    const lines = orders.whole(order_no)?.[1] ?? []
    const brands = new Map<string, number>()
    for (const { item_code = '', quantity } of lines) {
      const brand = items.find(item_code)?.category ?? 'Others'
      brands.set(brand, (brands.get(brand) ?? 0) + Number(quantity))
    }
    return {
      EVENT_DATE: place === 3 ? 'before Christmas' : order_date,
      ORDER_DETAILS: lines.map(({ item_name, quantity, amount }) => ({ ITEM_DESCR: item_name, QUANTITY: quantity, VALUE: amount })),
      BRAND_DETAILS: [...brands].map(([BRAND_DESCR, ORDER_COUNT]) => ({ BRAND_DESCR, ORDER_COUNT })),
      DISPLAY_DETAILS: place < photos.length ? [{ DISPLAY_AREA: 'Shelf by the till', DISPLAY_IMAGE: photos[place] }] : [],
    }
  })
  // The customer's own columns come first, so the names after them win. SC_CODE begins with a
  // space.
  return JSON.stringify({ ...customer, SC_CODE: ` ${CUST_CODE}`, SC_NAME: customer.cust_name, CALL_HISTORY } satisfies CustomerRecord)
}

/** Lines of the orders that other figures count, too. */
export function sendOrderLines({ visitor, values: { region = '', CUST_CODE = '' } }: Asked): string {
  const [orders, items, customers] = ['sales_order', 'item', 'customer'].map((code) => recordsFor(visitor, code))
  const rows: object[] = []
  for (const { order_no = '', order_date = '', cust_code = '', status } of orders!.rows(0, 1200)) {
    const customer = customers!.find(cust_code) ?? {}
    // The month is worked out before any order is skipped, so the code counts on a readable date
    // in every order.
    const month = writeDate(readDate(order_date, days.format)!, 'MMM')
    // Orders with status "X" do not count. A customer who is not found has no country and so fits
    // no named region.
    if (status === 'X' || !isInRegion(customer, region) || (CUST_CODE && CUST_CODE !== cust_code)) continue
    for (const { item_code = '', item_name, quantity, amount } of orders!.whole(order_no)?.[1] ?? []) {
      const { category = 'Others' } = items!.find(item_code) ?? {}
      // The region filter above compares the code of the country; only the row gets its written
      // name, or the code when the list has none.
      const country = company.dashboards.lists.region?.[customer.country ?? ''] ?? customer.country
      rows.push({ category, country, customer: customer.cust_name, month, order: order_no, item: item_name, quantity, amount })
    }
  }
  return JSON.stringify(rows)
}
