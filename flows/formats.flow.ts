/*
 * Enters values in forms with special fields, finishes, opens the same record again and compares,
 * so that both ways between the screen and the stored form are tried. The texts hold quotes,
 * commas and angle brackets on purpose, as these are what a stored format could trip over. The
 * last test only reads: it looks at visits on a map and narrows them by date.
 */
import { expect, test } from 'playwright/test'
import { button, startWork } from './goToWork.ts'

test('measurements and a medication schedule come back as they were entered', async ({ page }) => {
  await startWork(page)
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText('Health checks').tap()
  await button(page, 'New check').tap()
  // The label alone may fit more than the input, so both conditions have to hold for the same
  // element.
  await page.getByLabel('Employee', { exact: true }).and(page.locator('input')).fill('E1103')
  await page.getByRole('textbox', { name: 'Pulse per min' }).fill('72')
  // A reading may be words, and its quotes belong to it: they have to come back too.
  await page.getByRole('textbox', { name: 'Blood pressure, upper mmHg' }).fill('"low"')
  await button(page, '15').tap()
  await page.getByText('Evening').tap()
  await page.getByRole('checkbox', { name: 'After Meal' }).tap()
  await page.getByLabel('Notes:').fill('With "strong" coffee & <milk>, it\'s fine')
  await button(page, 'Finish').tap()
  await expect(page.getByText('Transaction Completed #ID H-0019')).toBeVisible()
  await button(page, 'Close').tap()

  await page.getByText('H-0019').tap()
  await button(page, 'View').tap()
  await expect(page.getByRole('textbox', { name: 'Pulse per min' })).toHaveValue('72')
  await expect(page.getByRole('textbox', { name: 'Blood pressure, upper mmHg' })).toHaveValue('"low"')
  await expect(button(page, '15')).toHaveAttribute('aria-pressed', 'true')
  // Evening and After Meal make two. A third tick would mean that the schedule was read back
  // wrongly.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(2)
  await expect(page.getByLabel('Notes:')).toHaveValue('With "strong" coffee & <milk>, it\'s fine')
})

test("a customer's tags in two fields and both switches come back as they were entered", async ({ page }) => {
  await startWork(page)
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText('Sales', { exact: true }).tap()
  await page.getByText('Customers & contacts').tap()
  // A locator is looked up anew at each use, so it also finds the row after the list has come back
  // from the editor.
  const customer = page.locator('.row', { hasText: 'Bjørnstad Dagligvare' })
  await customer.tap()
  await button(page, 'More actions').tap()
  await page.getByText('Edit', { exact: true }).tap()

  const field = (name: string) => page.getByRole('group', { name, exact: true })
  await field('Tastes').getByLabel('New tag').tap() // as soon as the page takes a finger: the switches below are pressed without a look
  // The comma parts two tags: "Dark" & <strong> is one and Fish the next, which then has its own
  // choice of kind. Quotes and angle brackets stay in the text.
  await field('Tastes').getByLabel('New tag').fill('"Dark" & <strong>,Fish')
  await field('Tastes').getByLabel('Kind of Fish').selectOption({ label: 'Avoids' })
  await field('Occasions').getByLabel('New tag').fill('Jul')
  // force leaves out the checks that the switch can be seen and reached. setChecked sets a state
  // instead of turning it over, so a switch that is already on stays on.
  await page.getByRole('checkbox', { name: 'Newsletter' }).setChecked(true, { force: true })
  await page.getByRole('checkbox', { name: 'Shut in winter' }).setChecked(true, { force: true })
  await button(page, 'Finish').tap()
  await expect(page.getByText('Transaction Completed #ID')).toBeVisible()
  await button(page, 'Close').tap()

  await customer.tap()
  await button(page, 'View').tap()
  await expect(
    field('Tastes')
      .getByLabel(/^Tag \d+$/)
      .nth(-2),
  ).toHaveValue('"Dark" & <strong>')
  // The choice is made by its label Avoids, but the field's value is the code A.
  await expect(field('Tastes').getByLabel('Kind of Fish')).toHaveValue('A')
  await expect(
    field('Occasions')
      .getByLabel(/^Tag \d+$/)
      .last(),
  ).toHaveValue('Jul')
  for (const name of ['Newsletter', 'Shut in winter']) await expect(page.getByRole('checkbox', { name })).toBeChecked()
})

test('on one map a manager sees who has been where, and a pin tells of its visit', async ({ page }) => {
  await startWork(page)
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText('Visits', { exact: true }).tap()
  await page.getByText('Visits on the map').tap()
  const pins = page.getByRole('button', { name: /^Visit \d+$/ })
  // The fourth pin: there have to be at least four visits before one is pressed.
  await expect(pins.nth(3)).toBeVisible()
  await pins.last().click()
  await expect(page.getByText(/V-\d{4}/)).toBeVisible()
  const since = page.getByLabel('Since').and(page.locator('input'))
  await since.fill('31-Dec-2099')
  // Leaving the field lets the client take in the typed date before Show is pressed. It lies so
  // far ahead that no visit is left.
  await since.blur()
  await page.getByRole('button', { name: 'Show', exact: true }).tap()
  await expect(page.getByText('There is nothing to show for this.')).toBeVisible()
})
