/*
 * Keeps orders on the phone while there is no network and checks that the server books each of
 * them once when it returns. The hook limits the storage, starts work and goes offline, so the
 * tests begin with entering orders. Sending starts when a test sets the context online; from then
 * on the server's records are compared with what was entered. In between come refusals, an ended
 * session, a lost answer, a full or emptied store and a second user.
 */
import { expect, test } from 'playwright/test'
import { arrivals, letFail } from '../standin/server/instructions.ts'
import { addUser, button, comeBack, enterInto, message, savePassword, signOut, startWork } from './goToWork.ts'
import { booked, enterOrder, fillRoom, goUnderground, keepOrder, kept, openWaiting, waiting } from './waitingOrders.ts'

// Whole transactions, several of them.
test.describe.configure({ timeout: 90_000 })

/** How many bytes the page may keep; without a number as many as the disk has. */
let setRoom: (quotaSize?: number) => Promise<unknown>
/** As browsers do for want of room. */
let emptyStores: () => Promise<unknown>

test.beforeEach(async ({ page, context, baseURL }) => {
  // A session of the DevTools protocol, which only Chromium offers. It belongs to the page of one
  // test, so both functions are set anew before each.
  const control = await context.newCDPSession(page)
  const { origin } = new URL(baseURL!)
  setRoom = (quotaSize) => control.send('Storage.overrideQuotaForOrigin', { origin, quotaSize })
  // Clears IndexedDB alone; what lies in localStorage stays.
  emptyStores = () => control.send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' })
  // From the start: the browser looks only now and then how much there is.
  await setRoom(5_000_000)
  await startWork(page)
  await goUnderground(page)
})

test('three orders with photos wait without a network, and are sent once when it is back', async ({ page, context }) => {
  const customers = ['C1008', 'C1015', 'C1022']
  // One after the other, since the order of entry is also the order in which they must wait and
  // arrive.
  for (const customer of customers) await keepOrder(page, customer, { photo: true })
  await openWaiting(page)
  for (const [place, customer] of customers.entries()) await expect(waiting(page).nth(place)).toContainText(customer)

  await context.setOffline(false)
  await expect(page.getByText('No Offline Saved Transactions')).toBeVisible()
  // The photos may still be on their way when the list of waiting orders is already empty. Only
  // when all three are there are bookings and uploads read together.
  await expect.poll(async () => (await arrivals(page.request)).uploads.length).toBe(3)
  const { bookings, uploads } = await arrivals(page.request)
  expect(bookings.map(({ row }) => row.cust_code)).toEqual(customers)
  // Ties each photo to its order: same key, same file name, sent once, in the order of the
  // bookings. Lists of different length do not match either.
  expect(uploads).toMatchObject(bookings.map(({ key, row }) => ({ key, name: row.photo, times: 1 })))
})

test('what the server refuses waits with its message, holds up nothing, and is sent once it is corrected', async ({ page, context }) => {
  // The order that will be refused goes first, so that the one behind it shows whether it is held
  // up.
  await keepOrder(page, 'C9999')
  await keepOrder(page, 'C1008')
  await openWaiting(page)
  await context.setOffline(false)
  await expect(waiting(page)).toHaveCount(1)
  await expect(waiting(page)).toContainText('There is no customer "C9999".')

  await waiting(page).tap()
  await enterInto(page, 'Customer', 'C1015')
  await button(page, 'Next').tap()
  await button(page, 'Finish').tap()
  await expect(page.getByText('Transaction Completed #ID')).toBeVisible()
  await button(page, 'Close').tap()
  await expect(page.getByText('No Offline Saved Transactions')).toBeVisible()
  // The corrected order was booked last, though it was entered first.
  expect(await booked(page)).toEqual(['C1008', 'C1015'])
})

test('a session that ends at the third of five orders costs none: the others go out in the next one', async ({ page, context }) => {
  const customers = ['C1008', 'C1015', 'C1022', 'C1029', 'C1036']
  for (const customer of customers) await keepOrder(page, customer)
  await openWaiting(page)
  // Two orders pass and the third meets the end of the session. The server can be told this while
  // the page is offline, because page.request does not use the page's network.
  await letFail({ what: 'session over', action: 'finish', after: 2 }, page.request)
  await context.setOffline(false)
  await expect(message(page)).toContainText('Session timeout')
  expect(await booked(page)).toEqual(customers.slice(0, 2))
  await message(page).getByRole('button').tap() // his password is saved
  await expect(page.getByText('No Offline Saved Transactions')).toBeVisible()
  // The whole list is compared, so the first two must not have been booked again after the new
  // sign-in.
  expect(await booked(page)).toEqual(customers)
})

test('an order whose answer is lost is sent again, and booked once', async ({ page, context }) => {
  await keepOrder(page, 'C1008')
  await openWaiting(page)
  await letFail({ what: 'lost answer', action: 'finish' }, page.request)
  await context.setOffline(false)
  await expect(waiting(page)).toContainText('Sent, but it is not known yet')
  // The server has booked the order, but the phone cannot know that and has to keep it. Sending it
  // again must leave the list as it is.
  expect(await booked(page)).toEqual(['C1008'])
  await button(page, 'Send now').tap()
  await expect(page.getByText('No Offline Saved Transactions')).toBeVisible()
  expect(await booked(page)).toEqual(['C1008'])
})

test('a phone without room says so, and the order stays open until there is some', async ({ page, context }) => {
  await keepOrder(page, 'C1008')
  // Filled in but not finished: the attempt to keep it comes only when the room is used up.
  await enterOrder(page, 'C1015')
  // First, for what the browser has granted before still counts for half a minute: it is used up here, and nothing that the phone gives up makes room for the order.
  await setRoom(1)
  await fillRoom(page)
  await button(page, 'Finish').tap()
  await expect(message(page)).toContainText('There is no room on this phone')
  await message(page).getByRole('button').tap()

  await setRoom()
  // Nothing is entered again in between, so the form must still hold the whole order after the
  // message.
  await button(page, 'Finish').tap()
  await expect(kept(page)).toBeVisible()
  await context.setOffline(false)
  await expect.poll(() => booked(page)).toEqual(['C1008', 'C1015'])
})

test('an order outlives the store that the browser empties under it', async ({ page, context }) => {
  await keepOrder(page, 'C1008')
  // The page is not reloaded after this, and the order was kept before, so it has to be found
  // without what the store held.
  await emptyStores()
  await openWaiting(page)
  await context.setOffline(false)
  await expect(page.getByText('No Offline Saved Transactions')).toBeVisible()
  expect(await booked(page)).toEqual(['C1008'])
})

test('another user of the phone neither sees nor sends what waits there', async ({ page, context }) => {
  await keepOrder(page, 'C1008')
  await button(page, 'Back').tap()
  await signOut(page)
  await expect(button(page, 'Add New')).toBeVisible()
  // Only after the first user has signed out. Earlier the order could have gone out in his own
  // session.
  await context.setOffline(false)
  await addUser(page, 'SINGLE')
  await savePassword(page)
  await page.getByText('Explorer', { exact: true }).tap()
  // The page of the second user has to stand there first, for the check that follows would also
  // pass on a page that is still empty.
  await expect(page.getByText('La Brûlerie')).toBeVisible()
  await expect(page.getByText(/on this phone/)).toBeHidden()
  expect(await booked(page)).toEqual([])

  await signOut(page)
  // The first user returns with the network on, and his order goes without further action.
  await comeBack(page, 'SFA [')
  await expect.poll(() => booked(page)).toEqual(['C1008'])
})
