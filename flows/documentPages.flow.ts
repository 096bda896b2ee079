/*
 * Opens three kinds of documents from a page of the server, through the global zynplugin as that
 * page's own scripts would. preview starts the viewer and returns a locator into its frame, and
 * leave closes it before the next document is opened. The film is the exception: it plays in the
 * page itself, so its frame locator goes unused.
 */
import { expect, type FrameLocator, type Page, test } from 'playwright/test'
import { button, startWork } from './goToWork.ts'

/** As a page script of the server does. */
async function preview(page: Page, id: string, name: string): Promise<FrameLocator> {
  // evaluate passes one argument, so both values travel as an array and are taken apart in the
  // browser.
  await page.evaluate(
    ([DOCUMENT_ID, NAME]) => Reflect.get(globalThis, 'zynplugin').misc.previewSingleDocument({ IS_HOSTED_MODE: true, DOCUMENT_ID, NAME }),
    [id, name],
  )
  return page.getByRole('dialog').frameLocator('iframe')
}
const leave = (page: Page): Promise<void> => page.getByRole('dialog').getByRole('button', { name: 'Back' }).tap()

test('in a page of the server documents are shown by that: a paper, packed pages without the rights of the client, a film', async ({
  page,
}) => {
  await startWork(page, '/Login.html')
  const paper = await preview(page, 'PRICES', 'Prices.pdf')
  await expect(paper.locator('canvas').first()).toBeVisible()
  await expect(paper.getByText('Full screen')).toBeHidden()
  await leave(page)

  const tour = await preview(page, 'TOUR', 'Tour.zip')
  await expect(tour.getByText('It is')).toBeVisible()
  // Inside the frame, origin is the text 'null' when the browser gives it an opaque origin.
  // Scripts of the packed pages then have no access to the client's storage or document.
  expect(await tour.locator('body').evaluate(() => origin)).toBe('null')
  await expect(page.locator('.just-changed')).toHaveCount(0) // until then its pane catches taps, also over a frame
  await tour.getByText('What each door is for').tap()
  await expect(tour.getByText('Doors 1 and 4')).toBeVisible()
  await leave(page)

  await preview(page, 'ROAST', 'From bean to cup.mp4')
  // A time that moves past 0.2 seconds proves that the film plays, not merely that its element is
  // there.
  await expect.poll(() => page.locator('video').evaluate((film: HTMLVideoElement) => film.currentTime)).toBeGreaterThan(0.2)
  await leave(page)
  await expect(button(page, 'Your details')).toBeVisible()
})
