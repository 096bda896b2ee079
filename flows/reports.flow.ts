/*
 * Takes a report from a customer's row to a printed page, first with the network and then without
 * it. The row's code fills the form, and the page that Ok opens is closed again before the network
 * is cut.
 */
import { expect, test } from 'playwright/test'
import { button, enterInto, field, followMenus, message, startWork } from './goToWork.ts'
import { cutNetwork } from './waitingOrders.ts'

test('a report about a customer is opened from his row, narrowed, and printed as a document', async ({ page }) => {
  await startWork(page)
  await followMenus(page, 'Explorer', 'Sales', 'Customers & contacts')
  await page.getByText('Café Grünwald').tap()
  await button(page, 'Sales by customer').tap()
  await expect(field(page, 'Customer')).toHaveValue('C1015')
  await page
    .locator('.field', { has: field(page, 'For the attention of') })
    .getByRole('button', { name: 'Choose from the list' })
    .tap()
  await page.getByRole('dialog').getByText('Hannelore Vogel').tap()
  await expect(field(page, 'For the attention of')).toHaveValue('Hannelore Vogel')
  // Another customer must empty the person chosen for C1015, or C1008 would get a report addressed
  // to a stranger.
  await enterInto(page, 'Customer', 'C1008')
  await expect(field(page, 'For the attention of')).toHaveValue('')

  const paper = page.context().waitForEvent('page')
  // Both clicks fire within one call in the page, with no pause between them. One page left at the
  // end shows that they opened a single document.
  await button(page, 'Ok').evaluate((ok: HTMLElement) => {
    for (const _ of ['once', 'twice']) ok.click()
  })
  await (await paper).close()
  expect(page.context().pages()).toHaveLength(1)
  await cutNetwork(page)
  await enterInto(page, 'Sales from, EUR', '100')
  await button(page, 'Ok').tap()
  await expect(message(page)).toContainText('requires network connection')
  await message(page).getByRole('button').tap()
  // Nobody is asked about what he has entered here.
  await button(page, 'Back').tap()
  await expect(page.getByText('Café Grünwald')).toBeVisible()
})
