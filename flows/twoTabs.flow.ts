/*
 * Lets one user work in two tabs and checks that they do not get in each other's way: an order
 * open in one is not sent by the other, a waiting one is sent once, and a new one is booked at the
 * site its own tab shows. The tabs belong to one browser context and so share sign-in and storage;
 * setOffline on the context strikes both. The server's bookings and uploads decide in the end.
 */
import { expect, type Page, test } from 'playwright/test'
import { arrivals } from '../standin/server/instructions.ts'
import { button, enterInto, message, openOrders, signOut, startWork } from './goToWork.ts'
import { booked, enterOrder, goUnderground, hasFiles, keepOrder, openWaiting, waiting } from './waitingOrders.ts'

// A whole transaction, in two tabs.
test.describe.configure({ timeout: 120_000 })

/** The same user in another tab. Browsers draw only the one in front: whoever works in a tab brings it there. */
async function openTab(page: Page): Promise<Page> {
  // A page of the same context has its cookies and storage, so the applications come up without
  // another sign-in.
  const other = await page.context().newPage()
  await other.goto('/')
  await expect(other.getByRole('heading', { name: 'Sales Force Automation' })).toBeVisible()
  // Tests take the network away later, so this tab needs its files before that.
  await hasFiles(other)
  await page.bringToFront()
  return other
}

test('an order that stands open in one tab is not sent by the other, and is booked once, as it was finished', async ({ page, context }) => {
  await startWork(page)
  const other = await openTab(page)
  await goUnderground(page)
  await keepOrder(page, 'C1008')
  await openWaiting(page)
  await waiting(page).tap()
  await expect(page.getByLabel('Customer', { exact: true }).first()).toBeVisible()

  await other.bringToFront()
  await other.getByRole('link', { name: /on this phone/ }).tap()
  await expect(waiting(other)).toContainText('Open in another tab')
  await context.setOffline(false)
  await waiting(other).tap()
  await expect(message(other)).toContainText('It stands open in another tab')
  await message(other).getByRole('button').tap()
  // The network is back and sending is asked for outright, yet nothing may go out while the first
  // tab has the order open.
  await button(other, 'Send now').tap()
  expect(await booked(page)).toEqual([])

  await page.bringToFront()
  // The customer changes from C1008 to C1015, so the last check tells which version was booked as
  // well as how often.
  await enterInto(page, 'Customer', 'C1015')
  await button(page, 'Next').tap()
  await button(page, 'Finish').tap()
  await expect(page.getByText('Transaction Completed #ID')).toBeVisible()
  // Nobody touches the other tab here: it must notice by itself that nothing waits any more.
  await expect(other.getByText('No Offline Saved Transactions')).toBeVisible()
  expect(await booked(page)).toEqual(['C1015'])
})

test('two tabs of a page that is not secure send an order and its photo once', async ({ page, context }) => {
  // Browsers offer navigator.locks on secure pages only. Without it the tabs have to settle in
  // another way which of them sends. Set on the context before startWork, this holds for both
  // tabs.
  await context.addInitScript(() => Object.defineProperty(Navigator.prototype, 'locks', { value: undefined }))
  await startWork(page)
  const other = await openTab(page)
  await goUnderground(page)
  await keepOrder(page, 'C1008', { photo: true })
  await expect(other.getByText(/on this phone/)).toContainText('1')
  await context.setOffline(false)
  await expect.poll(async () => (await arrivals(page.request)).uploads.length).toBe(1)
  await expect(other.getByText(/on this phone/)).toBeHidden()
  const { bookings, uploads } = await arrivals(page.request)
  // One booking, and its photo sent once under the same key.
  expect([bookings.length, uploads[0]?.times, uploads[0]?.key]).toEqual([1, 1, bookings[0]?.key])
})

/** Browsers that are driven like this take all their tabs for seen. */
async function bringForward(page: Page): Promise<void> {
  await page.bringToFront()
  for (const tab of page.context().pages())
    await tab.evaluate((hidden) => {
      // configurable lets a later call define the property again; without it, changing the value
      // would throw.
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      // Sent by hand, since the new value alone sets off no event.
      document.dispatchEvent(new Event('visibilitychange'))
    }, tab !== page)
}

test('an order is booked at the site that its tab shows, though its user has gone to another one in the other tab', async ({ page }) => {
  await startWork(page)
  const other = await openTab(page)
  await openOrders(page)
  // Not finished yet: the order stands open at the first site while the user changes the site in
  // the other tab.
  await enterOrder(page, 'C1008')

  await bringForward(other)
  await button(other, 'Menu').tap()
  const menu = other.getByRole('dialog', { name: 'Menu' })
  await menu.getByText('One of 4 sites').tap()
  await menu.getByText('Hamburg-Waltershof').tap()
  await expect(menu).toBeHidden()
  await openOrders(other)

  for (const tab of [page, other]) {
    await bringForward(tab)
    if (tab === other) await enterOrder(tab, 'C1015')
    await button(tab, 'Finish').tap()
    await expect(tab.getByText('Transaction Completed #ID')).toBeVisible()
  }
  // The first order was finished after the change of site and still belongs to AAR02, because its
  // tab showed that one.
  expect((await arrivals(page.request)).bookings.map(({ row, by }) => `${row.cust_code} at ${by.site}`)).toEqual([
    'C1008 at AAR02',
    'C1015 at HAM04',
  ])

  // Nor does the other tab let anybody in again once he has signed out.
  for (const name of ['Close', 'Back']) await button(other, name).tap()
  await signOut(other)
  await bringForward(page)
  await button(page, 'Close').tap()
  // The first tab still shows its pages after the sign-out, and reports that the session is over
  // when a new order is asked for.
  await button(page, 'New order').tap()
  await expect(message(page)).toContainText('Session timeout')
})
