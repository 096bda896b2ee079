/*
 * Checks how popups and form sheets share the fate of the page they were opened from: they go out
 * of sight when another page takes its place, come back with it, and are gone once it is left.
 * Small page classes stand in for a work page, a menu and the login screen, which differ only in
 * the container they are put in. Pages and device type are shared by the whole client, so they are
 * put back after each test.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { html, render } from 'lit'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page as screen } from 'vitest/browser'
import { openEntries } from '../../../kit/openEntries.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { session } from '../session.ts'
import { pageBelow } from './besideMenu.ts'
import { keepPages, takeKeptPages } from './keptPage.ts'
import { menuContainer, openPages, wayBack } from './pages.ts'
import { FormSheet } from './popups/FormSheet.ts'
import { type Content, WallToWallPanel } from './WallToWallPanel.ts'

class Work extends WallToWallPanel {
  protected draw(): Content {
    return html`<button class="row">${this.title}</button>`
  }
}

class Menu extends Work {
  /**
   * On a tablet this lets the menu and another page be open at the same time.
   */
  protected override parentContainer(): HTMLElement {
    return menuContainer()
  }
}

class Login extends Work {
  protected override parentContainer(): HTMLElement {
    return document.body
  }
}

/** A list over a page, scrolled to its fortieth row, where the keys are. */
function openList(page: WallToWallPanel): HTMLElement {
  const list = Object.assign(document.createElement('div'), { className: 'sheet', role: 'dialog' })
  render(
    Array.from({ length: 60 }, (_, row) => html`<button class="row">${row}</button>`),
    list,
  )
  // Bound to the signal of its page, the list goes for good when that page is left, not when it is
  // merely covered.
  openPopup(list, { glass: 'bgGlass', until: page.left })
  // Focusing a row far down also scrolls the list to it, so one call sets both things that must
  // survive.
  list.querySelectorAll('button')[40]!.focus()
  return list
}

beforeEach(() => Object.assign(session.user, { userID: 'RENEE' }))
afterEach(async () => {
  // Leaves the pages behind the open ones too, so that no popup bound to them reaches the next
  // test.
  for (const page of openPages().flatMap(wayBack)) page.leave()
  Object.assign(session.device, { deviceType: undefined })
  await screen.viewport(390, 844)
})

test('what is open over a page gives way to another, and comes back with its own as it was', () => {
  const orders = new Work('Orders')
  orders.enter()
  const list = openList(orders)
  // Taken before another page covers this one, to compare with what comes back.
  const [focused, scrolled] = [document.activeElement, list.scrollTop]
  expect(scrolled).toBeGreaterThan(0)

  const customer = new Work('Customer', orders)
  customer.enter()
  const address = openList(customer)
  // Covers the second page as well. Going back to it brings only its own list, while that of the
  // first page waits until the first page is in place again.
  new Work('Map', customer).enter()
  expect([list.isConnected, address.isConnected]).toEqual([false, false])
  customer.enter()
  expect([list.isConnected, address.isConnected]).toEqual([false, true])
  customer.back()
  expect([list.isConnected, address.isConnected]).toEqual([true, false])
  expect([document.activeElement, list.scrollTop]).toEqual([focused, scrolled])

  // The first page is left while it is covered, so its list must not turn up again.
  new Work('Home').enter()
  orders.leave()
  expect(list.isConnected).toBe(false)
})

test('on a tablet it comes back once the page is left, whether or not the menu was covered', async () => {
  Object.assign(session.device, { deviceType: 'Tablet' })
  await screen.viewport(1000, 700)
  const menu = new Menu('Sales')
  menu.enter()
  const list = openList(menu)
  new Work('Orders', menu).enter()
  menu.enter()
  // The menu itself is in place again, but its list still stays away.
  expect([menu.element.isConnected, list.isConnected]).toEqual([true, false])
  // In the menu he goes on to something else.
  const customers = new Work('Customers', menu)
  customers.enter()
  expect(list.isConnected).toBe(false)
  // Going back leads to the menu alone: the orders page entered earlier is no longer open either,
  // and so the list returns.
  customers.back()
  expect([list.isConnected, openPages()]).toEqual([true, [menu]])
})

test('on a tablet a list makes way for what the menu opens, but never with a form that is half entered over it', async () => {
  Object.assign(session.device, { deviceType: 'Tablet' })
  await screen.viewport(1000, 700)
  const menu = new Menu('Sales')
  menu.enter()
  // Defined on this one instance, so the other pages of the class keep their own answer.
  const list = Object.defineProperty(new Work('Groups', menu), 'makesWay', { value: true })
  list.enter()
  // The sheet holds this very object, so changing `hasEntry` later takes effect without showing
  // the sheet again. While it is true, the list counts as the page below and the entry is
  // reported; otherwise the list gives way to the menu.
  const entry = { hasEntry: false }
  const sheet = new FormSheet({ styles: '', dismiss() {}, until: list.left, entry })
  sheet.show('New group', 'Name')
  expect([pageBelow(menu), openEntries()]).toEqual([menu, []])
  entry.hasEntry = true
  expect([pageBelow(menu), openEntries()]).toEqual([list, [entry]])
  // `hasEntry` is still true here: closing the sheet is enough to take its entry out of account.
  sheet.close()
  expect([pageBelow(menu), openEntries()]).toEqual([menu, []])
})

test.each(['Mobile', 'Tablet'] as const)(
  'the login screen stands alone; behind it the user of a %s finds what was open',
  async (deviceType) => {
    Object.assign(session.device, { deviceType })
    await screen.viewport(1000, 700)
    const menu = new Menu('Sales')
    menu.enter()
    const orders = new Work('Orders', menu)
    orders.enter()
    const [list, sheet] = [openList(orders), new FormSheet({ styles: '', dismiss() {}, until: orders.left })]
    sheet.show('Tags', 'None')
    // Comes before the login screen is entered, so that the open pages are put by and can be
    // fetched again with `takeKeptPages`.
    keepPages()
    new Login('Login').enter()
    // Answers that come now are for the page behind it.
    sheet.show('Tags', 'Two tags')
    // A popup opened for a page that is out of sight must stay out of sight too, and appear only
    // with its page.
    const late = openList(orders)
    const all = (): boolean[] => [list, sheet.element, late].map(({ isConnected }) => isConnected)
    expect(all()).toEqual([false, false, false])
    // Entering the kept pages again brings back all three, the sheet with the text it was given in
    // the meantime.
    for (const page of takeKeptPages()) page.enter()
    expect([...all(), sheet.element.textContent]).toEqual([true, true, true, 'Two tags'])
  },
)
