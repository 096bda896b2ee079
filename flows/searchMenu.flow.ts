/*
 * Builds a search for invoices from the boxes of a form and one filter of the user's own, and
 * follows it into the list. There each condition has become a chip that can be taken away, and
 * going back finds the form as it was filled.
 */
import { expect, type Page, test } from 'playwright/test'
import { button, followMenus, message, startWork } from './goToWork.ts'

async function openMenu(page: Page, searched: string): Promise<void> {
  await followMenus(page, 'Explorer', 'Sales', 'Find records')
  await page.getByLabel('Search in').selectOption({ label: searched })
}

/**
 * Leaving the box is part of the entry: fill only sets the text, and blur lets the page take the
 * date in. The exact name includes the star of a required box.
 */
const type = async (page: Page, name: string, value: string): Promise<void> => {
  const box = page.getByRole('textbox', { name, exact: true })
  await box.fill(value)
  await box.blur()
}

test('invoices of last month over 500 EUR are put together in a menu; their list has all of that to be changed', async ({ page }) => {
  await startWork(page)
  await openMenu(page, 'Invoices')
  // Searching with empty boxes is meant to be refused. After the message is confirmed, the cursor
  // has to stand in the first box that lacks a value, the customer.
  await button(page, 'Search').tap()
  await expect(message(page)).toContainText('has a star')
  await message(page).getByRole('button').tap()
  const customer = page.getByRole('textbox', { name: 'Customer' })
  await expect(customer).toBeFocused()
  await customer.pressSequentially('épic')
  await page.getByRole('option', { name: 'Épicerie Bélanger' }).tap()
  await type(page, 'From *', '1.12.26')
  await type(page, 'To *', '31.12.26')
  await page.getByRole('textbox', { name: 'Amount' }).fill('500')

  await button(page, 'Add filter').tap()
  const popup = page.getByRole('dialog', { name: 'Filter' })
  await popup.getByLabel('Filter name').fill('Large')
  await popup.getByLabel('Field').selectOption('Amount')
  await popup.getByLabel('Operator').selectOption('<')
  // Several boxes are called Value while the popup is open or being filled, so the last one is
  // taken.
  await popup.getByLabel('Value', { exact: true }).last().fill('12,549.13')
  await button(page, 'Done').tap()
  await expect(page.getByRole('checkbox', { name: 'Large' })).toBeChecked()

  await button(page, 'Search').tap()
  await expect(page.getByRole('heading', { name: 'Invoices' })).toBeVisible()
  // The chips show what was entered in another form: 1.12.26 to 31.12.26 becomes December 2026,
  // and the chosen Épicerie Bélanger becomes C1008. "Not paid yet" was not entered by this test.
  // They need only be attached, as some may be scrolled out of sight.
  for (const chip of ['December 2026', 'Customer: C1008', 'Over 500 EUR', 'Large', 'Not paid yet'])
    await expect(page.getByRole('button', { name: chip })).toBeAttached()
  await expect(page.locator('.row', { hasText: 'Dec-2026' }).first()).toBeVisible()
  await button(page, 'Take away: Large').tap()
  await expect(button(page, 'Take away: Large')).toHaveCount(0)

  // What was put together is still there.
  await button(page, 'Back').tap()
  await expect(page.getByRole('textbox', { name: 'Amount' })).toHaveValue('500')
})
