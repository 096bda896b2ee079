/*
 * Tests the sign-in where it goes well and where it doesn't: a wrong password, a server out of
 * reach, a dropped session and a poor network. Each test starts at the login page. Failures are
 * brought about by blocking a request in the browser, by telling the server to fail or by changing
 * what the phone answers.
 */
import { expect, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { addUser, goToWork, login, message, savePassword, signIn, signOut } from './goToWork.ts'

async function poorNetwork(page: Page): Promise<void> {
  // An init script runs before the scripts of each page loaded afterwards, so it has no effect on
  // the page already open. That is why the page is loaded again below.
  await page.addInitScript(() => {
    Object.assign(globalThis, { standinPhone: { answers: { 'AppNetworkBandwidth.checkBandwidth': 'POOR' } } })
  })
  await page.goto('/')
}

test.beforeEach(({ page }) => page.goto('/'))

test('a user signs in, chooses application and site, and stands on his first page', async ({ page }) => {
  await signIn(page)
  await goToWork(page)
})

test('a wrong password is told, and the user types it anew', async ({ page }) => {
  await signIn(page, 'DEMO', 'dmeo')
  await expect(message(page)).toContainText('Please enter valid user and password')
  await page.keyboard.press('Enter')
  // These keys go to whatever has the focus. The test passes only if closing the message puts the
  // cursor back into the password box with the wrong text gone or selected; otherwise the new
  // letters would be added to it.
  await page.keyboard.type('demo')
  await page.keyboard.press('Enter')
  await expect(message(page)).toContainText('Do you want to save password ?')
})

test('a server that is away takes nothing from the form', async ({ page }) => {
  await page.route('**/vetra/WelcomeMsgServlet*', (route) => route.abort())
  await signIn(page)
  await expect(message(page)).toContainText('The connection to the server failed.')
  await message(page).getByRole('button').tap()
  await page.unroute('**/vetra/WelcomeMsgServlet*')
  // Nothing is typed again before this tap, which shows that the form has kept its entries.
  await login(page).tap()
  await goToWork(page)
})

test('a session that the server has dropped leads back to the login', async ({ page }) => {
  await signIn(page)
  await savePassword(page)
  // The fault is set after signing in and just before the tap that asks for the sites, so that it
  // is this request that finds the session over.
  await letFail({ what: 'session over', action: 'GET_SITES' }, page.request)
  await page.getByText('Sales Force Automation').tap()
  await expect(message(page)).toContainText('Session timeout, can not continue.')
  await message(page).getByRole('button').tap()
  await expect(page.getByLabel('User Id')).toHaveValue('DEMO')
  await login(page).tap() // with the password that he has saved
  await page.getByText('Sales Force Automation').tap()
  await expect(page.getByText('Århus cold store')).toBeVisible()
})

test('where the network is poor, who has been here comes in, and nobody else', async ({ page }) => {
  await signIn(page)
  await goToWork(page)
  await poorNetwork(page)
  await expect(page.getByRole('heading', { name: 'Sales Force Automation' })).toBeVisible()
  await signOut(page)
  // The first user came in without signing in again, because he had been here before the network
  // got poor. This one hasn't been on this phone, so he is turned away.
  await addUser(page, 'SINGLE')
  await expect(message(page)).toContainText('Invalid username or password.')
})
