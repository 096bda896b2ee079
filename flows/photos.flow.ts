/*
 * Reloads the page at three delicate moments after an order with a photo is finished, and expects
 * one booking and one upload each time. Each row of the table gives the moment, the instruction to
 * the server that brings it about, and the text by which the page shows that it is reached.
 */
import { expect, test } from 'playwright/test'
import { arrivals, holdSummaries, letFail } from '../standin/server/instructions.ts'
import { button, openOrders, startWork } from './goToWork.ts'
import { enterOrder } from './waitingOrders.ts'

for (const [moment, prepare, says] of [
  ['as soon as the order is booked', holdSummaries, 'Waiting for the summary'],
  ['while nobody knows whether it is booked', (by) => letFail({ what: 'lost answer', action: 'finish' }, by), 'No answer came'],
  ['while it may not have arrived', (by) => letFail({ what: 'error page', action: 'finish' }, by), 'No answer came'],
] as [string, typeof holdSummaries, string][])
  test(`an order and its photo arrive, once, although the client is closed ${moment}`, async ({ page }) => {
    await startWork(page)
    await openOrders(page)
    await enterOrder(page, 'C1008', { photo: true })
    await prepare(page.request)
    await button(page, 'Finish').tap()
    await expect(page.getByText(says)).toBeVisible()
    // Not before the text is visible, or the page might go before the order was sent. Nothing is
    // tapped afterwards, so the photo has to follow by itself.
    await page.reload()
    await expect.poll(async () => (await arrivals(page.request)).uploads.length).toBe(1)
    const { bookings, uploads } = await arrivals(page.request)
    expect(bookings).toHaveLength(1)
    // The only upload must carry the key of the only booking.
    expect(uploads[0]).toMatchObject({ key: bookings[0]?.key, times: 1 })
  })
