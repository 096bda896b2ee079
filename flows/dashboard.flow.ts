/*
 * Follows a user through the dashboards: narrowing figures, going down into reports and back,
 * sources that fail, and reports written without a network. Each test starts signed in through the
 * shared hook, then finds components by their titles with card and tile. Figures arrive some time
 * after a tap, so the tests wait for a number or poll it before they compare. The last test needs
 * its order of steps, because it carries one report from the phone to the server and then changes
 * the user.
 */
import { expect, type Locator, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { addUser, button, enterInto, field, message, savePassword, signOut, startWork } from './goToWork.ts'
import { cutNetwork, kept } from './waitingOrders.ts'

// The limit covers the hook too, so signing in uses up part of the 90 seconds.
test.describe.configure({ timeout: 90_000 })

/**
 * The same words can stand elsewhere on the page, so the last match in document order is taken.
 */
const section = (page: Page, name: string): Promise<void> => page.getByText(name, { exact: true }).last().tap()
const heading = (page: Page, name: string): Locator => page.getByRole('heading', { name })
const scope = (page: Page): Locator => page.getByRole('dialog', { name: 'Analysis scope' })
const openScope = (page: Page): Promise<void> => button(page, 'Analysis scope, views and pages').tap()
/** A component, by its title. */
const card = (page: Page, title: string): Locator => page.locator('.card', { has: page.getByRole('heading', { name: title }) })
/**
 * Leads to the figure inside the tile and not the tile itself, so its text can be compared as a
 * bare number.
 */
const tile = (page: Page, words: string): Locator => page.locator('.card.half', { hasText: words }).locator('.figure')

async function openPage(page: Page, title: string): Promise<void> {
  await openScope(page)
  await scope(page).getByRole('link', { name: title }).tap()
  await expect(heading(page, title).first()).toBeVisible()
}

/** The bar of the week before the last one. */
async function tapBar(page: Page): Promise<void> {
  // Only the size is used, because a tap position counts from the element's own corner. With a
  // chart of 320 by 200 the tap lands at 240, 150. An invisible chart has no box, so callers wait
  // for the drawing first.
  const { width, height } = (await card(page, 'Sales a week').getByRole('img').boundingBox())!
  await card(page, 'Sales a week')
    .getByRole('img')
    .tap({ position: { x: width * 0.75, y: height * 0.75 } })
}

test.beforeEach(async ({ page }) => {
  await startWork(page)
})

test('a user narrows his figures, sees what lies behind a bar, and comes back from a customer to the same place', async ({ page }) => {
  await section(page, 'Dashboard')
  const open = tile(page, 'Open orders')
  // textContent doesn't wait for a figure. Read too early, an empty tile would become 0, and no
  // later count could be less than that.
  await expect(open).toHaveText(/\d/)
  const all = Number(await open.textContent())

  await openScope(page)
  await button(page, 'Choose Region').tap()
  await page.getByText('Germany', { exact: true }).tap()
  await page.getByText('Denmark', { exact: true }).tap()
  await page.getByRole('button', { name: 'Done' }).tap()
  await button(page, 'Save').tap()
  await expect(page.getByText('Region : Germany, Denmark')).toBeVisible()
  // The old figure may stay for a while after saving, so it is read again until it has dropped.
  await expect.poll(async () => Number(await open.textContent())).toBeLessThan(all)

  await expect(card(page, 'Sales a week').locator('canvas, svg').first()).toBeVisible()
  await tapBar(page)
  const behind = card(page, 'Sales by country')
  // France lies outside the chosen regions. Its absence shows that the choice also holds for the
  // report behind the bar.
  await expect(behind.getByText('France')).toHaveCount(0)
  await behind.getByRole('button', { name: 'Customers of the week' }).tap()
  await expect(heading(page, 'Customers of the week')).toBeVisible()
  // Row 0 is the header, so nth(1) is the first customer. The name is kept before the tap to
  // compare it with the record that opens.
  const customer = card(page, 'Customers, EUR').getByRole('row').nth(1).getByRole('button')
  const name = (await customer.textContent())!.trim()
  await customer.tap()
  await expect(heading(page, 'Customers & contacts')).toBeVisible()
  await expect(field(page, 'Name')).toHaveValue(name)

  await button(page, 'Back').tap()
  await expect(heading(page, 'Customers of the week')).toBeVisible()
  await button(page, 'Back').tap()
  // Being in the document isn't enough here: the report must be on the screen, which means that
  // the page has gone back to where it was scrolled.
  await expect(behind).toBeInViewport()
  await behind.getByRole('button', { name: 'Close' }).tap()
  await expect(behind).toHaveCount(0)
})

test('a press on a long name unfolds it, and the next one hits what is seen, down to the third report', async ({ page }) => {
  await page.evaluate("redirectDashboard('12')")
  const name = 'Großhandel Schönfelder GmbH & Co. KG'
  // The order matters: the tap in the first report brings up the second, and the tap on the same
  // name there brings up the third.
  for (const title of ['Accounts, EUR', 'Sales of the account, EUR']) await card(page, title).getByText(name, { exact: true }).tap()
  await expect(card(page, 'On this phone').getByRole('rowheader', { name })).toBeVisible()
})

test('one source that fails leaves the others, and can be asked once more', async ({ page }) => {
  // Both faults are ordered before the page is opened, since its components ask at once. One
  // source answers with an error page, the other 1500 ms late, and the late one must still fill
  // its tile.
  await letFail({ what: 'error page', path: 'CurrentDayWorkSKUDtlServlet' }, page.request)
  await letFail({ what: 'late', ms: 1500, path: 'MTDWorkDetailServlet' }, page.request)
  await page.evaluate("redirectApplicationClient('PAG.5')") // as a notification does
  const failed = card(page, 'Ordered today')
  await expect(failed.getByText('This couldn’t be loaded')).toBeVisible()
  await expect(tile(page, 'Customers this month')).toHaveText(/\d/)
  // Nothing withdraws the fault, so it must have been used up by the first request. The second one
  // gets a proper answer, which happens to be empty: "No data found" is a result and not an error.
  await failed.getByRole('button', { name: 'Try again' }).tap()
  await expect(failed.getByText('No data found')).toBeVisible()
})

test.describe('on a phone that keeps no code', () => {
  // A service worker could answer with a kept copy, and requests that it handles don't reach
  // page.route. With it blocked, the abort below really takes the drawing code away.
  test.use({ serviceWorkers: 'block' })

  test('charts whose drawing was lost come with "Refresh"', async ({ page }) => {
    await page.route('**/ChartDrawing*', (route) => route.abort())
    await section(page, 'Dashboard')
    const chart = card(page, 'Sales a week')
    await expect(chart.getByText('This couldn’t be loaded')).toBeVisible()
    // The route has to go before the tap, otherwise the code would be lost again.
    await page.unroute('**/ChartDrawing*')
    await chart.getByRole('button', { name: /^Refresh/ }).tap()
    await expect(chart.getByRole('img')).toBeVisible()
  })
})

test('a daily report counts at once, also without a network, and only once when it has been sent', async ({ page, context }) => {
  const calls = tile(page, 'Calls today')
  await section(page, 'Dashboard')
  await openPage(page, 'My work')
  // The starting value has to be 0, so that the 2 further down can come only from the two calls
  // added here.
  await expect(calls).toHaveText('0')
  await section(page, 'Explorer')
  await button(page, 'Visits').tap()
  await page.getByText('Daily reports', { exact: true }).tap()
  await button(page, 'New report').tap()
  await page.getByText('Calls', { exact: true }).tap()
  // What a record needs comes along with a network.
  await button(page, 'Next').tap()
  await expect(page.getByText("Add a new 'Orders'")).toBeVisible()
  await button(page, 'Previous').tap()
  await expect(page.getByText("Add a new 'Calls'")).toBeVisible()
  await cutNetwork(page)
  for (const customer of ['C1001', 'C1008']) {
    await button(page, 'Add').tap()
    await enterInto(page, 'Customer', customer)
    await button(page, 'Done').tap()
  }
  await button(page, 'Next').tap()
  await button(page, 'Finish').tap()
  await expect(kept(page)).toBeVisible()
  await button(page, 'Close').tap()
  await button(page, 'Back').tap()
  await section(page, 'Dashboard')
  // The report hasn't left the phone yet, so these two are counted from what is kept there.
  await expect(calls).toHaveText('2')
  await expect(card(page, 'Sales of the month').getByText(/Refreshed Today/)).toBeVisible()

  await context.setOffline(false)
  // The report has gone up once nothing is marked as waiting. Refreshing earlier wouldn't test the
  // moment at which the server's count and the kept one could be added together.
  await expect(page.getByText(/on this phone/)).toHaveCount(0)
  await page.getByTitle('Refresh', { exact: true }).tap()
  // Now the server knows the two calls. It must still say 2; a report counted from both sides
  // would give 4.
  await expect(calls).toHaveText('2')

  await section(page, 'Explorer')
  await signOut(page)
  // A second user on the same phone must get his own start page, with no message left from the
  // first.
  await addUser(page, 'SINGLE')
  await savePassword(page)
  await section(page, 'Dashboard')
  await expect(heading(page, 'Roastery')).toBeVisible()
  await expect(message(page)).toHaveCount(0)
  // Collects kept answers whose key lacks DEMO. An empty list means that whatever is left of these
  // two kinds belongs to the first user by its key.
  const left = await page.evaluate(() =>
    Object.keys(localStorage).filter((key) => /^CurrentDay|^MTDWork/.test(key) && !key.includes('DEMO')),
  )
  expect(left).toEqual([])
})
