/*
 * Drives the frame around the work: what becomes of the page, its entries and the menu when the
 * viewport changes, a reload comes, a tap falls twice or a script opens something above a half
 * entered order. The tests share no state: each begins with startWork on a page of its own. The
 * first three take the viewport of the configuration, the describe blocks set theirs with
 * test.use. Whether the menu is hidden tells the layouts apart: it stands beside the work at 1024
 * and 1280 pixels and leaves it alone at 600 and 768.
 */
import { expect, type Page, test } from 'playwright/test'
import { button, enterInto, field, followMenus, openOrders, order, startWork } from './goToWork.ts'

const menu = (page: Page) => page.getByRole('complementary')

test('a phone that is turned keeps the page, and what was typed', async ({ page }) => {
  await startWork(page)
  await openOrders(page)
  await button(page, 'New order').tap()
  await enterInto(page, 'Customer', 'C1008')
  await page.getByText('Delivery', { exact: true }).tap()
  await field(page, 'Note for the driver').fill('Gate 2')
  await page.setViewportSize({ width: 844, height: 390 })
  await page.setViewportSize({ width: 844, height: 170 }) // the keyboard comes up again
  await expect(field(page, 'Note for the driver')).toHaveValue('Gate 2')
  // Looks at two points, 9 pixels in from the left and one pixel inside the upper and the lower
  // edge. With top 60 and height 40 these are y = 61 and y = 99. A point outside the viewport
  // yields null, so a field that is scrolled away counts as covered too; toHaveValue wouldn't
  // notice either case.
  const isCovered = (box: Element): boolean => {
    const { left, top, height } = box.getBoundingClientRect()
    return [1, height - 1].some((down) => document.elementFromPoint(left + 9, top + down) !== box)
  }
  // Polled, because evaluate looks once and the page may still be moving after the change of size.
  await expect.poll(() => field(page, 'Note for the driver').evaluate(isCovered)).toBe(false)
  await expect(menu(page)).toBeHidden()
})

test('a browser asks before it takes what is half entered away, but not at a number to call', async ({ page }) => {
  const asked: string[] = []
  // Once there is a listener, Playwright no longer closes dialogs by itself: without accept the
  // reload would hang at the question.
  page.on('dialog', (dialog) => {
    asked.push(dialog.type())
    void dialog.accept()
  })
  await startWork(page)
  await followMenus(page, 'Explorer', 'Sales', 'Customers & contacts')
  await button(page, 'New').tap()
  await enterInto(page, 'Mobile', '+49 40 1234')
  await page.getByLabel('Call').tap()
  expect(asked).toEqual([])
  // The timer lets evaluate return before the reload destroys its context, and the wait for load
  // is set up first so that the event can't be missed. The first round meets the typed number and
  // asks; the second meets a fresh form, so the list still has one entry at the end.
  for (const _ of ['half entered', 'nothing entered'])
    await Promise.all([page.waitForEvent('load'), page.evaluate('setTimeout(() => location.reload())')])
  expect(asked).toEqual(['beforeunload'])
})

test('the second tap of a hasty finger opens, chooses and answers nothing in what the first one has brought', async ({ page }) => {
  const tapTwice = async (name: string): Promise<void> => {
    const target = page.getByText(name, { exact: true }).or(button(page, name)).first()
    await target.tap({ trial: true }) // what has just come takes no tap yet
    // Measured before the first tap, since the target may be gone after it. The raw taps then hit
    // the same point without any waiting: x = 20 and width = 100 give 70 both times.
    const { x, y, width, height } = (await target.boundingBox())!
    for (const _ of ['meant', 'too many']) await page.touchscreen.tap(x + width / 2, y + height / 2)
    // Time for the second tap to do its harm. Without it a check that something is absent, like
    // the one for Tyres, could pass too early.
    await page.waitForTimeout(500)
  }
  await startWork(page)
  await page.getByText('Explorer', { exact: true }).tap()
  await tapTwice('Coaching')
  await tapTwice('Surveys')
  await expect(page.getByText('Van check before the tour')).toBeVisible()
  await expect(page.getByText('Tyres')).toHaveCount(0)

  await button(page, 'Back').tap()
  await page.getByRole('link', { name: 'Back' }).tap()
  await page.locator('.row').getByText('Sales', { exact: true }).tap()
  await page.getByText('Sales orders').tap()
  await order(page, '10000').tap()
  await tapTwice('More actions')
  // Still there, so the second tap has neither closed the menu nor chosen from it.
  await expect(button(page, 'Attachments')).toBeVisible()

  await page.goto('/')
  await followMenus(page, 'Explorer', 'Field force', 'Presentations')
  await button(page, 'Add').tap()
  await field(page, 'Description').fill('Spring')
  await tapTwice('Next')
  await tapTwice('Done')
  await expect(page.getByText('Changed. Finish saves it.')).toBeVisible()
})

test.describe('on a tablet', () => {
  test.use({ viewport: { width: 1024, height: 768 } })

  test('what is half entered waits below whatever scripts and notifications open, also when the menu was used last', async ({ page }) => {
    await startWork(page)
    await openOrders(page)
    await button(page, 'New order').tap()
    await enterInto(page, 'Customer', 'C1008')
    // Globals of the page, called as a script would call them. The tap on Favourite in each round
    // makes the menu the part that was used last, and Back has to lead to the order all the same.
    for (const call of ["redirectDashboard('1')", "redirectApplicationClient('PAG.3')", "openTransactionClient('', 'customer', 'T')"]) {
      await menu(page).getByRole('link', { name: 'Favourite' }).tap()
      await page.evaluate(call)
      await expect(field(page, 'Customer')).toBeHidden()
      await button(page, 'Back').tap()
      await expect(field(page, 'Customer')).toHaveValue('C1008')
    }
  })

  test('the orders stand beside the menu, and keep their place when it is turned', async ({ page }) => {
    await startWork(page)
    const orders = page.getByRole('heading', { name: 'Sales orders' })
    await menu(page).getByText('Explorer', { exact: true }).tap()
    await menu(page).getByText('Sales', { exact: true }).tap()
    await menu(page).getByText('Sales orders').tap()
    await expect(orders).toBeVisible()
    await expect(menu(page).getByText('Customers & contacts')).toBeVisible()

    // Scrolled to before the turn, so that toBeInViewport afterwards proves that the place in the
    // list was kept, which toBeVisible wouldn't.
    const seen = page.locator('.row', { hasText: 'SO-09985' })
    await seen.scrollIntoViewIfNeeded()
    await page.setViewportSize({ width: 768, height: 1024 })
    await expect(menu(page)).toBeHidden()
    await expect(seen).toBeInViewport()
    // At 768 pixels menu and work take turns: Back brings the menu, and a choice in it hides it
    // again.
    await page.getByRole('button', { name: 'Back' }).tap()
    await menu(page).getByText('Customers & contacts').tap()
    await expect(page.getByRole('heading', { name: 'Customers & contacts' })).toBeVisible()
    await expect(menu(page)).toBeHidden()
  })
})

test.describe('in the window of a browser', () => {
  test.use({ viewport: { width: 1280, height: 800 }, isMobile: false })

  test('the menu stands beside the work as long as there is room for both', async ({ page }) => {
    await startWork(page, '/Login.html')
    await menu(page).getByText('Favourite', { exact: true }).tap()
    await menu(page).getByText('Customers & contacts').tap()
    await expect(page.getByRole('heading', { name: 'Customers & contacts' })).toBeVisible()
    await expect(menu(page).getByText('Sales orders')).toBeVisible()
    await page.setViewportSize({ width: 600, height: 800 })
    await expect(menu(page)).toBeHidden()
    await expect(page.getByRole('heading', { name: 'Customers & contacts' })).toBeVisible()
  })
})
