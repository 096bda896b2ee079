import { expect, type Page, test } from 'playwright/test'
import { button, enterInto, message, startWork } from './goToWork.ts'

const sample = (page: Page, name: string) => page.getByRole('group', { name })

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

test('three samples are chosen where they stand, and booked; of the same tasting one is given up later', async ({ page }) => {
  await beginTasting(page)
  await sample(page, 'Comté').getByLabel('Quantity').fill('2')
  await sample(page, 'Olives').getByText('Olives').tap()
  await page.getByRole('textbox', { name: 'Find in this list' }).fill('saffron')
  await sample(page, 'Saffron').getByLabel('Quantity').fill('1')
  await page.getByRole('textbox', { name: 'Find in this list' }).fill('')
  await expect(page.getByText('Samples · 3')).toBeVisible()
  await button(page, 'Finish').tap()
  await expect(sample(page, 'Olives')).toContainText('Please fill this in')
  await sample(page, 'Olives').getByLabel('Quantity').fill('4')
  await button(page, 'Finish').tap()
  // There are none in stock.
  await message(page).getByRole('button', { name: 'Continue' }).tap()
  await expect(page.getByText('Transaction Completed #ID T-0041')).toBeVisible()
  await expect(page.getByRole('row')).toHaveCount(4)
  await button(page, 'Close').tap()

  await page.getByText('T-0041').tap()
  await button(page, 'More actions').tap()
  await page.getByText('Edit', { exact: true }).tap()
  await button(page, 'Next').tap()
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(3)
  await sample(page, 'Olives').getByText('Olives').tap()
  await expect(page.getByText('Samples · 2')).toBeVisible()
  await button(page, 'Finish').tap()
  await expect(page.getByRole('row')).toHaveCount(3)
})

test('without a network the samples of the last time can be chosen, and only those that are wait on the phone', async ({
  page,
  context,
}) => {
  await beginTasting(page)
  await sample(page, 'Comté').getByText('Comté').tap()
  await button(page, 'Previous').tap()
  await button(page, 'Cancel').tap()
  await message(page).getByRole('button', { name: 'Drop changes' }).tap()

  await context.setOffline(true)
  await beginTasting(page)
  await expect(page.getByText('Samples · 0')).toBeVisible()
  await sample(page, 'Manchego').getByLabel('Quantity').fill('2')
  await button(page, 'Finish').tap()
  await expect(page.getByText('It is kept on this phone and will be sent.')).toBeVisible()
  await expect(page.getByRole('row')).toHaveText([/Sample/, /Manchego.*2 kg/])
})
