/*
 * Books tastings with several samples, once online and once without a network, and afterwards
 * takes one sample out of each. Every test starts at the list of tastings, and beginTasting leads
 * from there to the choice of samples. Only the open group or the search result is on the page,
 * while the totals count what is chosen anywhere, so the tests go by that count when samples are
 * out of sight.
 */
import { expect, type Locator, type Page, test } from 'playwright/test'
import { answer, button, enterInto, field, startWork } from './goToWork.ts'
import { cutNetwork, kept, openWaiting } from './waitingOrders.ts'

const sample = (page: Page, name: string): Locator => page.getByRole('group', { name })
const count = (page: Page): Locator => page.locator('.totals', { hasText: 'Samples' })
/** A group of samples, or a unit within it; with the number of those that are chosen there. */
const openGroup = (page: Page, name: string): Promise<void> => page.getByRole('button', { name: new RegExp(`^${name}`) }).tap()

async function beginTasting(page: Page): Promise<void> {
  await button(page, 'New tasting').tap()
  await enterInto(page, 'Customer', 'C1008')
  await button(page, 'Next').tap()
}

test.beforeEach(async ({ page }) => {
  await startWork(page)
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText('Visits', { exact: true }).tap()
  await page.getByText('Tastings').tap()
})

test('three samples are found by group and by search, and booked; of the same tasting one is given up later', async ({ page }) => {
  await beginTasting(page)
  // A tap on the name chooses the sample without a quantity, which Finish will ask for later.
  await sample(page, 'Olives').getByText('Olives').tap()
  await openGroup(page, 'Cheese')
  // Opening a group closes the one before: the olives leave the page but stay chosen.
  await expect(sample(page, 'Olives')).toHaveCount(0)
  await sample(page, 'Comté').getByLabel('Quantity').fill('2')
  await field(page, 'Search Product').fill('saffron')
  await sample(page, 'Saffron').getByLabel('Quantity').fill('1')
  await button(page, 'End the search').tap()
  // Olives were chosen by a tap, Comté and Saffron simply by filling in a quantity.
  await expect(count(page)).toHaveText('Samples 3')

  // The one that lacks its quantity lies in a closed group.
  await button(page, 'Finish').tap()
  // Finish has to bring the sample back into view by itself, as no step here opens its group.
  await expect(sample(page, 'Olives')).toContainText('Please fill this in')
  await sample(page, 'Olives').getByLabel('Quantity').fill('4')
  await button(page, 'Finish').tap()
  // There are none in stock.
  await answer(page, 'Continue')
  await expect(page.getByText('Transaction Completed #ID T-0041')).toBeVisible()
  // One heading row and three samples.
  await expect(page.getByRole('row')).toHaveCount(4)
  await button(page, 'Close').tap()

  await page.getByText('T-0041').tap()
  await button(page, 'More actions').tap()
  await page.getByText('Edit', { exact: true }).tap()
  await button(page, 'Next').tap()
  await expect(count(page)).toHaveText('Samples 3')
  for (const [group, name] of [
    ['Cheese', 'Comté'],
    ['Spices', 'Saffron'],
    ['Preserves', 'Olives'],
  ] as const) {
    await openGroup(page, group)
    await expect(sample(page, name).getByRole('checkbox')).toBeChecked()
  }
  // A further tap on the name gives the sample up: 3 becomes 2, and the table shrinks to 3 rows
  // with its heading.
  await sample(page, 'Olives').getByText('Olives').tap()
  await expect(count(page)).toHaveText('Samples 2')
  await button(page, 'Finish').tap()
  await expect(page.getByRole('row')).toHaveCount(3)
})

test('the same without a network, with the samples of the last time', async ({ page }) => {
  // This tasting is dropped again, but it brings the samples onto the phone, and the one begun
  // offline below depends on them.
  await beginTasting(page)
  await sample(page, 'Olives').getByText('Olives').tap()
  await button(page, 'Previous').tap()
  await button(page, 'Cancel').tap()
  await answer(page, 'Drop changes')

  await cutNetwork(page)
  await beginTasting(page)
  await expect(page.getByText('The choice may have changed')).toBeVisible()
  await openGroup(page, 'Cheese')
  await sample(page, 'Manchego').getByLabel('Quantity').fill('2')
  await field(page, 'Search Product').fill('saffron')
  await sample(page, 'Saffron').getByLabel('Quantity').fill('1')
  // A new search replaces the last one, yet what was chosen under it stays chosen.
  await field(page, 'Search Product').fill('honey')
  await sample(page, 'Honey').getByLabel('Quantity').fill('3')
  await button(page, 'Finish').tap()
  await expect(kept(page)).toBeVisible()
  await expect(page.getByRole('row')).toHaveCount(4)
  await button(page, 'Close').tap()

  await openWaiting(page)
  await page.locator('[id^=syncFeed_tasting]').tap()
  await button(page, 'Next').tap()
  await expect(count(page)).toHaveText('Samples 3')
  await openGroup(page, 'Spices')
  await sample(page, 'Saffron').getByText('Saffron').tap()
  await button(page, 'Finish').tap()
  // A list of patterns checks number and order as well: the heading, then Manchego and Honey with
  // their quantities, and no row for Saffron, which was taken out.
  await expect(page.getByRole('row')).toHaveText([/Sample/, /Manchego.*2 kg/, /Honey.*3 case/])
})
