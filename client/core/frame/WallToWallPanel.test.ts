/*
 * Runs pages in a real browser, because focus, scroll positions and measured heights are what many
 * of these tests compare. Small page kinds with fixed content are entered, covered and left, and
 * the tests then look at the document, the `left` signals and the page that is current. Document,
 * session and open pages are shared between tests, so a hook after each one leaves the open page
 * with those on its way back, and resets the device type.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { html } from 'lit'
import { afterEach, expect, test, vi } from 'vitest'
import { page as screen, userEvent } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { openEntries } from '../../../kit/openEntries.ts'
import { session } from '../session.ts'
import { keepPages, takeKeptPages } from './keptPage.ts'
import { currentPage, sectionPage, wayBack } from './pages.ts'
import { type Content, WallToWallPanel } from './WallToWallPanel.ts'

class Orders extends WallToWallPanel {
  protected draw(): Content {
    // Enough rows that the 40th lies far below the window: focusing it has to scroll by more than
    // 1000 pixels.
    const rows = Array.from({ length: 60 }, (_, index) => html`<button class="row">Order ${index + 1}</button>`)
    return html`<input aria-label="Search" />${rows}`
  }
}

class Form extends WallToWallPanel {
  protected draw(): Content {
    // The field has 500 pixels above it and 900 below, so there is room to scroll it into sight
    // when the window shrinks.
    return html`<div style="height: 500px"></div><input aria-label="Note" /><div style="height: 900px"></div>`
  }
}

class Broken extends WallToWallPanel {
  protected draw(): Content {
    throw new Error('No rows')
  }
}

const scroller = document.scrollingElement as Element
/**
 * The cast hides a null: a selector that matches nothing fails only where the result is used.
 */
const within = (page: WallToWallPanel, selector: string): HTMLElement => page.element.querySelector(selector) as HTMLElement
/**
 * Resize observers report after the frame callbacks and before the paint, so the timeout set
 * within the frame ends once the bars have been measured again.
 */
const painted = (): Promise<unknown> => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))

afterEach(() => {
  const open = currentPage()
  for (const page of open ? wayBack(open) : []) page.leave()
  Object.assign(session.device, { deviceType: undefined })
})

test('a page that another covers comes back as it was', async () => {
  const orders = new Orders('Orders')
  orders.enter()
  expect([document.title, document.activeElement?.textContent]).toEqual(['Orders', 'Orders'])
  await userEvent.fill(within(orders, 'input'), 'Grünwald')
  const row = within(orders, '.row:nth-of-type(40)')
  // Focus scrolls the window to the row; this position and this element are what `cover` has to
  // remember.
  row.focus()
  const scrolled = scroller.scrollTop
  expect(scrolled).toBeGreaterThan(1000)

  const order = new Orders('Order 40', orders)
  order.enter()
  // Covering a page doesn't end it: its `left` signal stays open until it is really left.
  expect([scroller.scrollTop, document.title, orders.left.aborted]).toEqual([0, 'Order 40', false])
  await screen.getByRole('button', { name: 'Back' }).click()

  expect([scroller.scrollTop, document.title, document.activeElement]).toEqual([scrolled, 'Orders', row])
  expect(within(orders, 'input')).toHaveProperty('value', 'Grünwald')
  expect([order.left.aborted, currentPage()]).toEqual([true, orders])
})

test('"Back" leaves what is half entered only with the consent of its user, and stays where dropping it fails', async () => {
  const orders = new Orders('Orders')
  orders.enter()
  // `hasEntry` is a getter without a setter, so a plain assignment would throw; an own property
  // shadows it.
  const order = Object.defineProperty(new Orders('Order', orders), 'hasEntry', { value: true })
  const abort = vi.spyOn(order, 'abort').mockResolvedValueOnce(false)
  order.enter()
  // "Keep editing" never reaches `abort`. The first "Drop changes" gets the mocked false and the
  // page stays; the second runs the real `abort`, which gives true. That makes two calls, and each
  // round begins with the entry still open.
  for (const answer of ['Keep editing', 'Drop changes', 'Drop changes']) {
    expect(openEntries()).toEqual([order])
    order.back()
    await screen.getByRole('button', { name: answer }).click()
  }
  await expect.poll(currentPage).toBe(orders)
  expect([abort.mock.calls.length, openEntries()]).toEqual([2, []])
})

test('pages without a way back are left', () => {
  const login = new Orders('Login')
  const applications = new Orders('Applications', login)
  const home = new Orders('Home')
  for (const page of [login, applications, home]) page.enter()
  // Home has no `from`, so neither earlier page can be reached from it, and both end.
  expect([login, applications, home].map(({ left }) => left.aborted)).toEqual([true, true, false])
  expect(() => login.enter()).toThrow('left')
  expect(document.querySelectorAll('.page')).toHaveLength(1)
})

test('the page of a section is found again until the user signs out', () => {
  const home = new Orders('Home')
  const openSection = (key: string): Orders => {
    // The function makes a page only when none is held for the key, which is why the second call
    // for the explorer gives the same object.
    const page = sectionPage(key, () => new Orders(key, home))
    page.enter()
    return page
  }
  home.enter()
  const explorer = openSection('M_ZynExplorer')
  const workflow = openSection('M_Workflow')
  expect(openSection('M_ZynExplorer')).toBe(explorer)
  expect([home, explorer, workflow].map(({ left }) => left.aborted)).toEqual([false, false, false])
  forgetUser()
  // Forgetting the user doesn't take the open page away; the pages of the sections end when the
  // next page is entered.
  expect(explorer.element.isConnected).toBe(true)
  new Orders('Login').enter()
  expect([home, explorer, workflow].map(({ left }) => left.aborted)).toEqual([true, true, true])
})

test.each([
  ['RENEE', true],
  ['JONAS', false],
])('after a lost session %s gets the page of RENEE back: %s', (next, isHers) => {
  Object.assign(session.user, { userID: 'RENEE' })
  const list = new Orders('Orders')
  const order = new Orders('Order', list)
  const login = new Orders('Login')
  list.enter()
  order.enter()
  keepPages()
  login.enter()
  // With the login open, this second call must not put the login in place of the pages kept
  // before.
  keepPages() // a late reply to the page of before
  Object.assign(session.user, { userID: next })
  expect(takeKeptPages()).toEqual(isHers ? [order] : [])
  expect([order, list].map(({ left }) => left.aborted)).toEqual([!isHers, !isHers])
  // Taking the pages empties the store, so a second call finds nothing for either user.
  expect(takeKeptPages()).toEqual([])
  // Kept pages are handed back without being entered, so the hook, which starts from the current
  // page, wouldn't reach them.
  order.leave()
  list.leave()
})

test('the content begins below the sub-header, whatever its height, and ends above the footer', async () => {
  const orders = new Orders('Orders')
  orders.addSubHeader('One line')
  orders.setFooter(html`<div class="three-columns"><button class="button">Cancel</button></div>`)
  orders.enter()
  // The row goes from one line to 120 pixels to none; without it the header is the bar that the
  // content must touch.
  for (const content of ['One line', html`<div style="height: 120px"></div>`, null]) {
    orders.addSubHeader(content)
    await painted()
    const bar = within(orders, content === null ? '.outerHeader' : '.subheader').getBoundingClientRect()
    expect(within(orders, 'input').getBoundingClientRect().top).toBe(bar.bottom)
  }
  within(orders, '.row:last-of-type').focus()
  expect(within(orders, '.row:last-of-type').getBoundingClientRect().bottom).toBeLessThanOrEqual(
    within(orders, '.outerFooter').getBoundingClientRect().top,
  )
})

test('who stands on a button of the footer stays there when the page is drawn anew', () => {
  const orders = new Orders('Orders')
  orders.enter()
  // Both calls use the same template literal, so lit keeps the button's node, and the focus with
  // it.
  const footer = (): void => orders.setFooter(html`<button class="button">Done</button>`)
  footer()
  const done = within(orders, '.outerFooter button')
  done.focus()
  footer()
  expect(document.activeElement).toBe(done)
})

test('the keyboard that opens leaves the field in sight, above the footer', async () => {
  const form = new Form('Form')
  form.setFooter('Done')
  form.enter()
  const field = within(form, 'input')
  field.focus()
  await new Promise((done) => setTimeout(done, 50)) // a keyboard takes longer
  // The lower window plays the part of the opened keyboard. The size outlasts the test, so it is
  // set back at the end.
  await screen.viewport(390, 400)
  await expect.poll(() => field.getBoundingClientRect().bottom).toBeLessThan(within(form, '.outerFooter').getBoundingClientRect().top)
  await screen.viewport(390, 844)
})

test.each([
  ['Mobile', 'MobileHeader MobileContents MobileFooter'],
  ['Tablet', 'PageComponentHeader PageComponentContents PageComponentFooter'],
] as const)('others find the parts of a page by name: %s', (deviceType, names) => {
  session.device.deviceType = deviceType
  const orders = new Orders('Orders')
  orders.setFooter('3 orders')
  orders.enter()
  // No sub-header was added, so its name is missing from the list; the others come in document
  // order.
  expect([...orders.element.querySelectorAll('[id]')].map(({ id }) => id).join(' ')).toBe(names)
})

test('a page that cannot be drawn leaves the user where he is', () => {
  const orders = new Orders('Orders')
  orders.enter()
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const broken = new Broken('Broken', orders)
  broken.enter()
  // `refresh` runs before the new page is placed, so an error in `draw` leaves Orders in the
  // document. The title stays too, as only the current page names the window while its header is
  // drawn.
  expect([orders.element.isConnected, broken.element.isConnected, document.title]).toEqual([true, false, 'Orders'])
  expect(log).toHaveBeenCalledOnce()
  log.mockRestore()
})
