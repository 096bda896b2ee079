/*
 * Checks that a lost answer doesn't hold the user: after a while he may go on without it, and then
 * reads what has failed. A table gives the lost request, the way to it and the text expected, and
 * each entry becomes a test of its own. The last test does the same on a page of another kind and
 * shows that the login is the exception.
 */
import { expect, type Page, test } from 'playwright/test'
import { enter, type Fault, letFail } from '../standin/server/instructions.ts'
import { button, field, followMenus, login, message, openOrders, startWork } from './goToWork.ts'

const goOn = (page: Page) => button(page, "Don't wait")

/** Which answer doesn't come, what its user does, and what he reads once he goes on without it. */
const waits: Record<string, [lost: Partial<Fault>, does: (page: Page) => Promise<unknown>, reads: string]> = {
  'a survey': [
    { action: 'GETSURVEY' },
    (page) => followMenus(page, 'Explorer', 'Coaching', 'Surveys', 'Field coaching'),
    'No answer came.',
  ],
  'the smart filter of a list': [
    { action: 'GET_TAG_DTL' },
    async (page) => {
      await openOrders(page)
      await page.getByTitle('Smart Filter').tap()
    },
    'The filters did not arrive.',
  ],
  'the calendar of the phone': [
    { path: 'SynchronizeCalendarData' },
    async (page) => {
      await followMenus(page, 'Explorer', 'Visits', 'My plan')
      await button(page, 'Sync').tap()
    },
    'The calendar of this phone was left as it was: No answer came.',
  ],
  'a file that a page saves': [
    { path: 'prices.pdf' },
    (page) => page.evaluate(() => postMessage({ FILE_URL: '/vetra/prices.pdf', FILE_NAME: 'prices.pdf', DOWNLOAD_DIR: 'orel' })),
    'Fail to download file : No answer came.',
  ],
  'a screen of the component host': [
    { action: 'GET_GEOFENCES' },
    async (page) => {
      await button(page, 'Your details').tap()
      await page.getByText('My Places', { exact: true }).tap()
      await button(page, 'Sync').tap()
    },
    'The connection to the server failed.',
  ],
}
for (const [name, [lost, does, reads]] of Object.entries(waits))
  test(`a silent server holds nobody for long: ${name}`, async ({ page }) => {
    await startWork(page)
    // The clock is taken over after the sign-in but before the tested action, so that the timers
    // of that action can be wound forward.
    await page.clock.install()
    // The entry adds which request is meant. For the survey the fault becomes { what: 'no answer',
    // times: 9, action: 'GETSURVEY' }. It is set after startWork, whose own requests still need
    // their answers.
    await letFail({ what: 'no answer', times: 9, ...lost }, page.request)
    await does(page)
    // The waiting panel shows that the request is under way. Winding the clock earlier could pass
    // before its timer was even set.
    await expect(page.locator('.waiting .loadingPnl')).toBeVisible()
    await page.clock.fastForward(15_000)
    await goOn(page).tap()
    await expect(message(page)).toContainText(reads)
  })

test('so does none in pages of others; only the login has to be waited for', async ({ page }) => {
  await enter('DEMO', page.request)
  await page.clock.install()
  await page.goto('/zynpluginext/')
  await button(page, 'Documents to change').click()
  await expect(page.getByTitle('IMG_2031.jpg')).toBeVisible()
  // No action or path is given, so the fault isn't tied to one request. It comes only after the
  // page has shown its documents, which needed answers.
  await letFail({ what: 'no answer', times: 9 }, page.request)
  await button(page, 'Add').click()
  await page.clock.fastForward(15_000)
  await goOn(page).tap()
  await expect(message(page)).toContainText('The connection to the server failed.')

  await page.goto('/')
  await field(page, 'User Id').fill('DEMO')
  await page.getByRole('textbox', { name: 'Password' }).fill('demo')
  await login(page).tap()
  await page.clock.fastForward(15_000)
  // The login is still waiting after the same 15 seconds. This has to be seen first, because the
  // check for a hidden button would also pass on a page that isn't waiting at all.
  await expect(page.getByText('Authenticating user')).toBeVisible()
  await expect(goOn(page)).toBeHidden()
})
