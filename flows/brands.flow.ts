/*
 * Follows one visit to a customer: contents are downloaded while there is a network, and a brand
 * is presented and commented on without one. When the network is back, what was shown has to reach
 * the server. The steps build on each other, since the film underground can only come from the
 * earlier download.
 */
import { expect, type Page, test } from 'playwright/test'
import { arrivals } from '../standin/server/instructions.ts'
import { button, enterInto, field, message, startWork } from './goToWork.ts'
import { cutNetwork } from './waitingOrders.ts'

/**
 * The name is filled in after the customer's number is entered; waiting for it means the talk has
 * its customer before anything else is tapped.
 */
async function openTalk(page: Page): Promise<void> {
  await startWork(page)
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText('Product talk').tap()
  await enterInto(page, 'Customer', 'C1015')
  await expect(field(page, 'Name')).toHaveValue('Café Grünwald')
}

async function openBrands(page: Page): Promise<void> {
  await button(page, 'Option').tap()
  await button(page, 'Brands').tap()
}

/** The phone shows a film over the client, and its user closes it. */
const watchFilm = async (page: Page, begin: () => Promise<void>): Promise<void> => {
  // The wait begins before the tap, since a page that opened earlier would be missed.
  const player = page.context().waitForEvent('page')
  await begin()
  await (await player).close()
}

test('during a visit new contents are fetched; underground a film is shown, the brand is chosen, and the visit is as it was left', async ({
  page,
}) => {
  await openTalk(page)
  await openBrands(page)
  await expect(page.getByText('New contents available')).toBeVisible()
  await field(page, 'Search').tap()
  await button(page, 'Download').tap()
  await expect(page.getByText('Contents download completed.')).toBeVisible()
  await field(page, 'Search').fill('ANGIÒ')
  await field(page, 'Search').press('Enter')
  // A list of one pattern asks for exactly one brand, found although the search is in capitals.
  await expect(page.locator('.brand')).toHaveText([/Tenuta D’Angiò\s*Film/])
  await field(page, 'Search').fill('Atlantis')
  await field(page, 'Search').press('Enter')
  // A search for Atlantis leaves ten brands in the list, not an empty one.
  await expect(page.locator('.brand')).toHaveCount(10)
  await button(page, 'Back').tap()
  // Four taps on Next; the names only tell which page each one leads to.
  for (const _ of ['people', 'questions', 'samples', 'brands']) await button(page, 'Next').tap()
  await expect(page.getByText('Brands · 0')).toBeVisible()

  await cutNetwork(page)
  await openBrands(page)
  await page.getByRole('button', { name: /Château Pérignac/ }).tap()
  // A brand without a presentation is told by its name, and the user can go back and choose
  // another.
  await expect(message(page)).toContainText('No presentation for selected Brand : Château Pérignac.')
  await message(page).getByRole('button').tap()
  await button(page, 'Back').tap()
  await page.getByText('Oliveto').tap()
  await button(page, 'Option: Oliveto').tap()
  await watchFilm(page, () => button(page, 'Present').tap())
  await page.getByLabel('Please enter feedback:').fill('Wants a tasting')
  await button(page, 'Submit').tap()
  await expect(page.getByText('Brands · 1')).toBeVisible()
  await expect(page.getByText('Shown for, seconds 20')).toBeVisible()

  await page.context().setOffline(false)
  // Since the film was closed the browser has forgotten that there was no network.
  await page.evaluate(() => dispatchEvent(new Event('online')))
  // Polls, because the viewing is sent in its own time after the online event. The list must hold
  // exactly this one, so a viewing sent twice would fail here.
  await expect.poll(async () => (await arrivals(page.request)).viewings).toMatchObject([{ DOC_ID: 'ROAST', FEEDBACK: 'Wants a tasting' }])
})
