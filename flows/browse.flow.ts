/*
 * Scrolls through long lists of orders, confirms several at once, and breaks the network or a
 * reply on the way. Each test starts signed in, through beforeEach. The helpers below repeat or
 * hold a gesture until the page shows its effect, as rows arrive page by page and a press needs
 * its time.
 */
import { expect, type Locator, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { button, message, openOrders, order, startWork } from './goToWork.ts'

/** Further and further down, until the order has arrived. */
async function scrollTo(page: Page, number: string): Promise<void> {
  // One turn of the wheel rarely reaches the order, so wheel and check are repeated together. The
  // check gives up after 100 milliseconds, to scroll on soon; only the time limit of the test ends
  // the search.
  await expect(async () => {
    await page.mouse.wheel(0, 1500)
    await expect(order(page, number)).toBeAttached({ timeout: 100 })
  }).toPass({ intervals: [10] })
  await order(page, number).scrollIntoViewIfNeeded()
}

/** A long press begins to gather rows, taps add to them. */
async function select(page: Page, rows: Locator[]): Promise<void> {
  // Needs at least one row. The button stays down until the row says it is selected, since letting
  // go sooner would be a plain tap.
  const [first, ...others] = rows
  await first!.hover()
  await page.mouse.down()
  await expect(first!).toHaveAttribute('aria-selected', 'true')
  await page.mouse.up()
  for (const row of others) await row.tap()
}

/** The pages come from the phone itself; only the server is out of reach. */
async function loseNetwork(page: Page): Promise<void> {
  await page.route('**/vetra/**', (route) => route.abort())
  // Counts only for pages loaded afterwards, so the caller has to load the page again before it
  // sees itself offline.
  await page.addInitScript(() => Object.defineProperty(Navigator.prototype, 'onLine', { get: () => false }))
}

test.beforeEach(({ page }) => startWork(page))

test('hundreds of orders down the list, some are confirmed at once, one is refused, and the list stays where it was', async ({ page }) => {
  test.slow() // many pages of rows, one after another
  await openOrders(page)
  await expect(order(page, '10000')).toContainText('Gasthof Drei Mohren <Inh. Jörg Österle>')
  await scrollTo(page, '09800')

  // These are locators, looked up anew at each use, so they still fit after the rows are drawn
  // again with their new state.
  const [draft, other, blocked] = [order(page, '09800'), order(page, '09797'), order(page, '09802')]
  await select(page, [draft, other, blocked])
  await button(page, 'Confirm').tap()
  // One refusal doesn't hold up the others: the two beside it are confirmed all the same.
  await expect(message(page)).toContainText('SO-09802 is in credit check. Accounting must release it first.')
  await message(page).getByRole('button').tap()
  for (const row of [draft, other]) await expect(row).toContainText('Confirmed')
  await expect(blocked).toContainText('Credit check')

  await page.mouse.wheel(0, -100) // brings back the links that made room while scrolling down
  await button(page, 'Customers').tap()
  await expect(page.getByText('Großhandel Schönfelder')).toBeVisible()
  await button(page, 'Back').tap()
  // The place in the list must survive the visit to the customers, deep down among the rows, not
  // only at its top.
  await expect(draft).toBeInViewport()
})

test('a network that goes while the user scrolls costs no row', async ({ page }) => {
  await openOrders(page)
  await expect(order(page, '10000')).toBeVisible()
  // Requests to the server fail while the browser still believes that it is online.
  await page.route('**/vetra/**', (route) => route.abort())
  await expect(async () => {
    await page.mouse.wheel(0, 1500)
    await expect(page.getByText('These rows need the network.')).toBeVisible({ timeout: 100 })
  }).toPass({ intervals: [10] })
  await page.unroute('**/vetra/**')
  // The orders run downwards by number. If the last row is SO-09950, the next must be 09949;
  // Number drops the leading zero and padStart puts it back. A gap here would mean that rows were
  // lost at the break.
  const last = (await page.locator('.row').last().innerText()).match(/SO-(\d+)/)![1]!
  await button(page, 'Try again').tap()
  await expect(order(page, String(Number(last) - 1).padStart(5, '0'))).toBeVisible()
})

test('who works from his favourites has all menus without a network, and they say what needs one', async ({ page }) => {
  // Only the favourites are opened while there is a network, so the other menus have to be kept
  // without having been seen.
  await page.getByText('Favourite', { exact: true }).tap()
  await page.getByText('Sales orders').tap()
  await expect(order(page, '10000')).toBeVisible()

  await loseNetwork(page)
  await page.goto('/') // his password is saved
  await page.getByText('Favourite', { exact: true }).tap()
  await expect(page.getByText('Needs a network').first()).toBeVisible()
  await openOrders(page)
  await expect(page.getByText('These rows need the network.')).toBeVisible()
})

// For each fault, what the server sends and the words the user must read. The constant types keep
// the kinds of fault as literals.
for (const [reply, fault, told] of [
  ['breaks off', { what: 'text', path: 'HDR_DATA', message: '<Root><Detail1 domID="1">' }, 'A data or application error occurred.'],
  ['holds no rows', { what: 'text', action: 'XML_DATA_HDR_LIST', message: 'Failure' }, 'No data found.'],
  ['refuses the object', { what: 'error', action: 'OBJ_DETAILS', message: 'Orders are closed to you.' }, 'Orders are closed to you.'],
] as const)
  test(`a reply that ${reply} is told, and the orders can be opened again`, async ({ page }) => {
    await letFail(fault, page.request)
    await openOrders(page)
    await expect(page.getByText(told).first()).toBeVisible()
    // Some faults are told in a message that must be closed first, others on the page itself. The
    // check doesn't wait, but the text before it has already been seen.
    if (await message(page).isVisible()) await message(page).getByRole('button').tap()
    await button(page, 'Back').tap()
    await page.getByText('Sales orders').tap()
    // The fault is used up by the first opening, so the second gets the real orders.
    await expect(order(page, '10000')).toBeVisible()
  })
