import { expect, type Page, test } from 'playwright/test'
import { button, field, message, savePassword, signIn } from './goToWork.ts'

/** Without a finger or a mouse: on to what has this name, and Enter. */
async function pressButton(page: Page, name: string): Promise<void> {
  const hasFocus = (): Promise<boolean> => button(page, name).evaluate((one) => one === document.activeElement)
  for (let tabs = 0; tabs < 30 && !(await hasFocus()); tabs++) await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
}

/** As a scanner does it: all at once, and Enter. */
async function scan(page: Page, code: string): Promise<void> {
  await page.keyboard.type(code)
  await page.keyboard.press('Enter')
}

test('goods are received by keyboard alone', async ({ page }) => {
  await page.goto('/')
  await signIn(page)
  await savePassword(page)
  await page.getByText('Warehouse Management').tap()
  await page.getByText('Århus cold store').tap()
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText('Goods receipt').tap()
  await pressButton(page, 'New receipt')
  await expect(field(page, 'Supplier')).toBeFocused()
  await page.keyboard.type('Fromagerie du Vieux-Port')
  await pressButton(page, 'Next')
  await expect(button(page, 'Add')).toBeVisible()
  await pressButton(page, 'Add')

  const box = page.locator('.scan input')
  await expect(box).toBeFocused()
  await scan(page, '5709876543210')
  await expect(page.getByRole('alert')).toContainText('This code is unknown')
  // The next scan takes the place of the unknown code, and the one after it doesn't wait for the server.
  await scan(page, '5701234511020')
  await scan(page, 'L26-3381')
  await expect(field(page, 'Name')).toHaveValue('Comté AOP, 18 months <raw milk>')
  await expect(field(page, 'Batch')).toHaveValue('L26-3381')
  await scan(page, 'yes')
  await expect(page.getByText('Step 3 of 4')).toBeVisible()
  await scan(page, 'y')
  await expect(box).toBeFocused()
  await scan(page, 'RAMP-1')
  await expect(page.getByText('Weighing in Progress...')).toBeVisible()
  await expect(field(page, 'Weight in kg')).toHaveValue('12.400')
  await expect(button(page, 'Done')).toBeFocused()
  await page.keyboard.press('Enter')

  await pressButton(page, 'Add')
  await expect(box).toBeFocused()
  // This batch is frozen: nobody is asked how cold it is.
  await scan(page, '{"item_code":"11122","batch":"X-0917"}')
  await expect(page.getByText('Step 4 of 4')).toBeVisible()
  await scan(page, 'RAMP-2')
  await expect(message(page)).toContainText('The scales are not level.')
  await page.keyboard.press('Enter')
  await expect(box).toBeFocused()
  await page.keyboard.press('Delete')
  await page.keyboard.press('Enter')
  await expect(button(page, 'Done')).toBeFocused()
  await page.keyboard.press('Enter')
  await pressButton(page, 'Finish')
  await expect(page.getByText(/Transaction Completed/)).toBeVisible()
})
