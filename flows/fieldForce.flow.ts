/*
 * Goes through three tasks of people in the field: putting a presentation together, keeping places
 * on a map and taking a course. Each test signs in by itself with startWork and then works through
 * the screens by touch, apart from the dragging, which needs the mouse or a function run in the
 * page. What was saved is checked by opening it anew, for the presentation even in a second
 * browser context.
 */
import { expect, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { dragPin } from '../tools/dragPin.ts'
import { answer, button, field, followMenus, message, startWork } from './goToWork.ts'

async function openPresentations(page: Page): Promise<void> {
  await followMenus(page, 'Explorer', 'Field force', 'Presentations')
}

/** What the phone's player would show. */
async function play(page: Page): Promise<string> {
  await button(page, 'Preview').tap()
  const player = page.getByRole('dialog', { name: 'Presentation' })
  const shown = await player.locator('.popup_title').textContent()
  await player.getByText('Close', { exact: true }).tap()
  type Call = { service: string; action: string }
  const calls = (): Promise<Call[]> => page.evaluate(() => Reflect.get(globalThis, 'standinPhone').calls)
  await expect.poll(async () => (await calls()).some(({ action }) => action === 'getIndexData')).toBe(true)
  return shown!
}

test('a presentation is put together, ordered, played and found on another phone', async ({ page, browser }) => {
  await startWork(page)
  await openPresentations(page)
  await button(page, 'Add').tap()
  await field(page, 'Description').fill('Spring <tasting>')
  await button(page, 'Next').tap()
  await page.getByRole('checkbox', { name: 'Château Pérignac' }).tap()
  // Both places are measured before the mouse is pressed, as the rows may move during the drag.
  // The results keep the order of the names.
  const [handle, first] = await Promise.all(
    ['Move Château Pérignac', 'Move Oliveto'].map((name) =>
      button(page, name)
        .boundingBox()
        .then((box) => box!),
    ),
  )
  await page.mouse.move(handle!.x + 20, handle!.y + 20)
  await page.mouse.down()
  // The pointer goes in small steps, as a finger would: first to 30 pixels below the top edge of
  // the Oliveto handle, then slowly up to 4, so that the dragged entry ends above it.
  await page.mouse.move(first!.x + 20, first!.y + 30, { steps: 12 })
  await page.mouse.move(first!.x + 20, first!.y + 4, { steps: 6 })
  await page.mouse.up()
  await expect(page.locator('.ordered').first()).toContainText('Château Pérignac')
  // Château Pérignac brings two documents of the same name, and both have to come before those of
  // Oliveto. The second phone is held to the same pattern.
  const ordered = /^1\. Château Pérignac: Scan\.pdf, 2\. Château Pérignac: Scan\.pdf, 3\. Oliveto: /
  expect(await play(page)).toMatch(ordered)
  await button(page, 'Done').tap()

  // The first Finish meets a lost session. The presentation has to stay in the editor until the
  // second one has sent it.
  await letFail({ what: 'session over', action: 'SAVE_PRESENTATION' }, page.request)
  await button(page, 'Finish').tap()
  await expect(message(page)).toContainText('Session timeout')
  await message(page).getByRole('button').tap()
  // His password is saved: he is back at once.
  await expect(page.getByText('Not saved yet. Finish sends it again.')).toBeVisible()
  await button(page, 'Finish').tap()
  await expect(page.getByText('Not saved yet.')).toBeHidden()

  // The other phone gets the cookies but nothing that the first has stored for itself, so the
  // presentation can only come from the server. A context opened by hand is also closed by hand,
  // below.
  const other = await browser.newContext({ storageState: { cookies: await page.context().cookies(), origins: [] } })
  const phone = await other.newPage()
  await startWork(phone)
  await openPresentations(phone)
  await phone.getByText('Spring <tasting>').tap()
  await button(phone, 'Next').tap()
  expect(await play(phone)).toMatch(ordered)
  await other.close()
})

test('a customer’s place is found by the map’s search, moved, saved and deleted; what isn’t saved goes when its user says so', async ({
  page,
}) => {
  const openPlaces = async (): Promise<void> => {
    await button(page, 'Your details').tap()
    await page.getByText('My Places', { exact: true }).tap()
  }
  await startWork(page)
  await openPlaces()
  await button(page, 'Add New').tap()
  // Typed without accents or capitals, and yet it finds Pâtisserie Lefèvre-Dubois.
  await page.getByRole('combobox', { name: 'Entity Name' }).fill('lefevre')
  await page.locator('[role=option]').first().tap()
  await page.getByRole('combobox', { name: 'Search (Locations)' }).fill('Lyon')
  await page.locator('[role=option]').first().tap()
  await button(page, 'Save').tap()
  await expect(page.locator('.placeForm')).toBeHidden()

  await button(page, 'Map').tap()
  // The new place is taken to be the last pin, which the Lyon in its window confirms before
  // anything is moved or deleted.
  const pin = page.locator('.mapPin').last()
  await pin.tap()
  await expect(page.locator('.mapWindow')).toContainText('Lyon')
  // The function runs in the page with the pin as its first argument and 60 as its second, so it
  // can't use anything from this module.
  await pin.evaluate(dragPin, 60)
  await button(page, 'CONFIRM').tap()
  await button(page, 'SAVE').tap()
  await expect(button(page, 'SAVE')).toBeHidden()
  await button(page, 'EDIT').tap()
  await button(page, 'Delete').tap()
  await expect(page.getByText('Pâtisserie Lefèvre-Dubois')).toBeHidden()
  // Only the place that was open may go.
  await expect(page.getByText('Back door')).toBeVisible()

  await page.getByRole('button', { name: /^Back door/ }).tap()
  await field(page, 'Description').fill('Front door')
  // The order matters: Keep editing leaves the form open, so that Close can be pressed a second
  // time and the changes dropped.
  for (const choice of ['Keep editing', 'Drop changes']) {
    await button(page, 'Close').tap()
    await answer(page, choice)
  }
  await openPlaces()
  // Had Front door been saved in spite of the answer, this name would be gone.
  await expect(page.getByRole('button', { name: /^Back door/ })).toBeVisible()
})

test('a course that has ended turns green', async ({ page }) => {
  await startWork(page)
  await page.evaluate("redirectDashboard('10')")
  await page.getByText('Coffee: from bean to cup').tap()
  // Moves the film on to 11.5 seconds instead of waiting while it plays up to there.
  await page.locator('video').evaluate((film: HTMLVideoElement) => {
    film.currentTime = 11.5
  })
  await page.getByText('Green beans').tap()
  await page.getByRole('button', { name: /^Questions 2 questions$/ }).tap()
  await page.getByText('A bag with a valve').tap()
  await button(page, 'Next').tap()
  await page.getByText('200 °C').tap()
  await button(page, 'Finish').tap()
  await expect(page.getByText('Thank you')).toBeVisible()
  await button(page, 'Back to the courses').tap()
  await expect(page.locator('.content-card', { hasText: 'Coffee: from bean to cup' })).toContainText('Completed')
})
