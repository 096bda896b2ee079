/*
 * Shows menu and orders side by side on a screen 1024 wide, then turns it to 768, where one takes
 * the place of the other: Back brings the menu, and an entry in it leads to a list again.
 */
import { expect, test } from 'playwright/test'
import { goToWork, signIn } from './goToWork.ts'

test.use({ viewport: { width: 1024, height: 768 } })

test('on a tablet the orders stand beside the menu, and keep their place when it is turned', async ({ page }) => {
  await page.goto('/')
  await signIn(page)
  await goToWork(page)
  const menu = page.getByRole('complementary')
  const orders = page.getByRole('heading', { name: 'Sales orders' })
  await menu.getByText('Explorer', { exact: true }).tap()
  await menu.getByText('Sales', { exact: true }).tap()
  await menu.getByText('Sales orders').tap()
  await expect(orders).toBeVisible()
  await expect(menu.getByText('Customers & contacts')).toBeVisible()

  const seen = page.locator('.row', { hasText: 'SO-09985' })
  // Scrolled to before the turn, so that the check afterwards tells whether the list kept its
  // place.
  await seen.scrollIntoViewIfNeeded()
  await page.setViewportSize({ width: 768, height: 1024 })
  await expect(menu).toBeHidden()
  await expect(seen).toBeInViewport()
  await page.getByRole('button', { name: 'Back' }).tap()
  await menu.getByText('Customers & contacts').tap()
  await expect(page.getByRole('heading', { name: 'Customers & contacts' })).toBeVisible()
  await expect(menu).toBeHidden()
})
