import { expect, type Locator, type Page, test } from 'playwright/test'
import { arrivals } from '../standin/server/instructions.ts'
import { button, startWork } from './goToWork.ts'
import { hasFiles, kept } from './waitingOrders.ts'

/**
 * Found by its role alone, so no other dialog may be open while the map is in use.
 */
const map = (page: Page): Locator => page.getByRole('dialog')

/**
 * Starts from the page that shows 'Explorer'. If several rows contain the text, the first one is
 * opened.
 */
async function edit(page: Page, folder: string, list: string, row: string): Promise<void> {
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText(folder, { exact: true }).tap()
  await page.getByText(list, { exact: true }).tap()
  await page.locator('.row[feeddatajson]', { hasText: row }).first().tap()
  await button(page, 'More actions').tap()
  await page.getByRole('dialog').getByText('Edit', { exact: true }).tap()
}

async function look(page: Page, name: string): Promise<void> {
  await map(page).getByRole('combobox').fill(name)
  await map(page).getByRole('option').first().tap()
}

/** By a finger's width to the right. */
async function dragLastPin(page: Page): Promise<void> {
  // The last pin is the one to move. Its box is measured after the hover, which waits until the
  // pin is visible and stands still; for a hidden pin there would be no box.
  const pin = map(page).locator('.mapPin').last()
  await pin.hover() // as soon as the map takes a finger
  const { x, y } = (await pin.boundingBox())!
  await page.mouse.move(x + 20, y + 20)
  await page.mouse.down()
  // From x + 20 to x + 70 in five steps of 10 pixels, at the same height, so that the page sees a
  // movement and not a single jump.
  await page.mouse.move(x + 70, y + 20, { steps: 5 })
  await page.mouse.up()
}

/** Of the records that the server has booked. */
const sent = async (page: Page, field: string): Promise<(string | undefined)[]> =>
  (await arrivals(page.request)).bookings.map(({ row }) => row[field])

test('a customer’s position is searched, dragged, saved and there again; without a network it is sent later', async ({ page, context }) => {
  await startWork(page)
  await edit(page, 'Sales', 'Customers & contacts', 'Café Grünwald')
  const position = button(page, 'Position')
  await expect(page.locator('.field .leaflet-tile-loaded').first()).toBeVisible()
  await position.tap()
  await look(page, 'Kornmarkt München')
  await dragLastPin(page)
  // The searched text has neither number nor comma, so the pattern fits only when the box has been
  // rewritten with an address.
  await expect(map(page).getByRole('combobox')).toHaveValue(/ \d+, München$/)
  await button(page, 'Done').tap()
  // The button carries the position as its value, in the same form in which the server receives
  // it.
  const chosen = (await position.getAttribute('value'))!
  await button(page, 'Finish').tap()
  await button(page, 'Close').tap()
  expect(await sent(page, 'position')).toEqual([chosen])

  await page.locator('.row', { hasText: 'Café Grünwald' }).tap()
  await button(page, 'More actions').tap()
  await page.getByRole('dialog').getByText('Edit', { exact: true }).tap()
  await expect(position).toHaveAttribute('value', chosen)
  // Awaited while there is still a network, for the map has to open without one below.
  await hasFiles(page)
  await context.setOffline(true)
  await position.tap()
  await dragLastPin(page)
  await button(page, 'Done').tap()
  // Waits for the change first. The reading on the next line does not retry and could otherwise
  // still get the old position.
  await expect(position).not.toHaveAttribute('value', chosen)
  const moved = await position.getAttribute('value')
  await button(page, 'Finish').tap()
  await expect(kept(page)).toBeVisible()
  await context.setOffline(false)
  // Polled, because nobody presses anything: the kept record goes out by itself when the network
  // is back. The whole list is compared, so a second sending would show.
  await expect.poll(() => sent(page, 'position')).toEqual([chosen, moved])
})

test('a route gets three places, loses the first, and keeps order and heights', async ({ page }) => {
  await startWork(page)
  await edit(page, 'Visits', 'Visit reports', '')
  const route = button(page, 'Route')
  await route.tap()
  // The record begins with three places. Waiting for the count after each tap keeps the next tap
  // from hitting a button that is about to go.
  for (const left of [2, 1, 0]) {
    const out = map(page).getByRole('button', { name: /^Take out/ })
    await out.first().tap()
    await expect(out).toHaveCount(left)
  }
  for (const name of ['København', 'Køge', 'Roskilde']) {
    await look(page, name)
    await map(page).getByRole('button', { name: 'Add' }).tap()
  }
  await button(page, 'Take out København').tap()
  await button(page, 'Done').tap()
  await expect(page.getByText('2 places at 3 and 41 m')).toBeVisible()
  await button(page, 'Finish').tap()
  // Each place is latitude, longitude and height in brackets, joined by ~. Without København, Køge
  // with 3 m comes first and Roskilde with 41 m second, as in the text of the form.
  await expect.poll(() => sent(page, 'route')).toEqual(['(55.458, 12.182,3)~(55.642, 12.08,41)'])
})
