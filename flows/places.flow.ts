import { expect, type Page, test } from 'playwright/test'
import { arrivals } from '../standin/server/instructions.ts'
import { addUser, answer, button, goToWork, savePassword, signOut, startWork } from './goToWork.ts'
import { goUnderground, keepOrder } from './waitingOrders.ts'

// A day with many sign-ins.
test.describe.configure({ timeout: 180_000 })

const menu = (page: Page) => page.getByRole('dialog', { name: 'Menu' })
/**
 * No server needs to exist there, since requests to it are answered by the route below.
 */
const second = 'http://second.example'

/** The same server answers at both addresses; each has users of its own. */
async function offerSecondServer(page: Page, baseURL: string): Promise<void> {
  await page.context().route(`${second}/**`, async (route) => {
    const response = await route.fetch({ url: route.request().url().replace(second, baseURL) })
    // The page comes from baseURL and now asks another origin, so the browser hands over the
    // answers only with these headers. As cookies are allowed, the origin has to be named; a *
    // would not do.
    const allowed = { 'access-control-allow-origin': baseURL, 'access-control-allow-credentials': 'true' }
    await route.fulfill({ response, headers: { ...response.headers(), ...allowed } })
  })
}

const bookings = async (page: Page): Promise<string[]> =>
  (await arrivals(page.request)).bookings.map(({ row, by }) => `${row.cust_code} by ${by.user} at ${by.site}`)

/** Long enough for whatever would be sent. */
async function stay(page: Page): Promise<void> {
  // That nothing happens cannot be awaited, so a fixed time has to pass before the single check.
  await page.waitForTimeout(1500)
  expect(await bookings(page)).toEqual([])
}
/**
 * For strangers, who must not even see a hint that something waits. Later, when the right user is
 * back, only stay is asked.
 */
async function expectNothing(page: Page): Promise<void> {
  await expect(page.getByRole('link', { name: /on this phone/ })).toHaveCount(0)
  await stay(page)
}

/** The phone names the server to which its users go. */
const giveOut = (page: Page, url: string): Promise<void> =>
  page.evaluate((url) => {
    // Replaces the answer that the page gets from the phone's side, so it has to be done before
    // the next user is added.
    Reflect.get(globalThis, 'standinPhone').answers['PrivateInfo.getPrivateInfo'] = JSON.stringify([{ url }])
  }, url)

async function choose(page: Page, name: string): Promise<void> {
  await button(page, 'Menu').tap()
  // The server's lists have come, in their own order.
  await expect(menu(page).getByText('One of 4 sites')).toBeVisible()
  await menu(page).getByText(name).tap()
}

test('what a phone keeps is found and sent where it was entered: by its user, at his server, in his application, at his site', async ({
  page,
  context,
  baseURL,
}) => {
  await offerSecondServer(page, baseURL!)
  await startWork(page)
  await goUnderground(page)
  await keepOrder(page, 'C1008')
  await button(page, 'Back').tap()
  await signOut(page)
  await context.setOffline(false)

  await addUser(page, 'SINGLE')
  await savePassword(page)
  await expect(page.getByRole('heading', { name: 'Manufacturing' })).toBeVisible()
  // Another user at the same server.
  await expectNothing(page)
  await signOut(page)

  // A namesake.
  await giveOut(page, second)
  await addUser(page, 'DEMO')
  await goToWork(page)
  await expectNothing(page)
  await signOut(page)

  await giveOut(page, baseURL!)
  await addUser(page, 'DEMO')
  // The right user at the right server, but in another application and at another site.
  await page.getByText('Warehouse Management').tap()
  await page.getByText('Hamburg-Waltershof').tap()
  await expect(page.getByRole('heading', { name: 'Warehouse Management' })).toBeVisible()
  await stay(page)
  await choose(page, 'Sales Force Automation')
  await answer(page, 'No')
  await expect(page.getByRole('heading', { name: 'Sales Force Automation' })).toBeVisible()
  // Now the application is right as well and only the site is wrong, so the order must still wait.
  await stay(page)
  await choose(page, 'One of 4 sites')
  await menu(page).getByText('Århus cold store').tap()
  // The booking names customer, user and site, so an order sent from the wrong place would show
  // here.
  await expect.poll(() => bookings(page)).toEqual(['C1008 by DEMO at AAR02'])
})
