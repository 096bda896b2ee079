/*
 * Checks what signing out does to unsent and unfinished work. An order kept offline must neither
 * be seen by nor sent for another user, and goes out once its owner is back. On a tablet, where a
 * form stands beside the menu, signing out asks before it drops changes.
 */
import { expect, test } from 'playwright/test'
import { addUser, answer, button, comeBack, enterInto, field, followMenus, savePassword, signOut, startWork } from './goToWork.ts'
import { booked, goUnderground, keepOrder } from './waitingOrders.ts'

// Several sign-ins, and a whole transaction.
test.describe.configure({ timeout: 90_000 })

test.beforeEach(({ page }) => startWork(page))

test('who signs out underground leaves nothing to be seen, and what he has kept is sent after his next sign-in', async ({
  page,
  context,
}) => {
  await goUnderground(page)
  await keepOrder(page, 'C1008')
  await button(page, 'Back').tap()
  await signOut(page)
  await expect(button(page, 'Add New')).toBeVisible()
  // A count of zero means that the text is gone from the page altogether; being hidden would not
  // be enough.
  await expect(page.getByText('Renée Martin')).toHaveCount(0)

  await context.setOffline(false)
  await page.goto('/') // started anew, the client doesn't sign him in by itself either
  await addUser(page, 'SINGLE')
  await savePassword(page)
  await expect(page.getByText('Søren Kjær-Nielsen').filter({ visible: true })).toBeVisible()
  // The network is back, but another user has signed in, so the waiting order must not have been
  // booked. The line above makes sure that his page is there before this single look.
  expect(await booked(page)).toEqual([])

  await signOut(page)
  await comeBack(page, 'SFA [')
  // Sending happens some time after the sign-in, so the bookings are asked for again until the
  // order turns up or the time runs out.
  await expect.poll(() => booked(page)).toEqual(['C1008'])
})

test.describe('on a tablet', () => {
  test.use({ viewport: { width: 1024, height: 768 } })

  for (const [what, entries, begin, name] of [
    ['an order', ['Sales', 'Sales orders'], 'New order', 'Customer'],
    ['a presentation', ['Field force', 'Presentations'], 'Add', 'Description'],
  ] as const)
    test(`${what} beside the menu goes only with the consent of its user`, async ({ page }) => {
      await followMenus(page, 'Explorer', ...entries)
      await button(page, begin).tap()
      await enterInto(page, name, 'C1008')
      await signOut(page)
      await answer(page, 'Keep editing')
      await expect(field(page, name)).toHaveValue('C1008')
      await signOut(page)
      await answer(page, 'Drop changes')
      await expect(button(page, 'Add New')).toBeVisible()
    })
})
