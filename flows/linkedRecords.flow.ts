/*
 * Walks the chain of transactions that belong to an order and acts on its records from there.
 * openLinked leads into the chain from the open list of orders. The tests then check that the
 * chain shows the present state after an action, a way back, a failure or a deletion.
 */
import { expect, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { answer, button, field, message, openLinked, openOrders, startWork } from './goToWork.ts'

test('from an order to its invoice: a reminder goes out there, the customer is looked at, and the file for new ones comes', async ({
  page,
}) => {
  await startWork(page)
  await openOrders(page)
  await openLinked(page, '09994')
  // A locator is looked up anew at each use, so the same constant shows Open first and Reminded
  // later.
  const invoice = page.locator('.linkedRecord', { hasText: 'IN-08777' })
  await expect(invoice).toContainText('Open')
  await button(page, 'Actions of Invoice IN-08777').tap()
  await button(page, 'Send a reminder').tap()
  await expect(invoice).toContainText('Reminded')

  await button(page, 'Actions of Invoice IN-08777').tap()
  await button(page, 'Customer').tap()
  await expect(field(page, 'Customer')).toHaveValue('C1428')
  await button(page, 'Back').tap()
  await expect(invoice).toContainText('Reminded')

  await button(page, 'Actions of Invoice IN-08777').tap()
  // Set up before the tap so that the response can't be missed, and on the context, so that it
  // counts in whichever page it arrives.
  const file = page.context().waitForEvent('response', (response) => response.url().includes('ZynDownloadTemplate'))
  await button(page, 'Download template').tap()
  expect(await (await file).headerValue('Content-Disposition')).toContain('invoice.csv')
})

test('an order that stands alone says so; a chain that does not come is asked for again', async ({ page }) => {
  await startWork(page)
  await openOrders(page)
  await openLinked(page, '09998')
  await expect(page.getByText('No other transactions belong to this one.')).toBeVisible()
  await button(page, 'Back').tap()
  // Ordered after the first chain has come, so that it meets the one of SO-10000.
  await letFail({ what: 'error', path: 'TransLinkData', message: 'The archive is being moved.' }, page.request)
  await openLinked(page, '10000')
  await expect(page.getByText('The archive is being moved.')).toBeVisible()
  await button(page, 'Try again').tap()
  await expect(page.getByText('Shipment SH-08780')).toBeVisible()
  // The failure is told in the page itself, with a button to try again, and not as a message over
  // it.
  await expect(message(page)).toHaveCount(0)
})

test('the documents of an order stand in its chain, as they are now', async ({ page }) => {
  await startWork(page)
  await openOrders(page)
  await openLinked(page, '10000')
  // Kept to the chain, because the dialog with the attachments shows the same title.
  const photo = page.locator('.linkedRecord').getByTitle('IMG_2031.jpg')
  await expect(photo).toBeVisible()
  await button(page, 'Actions of Order SO-10000').tap()
  await button(page, 'Attachments').tap()
  await page.getByRole('dialog').getByTitle('IMG_2031.jpg').tap()
  await button(page, 'Option').last().tap()
  await button(page, 'Delete').tap()
  await answer(page, 'Delete')
  // The chain is not opened again: it has to follow the deletion by itself. The delivery note
  // beside it shows that it hasn't just become empty.
  await expect(photo).toBeHidden()
  await expect(page.locator('.linkedRecord').getByTitle(/^Delivery note/)).toBeVisible()
})
