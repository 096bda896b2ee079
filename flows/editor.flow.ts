import { expect, type Locator, type Page, test } from 'playwright/test'
import { type Fault, holdSummaries, letFail } from '../standin/server/instructions.ts'
import { answer, button, enterInto, field, goToWork, message, openOrders, order, signIn } from './goToWork.ts'

/**
 * Starts from the list. The number is a string because it is looked up as it is written there: as
 * a number, 09998 would lose its zero.
 */
async function edit(page: Page, number: string): Promise<void> {
  await order(page, number).tap()
  await button(page, 'More actions').tap()
  await page.getByText('Edit', { exact: true }).tap()
}

/** A new order up to its lines. */
async function beginOrder(page: Page, customer = 'C1008'): Promise<void> {
  await button(page, 'New order').tap()
  await enterInto(page, 'Customer', customer)
  // The name comes from the customer's number, so a value of at least one character shows that the
  // customer has been found before Next is pressed.
  await expect(field(page, 'Name')).toHaveValue(/./)
  await button(page, 'Next').tap()
  // A new order has this line although nobody has added one here. Tests open it by its text and
  // count on its price of 12.50.
  await expect(page.getByText('Delivery in cooled boxes')).toBeVisible()
}

test.beforeEach(async ({ page }) => {
  await page.goto('/')
  await signIn(page)
  await goToWork(page)
  await openOrders(page)
})

test('an order is changed, a line added, the credit limit confirmed, and the list shows what came of it', async ({ page }) => {
  await edit(page, '09998')
  await page.getByText('Delivery', { exact: true }).tap()
  await enterInto(page, 'Note for the driver', 'Gate 2')
  await button(page, 'Next').tap()

  await page.getByText('Arborio rice').tap()
  await enterInto(page, 'Quantity', '4000')
  // 117600.00 for 4000 pieces is 29.40 each. Waiting for it also makes sure that the new quantity
  // has been reckoned with before Done.
  await expect(field(page, 'Amount')).toHaveValue('117600.00')
  await button(page, 'Done').tap()
  await button(page, 'Add').tap()
  await enterInto(page, 'Item', '11037')
  await expect(field(page, 'Name')).toHaveValue(/La Brûlerie/)
  await enterInto(page, 'Quantity', '2')
  await button(page, 'Done').tap()

  // Going back and forth must lose neither the note on the first page nor the line just added.
  await button(page, 'Previous').tap()
  await expect(field(page, 'Note for the driver')).toHaveValue('Gate 2')
  await button(page, 'Next').tap()
  await expect(page.getByText('La Brûlerie')).toBeVisible()
  await button(page, 'Finish').tap()
  await expect(message(page)).toContainText('is more than the credit limit of Kőszegi Csemege Kft.')
  await answer(page, 'Continue')
  await expect(page.getByText('Transaction Completed #ID SO-09998')).toBeVisible()
  await expect(page.getByText('Gate 2')).toBeVisible()
  await button(page, 'Close').tap()
  // The rice alone comes to 117,600.00, so the 119 thousand of the list include the rest of the
  // order.
  await expect(order(page, '09998')).toContainText('119,')
})

test('one line of an order is delivered in parts; they are there when it is opened again, and can be changed', async ({ page }) => {
  const deliveries = page.getByRole('button', { name: /^Deliveries/ })
  const addDelivery = async (quantity: string): Promise<void> => {
    await button(page, 'Add').tap()
    await enterInto(page, 'Quantity', quantity)
  }
  await beginOrder(page)
  await button(page, 'Add').tap()
  await enterInto(page, 'Item', '11037')
  await enterInto(page, 'Quantity', '10')
  await deliveries.tap()
  // 4 and 5 leave one of the 10 pieces open: Finish accepts parts that don't add up to the
  // quantity of the line.
  await addDelivery('4')
  await addDelivery('5')
  await button(page, 'Done').tap()
  await expect(deliveries).toContainText('2')
  await button(page, 'Done').tap()
  await page.getByText('Delivery in cooled boxes').tap()
  // A string is compared with the whole text of the button, so a count carried over from the other
  // line would fail here.
  await expect(deliveries).toHaveText('Deliveries')
  await button(page, 'Done').tap()
  await button(page, 'Finish').tap()
  await expect(page.getByText(/^Delivered on/)).toHaveCount(2)
  await button(page, 'Close').tap()

  await edit(page, '10001')
  await button(page, 'Next').tap()
  await page.getByText('La Brûlerie').tap()
  await deliveries.tap()
  await expect(page.getByText(/^Editing.*La Brûlerie/)).toBeVisible()
  const rows = page.locator('[data-row]')
  // Once the first row is deleted the second moves up, so the same first() means the other
  // delivery at the next tap.
  await rows.first().tap()
  await button(page, 'More actions').tap()
  await page.getByText('Delete', { exact: true }).tap()
  await rows.first().tap()
  await enterInto(page, 'Quantity', '6')
  // Two pages lie over the order: one Done closes the deliveries, the next the line. The words in
  // the array only name them.
  for (const _ of ['deliveries', 'line']) await button(page, 'Done').tap()
  await button(page, 'Finish').tap()
  // One pattern is compared with one element, so this fails if the deleted delivery is still there
  // as well as if the 6 was lost.
  await expect(page.getByRole('row', { name: /^Delivered on/ })).toHaveText(/6\s*$/)
})

test('a new order leads to what is missing or wrong, and then is the first of the list', async ({ page }) => {
  await button(page, 'New order').tap()
  await button(page, 'Next').tap()
  await expect(field(page, 'Customer')).toHaveAccessibleDescription('Please fill this in')
  await expect(field(page, 'Customer')).toBeFocused()
  await enterInto(page, 'Customer', 'C9')
  await expect(message(page)).toContainText('There is no customer "C9".')
  // Closing the message has to put the user back into the field it was about. The date and the
  // quantity are held to the same below.
  await message(page).getByRole('button').tap()
  await expect(field(page, 'Customer')).toBeFocused()
  await enterInto(page, 'Customer', 'C1008')
  await expect(field(page, 'Name')).toHaveValue('Épicerie Bélanger-Côté & Fils')

  await enterInto(page, 'Delivery date', 'soon')
  await button(page, 'Next').tap()
  await expect(field(page, 'Delivery date')).toHaveAccessibleDescription(/Please enter a date/)
  await enterInto(page, 'Delivery date', '04-Jan-2020')
  await button(page, 'Next').tap()
  await expect(message(page)).toContainText('Must be after the order date')
  await message(page).getByRole('button').tap()
  await expect(field(page, 'Delivery date')).toBeFocused()
  // The date may be left empty, so this time Next leads on to the lines.
  await enterInto(page, 'Delivery date', '')
  await button(page, 'Next').tap()

  await page.getByText('Delivery in cooled boxes').tap()
  await enterInto(page, 'Quantity', '0')
  await expect(message(page)).toContainText('At least 1')
  await message(page).getByRole('button').tap()
  await expect(field(page, 'Quantity')).toBeFocused()
  await enterInto(page, 'Quantity', '2')
  await button(page, 'Done').tap()
  await button(page, 'Finish').tap()
  await expect(page.getByText('Transaction Completed #ID SO-10001')).toBeVisible()
  await button(page, 'Close').tap()
  await expect(page.locator('.row').first()).toContainText('SO-10001')
  // 2 pieces at 12.50.
  await expect(page.locator('.row').first()).toContainText('25.00')
})

test('by keys alone an order is found in the long list, opened, changed and finished, and what comes next begins where the user is', async ({
  page,
}) => {
  const { keyboard } = page
  // Presses Tab until the target has the focus, looking for up to 100 ms after a press and then
  // pressing again at once. Tab comes before the look, so a target that already has the focus is
  // left first and has to be reached again. Where the focus should come by itself, toBeFocused is
  // therefore used alone.
  const goTo = (target: Locator): Promise<void> =>
    expect(async () => {
      await keyboard.press('Tab')
      await expect(target).toBeFocused({ timeout: 100 })
    }).toPass({ intervals: [0] })
  const press = async (target: Locator): Promise<void> => {
    await goTo(target)
    await keyboard.press('Enter')
  }
  const title = page.getByRole('heading', { name: 'Sales orders' })

  await goTo(field(page, 'Search'))
  await keyboard.type('csemege')
  await keyboard.press('Enter')
  // Waits for the result of the search before Tab goes on into the rows.
  await expect(page.locator('.row').nth(1)).toContainText('Kőszegi Csemege Kft.')
  await press(order(page, '09998'))
  await press(button(page, 'More actions'))
  await press(button(page, 'Edit'))
  await press(button(page, 'Delivery'))
  await goTo(field(page, 'Note for the driver'))
  await keyboard.type('Gate 2')
  await press(button(page, 'Next'))
  // The next page has to begin at its heading, so that Tab goes on from the top and not from where
  // the pressed button was.
  await expect(title).toBeFocused()
  const line = page.getByRole('button', { name: 'Arborio rice' })
  await press(line)
  await press(button(page, 'Done'))
  // Coming back from a line, the focus belongs on the line that was opened.
  await expect(line).toBeFocused()
  await press(button(page, 'Finish'))
  await expect(page.getByText('Transaction Completed #ID SO-09998')).toBeVisible()
  await expect(page.getByText('Gate 2')).toBeVisible()
  await press(button(page, 'Close'))

  await press(button(page, 'New order'))
  // No Tab before this: the form has to put the focus here itself, and the typing below goes
  // wherever the focus is.
  await expect(field(page, 'Customer')).toBeFocused()
  await keyboard.type('C1008')
  await keyboard.press('Tab')
  await expect(field(page, 'Name')).toHaveValue(/./)
})

for (const [server, what] of [
  ['is slow', 'late'],
  ['hears everything twice', 'twice'],
  ['is not heard', 'lost answer'],
] as const)
  test(`a server that ${server} books an order once, however often Finish is pressed`, async ({ page }) => {
    await beginOrder(page)
    await page.getByText('Delivery in cooled boxes').tap()
    // A lost answer is tried at Finish alone. The other two faults also hit the change of the
    // quantity.
    if (what !== 'lost answer') await letFail({ what, ms: 1500, action: 'ITEM_CHANGE' }, page.request)
    await enterInto(page, 'Quantity', '3')
    // The 4 follows while the answer for the 3 may still be under way. The amount has to settle at
    // 4 × 12.50 = 50.00; if the answer for the 3 won, it would be 37.50.
    await field(page, 'Quantity').fill('4')
    await button(page, 'Done').tap() // waits for the amount
    await expect(page.getByText('50.00', { exact: true })).toBeVisible()

    await letFail({ what, ms: 1500, action: 'finish' }, page.request)
    await button(page, 'Finish').dblclick()
    const again = page.getByRole('button', { name: 'Try again' })
    // The order may go through or offer another try. isVisible doesn't wait, so one of the two has
    // to be on the screen before it is asked, and first() allows for both being there.
    await expect(again.or(page.getByText('Transaction Completed')).first()).toBeVisible()
    if (await again.isVisible()) await again.tap()
    await expect(page.getByText('Transaction Completed #ID SO-10001')).toBeVisible()
    await button(page, 'Close').tap()
    await expect(page.getByText('10,001')).toBeVisible()
    // Neither the double press nor another try may leave a second order with this number, and a
    // missing one fails as well.
    await expect(order(page, '10001')).toHaveCount(1)
  })

test('a session that is lost at Finish costs nothing: the order is still there, and goes out', async ({ page }) => {
  await beginOrder(page)
  await letFail({ what: 'session over', action: 'finish' }, page.request)
  await button(page, 'Finish').tap()
  await expect(message(page)).toContainText('Session timeout')
  await message(page).getByRole('button').tap() // his password is saved
  await expect(page.getByText('Delivery in cooled boxes')).toBeVisible()
  // Asked for only after the lost session, so that it meets the second Finish.
  await holdSummaries(page.request)
  await button(page, 'Finish').tap()
  // The summary that the server keeps back is made of what the editor holds.
  await expect(page.getByText('Transaction Completed #ID SO-10001')).toBeVisible({ timeout: 15_000 })
  await expect(page.getByText('Delivery in cooled boxes')).toBeVisible()
})

test.describe('on a phone that parts thousands by a point', () => {
  test.use({ locale: 'de-DE' })

  test('"1.250" pieces are as many as they read', async ({ page }) => {
    await beginOrder(page)
    await page.getByText('Delivery in cooled boxes').tap()
    await enterInto(page, 'Quantity', '1.250')
    // With the point taken for a decimal one it would be 1.25 pieces. The amount follows the same
    // reading: 1250 × 12.50 = 15625.00.
    await expect(field(page, 'Quantity')).toHaveValue('1250')
    await expect(field(page, 'Amount')).toHaveValue('15625.00')
  })
})

for (const [what, fault, told, again] of [
  // The list asks for the form first, for the words of its rows.
  ["that can't be had", { what: 'error page', action: 'OBJ_METADATA', times: 2 }, 'Downloading metadata fail', 'OK'],
  ['without fields', { what: 'text', action: 'OBJ_METADATA', times: 2, message: '~OBJSEP~~ELEMSEP~' }, 'not completed', 'Try again'],
  ['whose record breaks off', { what: 'text', action: 'XML_DATA_DETAIL', message: '<Root><a>' }, 'application error', 'Try again'],
] as [string, Fault, string, string][])
  test(`a form ${what} is told, and comes when the user tries again`, async ({ page }) => {
    await expect(button(page, 'New order')).toBeVisible()
    await button(page, 'Back').tap()
    await page.getByRole('link', { name: 'Back' }).tap()
    await page.getByText('Visits', { exact: true }).tap()
    // Has to come before the list is opened. With two failures, the list meets the first and New
    // visit the second, so the request after the user's next press gets the real form.
    await letFail(fault, page.request)
    await page.getByText('Visit reports').tap()
    await button(page, 'New visit').tap()
    await expect(page.getByText(told)).toBeVisible()
    // No half-made form may be left that could be finished.
    await expect(button(page, 'Finish')).toBeHidden()
    await button(page, again).tap()
    await expect(field(page, 'Customer')).toBeVisible()
  })
