/*
 * Runs two entries in which typing, haste or the server goes wrong halfway, and checks what is
 * booked in the end. Each failure is ordered from the server with letFail before the tap whose
 * request shall meet it, and the test then goes on with the same entry instead of starting again.
 */
import { expect, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { button, enterInto, message, openOrders, startWork } from './goToWork.ts'

/**
 * Looks up a sample by its group, so that Quantity, a label the samples share, is sought in one of
 * them.
 */
const sample = (page: Page, name: string) => page.getByRole('group', { name })

test('letters, hasty ticks, a refused row among many and a session that ends: nothing typed is lost, nothing unticked is booked', async ({
  page,
}) => {
  await startWork(page)
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText('Visits', { exact: true }).tap()
  await page.getByText('Tastings').tap()
  await button(page, 'New tasting').tap()
  await enterInto(page, 'Customer', 'C1008')
  await button(page, 'Next').tap()

  await page.getByRole('button', { name: /^Cheese/ }).tap()
  // Typed key by key, as by a user. The 2 between the letters must not be booked as 2: Finish asks
  // for a number.
  await sample(page, 'Comté').getByLabel('Quantity').pressSequentially('x2y')
  // Zero is a number, so it is refused by another rule, and only at the second Finish, when Comté
  // is right.
  await sample(page, 'Manchego').getByLabel('Quantity').fill('0')
  // Only looked at.
  await sample(page, 'Bergkäse').getByLabel('Quantity').focus()
  // Ticked and given up again.
  const box = sample(page, 'Danablu').getByText('Danablu')
  await box.tap()
  await box.tap()
  await page.getByRole('button', { name: /^Preserves/ }).tap()
  await button(page, 'Finish').tap()
  // Its group was closed.
  await expect(sample(page, 'Comté')).toContainText('Please enter a number')
  await expect(sample(page, 'Comté').getByLabel('Quantity')).toBeFocused()
  await sample(page, 'Comté').getByLabel('Quantity').fill('2')
  // Opens another group once more, so that the refusal of Manchego too has to lead back into
  // Cheese.
  await page.getByRole('button', { name: /^Preserves/ }).tap()
  await button(page, 'Finish').tap()
  await expect(message(page)).toContainText('At least 1')
  await message(page).getByRole('button').tap()
  await expect(sample(page, 'Manchego').getByLabel('Quantity')).toBeFocused()
  await expect(sample(page, 'Bergkäse')).not.toContainText('Please fill this in')
  await sample(page, 'Manchego').getByLabel('Quantity').fill('3')

  await letFail({ what: 'session over', action: 'finish' }, page.request)
  await button(page, 'Finish').tap()
  await expect(message(page)).toContainText('Session timeout')
  await message(page).getByRole('button').tap() // his password is saved
  await expect(sample(page, 'Manchego').getByLabel('Quantity')).toHaveValue('3')
  await button(page, 'Finish').tap()
  await expect(page.getByText(/Transaction Completed/)).toBeVisible()
  // The list is compared row by row and in number: a heading and two samples. Bergkäse, only
  // focused, and Danablu, unticked, would each be a fourth row.
  await expect(page.getByRole('row')).toHaveText([/Sample/, /Comté.*2 kg/, /Manchego.*3 kg/])
})

test('deliveries are kept by a server that is late at Done, and go with the order past one that is silent', async ({ page }) => {
  await startWork(page)
  // Has to come before the timers that are to be skipped; the 15 seconds further down then pass at
  // once.
  await page.clock.install()
  await openOrders(page)
  await button(page, 'New order').tap()
  await enterInto(page, 'Customer', 'C1008')
  await button(page, 'Next').tap()
  await page.getByText('Delivery in cooled boxes').tap()
  const deliveries = page.getByRole('button', { name: /^Deliveries/ })
  // Leaves the new entry open, because the two callers press Done in different ways.
  const deliver = async (quantity: string): Promise<void> => {
    await deliveries.tap()
    await button(page, 'Add').tap()
    await enterInto(page, 'Quantity', quantity)
  }
  await letFail({ what: 'late', action: 'VALIDATE', ms: 2000 }, page.request)
  await deliver('4')
  // The second click falls into the two seconds in which the answer is late, and must not add a
  // second delivery.
  await button(page, 'Done').dblclick()
  await expect(deliveries).toContainText('1')

  await letFail({ what: 'no answer', action: 'VALIDATE' }, page.request)
  await deliver('5')
  await button(page, 'Done').tap()
  // The clock may jump only when the request is under way, or the wait to be cut short has not
  // begun.
  await expect(page.getByText('Loading', { exact: true })).toBeVisible()
  await page.clock.fastForward(15_000)
  await button(page, "Don't wait").tap()
  await expect(deliveries).toContainText('2')
  await button(page, 'Done').tap()
  await button(page, 'Finish').tap()
  await expect(page.getByText(/^Delivered on/)).toHaveCount(2)
})
