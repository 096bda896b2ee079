import { expect, type Locator, type Page, test } from 'playwright/test'
import { arrivals } from '../standin/server/instructions.ts'
import { answer, button, field, message, openOrders, order, startWork } from './goToWork.ts'

const toSign = (page: Page): Locator => page.locator('#countWorkflow')
/**
 * The page behind the dialog has a "Reject" of its own, so the button is looked for inside the
 * dialog and by its exact name.
 */
const inPopup = (page: Page, name: string): Locator => page.getByRole('dialog').getByRole('button', { name, exact: true })

test.beforeEach(async ({ page }) => {
  await startWork(page)
  await page.getByText('Workflow', { exact: true }).tap()
  await expect(toSign(page)).toHaveText('25 to sign')
})

test('what waits for a signature: one kind of it, approve, the next, reject with a remark, and so on to the last', async ({ page }) => {
  await button(page, 'Filter Inbox').tap()
  await page.getByRole('dialog').getByText('Expense claims').tap()
  await expect(page.getByText('Gourmet Ülikooli')).toHaveCount(0)
  await page.getByText('Christmas baskets').tap()
  await expect(page.getByText('Maximiliane')).toBeVisible()
  // The double press may sign only once: E-010 stands a single time in the signatures below.
  await button(page, 'Approve').dblclick()
  await answer(page, 'Review next')

  await expect(page.getByText('E-009')).toBeVisible()
  await button(page, 'Reject').tap()
  // Without a remark the rejection is refused, and the dialog stays open for the second attempt.
  await inPopup(page, 'Reject').tap()
  await expect(message(page)).toHaveText(/Please Enter Remarks/)
  await answer(page, 'OK')
  // This text could end a CDATA section and bring a status S along. It must arrive letter for
  // letter, with the status R.
  const remark = 'By train, <b>please</b> ]]></Remarks><status>S</status>'
  await page.getByRole('dialog').getByLabel('Remarks').fill(remark)
  await inPopup(page, 'Reject').tap()
  await expect(message(page)).toContainText('Transaction E-009 Rejected')
  await answer(page, 'OK')
  // One approved and one rejected: 25 - 2 = 23.
  await expect(toSign(page)).toHaveText('23 to sign')
  expect((await arrivals(page.request)).signatures).toMatchObject([
    { id: 'E-010', status: 'S' },
    { id: 'E-009', status: 'R', remark },
  ])

  // Once a kind is done, the others come back.
  await page.getByText('Translation of the price list').tap()
  const sign = page.getByRole('button', { name: /^(Approve|Acknowledge)$/ })
  // Signs the remaining 23. At the last one the loop ends before the message is answered, as no
  // next entry can follow; that answer comes after the loop.
  for (let left = 23; left > 0; left--) {
    await sign.tap()
    if (left === 1) break
    const next = message(page).getByRole('button', { name: 'Review next' })
    // `isVisible` doesn't wait, so the message has to be there before its buttons are looked at.
    await expect(message(page)).toBeVisible()
    if (await next.isVisible()) await next.tap()
    else {
      // Somebody else was faster, or it was only to be acknowledged.
      await answer(page, 'OK')
      await page.locator('.inbox .row').first().tap()
    }
  }
  await answer(page, 'OK')
  await expect(page.getByText('No  workflow')).toBeVisible()
})

test('an order that is signed has its new state and note in the list; without a network nothing is signed, and nothing lost', async ({
  page,
  context,
}) => {
  await page.getByText('Gourmet Ülikooli').tap()
  await field(page, 'Note for the driver').fill('Ring twice')
  await context.setOffline(true)
  await button(page, 'Approve').tap()
  await expect(message(page)).toContainText('Signing needs a network')
  await answer(page, 'OK')
  await context.setOffline(false)
  // The note is not typed again: it must have outlasted the refused attempt, and is found in the
  // order at the end.
  await button(page, 'Approve').tap()
  await answer(page, 'Not now')
  await button(page, 'Back').tap()
  await openOrders(page)
  await expect(order(page, '09984')).toContainText('Confirmed')
  await order(page, '09984').tap()
  await button(page, 'View').tap()
  await page.getByText('Delivery', { exact: true }).tap()
  await expect(field(page, 'Note for the driver')).toHaveValue('Ring twice')
})
