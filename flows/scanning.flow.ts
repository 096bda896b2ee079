/*
 * Plays a warehouse worker who scans, types or taps, from the sign-in to the finished booking. The
 * tests enter through openWarehouse and then lean on the focus: scan and pressButton send keys to
 * whatever has it, so an expected focus often stands before a scan. Two tests at the end look at
 * what the server has booked, not only at the screen.
 */
import { expect, type Page, test } from 'playwright/test'
import { arrivals, letFail } from '../standin/server/instructions.ts'
import { answer, button, enterInto, field, message, savePassword, signIn } from './goToWork.ts'

/** Without a finger or a mouse: on to what has this name, and Enter. */
async function pressButton(page: Page, name: string): Promise<void> {
  const hasFocus = (): Promise<boolean> => button(page, name).evaluate((one) => one === document.activeElement)
  // Asks for the focus before each Tab, so a button that has it already gets Enter at once. After
  // 30 Tabs the search ends and Enter goes to whatever has the focus then; a miss shows in the
  // caller's next expectation.
  for (let tabs = 0; tabs < 30 && !(await hasFocus()); tabs++) await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
}

/** As a scanner does it: all at once, and Enter. On a busy machine single keys would come as slowly as those of a finger. */
async function scan(page: Page, code: string): Promise<void> {
  // Puts in the whole text with one input event and no key events; only the Enter after it is a
  // real key.
  await page.keyboard.insertText(code)
  await page.keyboard.press('Enter')
}

/** Opens what the warehouse does. */
async function openWarehouse(page: Page, object: string): Promise<void> {
  await page.goto('/')
  await signIn(page)
  await savePassword(page)
  await page.getByText('Warehouse Management').tap()
  await page.getByText('Århus cold store').tap()
  await page.getByText('Explorer', { exact: true }).tap()
  await page.getByText(object).tap()
}

test('a picker sees his way, and at a tap what to take', async ({ page }) => {
  await openWarehouse(page, 'Picking lists')
  await page.getByText('PL-0731').tap()
  await button(page, 'View').tap()
  await expect(page.getByRole('group', { name: 'Way through 5 stops' })).toBeVisible()
  await page.getByRole('button', { name: /^Column 1, row 5/ }).tap()
  await expect(page.getByRole('status').getByText('18 cases')).toBeVisible()
  await button(page, 'Back').tap()
  await expect(page.getByText('18 cases')).toHaveCount(0)
})

test('goods are received by keyboard alone', async ({ page }) => {
  await openWarehouse(page, 'Goods receipt')
  await pressButton(page, 'New receipt')
  await expect(field(page, 'Supplier')).toBeFocused()
  await page.keyboard.type('Fromagerie du Vieux-Port')
  await pressButton(page, 'Next')
  await expect(button(page, 'Add')).toBeVisible()
  await pressButton(page, 'Add')

  // Found anew at each use, so the same locator serves the scan box of each step and of the second
  // item.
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
  // Real key presses this time, and one letter instead of the whole word that the step before was
  // given.
  for (const key of ['y', 'Enter']) await page.keyboard.press(key)
  await expect(box).toBeFocused()
  // Ordered before RAMP-1, since that scan starts the weighing. The two seconds leave time to
  // reach Done while the scales are busy.
  await letFail({ what: 'late', path: 'ScalesServlet', ms: 2000 }, page.request)
  await scan(page, 'RAMP-1')
  await expect(page.getByText('Weighing in Progress...')).toBeVisible()
  await pressButton(page, 'Done')
  await expect(message(page)).toContainText('The scales are still weighing')
  await pressButton(page, 'Wait')
  await expect(field(page, 'Weight in kg')).toHaveValue('12.400')
  // The weight moves the focus on to Done, so Enter alone closes the entry.
  await expect(button(page, 'Done')).toBeFocused()
  await page.keyboard.press('Enter')

  await pressButton(page, 'Add')
  await expect(box).toBeFocused()
  // This batch is frozen: nobody is asked how cold it is.
  await scan(page, '{"item_code":"11122","batch":"X-0917"}')
  await expect(page.getByText('Step 4 of 4')).toBeVisible()
  // Item and batch came in one code, so this entry stands at its last step after a single scan.
  await scan(page, 'RAMP-2')
  await expect(message(page)).toContainText('The scales are not level.')
  await page.keyboard.press('Enter')
  await expect(box).toBeFocused()
  // The scales gave no weight, and these two keys must still lead from the box to Done, or a user
  // without a mouse would be stuck here.
  await page.keyboard.press('Delete')
  await page.keyboard.press('Enter')
  await expect(button(page, 'Done')).toBeFocused()
  await page.keyboard.press('Enter')
  await pressButton(page, 'Finish')
  await expect(page.getByText(/Transaction Completed/)).toBeVisible()
})

test('what is scanned on a shelf is found among all items, and its quantity typed; a word of the start page ends the count', async ({
  page,
}) => {
  // Has to be set before openWarehouse loads the start page. The server's own answer is kept, and
  // only a hidden element with the word FINISH is put in before the end of the body; scanning that
  // word later ends the count.
  await page.route('/', async (route) => {
    const response = await route.fetch()
    const body = await response.text()
    await route.fulfill({ response, body: body.replace('</body>', '<i id="cmd_finish" hidden>FINISH</i></body>') })
  })
  await openWarehouse(page, 'Stocktaking')
  await button(page, 'New count').tap()
  await enterInto(page, 'Shelf', 'A-01')
  await button(page, 'Next').tap()
  const box = page.locator('.scan input')
  const item = (name: string) => page.getByRole('group', { name })
  await expect(box).toBeFocused()
  await scan(page, '5701234511020')
  await expect(item('Comté').getByLabel('Quantity')).toBeFocused()
  // The key after the quantity leads back to the scanner.
  await scan(page, '12')
  await expect(box).toBeFocused()
  // There is such a service, but none on a shelf.
  await scan(page, '5701234590010')
  await expect(page.getByRole('alert')).toContainText('This code is unknown')
  await scan(page, '5701234511819')
  await expect(item('Gift basket').getByLabel('Quantity')).toBeFocused()
  // Focus alone isn't enough: the item has to be scrolled to where its user sees it.
  await expect(item('Gift basket')).toBeInViewport()
  await page.keyboard.type('3')
  // Where a label can't be read, its user types the quantity alone.
  await item('Mustard').getByLabel('Quantity').focus()
  // With 100 ms between the keys, the digits come as slowly as from a finger and not as from a
  // scanner.
  await page.keyboard.type('14', { delay: 100 })
  // Who scans on without the key that ends a quantity keeps it, and the code is none.
  await page.waitForTimeout(100)
  // Sent while Mustard has the focus. Its quantity must stay 14 and not become 145701234511020,
  // and the code must still find Comté.
  await scan(page, '5701234511020')
  await expect(item('Comté').getByLabel('Quantity')).toBeFocused()
  await expect(item('Comté').getByLabel('Quantity')).toHaveValue('12')
  await expect(item('Mustard').getByLabel('Quantity')).toHaveValue('14')
  // Comté with 12, the gift basket with 3 and Mustard with 14. Scanning Comté twice doesn't count
  // it twice.
  await expect(page.getByText('Counted · 3')).toBeVisible()
  await scan(page, 'FINISH')
  await expect(page.getByText(/Transaction Completed/)).toBeVisible()
})

test('a code that is typed over another one is booked with its own name and price, however late the list comes', async ({ page }) => {
  await openWarehouse(page, 'Lorries at the ramp')
  await page.getByText('Friis Transport').tap()
  await button(page, 'More actions').tap()
  await page.getByText('Edit', { exact: true }).tap()
  await expect(field(page, 'Price')).toHaveValue('24.90')
  // Set only after the price is there, so that the delay meets the search for the new code and not
  // the opening of the form.
  await letFail({ what: 'late', ms: 2000, action: 'AUTO_SEARCH_POPHELP' }, page.request)
  await field(page, 'What it brings').fill('11122')
  // Pressed twice while the list is still on its way; the booking has to wait for it.
  await button(page, 'Finish').dblclick()
  await expect(page.getByText('Transaction Completed')).toBeVisible()
  const { bookings } = await arrivals(page.request)
  // The array must match in length, so the double click has booked once. The price has gone from
  // 24.90 to 38.60 with the code.
  expect(bookings).toMatchObject([{ row: { item_code: '11122', item_name: 'Smoked salmon, Ísafjörður, 1 kg', price: '38.60' } }])
})

test('who types a code whose list can not be had is asked once whether the rest is right', async ({ page }) => {
  await openWarehouse(page, 'Lorries at the ramp')
  await page.getByText('Friis Transport').tap()
  await button(page, 'More actions').tap()
  await page.getByText('Edit', { exact: true }).tap()
  await expect(field(page, 'Price')).toHaveValue('24.90')
  // Ninety-nine times, so that asking again for the list fails as well.
  await letFail({ what: 'status 500', times: 99, action: 'AUTO_SEARCH_POPHELP' }, page.request)
  await field(page, 'What it brings').fill('11122')
  await button(page, 'Finish').tap()
  await answer(page, 'Check')
  await expect(field(page, 'What it brings')).toBeFocused()
  // No list has brought the price, so it is typed by hand. The next Finish must book without
  // asking again.
  await enterInto(page, 'Price', '38.60')
  await button(page, 'Finish').tap()
  await expect(page.getByText('Transaction Completed')).toBeVisible()
  const { bookings } = await arrivals(page.request)
  expect(bookings).toMatchObject([{ row: { item_code: '11122', price: '38.60' } }])
})
