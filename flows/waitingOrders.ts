import { expect, type Locator, type Page } from 'playwright/test'
import { arrivals } from '../standin/server/instructions.ts'
import { button, enterInto, message, openOrders } from './goToWork.ts'

/** A green square. */
const picture = 'iVBORw0KGgoAAAANSUhEUgAAAAgAAAAICAIAAABLbSncAAAAEUlEQVR42mNgaLiBFTEMLQkANgtfwcgO1vwAAAAASUVORK5CYII='

async function takePhoto(page: Page): Promise<void> {
  await page.getByTitle('Add new attachment.').tap()
  const chosen = page.waitForEvent('filechooser')
  await button(page, 'Camera').tap()
  await (await chosen).setFiles({ name: 'IMG_0001.png', mimeType: 'image/png', buffer: Buffer.from(picture, 'base64') })
  await button(page, 'Done').tap()
  await expect(page.getByTitle(/^photo-.*\.png$/)).toBeVisible()
}

/** Where the network has gone the user enters the lines himself. */
async function addLine(page: Page): Promise<void> {
  await button(page, 'Add').tap()
  await enterInto(page, 'Item', '11037')
  await enterInto(page, 'Quantity', '2')
  await button(page, 'Done').tap()
}

/** From the list of orders up to "Finish". */
export async function enterOrder(page: Page, customer: string, { photo = false } = {}): Promise<void> {
  await button(page, 'New order').tap()
  await enterInto(page, 'Customer', customer)
  if (photo) await takePhoto(page)
  await button(page, 'Next').tap()
  await addLine(page)
}

export const kept = (page: Page): Locator => page.getByText('It is kept on this phone and will be sent.')

/** An order that stays on the phone, and the list of orders again. */
export async function keepOrder(page: Page, customer: string, options?: { photo?: boolean }): Promise<void> {
  await enterOrder(page, customer, options)
  await button(page, 'Finish').tap()
  await expect(kept(page)).toBeVisible()
  await button(page, 'Close').tap()
}

/** From now on the page has all files of the client, as on a phone. */
export const hasFiles = (page: Page): Promise<unknown> => page.waitForFunction(() => performance.getEntriesByName('client fetched').length)

export async function cutNetwork(page: Page): Promise<void> {
  await hasFiles(page)
  await page.context().setOffline(true)
}

/** Begins in the list of orders, and goes underground: an order that was begun with a network has brought its forms along. */
export async function goUnderground(page: Page): Promise<void> {
  await openOrders(page)
  await button(page, 'New order').tap()
  await enterInto(page, 'Customer', 'C1001')
  await button(page, 'Next').tap()
  await expect(page.getByText('Delivery in cooled boxes')).toBeVisible()
  await cutNetwork(page)
  await button(page, 'Back').tap()
  await button(page, 'Back').tap()
  await message(page).getByRole('button', { name: 'Drop changes' }).tap()
  await expect(button(page, 'New order')).toBeVisible()
}

/** What waits on this phone. */
export const waiting = (page: Page): Locator => page.locator('[id^=syncFeed_sales_order]')

export async function openWaiting(page: Page): Promise<void> {
  await button(page, 'Back').tap()
  await page.getByRole('link', { name: /on this phone/ }).tap()
  await expect(page.getByRole('heading', { name: 'Waiting entries' })).toBeVisible()
}

/** The customers of the orders that the server has booked, in its order. */
export const booked = async (page: Page): Promise<(string | undefined)[]> =>
  (await arrivals(page.request)).bookings.map(({ row }) => row.cust_code)

/** Until not even a small thing can be kept any more. */
export async function fillRoom(page: Page): Promise<void> {
  await page.evaluate(async () => {
    const opening = indexedDB.open('Filler')
    await new Promise((done) => {
      opening.onupgradeneeded = () => opening.result.createObjectStore('all', { autoIncrement: true })
      opening.onsuccess = done
    })
    const fits = (size: number): Promise<boolean> =>
      new Promise((done) => {
        const transaction = opening.result.transaction('all', 'readwrite')
        transaction.objectStore('all').add(crypto.getRandomValues(new Uint8Array(size)))
        transaction.oncomplete = () => done(true)
        transaction.onabort = () => done(false)
      })
    for (let size = 1 << 16; size > 16; ) if (!(await fits(size))) size /= 2
    opening.result.close()
  })
}
