import { expect, test } from 'playwright/test'
import { arrivals, holdSummaries } from '../standin/server/instructions.ts'
import { button, openOrders, startWork } from './goToWork.ts'
import { enterOrder } from './waitingOrders.ts'

test('the photo of an order arrives, although its user closes the client as soon as the order is booked', async ({ page }) => {
  await startWork(page)
  await openOrders(page)
  await enterOrder(page, 'C1008', { photo: true })
  await holdSummaries(page.request)
  await button(page, 'Finish').tap()
  await expect(page.getByText('Waiting for the summary')).toBeVisible()
  await page.reload()
  await expect.poll(async () => (await arrivals(page.request)).uploads.length).toBe(1)
  const { bookings, uploads } = await arrivals(page.request)
  expect(uploads[0]).toMatchObject({ key: bookings[0]?.key, times: 1 })
})
