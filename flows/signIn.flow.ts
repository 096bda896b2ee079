import { expect, test } from 'playwright/test'

test('the start page leads to the login screen', async ({ page }) => {
  await page.goto('/')
  await expect(page.getByText('Login')).toBeVisible()
})
