import { expect, type Page, type Route, test } from 'playwright/test'
import { arrivals, letFail } from '../standin/server/instructions.ts'
import { embeddedPage, offerEmbeddedPage } from './embeddedPage.ts'
import { addUser, button, chooseWork, comeBack, message, openOrders, order, savePassword, signIn, signOut, startWork } from './goToWork.ts'
import { enterOrder, goUnderground, keepOrder } from './waitingOrders.ts'

// Several sign-ins, in two tabs.
test.describe.configure({ timeout: 120_000 })

/**
 * Customer and user are joined, as in "C1008 by DEMO", so one comparison also notices an order
 * that was booked under the wrong name.
 */
const bookings = async (page: Page): Promise<string[]> =>
  (await arrivals(page.request)).bookings.map(({ row, by }) => `${row.cust_code} by ${by.user}`)

const home = (page: Page) => page.getByRole('heading', { name: 'Sales Force Automation' })
/**
 * The text is checked before the tap, so that no other message is closed by mistake. The tap
 * itself fails if the message has more than one button.
 */
const confirm = async (page: Page, says: string): Promise<void> => {
  await expect(message(page)).toContainText(says)
  await message(page).getByRole('button').tap()
}

test('a colleague signs in in another tab: what is open here waits for its user, and is booked for nobody else', async ({
  page,
  context,
}) => {
  await startWork(page)
  const other = await context.newPage()
  // Nobody signs in here: the new tab belongs to the same context and finds the user of the first
  // one.
  await other.goto('/')
  await expect(home(other)).toBeVisible()
  await page.bringToFront()
  // One user works in both.
  await openOrders(page)
  await enterOrder(page, 'C1008')
  await other.bringToFront()
  await signOut(other)
  // The answer to the sign-in is held back for 4000 ms, and "Finish" is tapped in the first tab
  // some 500 ms after the user was added. The order is thus finished while the change of user is
  // still under way. This has to be arranged before `addUser`.
  await letFail({ what: 'late', action: 'MZLOGIN', ms: 4000 }, page.request)
  await addUser(other, 'SINGLE')
  await other.waitForTimeout(500)
  await button(page, 'Finish').tap()
  await savePassword(other)
  // The name may also stand in hidden parts of the page; without the filter several matches would
  // make the expectation fail.
  await expect(other.getByText('Søren Kjær-Nielsen').filter({ visible: true })).toBeVisible()
  await page.bringToFront()
  await confirm(page, 'Session timeout')
  // The order must have gone out neither as DEMO nor as SINGLE.
  expect(await bookings(page)).toEqual([])

  // The entered order is still open behind the message, so after the return a tap on "Finish" is
  // enough to book it.
  await comeBack(page, 'SFA [')
  await button(page, 'Finish').tap()
  await expect.poll(() => bookings(page)).toEqual(['C1008 by DEMO'])
  // Whose session has gone ends nobody else's.
  await signOut(other)
  // The other tab is signed out now. That the first one still gets to its list with order 10001
  // shows that its own session has survived.
  await expect(button(other, 'Add New')).toBeVisible()
  await button(page, 'Close').tap()
  await expect(order(page, '10001')).toBeVisible()
})

test('a photo that is on its way when a colleague signs in in another tab arrives later, from its own user', async ({ page, context }) => {
  await startWork(page)
  const other = await context.newPage()
  await other.goto('/')
  await expect(home(other)).toBeVisible()
  await page.bringToFront()
  await openOrders(page)
  await enterOrder(page, 'C1008', { photo: true })
  // The network is slow enough for a sign-in to overtake the photo.
  let arrive = (): void => {}
  // The function given to a Promise runs at once, so `arrive` is already the real one when the
  // route is set up.
  const signedIn = new Promise<void>((resolve) => {
    arrive = resolve
  })
  const sendLate = async (route: Route): Promise<void> => {
    await signedIn
    await route.continue().catch(() => {}) // nobody sends it any more
  }
  // Only the first upload is held back; the repeated one after the return goes straight through.
  await page.route('**/*UPLOAD_FILE_BYTES*', sendLate, { times: 1 })
  // The wait begins together with the tap; begun after it, it could miss the request.
  await Promise.all([page.waitForRequest(/UPLOAD_FILE_BYTES/), button(page, 'Finish').tap()])
  await other.bringToFront()
  await signOut(other)
  await addUser(other, 'SINGLE')
  await savePassword(other)
  await expect(other.getByText('Søren Kjær-Nielsen').filter({ visible: true })).toBeVisible()
  // The upload was begun by DEMO and is let go only now that the colleague's name is on the
  // screen.
  arrive()
  await page.bringToFront()
  await button(page, 'Close').tap()
  await button(page, 'New order').tap()
  await confirm(page, 'Session timeout')
  expect((await arrivals(page.request)).uploads).toEqual([])
  await comeBack(page, 'SFA [')
  // A list must match in length too: one upload, arrived one time, from DEMO.
  await expect.poll(async () => (await arrivals(page.request)).uploads).toMatchObject([{ times: 1, by: { user: 'DEMO' } }])
})

test('after a lost session what waits here is not sent while a colleague signs in', async ({ page, context }) => {
  await page.goto('/')
  await signIn(page)
  await button(page, "Don't save").tap() // he types his password each time
  await chooseWork(page)
  await goUnderground(page)
  await keepOrder(page, 'C1008')
  // The context is still offline, but `page.request` doesn't go through the page's network and
  // reaches the server. Arranged now, the failure is ready for the first request after the network
  // is back.
  await letFail({ what: 'session over' }, page.request)
  await context.setOffline(false)
  await confirm(page, 'Session timeout')
  await button(page, 'Cancel').tap()
  await addUser(page, 'SECOND')
  await expect(message(page)).toContainText('still signed in on another phone')
  // The event gives the client a reason to send what waits, while the sign-in hangs on a question.
  // The second after it leaves a wrong booking time to arrive.
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await page.waitForTimeout(1000)
  expect(await bookings(page)).toEqual([])
  await message(page).getByRole('button').tap()
})

test('a page inside another one works on once its user has signed in again', async ({ page, baseURL }) => {
  await startWork(page)
  await offerEmbeddedPage(page, baseURL!, { objectName: 'sales_order', objectTitle: 'Sales orders' })
  await page.evaluate((src) => {
    const frame = Object.assign(document.createElement('iframe'), { src, id: 'inside' })
    // The frame covers the lower half only, so that what the page has in its upper half can still
    // be tapped.
    frame.style.cssText = 'position: fixed; inset: 50% 0 0; width: 100%; height: 50%; z-index: 9'
    document.body.append(frame)
  }, embeddedPage)
  const inside = page.frameLocator('#inside')
  await inside.getByText('SO-09999').waitFor()
  await letFail({ what: 'session over', action: 'OBJ_WXP2MENU_DETAILS' }, page.request)
  await button(inside, 'Customers').tap()
  await button(inside, 'OK').tap()
  await page.getByText('Workflow', { exact: true }).tap()
  await confirm(page, 'Session timeout')
  // Nothing is typed between the message and this heading: the page goes on by itself, and the
  // same tap inside the frame that failed before then shows the customers.
  await expect(page.getByRole('heading', { name: 'Workflow' })).toBeVisible()
  await button(inside, 'Customers').tap()
  await expect(inside.getByText('Teehaus Überseestadt')).toBeVisible()
})
