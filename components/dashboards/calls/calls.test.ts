/*
 * Tests the words that summaryCount makes, and the elements for customer, history and day as
 * somebody at the screen meets them. The imports register the elements, and place puts one on the
 * page with its data. The checks then go by visible text, roles and the events that are raised.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { CustomerRecord, TodaysCallsData } from '../../../wire/figures/hosted/calls.ts'
import './CustomerCallHistoryComponent.ts'
import './HistoryListComponent.ts'
import './SummaryTimelineComponent.ts'
import { summaryCount } from './summaryCount.ts'

/**
 * Clears the body first, so a test doesn't see the element of the one before. The properties are
 * set before the element is connected, so its first render already has the data.
 */
const place = <Element extends HTMLElement>(name: string, given: object): Element => {
  document.body.replaceChildren(Object.assign(document.createElement(name), given))
  return document.body.firstElementChild as Element
}

// Two or more of a kind get an S, except for MISSED. The number 1 is found by the key "1", a key
// with a comma in it stays one key, and a key that nothing matches leaves no words.
test.each([
  [['A', 'A', 'B', 'MISSED', 'MISSED'], ['A', 'B', 'MISSED'], '2 AS, 1 B, 2 MISSED'],
  [[1, 1], ['1'], '2 1S'],
  [['BAR, CAFÉ', 'HOTEL'], ['BAR, CAFÉ', 'KIOSK'], '1 BAR, CAFÉ'],
])('%j by "%s" are "%s"', (types, keys, words) =>
  expect(
    summaryCount(
      types.map((type) => ({ type })),
      keys,
      'type',
    ),
  ).toBe(words),
)

test('a tap on a customer tells who he is; newer calls take the place of those from before', async () => {
  // Quotes, an ampersand and angle brackets in the name have to come out as plain text; the tap
  // below finds the customer by exactly this name.
  const customer = { CUST_CODE: 'C7', CUST_NAME: 'Café "Nord" & <Süd>', CUST_TYPE_DESCR: 'RETAILER', EVENT_TIME: '08:15 AM', LISTED: 'Y' }
  const calls: TodaysCallsData = {
    VISIT_SUMMARY: [{ OPTION_NAME: 'Unlisted', OPTION_VALUE: 2 }],
    CALL_DETAILS: [{ EVENT_DATE: '05-Jan-2027', PLACES: [{ PLACE: 'Odense', CUSTOMERS: [customer, { CUST_TYPE_DESCR: 'MISSED' }] }] }],
  }
  const widget = place<HTMLElement & { dashboardData: object }>('summary-timeline', {
    dashboardData: { data: calls, linkMetadata: 'history' },
  })
  const raised: unknown[] = []
  // Listens on the outer element, so what is collected has gone from the timeline through
  // customerSelection.
  widget.addEventListener('onDrillDown', (event) => raised.push((event as CustomEvent).detail))
  await expect.element(page.getByText('2 places in plan')).toBeVisible()
  await expect.element(page.getByText('1 RETAILER, 1 MISSED')).toBeVisible()
  // The counts stand in the summary and show while the day is closed. The customers lie inside the
  // details element and can be tapped once it is open.
  await page.getByRole('button', { name: 'Expand All' }).click()
  await page.getByText(customer.CUST_NAME).click()
  expect(raised).toEqual([{ linkMetadata: 'history', column: 'CUST_CODE', value: 'C7' }])
  // Sets the property on the element that is already there. VISIT_SUMMARY is missing this time,
  // which is what leads to "No places in plan".
  widget.dashboardData = { data: { CALL_DETAILS: [] } }
  await expect.element(page.getByText('No calls yet')).toBeVisible()
  await expect.element(page.getByText('No places in plan')).toBeVisible()
})

test('a call without a date that can be read keeps its place, and one whose values can’t be added up has no bar; a photograph that is lost gives way', async () => {
  const data: CustomerRecord = {
    SC_CODE: ' C7 ',
    SC_NAME: '',
    CALL_HISTORY: [
      { EVENT_DATE: '2019-03-05', ORDER_DETAILS: [{ ITEM_DESCR: 'Tea', QUANTITY: 2, VALUE: '12.50' }] },
      {
        EVENT_DATE: 'in spring',
        ORDER_DETAILS: [{ VALUE: '12.50' }, { VALUE: '(2.00)' }],
        DISPLAY_DETAILS: [{ DISPLAY_AREA: 'Till', DISPLAY_IMAGE: 'lost/picture.png' }],
      },
    ],
  }
  place('customer-history', { dashboardData: { data } })
  await expect.element(page.getByText('Customer without a name')).toBeVisible()
  const heads = (): (string | null)[] => [...document.querySelectorAll('h4')].map(({ textContent }) => textContent)
  // "in spring" fits none of the patterns and is passed through, in its old place in the list.
  expect(heads()).toEqual(['5 Mar 19', 'in spring'])
  // The single "12.50" adds up to 12.5. The second call has "(2.00)" beside its "12.50", which
  // gives no sum, so its day is named with a dash.
  await expect.element(page.getByRole('img', { name: '5 Mar 19: 12.5; in spring: -' })).toBeInTheDocument()
  const photo = document.querySelector('.pastCall img') as HTMLImageElement
  // A lazy image may wait until it is near the view. Loading it at once makes the missing file
  // fail now, so that the replacement can be waited for.
  photo.loading = 'eager'
  await expect.poll(() => photo.getAttribute('src')).toMatch(/broken-image\.png$/)
})

test('of more than two courses the others wait for a tap', async () => {
  const courses = ['Cheese', 'Wine', 'Tea'].map((name) => ({ name }))
  place('history-list', { template: 'COURSE_HISTORY', courseHistory: courses })
  // Each course is drawn as one row, so counting rows counts the courses on show.
  const names = (): number => document.querySelectorAll('.row').length
  await expect.poll(names).toBe(2)
  await page.getByRole('button', { name: 'Show More' }).click()
  await expect.element(page.getByRole('button', { name: 'Show Less' })).toBeVisible()
  // The button has changed its words by now, so the render that brings the third course is done
  // and no polling is needed.
  expect(names()).toBe(3)
})
