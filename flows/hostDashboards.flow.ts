/*
 * Follows figures and calls on dashboards down to what lies behind them, and takes an arranged
 * report through a reload, a cut network and a change of user. openBoard is the common way in and
 * needs a user who is at work already. Expected values are mostly read from the page before a step
 * and compared after it, so the tests rest on views that agree rather than on fixed amounts.
 * Austria as the first group marks the report as it is before anybody arranges it.
 */
import { expect, type Locator, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { addUser, button, field, message, savePassword, signOut, startWork } from './goToWork.ts'
import { cutNetwork } from './waitingOrders.ts'

// For each test of this file: they pass through many views and wait at every one.
test.describe.configure({ timeout: 120_000 })

const heading = (page: Page, name: string): Locator => page.getByRole('heading', { name })
const groups = (page: Page): Locator => page.locator('pv-component tbody th')
/**
 * Kept to the toolbar, because the dialog for a layout has a Save of its own.
 */
const tool = (page: Page, name: string): Locator => page.getByRole('toolbar').getByRole('button', { name, exact: true })

/**
 * The title becomes part of a regular expression as it is, so it must not contain characters with
 * a meaning there. A link matches when its name begins with a number and the title, like "3
 * Markets".
 */
async function openBoard(page: Page, title: string): Promise<void> {
  // A tablet has the dashboard beside its menu.
  if ((page.viewportSize()?.width ?? 0) < 800) await page.getByText('Dashboard', { exact: true }).last().tap()
  await button(page, 'Analysis scope, views and pages').tap()
  await page
    .getByRole('dialog')
    .getByRole('link', { name: new RegExp(`^\\d+ ${title}`) })
    .tap()
  await expect(heading(page, title).first()).toBeVisible()
}

for (const [device, viewport] of Object.entries({ phone: { width: 390, height: 844 }, tablet: { width: 1024, height: 768 } }))
  test(`on a ${device} a user goes from his day to a customer’s calls, to the customer, and back to the same place`, async ({ page }) => {
    // Before openBoard, which reads the width to decide whether Dashboard has to be tapped first.
    await page.setViewportSize(viewport)
    await startWork(page)
    await openBoard(page, 'My day')
    await button(page, 'Expand All').tap()
    const call = page.locator('.timeline .row').nth(3)
    const name = (await call.locator('strong').first().textContent())!
    await call.tap()
    const history = page.locator('.drilled')
    await expect(history.getByText(name)).toBeInViewport()
    await expect(history.getByRole('heading', { name: 'Call History' })).toBeVisible()
    await history.getByRole('button', { name: 'Customer' }).tap()
    await expect(field(page, 'Name')).toHaveValue(name)
    await button(page, 'Cancel').tap()
    // In the viewport, not merely visible: an element that is scrolled away still counts as
    // visible, and the same place is what matters here.
    await expect(history.getByRole('button', { name: 'Customer' })).toBeInViewport()
    await history.getByRole('button', { name: 'Close' }).tap()
    await expect(call).toBeInViewport()
  })

test('from a country to a kind to a customer: what lies behind a figure adds up to it', async ({ page }) => {
  await startWork(page)
  await openBoard(page, 'Markets')
  const markets = page.locator('pivot-grid').first()
  await markets.getByRole('button', { name: 'DE' }).tap()
  const month = markets.getByRole('row', { name: 'Gastronomy' }).getByRole('cell').nth(2)
  const ofMonth = await month.textContent()
  // An empty cell would make the comparison with the total below worthless.
  expect(ofMonth).toMatch(/\d/)
  await month.tap()

  const towns = page.locator('.drilled pivot-grid')
  await expect(towns.getByRole('row', { name: 'Grand Total' }).getByRole('cell').first()).toHaveText(ofMonth!)
  await towns.getByRole('button').first().tap()
  const customer = towns.getByRole('row').nth(2).getByRole('cell').first()
  // Number gives NaN for a text with thousands separators: "1,234.50" has to become "1234.50"
  // first.
  const ofCustomer = Number((await customer.textContent())!.replaceAll(',', ''))
  await customer.tap()

  const orders = page.locator('.drilled .drilled').getByRole('row')
  // allTextContents doesn't wait, so a row after the first must be there before the amounts are
  // read.
  await expect(orders.nth(1)).toBeVisible()
  const amounts = await orders.getByRole('cell').and(page.locator('.amount')).allTextContents()
  // Sums of decimals carry tiny remainders; toBeCloseTo lets a difference below 0.005 pass.
  expect(amounts.reduce((sum, amount) => sum + Number(amount.replaceAll(',', '')), 0)).toBeCloseTo(ofCustomer)
})

test('a report is arranged, saved once, and there again after a new start without a network; a colleague begins with his own', async ({
  page,
}) => {
  await startWork(page)
  await openBoard(page, 'Sales explorer')
  await expect(groups(page).first()).toHaveText(/Austria/)
  await tool(page, 'Fields').tap()
  await button(page, 'Country').tap()
  await page.getByRole('tab', { name: 'Off' }).tap()
  await button(page, 'Close').last().tap()
  await tool(page, 'Save').tap()
  await page.getByLabel('Name of the layout').fill('Q1/Q2 & more')
  // Ordered just before the double click, so that its second half falls into a save that is still
  // under way.
  await letFail({ what: 'late', path: 'exploreReport', ms: 500 }, page.request)
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).dblclick()
  await expect(tool(page, 'Save')).toBeEnabled()
  const first = (await groups(page).first().textContent())!
  // Without the country the groups are others. This text stands for the arranged report in all
  // checks below.
  expect(first).not.toMatch(/Austria/)

  await page.reload()
  await openBoard(page, 'Sales explorer')
  await expect(groups(page).first()).toHaveText(first)
  await cutNetwork(page)
  await button(page, 'Analysis scope, views and pages').tap()
  await page.getByRole('dialog').getByText('Refresh').tap()
  await expect(message(page)).toContainText('It seems there is no network.')
  await message(page).getByRole('button').tap()
  // The failed refresh has left the figures standing.
  await expect(groups(page).first()).toHaveText(first)
  // The next user can't sign in without the server.
  await page.context().setOffline(false)

  await page.getByText('Explorer', { exact: true }).last().tap()
  await signOut(page)
  await addUser(page, 'SINGLE')
  await savePassword(page)
  await expect(page.getByText('Søren Kjær-Nielsen').filter({ visible: true })).toBeVisible()
  // The page has this function as a global that TypeScript doesn't know, hence the cast.
  await page.evaluate(() =>
    (globalThis as never as { openComponentHost(name: string, type: string): void }).openComponentHost('sales_explorer', 'dashboard'),
  )
  // The colleague gets the report unarranged, yet he can open the layout that the first user has
  // saved.
  await expect(groups(page).first()).toHaveText(/Austria/)
  await tool(page, 'Open').tap()
  await page.getByText('Q1/Q2 & more').tap()
  await expect(groups(page).first()).toHaveText(first)
})
