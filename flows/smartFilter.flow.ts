/*
 * Follows one tagging job through the list of sales orders. Three orders are selected and tagged,
 * a second tag is refused, one tag is taken off again, and the filter then narrows the list to a
 * single order that is confirmed. The parts build on what the earlier ones left behind, so their
 * order matters.
 */
import { expect, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { button, openOrders, order, startWork } from './goToWork.ts'

const rows = (page: Page) => page.getByRole('grid', { name: 'Sales orders' }).getByRole('gridcell')
/**
 * Finds whichever dialog is open, so one sheet has to be closed before the next is opened.
 */
const sheet = (page: Page) => page.getByRole('dialog')
const choice = (page: Page, name: string) => sheet(page).getByText(name, { exact: true })

async function openTags(page: Page): Promise<void> {
  await button(page, 'More actions').tap()
  await button(page, 'Tag').tap()
}

test('orders are tagged, though the server refuses once; by tag, state and a word one is found, and confirmed', async ({ page }) => {
  await startWork(page)
  await openOrders(page)
  for (const number of ['09998', '09996', '09978']) {
    await order(page, number).focus()
    await page.keyboard.press('Shift+Enter')
  }
  await openTags(page)
  await choice(page, 'Call back').tap()
  await expect(sheet(page).getByText('Tagged', { exact: true })).toBeVisible()
  // Set after the first tag went through, so the refusal meets the second one, whose box must then
  // be unchecked again.
  await letFail({ what: 'refused', action: 'INSERT_TAG_TRANS' }, page.request)
  await choice(page, 'Fair in Köln').tap()
  await expect(sheet(page).getByText('Not tagged.')).toBeVisible()
  await expect(sheet(page).getByRole('checkbox', { name: 'Fair in Köln' })).not.toBeChecked()
  await button(page, 'Close').tap()
  await button(page, 'Clear the selection: 3').tap()

  await order(page, '09998').tap()
  await openTags(page)
  await choice(page, 'Call back').tap()
  await expect(sheet(page).getByText('Tag removed')).toBeVisible()
  await button(page, 'Close').tap()

  await page.getByTitle('Smart Filter').tap()
  await choice(page, 'Call back').tap()
  // Three orders got the tag and 09998 lost it again, which leaves 2.
  await expect(sheet(page).getByText(/^2 of/)).toBeVisible()
  // The states widen each other: an order passes as Draft or as Confirmed, so both tagged orders
  // stay.
  await choice(page, 'Draft').tap()
  await choice(page, 'Confirmed').tap()
  await button(page, 'Done').tap()
  await expect(rows(page)).toHaveCount(2)
  await button(page, 'Find').tap()
  await page.getByRole('textbox', { name: 'Find in this list' }).fill('dublin')
  await expect(rows(page)).toHaveCount(1)
  await order(page, '09978').tap()
  await button(page, 'More actions').tap()
  await button(page, 'Confirm').tap()
  await expect(order(page, '09978')).toContainText('Confirmed')

  // The rows are here: the filter needs no network.
  await page.context().setOffline(true)
  await button(page, 'End the search').tap()
  await button(page, 'Take away: Call back').tap()
  // A row must be there first, since an empty list would also pass the check that there are no
  // longer 2.
  await expect(rows(page).first()).toContainText(/Draft|Confirmed/)
  await expect(rows(page)).not.toHaveCount(2)
})
