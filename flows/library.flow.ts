/*
 * Takes documents of the library to the orders they belong to, on a phone and on a tablet, and
 * brings an upload through a lost session. The helpers follow one another: openLibrary ends where
 * the search can be used, openLinks goes from there to the links of a document, and choosePages
 * works once a link has been tapped. Failures are ordered with letFail right before the tap that
 * shall meet them.
 */
import { expect, type Locator, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { answer, button, chooseWork, field, followMenus, login, message, signIn, startWork } from './goToWork.ts'

const search = (page: Page): Locator => page.getByPlaceholder('Search (Documents)')
const linked = (page: Page): Locator => page.locator('.association .counted')

async function openLibrary(page: Page): Promise<void> {
  await startWork(page)
  await followMenus(page, 'Explorer', 'Field force', 'Content Library')
  await expect(button(page, 'Add')).toBeVisible()
}

/** The orders that have pages of a document. */
async function openLinks(page: Page, word: string): Promise<void> {
  await search(page).fill(word)
  // The topmost hit is taken, so the word must be narrow enough to bring the wanted document
  // there.
  await button(page, 'What to do with it').first().tap()
  await button(page, 'Associate').tap()
  await page.getByRole('dialog').getByText('Sales orders').tap()
  await expect(page.getByText('Link a new one')).toBeVisible()
}

/** Of all pages, which the record has at first, only these stay. */
async function choosePages(page: Page, ...pages: number[]): Promise<void> {
  // The pages are drawn on canvases; nothing is tapped before the first one is there.
  await expect(page.locator('canvas').first()).toBeVisible()
  await page.locator('.switch', { hasText: 'Select All' }).tap()
  // Pages count from 1 and nth from 0: page 2 is nth(1). A tap turns a page over, so a number
  // given twice would cancel itself.
  for (const one of pages)
    await page
      .locator('.pageTile label')
      .nth(one - 1)
      .tap()
  await button(page, 'Done').tap()
}

// One describe for each device, so that test.use sets the viewport before the page is made.
for (const [device, viewport] of Object.entries({ phone: { width: 390, height: 844 }, tablet: { width: 1024, height: 768 } }))
  test.describe(device, () => {
    test.use({ viewport })

    test('a price list is found by a word, pinned, and linked page by page to an order and to a new one', async ({ page }) => {
      await openLibrary(page)
      await search(page).fill('fresh goods')
      await button(page, 'Pin').tap()
      await openLinks(page, 'fresh goods')
      await page.getByText('Link an existing one').tap()
      const orders = page.getByRole('dialog', { name: 'Sales orders' })
      await orders.getByRole('combobox').fill('SO-09998')
      await orders.getByText('SO-09998').tap()
      await button(page, 'Done').last().tap()
      await linked(page).getByText('SO-09998').tap()
      await choosePages(page, 2, 3, 4)
      await expect(linked(page)).toContainText('3 of 4')

      await page.getByText('Link a new one').tap()
      await expect(field(page, 'Customer')).toHaveValue('C1008')
      await page.getByText('Delivery', { exact: true }).tap()
      // Quotes, commas and a colon within the note have to arrive unharmed in the new order.
      await expect(field(page, 'Note for the driver')).toHaveValue('Said on 4 Jan: "Ring twice", then wait, gate: 2')
      for (const name of ['Next', 'Finish']) await button(page, name).tap()
      await button(page, 'Close').tap()
      await expect(linked(page)).toHaveCount(2)
      // The new order stands first. Its choice of page 2 must leave SO-09998 at 3 of 4, which the
      // end of the test checks.
      await linked(page).first().getByRole('button').first().tap()
      await choosePages(page, 2)
      await letFail({ what: 'status 500', action: 'UPDATE_PAGE_INFO' }, page.request)
      await button(page, 'Done').tap()
      await expect(page.getByText('The links weren’t saved.')).toBeVisible()
      // The second attempt goes through with the links kept from the first, and tapping twice
      // doesn't make more than two of them.
      await button(page, 'Done').dblclick()
      await expect(page.getByRole('button', { name: /Sales orders/ })).toContainText('2')

      await page.getByText('Sales orders').last().tap()
      await expect(linked(page)).toHaveCount(2)
      await expect(linked(page).filter({ hasText: 'SO-09998' })).toContainText('3 of 4')
    })
  })

test('a document whose upload meets a lost session waits behind the login, with all that was said about it', async ({ page }) => {
  await page.goto('/')
  await signIn(page)
  // startWork would save the password. Here it has to be typed again once the session is lost.
  await answer(page, "Don't save")
  await chooseWork(page)
  await followMenus(page, 'Explorer', 'Field force', 'Content Library')
  await button(page, 'Add').tap()
  // Not awaited yet: the wait must stand before the tap that opens the chooser, or the event could
  // be missed.
  const chosen = page.waitForEvent('filechooser')
  await button(page, 'PDF').tap()
  await (await chosen).setFiles({ name: 'Figs.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })
  await page.getByLabel('Description').fill('Figs from Izmir')
  await letFail({ what: 'session over', action: 'UPLOAD_D0CMENT' }, page.request)
  await button(page, 'Done').tap()
  await message(page).getByRole('button').tap()
  await page.getByRole('textbox', { name: 'Password' }).fill('demo')
  await login(page).tap()
  // The form has outlived the login, and Done can send the same document again.
  await expect(page.getByLabel('Description')).toHaveValue('Figs from Izmir')
  await button(page, 'Done').tap()
  await expect(page.getByRole('button', { name: /^Figs from Izmir/ })).toBeVisible()
})
