import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { addScreens, openScreen } from './screens.ts'

test('who has no network for a page that has not been loaded yet is told so', async () => {
  addScreens({ userInfo: () => Promise.reject(new TypeError('Failed to fetch dynamically imported module')) })
  const opened = openScreen('userInfo', {})
  await page.getByRole('alertdialog').getByText('OK').click()
  await opened
  expect(document.querySelector('.page')).toBeNull()
})
