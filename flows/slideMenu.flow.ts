/*
 * Drives the client through its menu dialog and through the removal of a connection. Both tests
 * begin where startWork leaves the page. The first goes from application to site to a screen; the
 * second checks that an order kept offline outlives the connection under which it was entered.
 */
import { expect, type Page, test } from 'playwright/test'
import { answer, button, goToWork, message, signIn, signOut, startWork } from './goToWork.ts'
import { booked, goUnderground, keepOrder } from './waitingOrders.ts'

// A whole transaction, and several sign-ins.
test.describe.configure({ timeout: 90_000 })

test.beforeEach(({ page }) => startWork(page))

const menu = (page: Page) => page.getByRole('dialog', { name: 'Menu' })

test('the menu leads to another application, to another site, and to what the user may open there', async ({ page }) => {
  await button(page, 'Menu').tap()
  await menu(page).getByText('Warehouse Management').tap()
  await answer(page, 'No')
  await expect(page.getByRole('heading', { name: 'Warehouse Management' })).toBeVisible()

  await button(page, 'Menu').tap()
  await menu(page).getByText('One of 4 sites').tap()
  await menu(page).getByText('Hamburg-Waltershof').tap()
  await expect(menu(page)).toBeHidden()
  // Choosing a site closes the menu, so it has to be opened again before the site's entry can be
  // read.
  await button(page, 'Menu').tap()
  await expect(menu(page).getByRole('button', { name: 'Hamburg-Waltershof' })).toContainText('One of 4 sites')
  await menu(page).getByRole('tab', { name: 'Show all' }).tap()
  await menu(page).getByText('Orders to pick').tap()
  await expect(page.getByRole('heading', { name: 'Orders to pick' })).toBeVisible()
})

test('a connection is removed, but not what waits to be sent: it goes out once its user is back', async ({ page, context }) => {
  await goUnderground(page)
  await keepOrder(page, 'C1008')
  await button(page, 'Back').tap()
  await signOut(page)
  await button(page, 'Edit').tap()
  await page.getByRole('button', { name: /^Remove: SFA/ }).tap()
  // One order was kept above, so the warning must count 1.
  await expect(message(page)).toContainText('Entries not yet sent: 1.')
  await answer(page, 'Remove')
  await expect(page.getByText('No connections available!')).toBeVisible()

  await context.setOffline(false)
  await button(page, 'Add New').tap()
  await signIn(page)
  await goToWork(page)
  // Polled, because no step here sends the entry by hand: it goes out by itself some time after
  // the sign-in.
  await expect.poll(() => booked(page)).toEqual(['C1008'])
})
