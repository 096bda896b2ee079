/*
 * Adds, replaces and deletes attachments of orders, with a network and without one. takePhoto
 * answers the file chooser with a small picture, and tile finds the result in the sheet by its
 * file name. The tests without a network must load what they need before the connection is cut.
 * Whether a waiting photo went up once is read from the test server, and whether it is shown once
 * from the sheet.
 */
import { expect, type Locator, type Page, test } from 'playwright/test'
import { arrivals } from '../standin/server/instructions.ts'
import { answer, button, openAttachments, openOrders, order, startWork } from './goToWork.ts'
import { cutNetwork } from './waitingOrders.ts'

const picture = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

const sheet = (page: Page): Locator => page.getByRole('dialog', { name: /^Attachments : / })
const tile = (page: Page, name: string): Locator => sheet(page).getByTitle(name)

async function takePhoto(page: Page, name: string): Promise<void> {
  const chosen = page.waitForEvent('filechooser')
  await button(page, 'Camera').tap()
  await (await chosen).setFiles({ name, mimeType: 'image/png', buffer: Buffer.from(picture, 'base64') })
}

const add = (page: Page): Promise<void> => tile(page, 'Add new attachment.').tap()
const addTo = async (page: Page, type: string): Promise<void> => {
  await add(page)
  // The name of the button only has to begin with the type, so further words may follow. The type
  // becomes part of a pattern, so it must be free of characters that have a meaning there.
  await page.getByRole('button', { name: new RegExp(`^${type}`) }).tap()
}

/** In the viewer of a document. */
async function choose(page: Page, option: 'Replace' | 'Delete'): Promise<void> {
  // Where several such buttons exist, the last in the document is taken as the one of the open
  // viewer.
  await button(page, 'Option').last().tap()
  await button(page, option).tap()
}

test('two photos and a paper are added to an order, one photo is replaced, the other deleted, and its types have their limits', async ({
  page,
}) => {
  await startWork(page)
  await openOrders(page)
  await openAttachments(page, '09999')
  await addTo(page, 'Photos')
  await takePhoto(page, 'gate.png')
  // The text holds what could break it on its way: a tag, an ampersand, a quote, and ]]>, which
  // ends a CDATA section in XML. It must come back unchanged in the viewer.
  await page.getByLabel('Description').fill('The gate <b> & "]]>"')
  await button(page, 'Done').tap()
  await expect(tile(page, 'gate.png')).toBeVisible()
  await addTo(page, 'Photos')
  await takePhoto(page, 'dock.png')
  await button(page, 'Done').tap()
  await expect(tile(page, 'dock.png')).toBeVisible()

  await tile(page, 'gate.png').tap()
  await expect(page.getByText('The gate <b> & "]]>"')).toBeVisible()
  await choose(page, 'Replace')
  await takePhoto(page, 'yard.png')
  await button(page, 'Done').tap()
  await expect(tile(page, 'yard.png')).toBeVisible()
  // The new name alone would also be there if the photo had been added, so the old one has to be
  // gone.
  await expect(tile(page, 'gate.png')).toBeHidden()

  await addTo(page, 'Delivery note')
  const papers = page.waitForEvent('filechooser')
  await button(page, 'PDF').tap()
  // Three papers are chosen at once, and that fills the type: its button is disabled when the next
  // attachment is to be added. The content is no more than the beginning of a PDF.
  await (await papers).setFiles(
    ['1.pdf', '2.pdf', '3.pdf'].map((name) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-') })),
  )
  await button(page, 'Done').tap()
  await expect(tile(page, '3.pdf')).toBeVisible()
  await add(page)
  await expect(page.getByRole('button', { name: /^Delivery note/ })).toBeDisabled()
  await page.keyboard.press('Escape')

  await tile(page, 'dock.png').tap()
  await choose(page, 'Delete')
  await answer(page, 'Delete')
  await expect(tile(page, 'dock.png')).toBeHidden()
  await expect(tile(page, 'yard.png')).toBeVisible()
})

test('a photo of a booked order waits without a network, goes up once, and is there once', async ({ page, context }) => {
  await startWork(page)
  await openOrders(page)
  // Opened once with a network, so that the phone has a list of this order's documents before the
  // connection is cut.
  await openAttachments(page, '10000')
  await sheet(page).getByRole('button', { name: 'Close' }).tap()
  await cutNetwork(page)
  await openAttachments(page, '10000')
  await add(page)
  await takePhoto(page, 'gate.png')
  await button(page, 'Done').tap()
  await expect(tile(page, 'gate.png').getByLabel('On this phone')).toBeVisible()
  await sheet(page).getByRole('button', { name: 'Close' }).tap()

  await context.setOffline(false)
  // One entry with times 1 means that the photo arrived once and wasn't sent again.
  await expect.poll(async () => (await arrivals(page.request)).uploads).toMatchObject([{ name: 'gate.png', key: 'SO-10000', times: 1 }])
  // The list that the phone has of them is older than the photo.
  await context.setOffline(true)
  await openAttachments(page, '10000')
  // One tile shows that the photo is neither missing, though the older list lacks it, nor doubled.
  await expect(tile(page, 'gate.png')).toHaveCount(1)
  await sheet(page).getByRole('button', { name: 'Close' }).tap()
  await context.setOffline(false)
  await openAttachments(page, '10000')
  // With the network back the server's list has the photo too. It must take the place of the kept
  // one, so there is still one tile and the mark for waiting is gone.
  await expect(tile(page, 'gate.png')).toHaveCount(1)
  await expect(sheet(page).getByLabel('On this phone')).toBeHidden()
})

test('underground an order takes a photo, though nobody has looked at its documents here', async ({ page, context }) => {
  await startWork(page)
  await openOrders(page)
  // The order must have arrived before the network goes, since only its documents are meant to be
  // unknown. Unlike in the test before, the attachments are not opened first.
  await expect(order(page, '09999')).toBeVisible()
  await cutNetwork(page)
  await openAttachments(page, '09999')
  await add(page)
  await takePhoto(page, 'gate.png')
  await button(page, 'Done').tap()
  await context.setOffline(false)
  await expect.poll(async () => (await arrivals(page.request)).uploads).toMatchObject([{ name: 'gate.png', key: 'SO-09999', times: 1 }])
})
