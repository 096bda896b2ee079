import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openPages } from './frame/pages.ts'
import { WallToWallPanel } from './frame/WallToWallPanel.ts'
import { addScreens, openScreen } from './screens.ts'

class Page extends WallToWallPanel {
  protected draw = (): string => this.title
}
const load = vi.fn(async () => ({ open: () => new Page('Who is signed in') }))
const away = (): Promise<never> => Promise.reject(new TypeError('Failed to fetch dynamically imported module'))
addScreens({ userInfo: load })
afterEach(() => {
  for (const one of openPages()) one.leave()
})

test('who has no network for a page that has not been loaded yet is told so', async () => {
  const before = new Page('Orders')
  before.enter()
  load.mockImplementationOnce(away)
  const opened = openScreen('userInfo', {})
  await page.getByRole('alertdialog').getByText('OK').click()
  await opened
  expect(openPages()).toEqual([before])
})

test('where it would be the first page, another try stands in its place', async () => {
  load.mockImplementationOnce(away).mockImplementationOnce(away)
  await openScreen('userInfo', {})
  const again = page.getByRole('button', { name: 'Try again' })
  await again.click()
  await again.click()
  await expect.element(page.getByRole('heading')).toHaveTextContent('Who is signed in')
  expect(again.query()).toBeNull()
})
