/*
 * Walks a browser through the ways back into the app: PIN, finger, saved password, forgotten
 * password, a code sent to a mobile number, and a session that ends during work. The PIN tests
 * share a hook that signs in and sets the PIN, so they begin with a user already at work. Faults
 * are ordered from the test server before the tap that meets them, and messages are fetched from
 * it through the same page.request. Later steps build on earlier ones within a test, as when the
 * old password is tried after the change.
 */
import { expect, type Locator, type Page, test } from 'playwright/test'
import { type Fault, letFail, nextMessage } from '../standin/server/instructions.ts'
import { button, chooseWork, field, followMenus, goToWork, login, message, signIn, signOut, startWork } from './goToWork.ts'

const home = (page: Page): Locator => page.getByRole('heading', { name: 'Sales Force Automation' })
const fingerprint = (page: Page): Locator => page.getByRole('dialog', { name: 'Fingerprint' })

/** As a user types it: each digit leads on to the next box. */
async function enterPin(page: Page, row: string, digits: string): Promise<void> {
  // Only the first box gets the focus. The keys then go to whatever element has it, so the digits
  // land in four boxes only if the page moves the focus on itself.
  await page.getByLabel(`${row} 1/4`).focus()
  await page.keyboard.type(digits)
}

/** He has saved his password, and came in without a question before. */
async function setPin(page: Page, digits: string): Promise<void> {
  await startWork(page)
  await button(page, 'Your details').tap()
  await button(page, 'Generate PIN').tap()
  await enterPin(page, 'New PIN', digits)
  await enterPin(page, 'Confirm PIN', digits)
  await button(page, 'Submit').tap()
  await expect(message(page)).toContainText('New PIN Generated Successfully.')
  // The message must have exactly one button, because a tap on a locator that matches two fails.
  // Closing it leaves the page free for the test that follows.
  await message(page).getByRole('button').tap()
}

test.describe('with a PIN', () => {
  // Each test gets a fresh browser context, so the PIN has to be generated anew every time. The
  // tests type the same 2468 again.
  test.beforeEach(({ page }) => setPin(page, '2468'))

  test('a tap on the tile and four digits lead back in, any other four do not', async ({ page }) => {
    await signOut(page)
    await page.getByText('SFA [').tap()
    await fingerprint(page).getByRole('button', { name: 'Use PIN' }).tap()
    await enterPin(page, 'Enter PIN', '1357')
    await expect(page.getByText('Incorrect PIN')).toBeVisible()
    // No box is focused here, unlike in enterPin. The right digits arrive only if the boxes take
    // keys again by themselves after the wrong PIN.
    await page.keyboard.type('2468')
    await expect(home(page)).toBeVisible()
  })

  test('next morning a finger is enough; where it is refused there is the password', async ({ page }) => {
    // A new load in the same context keeps cookies and storage, so the app still knows its user
    // and asks for the finger.
    await page.goto('/')
    await fingerprint(page).getByRole('button', { name: 'Touch the sensor' }).tap()
    await expect(home(page)).toBeVisible()

    await page.goto('/')
    await fingerprint(page).getByRole('button', { name: 'Use password' }).tap()
    await page.getByRole('textbox', { name: 'Password' }).fill('demo')
    await login(page).tap()
    await expect(home(page)).toBeVisible()
  })
})

test('a forgotten password: the code comes by message, and the new password lets its user in', async ({ page }) => {
  await page.goto('/')
  await page.getByLabel('User Id').fill('DEMO')
  await button(page, 'Forgot password?').tap()
  // Both fields get the same text, so a refusal can't come from a mismatch. The two passwords
  // tried differ only in their first letter: kranich7 is refused, Kranich7 is taken.
  const change = async (password: string): Promise<void> => {
    await page.getByLabel('New Password').fill(password)
    await page.getByLabel('Confirm Password').fill(password)
    await button(page, 'Change').tap()
  }
  await change('kranich7')
  await expect(message(page)).toContainText('atleast one Uppercase character')
  await message(page).getByRole('button').tap()
  await change('Kranich7')
  await expect(message(page)).toContainText('Password Updated Successfully')
  await message(page).getByRole('button').tap()

  // Signing in with the defaults has to fail now, which proves that the new password replaced the
  // old one and wasn't added beside it.
  await signIn(page)
  await expect(message(page)).toContainText('Please enter valid user and password')
  await message(page).getByRole('button').tap()
  await signIn(page, 'DEMO', 'Kranich7')
  await goToWork(page)
})

/** The start page of a company whose people sign in by their mobile numbers. */
async function askForNumber(page: Page, address: string, before: string, server = ''): Promise<void> {
  // The route must be in place before goto, as it catches only requests that start later. It
  // fetches the real page and changes nothing but the body.
  await page.route(`**${address}`, async (route) => {
    const response = await route.fetch()
    const settings = `<div id="login-method" hidden>OTP</div><div id="otp-host-url" hidden>${server}</div>`
    // In the replacement, $& stands for the matched text, so the settings go in front of it and it
    // stays. Where the page has a login-method element of its own, the inserted one comes first,
    // and a lookup by id finds the first.
    await route.fulfill({ response, body: (await response.text()).replace(before, `${settings}$&`) })
  })
  await page.goto(address)
  await page.getByLabel('Mobile number').fill('70102030')
  await button(page, 'Proceed').tap()
}

test('where a mobile number is enough, the phone reads the code from the message', async ({ page, baseURL }) => {
  // No code is typed in this test; getting as far as the choice of work shows that the app filled
  // it in.
  await askForNumber(page, '/', '<noscript>', baseURL)
  await chooseWork(page)
})

test('in a browser its user types the code', async ({ page, baseURL }) => {
  await askForNumber(page, '/MobileZyn.html', '<div id="login-method"', baseURL)
  await expect(page.getByText('Verify User Account')).toBeVisible()
  // The code is the first word of the message. It is typed without focusing a field, so the page
  // must have put the focus there.
  const [code = ''] = (await nextMessage(page.request)).split(' ')
  await page.keyboard.type(code)
  await page.keyboard.press('Enter')
  await chooseWork(page)
})

test('whose session is over when he opens something finds it there once he is signed in again', async ({ page }) => {
  await startWork(page)
  // The fault is ordered first, then the entry is opened and runs into it. After the message is
  // closed the menu isn't followed again, so what was asked for has to appear by itself. The fault
  // is narrowed by path in one call and by object in the other.
  const openLost = async (entry: string, asked: Partial<Fault>, shows: Locator): Promise<void> => {
    await letFail({ what: 'session over', ...asked }, page.request)
    await followMenus(page, entry)
    await expect(message(page)).toContainText('Session timeout')
    await message(page).getByRole('button').tap()
    await expect(shows).toBeVisible()
  }
  await openLost('Dashboard', { path: 'StaticDashboardServlet' }, page.getByText('Best customers, EUR'))
  await followMenus(page, 'Explorer')
  await openLost('Product talk', { object: 'dcdet_wiz' }, field(page, 'Customer'))
})
