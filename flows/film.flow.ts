/*
 * Plays the film of an item and checks what may come between: a server that fails or is silent, a
 * lost session, another screen on top, and a component that is cached while its page goes on. The
 * position of the video is the measure throughout: if it grows, the film really plays, and if it
 * is kept, the same player has come back.
 */
import { expect, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { button, message, savePassword, signIn, signOut, startWork } from './goToWork.ts'

const time = (page: Page): Promise<number> => page.locator('video').evaluate((film: HTMLVideoElement) => film.currentTime)

async function openItems(page: Page): Promise<void> {
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText('Sales', { exact: true }).tap()
  await page.getByText('Items and prices').tap()
}

test('the film of an item plays, closes and opens again; one that doesn’t come can be tried again', async ({ page }) => {
  await startWork(page)
  await openItems(page)
  // Set before Film is pressed, and used up by that request, so Try again gets the film.
  await letFail({ what: 'status 500', path: 'rest/stream' }, page.request)
  await button(page, 'Film').tap()
  await expect(page.getByText('This film can’t be played')).toBeVisible()
  await button(page, 'Try again').tap()
  await expect.poll(() => time(page)).toBeGreaterThan(0.2)
  await button(page, 'Cancel').tap()
  await expect(page.locator('video')).toBeHidden()

  await button(page, 'Film').tap()
  // Players go back and forth in a film that comes in parts.
  await page.getByLabel('From bean to cup').evaluate((film: HTMLVideoElement) => {
    film.currentTime = 10
  })
  // More than 10, not 10 itself: the jump alone isn't enough, the film has to play on from there.
  await expect.poll(() => time(page)).toBeGreaterThan(10)
})

test('a film waits neither for a silent server nor for a lost session: its user can go on', async ({ page }) => {
  await startWork(page)
  await openItems(page)
  // The clock has to be in place before the film is asked for, or the client's own time limit
  // would run on the real one and couldn't be moved forward.
  await page.clock.install()
  await letFail({ what: 'no answer', path: 'rest/stream' }, page.request)
  await button(page, 'Film').tap()
  await expect(page.locator('video')).toBeVisible()
  // Stands for 31 seconds of silence without the test having to wait for them.
  await page.clock.fastForward(31_000)
  await expect(page.getByText('No answer')).toBeVisible()
  await letFail({ what: 'session over', path: 'rest/stream' }, page.request)
  await button(page, 'Try again').tap()
  await expect(message(page)).toContainText('Session timeout')
  await message(page).getByRole('button').tap()
  // His password is saved: he is back at his film.
  await expect.poll(() => time(page)).toBeGreaterThan(0.2)
})

test('what a notification opens lies over the film, which waits behind it', async ({ page }) => {
  await startWork(page)
  await openItems(page)
  await button(page, 'Film').tap()
  await expect.poll(() => time(page)).toBeGreaterThan(0.2)
  await page.evaluate(() => Reflect.get(globalThis, 'openTransactionClient')('', 'customer', 'T', 'Customers'))
  await expect(page.getByText('Café Grünwald')).toBeVisible()
  // Hidden but not closed: Back has to bring the video into view again without another press on
  // Film.
  await expect(page.locator('video')).toBeHidden()
  await button(page, 'Back').tap()
  await expect(page.locator('video')).toBeVisible()
})

/** As a page that shows a component time and again. */
async function showFilm(page: Page): Promise<void> {
  await page.evaluate(() => {
    // The old place goes first, so that the id stays unique and the component has to move into a
    // new element.
    document.getElementById('place')?.remove()
    document.body.append(Object.assign(document.createElement('div'), { id: 'place', style: 'position: fixed; inset: 0; z-index: 99' }))
    const data = { videoPath: '/vetra/rest/stream/ROAST', DOC_NAME: 'Film' }
    const load = { componentName: 'video-player', targetId: 'place', cacheComp: 'true', data }
    Reflect.get(globalThis, 'loadComponent')('place', JSON.stringify(load))
  })
  await expect(page.locator('#place video')).toBeVisible()
}

test('a cached component comes back as it was left, but not to another user', async ({ page }) => {
  await startWork(page)
  await page.evaluate(() => Reflect.get(globalThis, 'loadHostScript')())
  await showFilm(page)
  // Paused before it is moved, so that the position stays at exactly 5 and can be compared without
  // waiting.
  await page.locator('video').evaluate((film: HTMLVideoElement) => {
    film.pause()
    film.currentTime = 5
  })
  // Detached while its place is still there, since showFilm removes that place with whatever is in
  // it.
  await page.evaluate(() => Reflect.get(globalThis, 'detachComponent')('video-player'))
  await showFilm(page)
  expect(await time(page)).toBe(5)

  // The place covers the whole window and would catch the taps that sign the user out.
  await page.evaluate(() => document.getElementById('place')?.remove())
  await signOut(page)
  await button(page, 'Add New').tap()
  await signIn(page, 'SINGLE')
  await savePassword(page)
  await expect(button(page, 'Your details')).toBeVisible()
  await showFilm(page)
  // A new player starts from the beginning and may already have played a little. The cached one
  // would stand at 5.
  expect(await time(page)).toBeLessThan(5)
})
