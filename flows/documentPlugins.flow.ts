/*
 * Tries the document plugins in a page that isn't the client's, and at the end beside the client
 * itself. openPage signs in at the server first and then waits until the plugins have reported
 * that they are loaded. Uploads go through a real file chooser, and what reached the server is
 * read back with arrivals. The look of the surrounding page is measured as plain text, so that it
 * can be compared before and after.
 */
import { fileURLToPath } from 'node:url'
import { expect, type Locator, type Page, test } from 'playwright/test'
import { arrivals, enter, letFail } from '../standin/server/instructions.ts'
import { button, message, startWork } from './goToWork.ts'

/**
 * Resolved from the place of this module, so it doesn't matter from which directory the tests are
 * started.
 */
const sample = (name: string): string => fileURLToPath(new URL(`../standin/server/companies/sample/documents/${name}`, import.meta.url))

/** The page of others on which everything can be tried. */
async function openPage(page: Page, user = 'DEMO'): Promise<void> {
  // An empty user skips the sign-in. page.request shares its cookies with the page, so the session
  // is there when the page loads.
  if (user) await enter(user, page.request)
  await page.goto('/zynpluginext/')
  await expect(page.getByText('onZynRIALoaded')).toBeVisible()
}

async function choose(page: Page, opener: Locator, ...names: string[]): Promise<void> {
  // The wait has to begin before the click and isn't awaited yet; begun afterwards, it could miss
  // the event.
  const chooser = page.waitForEvent('filechooser')
  await opener.click()
  await (await chooser).setFiles(names.map(sample))
}
const selectFile = (page: Page): Locator => page.getByRole('button', { name: /^Select File/ }).first()

/** What a leak of our look would change. */
const lookOf = (page: Page): Promise<string[]> =>
  page.locator('body, body > h1, body > .row, fieldset, fieldset .button').evaluateAll((elements) =>
    elements.map((element) => {
      // The computed style is live and would change with the page, so its values are copied into
      // one string per element at once.
      const { color, font, margin, padding, border, background, display, boxSizing } = getComputedStyle(element)
      return [color, font, margin, padding, border, background, display, boxSizing].join()
    }),
  )

test('a page of others shows, adds, crops, replaces and deletes documents, has comments and shares; its own look stays', async ({
  page,
}) => {
  await openPage(page)
  // Taken before a plugin has been opened, as the value that the last line of the test compares
  // with.
  const before = await lookOf(page)
  await button(page, 'Documents to change').click()
  await button(page, 'Add').click()
  await expect(page.getByRole('button', { name: /^Sound/ }), 'which only the client can add').toBeDisabled()
  await page.getByRole('button', { name: /^Photos/ }).click()
  await choose(page, selectFile(page), 'CARTON.jpg', 'PALLET.jpg')
  await button(page, 'Show large: PALLET.jpg').click()
  await page.getByLabel('Description').fill('Its corner')
  await button(page, 'Crop').click()
  // Cancelling has to lead back to a form from which cropping can start again.
  await button(page, 'Cancel').click()
  await button(page, 'Crop').click()
  await button(page, 'Zoom in').click()
  // Of the list, which comes then, the same place has the button that sends everything.
  await button(page, 'Done').dblclick()
  // The description field is still there, so the second click of the double click did not send the
  // form. The text typed before cropping has survived as well.
  await expect(page.getByLabel('Description').last()).toHaveValue('Its corner')
  await button(page, 'Done').click()

  // Restricted to the place where the page shows its documents, so that the same title in a dialog
  // isn't counted.
  const tile = (name: string): Locator => page.locator('#place').getByTitle(name, { exact: true })
  await expect(tile('PALLET.jpg')).toBeVisible()
  await tile('PALLET.jpg').click()
  await expect(page.getByText('Its corner')).toBeVisible()
  await button(page, 'Option').click()
  await button(page, 'Replace').click()
  await choose(page, selectFile(page), 'CARTON.jpg')
  await button(page, 'Done').click()
  await expect(tile('PALLET.jpg')).toBeHidden()
  // After the replacement two tiles are called CARTON.jpg, the one added and the one that took the
  // place of PALLET.jpg. Hence first() here, and exactly one left after the deletion.
  await tile('CARTON.jpg').first().click()
  await button(page, 'Option').click()
  await button(page, 'Delete').click()
  await message(page).getByRole('button', { name: 'Delete' }).click()
  await expect(tile('CARTON.jpg')).toHaveCount(1)

  await button(page, 'List of documents').click()
  const rows = page.locator('#place .fullUIFeed')
  await expect(rows).toHaveCount(4)
  await button(page, 'Date').click()
  await button(page, 'File Type').click()
  await button(page, 'Descending').click()
  await expect(rows.last()).toContainText('.pdf')

  await button(page, 'Comments').click()
  await page.locator('#place').getByRole('button', { name: 'Reply' }).first().click()
  // The angle brackets show whether the comment is treated as text. Taken as markup, <here> would
  // vanish from what is seen.
  await page.getByPlaceholder('Write a reply...').fill('From <here>')
  await page.locator('.write').getByRole('button', { name: 'Reply' }).click()
  await expect(page.getByText('From <here>')).toBeVisible()

  await button(page, 'Share, in a panel').click()
  await page.getByRole('combobox').fill('cold')
  await page.getByRole('option', { name: 'Cold store' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Share' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  expect(await lookOf(page)).toEqual(before)
})

test('the frame for cropping lies in sight, however large the photo is', async ({ page }) => {
  await openPage(page)
  // The photo of 3000 by 4000 pixels is drawn in the browser, which saves a large sample file. It
  // comes back as a data URL, and the part after the comma is its content in base64.
  const address = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 3000, height: 4000 })
    canvas.getContext('2d')!.fillRect(0, 0, 3000, 4000)
    return canvas.toDataURL('image/jpeg')
  })
  await button(page, 'Add a document').click()
  await page.getByRole('button', { name: /^Photos/ }).click()
  const chooser = page.waitForEvent('filechooser')
  await selectFile(page).click()
  await (await chooser).setFiles({ name: 'gate.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(address.split(',')[1]!, 'base64') })
  await button(page, 'Show large: gate.jpg').click()
  await button(page, 'Crop').click()
  // A ratio of 1 demands the whole frame; without it a visible corner would be enough.
  await expect(page.locator('.cropper-crop-box')).toBeInViewport({ ratio: 1 })
})

test('on a phone a paper opens in its viewer and a film plays; once they are closed, the log of viewings has them', async ({ page }) => {
  await openPage(page)
  await page.getByLabel('on a phone').check()
  // The tick takes effect with a delay. Opening a document before the phone's object exists would
  // not go through it.
  await expect.poll(() => page.evaluate(() => 'standinPhone' in globalThis)).toBe(true)
  await button(page, 'Documents to look at').click()
  await page.getByTitle('Delivery note SO-10000.pdf').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Open' }).click()
  // A function and not a value, so that each poll reads the calls afresh.
  const calls = () =>
    page.evaluate(() => Reflect.get(globalThis, 'standinPhone').calls.filter(({ action }: { action: string }) => action === 'showPdf'))
  // An array in toMatchObject must have the same length, so this also means that the viewer was
  // called once and not twice.
  await expect.poll(calls).toMatchObject([{ args: [expect.any(String), 'application/pdf', expect.stringMatching(/^\d{13}$/)] }])
  await button(page, 'Back').click()
  await button(page, 'The only film of an order').click()
  await page.getByTitle('Unloading.mp4').click()
  await button(page, 'Back').click()
  // Both documents are closed by now. The list must hold exactly these two viewings, in the order
  // in which they were looked at.
  await expect.poll(async () => (await arrivals(page.request)).viewings).toMatchObject([{ DOC_ID: 'PRICES' }, { DOC_ID: 'ROAST' }])
  await button(page, 'getDocUsageLogDetailsWidget').click()
  await expect(page.locator('.usage').first()).toContainText('20 sec')
  await page.getByRole('button', { name: /From bean to cup/ }).click()
  await expect(page.getByText('buffering:')).toBeVisible()
})

test('a session that is lost in the middle of an upload loses nothing, and the next press tries again', async ({ page }) => {
  await openPage(page)
  await button(page, 'Add a document').click()
  await page.getByRole('button', { name: /^Photos/ }).click()
  await choose(page, selectFile(page), 'CARTON.jpg', 'PALLET.jpg')
  await page.getByLabel('Description').first().fill('Kept')
  // dispatchEvent returns false when a listener has prevented the default. Without that, the
  // browser would leave the page to open the dropped file, and the filled form would be gone.
  const drop = () => document.body.dispatchEvent(new DragEvent('drop', { bubbles: true, cancelable: true }))
  expect(await page.evaluate(drop), 'a file that falls beside the form takes its place').toBe(false)
  // Bound to the upload action, so the form can still be filled in and the session is lost only
  // when Done is pressed.
  await letFail({ what: 'session over', action: 'UPLOAD_D0CMENT' }, page.request)
  await button(page, 'Done').click()
  await expect(message(page)).toContainText('Session timeout, can not continue.')
  await message(page).getByRole('button').click()
  await expect(message(page)).toBeHidden()
  await expect(page.getByLabel('Description').first()).toHaveValue('Kept')
  // Signs in at the server without touching the page, so the form with its two files stays open
  // for the second press.
  await enter('DEMO', page.request)
  await button(page, 'Done').click()
  await expect(page.getByText('DONE_HANDLER')).toHaveCount(2)
  // The exact list shows that the failed try left nothing behind: two files, in their order,
  // neither of them twice.
  expect((await arrivals(page.request)).uploads.map(({ name }) => name)).toEqual(['CARTON.jpg', 'PALLET.jpg'])
})

test('a user gives himself another picture, and sees it at once; beside the client the plugins of pages keep its look', async ({
  page,
}) => {
  await startWork(page)
  await button(page, 'Your details').tap()
  await button(page, 'Profile image').tap()
  await choose(page, button(page, 'Gallery'), 'PALLET.jpg')
  await button(page, 'Done').tap()
  await expect(page.getByRole('dialog')).toBeHidden()
  await button(page, 'Your details').tap()
  const width = () => page.locator('.topIconPnl img').evaluate((image: HTMLImageElement) => image.naturalWidth)
  // The picture is recognised by its own width, not by the size at which it is shown. It has to be
  // polled, as the image loads after the dialog has closed.
  await expect.poll(width).toBeGreaterThan(500)
  await page.keyboard.press('Escape')

  const styles = () => page.locator('style, link[rel="stylesheet"]').count()
  // Counted before the plugins are added. Beside the client they must bring no styles of their
  // own, so the number has to be the same once their viewer is open.
  const before = await styles()
  await page.addScriptTag({ type: 'module', url: '/zynpluginext/main.js' })
  await expect.poll(() => page.evaluate(() => ['zynplugin', 'zynpluginext'].every((name) => name in globalThis))).toBe(true)
  await page.evaluate(() => Reflect.get(globalThis, 'zynpluginext').misc.previewSingleDocument({ DOCUMENT_ID: 'CARTON', NAME: 'a.jpg' }))
  await expect(page.locator('.viewer')).toBeVisible()
  expect(await styles()).toBe(before)
})
