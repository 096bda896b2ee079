/*
 * Chooses several values in a list that lies over a popup, by touch and then by keys, and checks
 * that they reach the popup. enter comes before goto and uses page.request, which shares its
 * cookies with the page.
 */
import { expect, test } from 'playwright/test'
import { enter } from '../standin/server/instructions.ts'
import { button } from './goToWork.ts'

test('over a popup several values are chosen by touch, and others by keys alone', async ({ page }) => {
  await enter('DEMO', page.request)
  await page.goto('/hostplugin/')
  await button(page, 'From a popup').tap()
  const popup = page.getByRole('dialog', { name: 'Filter' })
  const list = page.getByRole('dialog', { name: 'Wines' })

  await popup.getByRole('button', { name: 'Several wines' }).tap()
  await list.getByRole('combobox').fill('riesling 2019')
  for (const place of [0, 2]) await list.getByRole('option').nth(place).tap()
  // Read while the list is open; Done takes it away.
  const codes = await list.getByRole('option', { selected: true }).locator('small').allTextContents()
  await list.getByRole('button', { name: 'Done' }).tap()
  await expect(popup.getByText(codes.join(', '))).toBeVisible()

  await popup.getByRole('button', { name: 'Several wines' }).focus()
  await page.keyboard.press('Enter')
  await expect(list.getByRole('option').first()).toBeVisible()
  // What is chosen already stands at the top.
  for (const key of ['F2', 'ArrowDown', 'ArrowDown', 'ArrowDown', 'Space', 'ArrowDown', 'Space']) await page.keyboard.press(key)
  // Two from the touch and two from the keys. Three steps down lead past the two at the top, so
  // Space adds and doesn't take away.
  await expect(list.getByText('4 chosen')).toBeVisible()
  await page.keyboard.press('Enter')
  // Four codes, three of them with a comma behind. Finding the text by an earlier code shows that
  // the first choice is still in it.
  await expect(popup.getByText(codes[1]!)).toHaveText(/^(W\d+, ){3}W\d+$/)
  // The keys are where they were before.
  await expect(popup.getByRole('button', { name: 'Several wines' })).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(list).toBeVisible()
  // Escape closes the list alone, not the popup below.
  await page.keyboard.press('Escape')
  await expect(list).toBeHidden()
  await expect(popup).toBeVisible()
})
