import { expect, type Page, test } from 'playwright/test'
import { arrivals, letFail } from '../standin/server/instructions.ts'
import { button, enterInto, field, followMenus, message, savePassword, signIn, startWork } from './goToWork.ts'
import { cutNetwork, kept } from './waitingOrders.ts'

/**
 * Begins where "Explorer" can be seen, as after `startWork`.
 */
const openReturn = async (page: Page): Promise<void> => {
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText('Return of goods').tap()
}

/**
 * Works on the page with the lines and ends there, so "Next" or "Previous" can follow directly.
 */
async function addItem(page: Page, item: string, quantity: string): Promise<void> {
  await button(page, 'Add').tap()
  await enterInto(page, 'Item', item)
  await enterInto(page, 'Quantity', quantity)
  await button(page, 'Done').tap()
}

/** To the last page, with all that is asked on the way. */
async function fillIn(page: Page): Promise<void> {
  await enterInto(page, 'Customer', 'C1008')
  await button(page, 'Next').tap()
  await addItem(page, '11037', '2')
  await button(page, 'Next').tap()
  await enterInto(page, 'What has happened', 'Two bags were torn.')
}

/**
 * One customer for each booking: a return that was booked twice would show as two entries.
 */
const returned = async (page: Page): Promise<(string | undefined)[]> =>
  (await arrivals(page.request)).bookings.map(({ row }) => row.cust_code)

test('observations go to the server page by page, once for each press, and are booked once although the answer is lost', async ({
  page,
}) => {
  await page.goto('/')
  await signIn(page)
  await savePassword(page)
  // Each tap waits until its text is there, so the names must stand in the order in which the
  // menus open.
  for (const name of ['Manufacturing', 'Århus cold store', 'Explorer', 'Roasting observations']) await page.getByText(name).tap()
  await enterInto(page, 'Batch', '27-118')
  // Where a hasty finger has pressed twice, one page is turned.
  await button(page, 'Next').dblclick()
  await expect(page.getByText('2 of 3')).toBeVisible()
  await button(page, 'Add').tap()
  await enterInto(page, 'Minute', '4')
  await enterInto(page, 'Temperature in °C', '190')
  await button(page, 'Done').tap()
  await button(page, 'Previous').tap()
  // The first page is changed after the second was filled in. The line of minute 4 must still be
  // there when the user comes forward again.
  await enterInto(page, 'Batch', '27-119')
  await button(page, 'Next').tap()
  await expect(page.getByText('4. minute')).toBeVisible()
  await button(page, 'Next').tap()
  await enterInto(page, 'Colour', '100')
  // The server does its work, but its answer doesn't arrive. With the double press and "Try again"
  // the same finish is asked for several times, and still only one booking with 27-119 may come of
  // it.
  await letFail({ what: 'lost answer', action: 'finish' }, page.request)
  await button(page, 'Finish').dblclick()
  await button(page, 'Try again').tap()
  await expect(page.getByText('Transaction Completed #ID OB-0061')).toBeVisible()
  await button(page, 'Edit').tap()
  await enterInto(page, 'Batch', '27-120')
  for (const name of ['Next', 'Next', 'Finish']) await button(page, name).tap()
  await expect(page.getByText('Transaction Completed #ID OB-0061')).toBeVisible()
  // Two entries are right here: the second is the later edit with batch 27-120, which keeps the
  // number OB-0061.
  expect((await arrivals(page.request)).bookings.map(({ row }) => row.batch)).toEqual(['27-119', '27-120'])
})

test('a process that is begun from the customers works on those that are ticked; it needs a network for that, and never waits', async ({
  page,
}) => {
  await startWork(page)
  await followMenus(page, 'Explorer', 'Sales', 'Customers & contacts')
  await button(page, 'Reminders').tap()
  await enterInto(page, 'Pay until', '31-Dec-2030')
  // The subject follows from the date that was entered on the same page.
  await expect(field(page, 'Subject')).toHaveValue('Please pay until 31-Dec-2030')
  await button(page, 'Next').tap()
  await page.getByText('Distribuciones Muñiz').tap()
  await cutNetwork(page)
  await button(page, 'Finish').tap()
  // Other entries are kept on the phone at this point. This one is refused with a message and
  // stays open, so the same button works once the network is back.
  await expect(message(page)).toContainText('requires network connection')
  await message(page).getByRole('button').tap()
  await page.context().setOffline(false)
  await button(page, 'Finish').tap()
  // The server asks back about one customer, and the process is booked only after "OK".
  await expect(message(page)).toContainText('Distribuciones Muñiz e Hijos is over the credit limit')
  await button(page, 'OK').tap()
  await expect(page.getByText('Transaction Completed #ID RM-021')).toBeVisible()
  expect((await arrivals(page.request)).bookings.map(({ key }) => key)).toEqual(['RM-021'])
})

test('goods are returned page by page; who goes back and changes something goes on from there, and finishes once', async ({ page }) => {
  await startWork(page)
  await openReturn(page)
  await fillIn(page)
  await expect(page.getByText('3 of 3')).toBeVisible()
  await page.getByLabel('The customer gets').selectOption('New goods')
  // Only the form of the date is checked, such as 31-Dec-2030, not which day it is.
  await expect(field(page, 'New goods on')).toHaveValue(/^\d\d-\w{3}-\d{4}$/)
  await button(page, 'Previous').tap()
  await addItem(page, '11088', '1')
  await button(page, 'Previous').tap()
  await enterInto(page, 'Customer', 'C1001')
  await button(page, 'Next').tap()
  // One line comes from `fillIn`, the other was added on the way back; the new customer on the
  // first page has removed neither.
  await expect(page.locator('[data-row]')).toHaveCount(2)
  await button(page, 'Next').tap()
  await expect(field(page, 'What has happened')).toHaveValue('Two bags were torn.')
  await button(page, 'Finish').tap()
  await expect(page.getByText('Transaction Completed #ID RT-0041')).toBeVisible()
  await expect(page.getByText('Balsamico')).toBeVisible()
  // Booked once, and for the customer as changed, not for C1008, with whom the return was begun.
  expect(await returned(page)).toEqual(['C1001'])
  await button(page, 'Edit').tap()
  await expect(field(page, 'Customer')).toHaveValue('C1001')
})

test('a return that is finished without a network waits on the phone, and is booked once when the network is back', async ({ page }) => {
  await startWork(page)
  await openReturn(page)
  await fillIn(page)
  // The network goes only when the last page is open, so all three pages have been fetched by
  // then.
  await cutNetwork(page)
  // What follows from it the server works out later.
  await page.getByLabel('The customer gets').selectOption('Nothing')
  await message(page).getByRole('button').tap()
  await button(page, 'Finish').tap()
  await expect(kept(page)).toBeVisible()
  await button(page, 'Close').tap()
  await page.getByRole('link', { name: /on this phone/ }).tap()
  const waiting = page.locator('[id^=syncFeed_goods_return]')
  // It can be corrected there: all its pages are on the phone.
  await waiting.getByText('Épicerie Bélanger').tap()
  await button(page, 'Next').tap()
  await addItem(page, '11088', '1')
  await button(page, 'Next').tap()
  await button(page, 'Finish').tap()
  await expect(kept(page)).toBeVisible()
  await button(page, 'Close').tap()
  // Arranged before the network comes back, because the client then sends by itself, and that
  // first sending is to lose its answer.
  await letFail({ what: 'lost answer', action: 'finish' }, page.request)
  await page.context().setOffline(false)
  // The client can't tell whether the return was booked. "Send now" sends it once more, and the
  // server must recognise it: C1008 is booked once.
  await expect(waiting).toContainText('Sent, but it is not known yet')
  await button(page, 'Send now').tap()
  await expect(page.getByText('No Offline Saved Transactions')).toBeVisible()
  expect(await returned(page)).toEqual(['C1008'])
})

test('a page of the server opens a wizard with values, which stay as the user leaves them', async ({ page }) => {
  await startWork(page)
  // As text this becomes picked_up_by=P&cust_code=C1008&nothing=%3Cb%3E, so no character of a
  // value can be taken for one of the separators around it.
  const values = new URLSearchParams({ picked_up_by: 'P', cust_code: 'C1008', nothing: '<b>' })
  await page.evaluate((message) => postMessage(message, '*'), `${values}~~~~goods_return~~W~~Return`)
  // Only the code was given; the name belonging to C1008 is filled in, just as the P below shows
  // as its parcel service.
  await expect(field(page, 'Name')).toHaveValue('Épicerie Bélanger-Côté & Fils')
  await expect(page.getByLabel('Comes with')).toHaveText(/Parcel service/)
  await enterInto(page, 'Customer', 'C1001')
  await button(page, 'Next').tap()
  await button(page, 'Previous').tap()
  // The given values count at the opening only. If they were applied again when a page is turned,
  // C1008 would be back here.
  await expect(field(page, 'Customer')).toHaveValue('C1001')
})

test('a wizard that the server refuses to begin, and a page that it refuses, say why, and nothing is lost', async ({ page }) => {
  await startWork(page)
  await letFail({ what: 'error', action: 'CREATE_WIZARD_BEAN', message: 'Returns are closed until 14:00.' }, page.request)
  await openReturn(page)
  await expect(page.getByRole('alert')).toContainText('Returns are closed until 14:00.')
  // The arranged failure meets one request, so the second attempt opens the wizard.
  await button(page, 'Try again').tap()
  await enterInto(page, 'Customer', 'C1008')
  await letFail({ what: 'error', action: 'NEXT', message: 'Blocked customer' }, page.request)
  await button(page, 'Next').tap()
  await expect(message(page)).toContainText('Blocked customer')
  await message(page).getByRole('button').tap()
  // A refused page stays open with what was entered, and a second "Next" goes on from there.
  await expect(field(page, 'Customer')).toHaveValue('C1008')
  await button(page, 'Next').tap()
  await expect(page.getByText('2 of 3')).toBeVisible()
})
