/*
 * Opens the screen of linked records in a browser, against a test server that can be told to be
 * late, to fail or to send given markup. Each test starts from a fresh server and a newly opened
 * flow, which is kept in `flow` so that it can be left afterwards. The cases follow the flow's own
 * rules: the last tap wins, a chain that can't be renewed stays, and a record is found by object
 * and id together.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { offerPageFunctions } from '../../../start/functions/pageFunctions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { writeLinkedRecords } from '../../../wire/records/linkedRecords.ts'
import { tell } from '../../core/news.ts'
import { session } from '../../core/session.ts'
import { ZynTransFlow } from './ZynTransFlow.ts'

// The chain's markup names functions such as `showObjActions` in its handlers, so they have to be
// on offer before a chain is tapped.
offerPageFunctions()

const button = (name: string) => page.getByRole('button', { name, exact: true })
const menu = page.getByRole('dialog')
let flow: ZynTransFlow
/**
 * The key ends in a colon, which the flow takes off before it asks: 'SO-1:' is sent as 'SO-1'.
 */
const open = (id: string): void => {
  flow = new ZynTransFlow(undefined, {
    object: { name: 'sales_order', type: 'T', title: 'Sales orders', id: '' },
    key: `${id}:`,
    title: id,
  })
  flow.enter()
}

beforeEach(async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await startAfresh()
  await enter('DEMO')
})
afterEach(() => {
  vi.restoreAllMocks()
  flow.leave()
})

test('of two quick taps the last one counts, however late the other answers', async () => {
  await letFail({ what: 'late', action: 'OBJ_DETAILS', after: 2, ms: 800 })
  open('SO-09994')
  await expect.element(button('Actions of Invoice IN-08777')).toBeVisible()
  // Clicked directly on the elements, without waiting in between, so that the second tap comes
  // before the first is answered.
  for (const name of ['Invoice IN-08777', 'Order SO-09994']) (button(`Actions of ${name}`).element() as HTMLElement).click()
  await expect.element(menu).toHaveTextContent('Order SO-09994')
  // Longer than the 800 ms delay, so a late answer would have opened its menu by now.
  await new Promise((later) => setTimeout(later, 1000))
  expect(menu.elements().map(({ ariaLabel }) => ariaLabel)).toEqual(['Order SO-09994'])
})

test('an order that has been closed in the chain can not be closed again there', async () => {
  open('SO-09994')
  await button('Actions of Order SO-09994').click()
  await button('Close').last().click()
  await expect.element(page.getByText('Closed')).toBeVisible()
  await button('Actions of Order SO-09994').click()
  await expect.element(menu.getByText('Confirm')).toBeVisible()
  // Means something only after 'Confirm' has been seen: before the menu is drawn, 'Close' would be
  // missing anyway.
  expect(menu.getByText('Close', { exact: true }).elements()).toEqual([])
})

test('where the chain can not be had anew it stays, and its user reads why', async () => {
  open('SO-09994')
  await expect.element(button('Actions of Order SO-09994')).toBeVisible()
  // Set only once the chain stands; a first request that failed would show the failure alone, with
  // no chain to keep.
  await letFail({ what: 'error', path: 'TransLinkData', message: 'The books are being closed.' })
  tell('records changed', { object: 'sales_order', keys: 'SO-09994' })
  await expect.element(page.getByRole('alert')).toHaveTextContent('The books are being closed.')
  await expect.element(button('Actions of Order SO-09994')).toBeVisible()
  await button('Try again').click()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('records are told apart by object and id, whatever signs a key has; the small menu opens beside its button', async () => {
  const id = `A&B/7's "<b>" + ü%:2`.replaceAll('"', '')
  // Both records have the same id, so only the object can tell them apart.
  const records = ['sales_order', 'invoice'].map((object) => ({ object, id, keyNames: 'no:line', title: object, data: {} }))
  // The ampersand is escaped first, or the one in the escaped angle bracket would be escaped
  // again.
  const tap = (object: string) =>
    `showObjActionsInClient(&quot;${id.replace('&', '&amp;').replace('<', '&lt;')}&quot;,'${object}','','','','','','','','','','',event)`
  const html = `<button class="moreImg" onclick="showObjActions(this)">More</button>
    <div>${records.map(({ object }) => `<button onclick="${tap(object)}">Menu of ${object}</button>`).join('')}</div>
    <span><img alt="" src="/none.png" onerror="createDynamicImage(' zoë',this)"></span>`
  // The markup has the name without the blanks that fill it up.
  const padded = records.map((one) => ({ ...one, object: one.object.padEnd(20) }))
  await letFail({ what: 'text', path: 'TransLinkData', message: writeLinkedRecords({ html, records: padded }) })
  open('SO-1')
  const entry = button('Menu of invoice')
  // The image can't load, and its error handler puts the letter there; seeing it shows that the
  // handler ran.
  await expect.element(page.getByText('z', { exact: true })).toBeVisible()
  expect(entry.query()?.checkVisibility()).toBeFalsy()
  await button('More').click()
  await entry.click()
  await expect.element(menu).toHaveTextContent(`invoice ${id}`)
  // Keeps a window from opening and records the address that was asked for.
  const opened = vi.spyOn(globalThis, 'open').mockReturnValue(null)
  await button('Download template').click()
  await expect.poll(() => opened.mock.calls.length).toBe(1)
  const address = new URL(String(opened.mock.calls[0]?.[0]), location.href)
  // Reading the parameters decodes them, so the id comes back whole only if its signs were
  // encoded: a bare & would cut it short and a bare + would turn into a blank.
  expect(['objName', 'pkNames', 'pkValues'].map((name) => address.searchParams.get(name))).toEqual(['invoice', 'no:line', `${id}:`])
})
