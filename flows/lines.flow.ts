/*
 * Changes lines of order SO-09998 and checks what follows from it: taxes that are recalculated or
 * stay, and a second piece of work beside the lines. openLine does the way to the rice for both
 * tests and leaves its line open for editing.
 */
import { expect, type Page, test } from 'playwright/test'
import { answer, button, enterInto, field, openOrders, order, startWork } from './goToWork.ts'

/** The first line of an order that is being edited: rice. */
async function openLine(page: Page): Promise<void> {
  await startWork(page)
  await openOrders(page)
  await order(page, '09998').tap()
  await button(page, 'More actions').tap()
  await page.getByText('Edit', { exact: true }).tap()
  await button(page, 'Next').tap()
  await page.getByText('Arborio rice').tap()
}

test('a new quantity changes the taxes of a line; a percentage that was typed stands where they are not recalculated', async ({ page }) => {
  await openLine(page)
  const taxes = page.getByRole('button', { name: /^Taxes/ })
  await enterInto(page, 'Quantity', '10')
  // Ten at 29.40 make 294.00, and a quarter of that is 73.50.
  await expect(taxes).toContainText('On 294.00 @ 25.00 % = 73.50')

  await taxes.tap()
  await page.getByText('Recalculate at every change').tap()
  await page.getByText('VAT on goods').tap()
  await enterInto(page, 'Percentage', '12')
  // 12 % of 294.00. The typed percentage still changes its own amount, although recalculation has
  // just been switched off.
  await expect(field(page, 'Amount')).toHaveValue('35.28')
  await button(page, 'Done').tap()
  await enterInto(page, 'Quantity', '20')
  // Back in the line, Amount is that of the goods: 20 × 29.40. The tax keeps its old base of
  // 294.00; recalculated it would be 70.56.
  await expect(field(page, 'Amount')).toHaveValue('588.00')
  await expect(taxes).toContainText('On 294.00 @ 12 % = 35.28')
  await button(page, 'Done').tap()
  await button(page, 'Finish').tap()
  await expect(page.getByText('Transaction Completed #ID SO-09998')).toBeVisible()

  await button(page, 'Close').tap()
  await order(page, '09998').tap()
  // Opened anew from the list, to see that the typed tax was saved with the order.
  await button(page, 'View').tap()
  await button(page, 'Next').tap()
  await page.getByText('Arborio rice').tap()
  await expect(taxes).toContainText('@ 12 % = 35.28')
})

test.describe('on a tablet', () => {
  test.use({ viewport: { width: 1024, height: 768 } })

  test('something else is planned beside the lines of an order, which stay where they are', async ({ page }) => {
    await openLine(page)
    await enterInto(page, 'Remark', 'Ask the chef')
    await button(page, 'Option').tap()
    await button(page, 'Plan a tasting').tap()
    const tasting = page.locator('.besideWork')
    // Looked for within the second piece of work, since field searches the whole page. The input
    // is singled out because its suggestions bear the same label.
    const customer = tasting.getByLabel('Customer', { exact: true }).and(page.locator('input'))
    await customer.fill('C1008')
    await page.setViewportSize({ width: 820, height: 1180 })
    await expect(customer, 'without room for a menu').toBeVisible()
    await expect(field(page, 'Remark')).toHaveValue('Ask the chef')
    await tasting.getByRole('button', { name: 'Back' }).tap()
    // Back asks because a customer is entered. The answer drops the tasting, while the unsaved
    // remark in the line stays.
    await answer(page, 'Drop changes')
    await expect(tasting.getByLabel('Customer')).toHaveCount(0)
    await expect(field(page, 'Remark')).toHaveValue('Ask the chef')
  })
})
