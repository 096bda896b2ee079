/*
 * Checks, in a real browser window, how a menu and the work beside it share the width of a tablet.
 * Small pages stand in for real ones: they are entered and left, the viewport is resized, and the
 * edges of their headers are compared in pixels. Each test starts at 1000 × 700 with the menu
 * entered and the orders made but not yet entered. The expected numbers follow from the 28 % of
 * the menu and the pixel of the divider: 280 and 281 of 1000, 196 and 197 of 700.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { html } from 'lit'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page as screen, userEvent } from 'vitest/browser'
import { session } from '../session.ts'
import { keepPages, takeKeptPages } from './keptPage.ts'
import { currentPage, menuContainer, openPages, wayBack } from './pages.ts'
import { type Content, WallToWallPanel } from './WallToWallPanel.ts'

class Menu extends WallToWallPanel {
  protected override parentContainer(): HTMLElement {
    return menuContainer()
  }
  protected draw(): Content {
    return html`<button class="row">Sales orders</button>`
  }
}

class Orders extends WallToWallPanel {
  protected draw(): Content {
    // Sixty rows make the page long enough to scroll, and the field holds a value that a fresh
    // drawing of the page would lose.
    return html`<input aria-label="Note" />${Array.from({ length: 60 }, (_, index) => html`<div class="row">Order ${index}</div>`)}`
  }
}

class Login extends WallToWallPanel {
  protected override parentContainer(): HTMLElement {
    return document.body
  }
  protected draw(): Content {
    return 'Who are you?'
  }
}

/**
 * The resize event comes before the callbacks of a frame, and the timeout runs after them, so the
 * panel has measured itself anew by then.
 */
const drawn = (): Promise<void> => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
const turn = async (width: number, height: number): Promise<void> => {
  await screen.viewport(width, height)
  await drawn()
}
/** Left and right edge of what a page shows; none of a page that is hidden. */
function edges(page: WallToWallPanel): number[] {
  const header = page.element.querySelector('.outerHeader') as HTMLElement
  const { left, right } = header.getBoundingClientRect()
  // Without the option, an element hidden by `visibility` alone would still count as shown.
  return header.checkVisibility({ visibilityProperty: true }) ? [left, right] : []
}

let menu: Menu
let orders: Orders
beforeEach(async () => {
  Object.assign(session.device, { deviceType: 'Tablet' })
  // The size is set before a page enters, as the test before may have left the window narrow.
  await turn(1000, 700)
  menu = new Menu('Sales')
  orders = new Orders('Orders', menu)
  menu.enter()
})
afterEach(() => {
  for (const page of openPages().flatMap(wayBack)) page.leave()
  Object.assign(session.device, { deviceType: undefined })
})

test('a tablet that is turned gives its whole width to the work, and loses nothing of it', async () => {
  await expect.element(screen.getByText('Nothing is open yet')).toBeVisible()
  orders.enter()
  expect([edges(menu), edges(orders)]).toEqual([
    [0, 280],
    [281, 1000],
  ])
  await userEvent.fill(orders.element.querySelector('input') as Element, 'Call first')
  document.documentElement.scrollTop = 1500
  await drawn() // nobody scrolls and turns in one moment
  // x = 600 lies in the work in both positions, 281 to 1000 and 0 to 700, so the same row there
  // means that the scroll position was kept.
  const row = document.elementFromPoint(600, 300)

  await turn(700, 1000)
  expect([edges(menu), edges(orders)]).toEqual([[], [0, 700]])
  expect(document.elementFromPoint(600, 300)).toBe(row)
  await turn(1000, 700)
  expect([edges(menu), edges(orders)]).toEqual([
    [0, 280],
    [281, 1000],
  ])
  expect([document.elementFromPoint(600, 300), orders.element.querySelector('input')?.value]).toEqual([row, 'Call first'])
})

test('"Back" shows a hidden menu first, and then closes the work', async () => {
  await turn(700, 1000)
  expect(edges(menu)).toEqual([0, 700])
  orders.enter()
  expect(edges(orders)).toEqual([0, 700])
  const back = screen.getByRole('button', { name: 'Back' })
  await back.click()
  // The first "Back" only ends the full width: with work beside it the menu takes 196 px, no
  // longer all 700.
  expect([edges(menu), edges(orders)]).toEqual([
    [0, 196],
    [197, 700],
  ])
  await back.click()
  expect([edges(menu), orders.left.aborted, document.title]).toEqual([[0, 700], true, 'Sales'])
})

test('in a window as narrow as a phone one page stands in place of the other', async () => {
  orders.enter()
  // 500 is below `roomForTwo`, so the menu is as wide as the window and no room is left beside it.
  await turn(500, 400)
  expect([edges(menu), edges(orders)]).toEqual([[], [0, 500]])
  await screen.getByRole('button', { name: 'Back' }).click()
  expect([edges(menu), edges(orders)]).toEqual([[0, 500], []])
  orders.enter()
  expect(edges(orders)).toEqual([0, 500])
})

test('the line between hides and shows the menu, by key and by finger', async () => {
  orders.enter()
  const line = screen.getByRole('button', { name: 'Menu' })
  line.element().focus()
  await userEvent.keyboard('{Enter}')
  expect([edges(menu), edges(orders)]).toEqual([[], [0, 1000]])

  const row = orders.element.querySelector('.row') as HTMLElement
  const lost = vi.fn()
  row.addEventListener('pointercancel', lost)
  // The real method throws for a pointer that is not active, which would end the drag at its first
  // step.
  vi.spyOn(line.element(), 'setPointerCapture').mockReturnValue() // there is no real finger
  const touch = { pointerId: 7, pointerType: 'touch', isPrimary: true, bubbles: true, clientY: 300 }
  // The menu is hidden, so the handle is at 0 and a touch at 20 is within reach. At 70 it has
  // moved 50 px and becomes a drag; at 150 it has gone 130 px, enough to toggle.
  for (const [type, clientX] of [
    ['down', 20],
    ['move', 70],
    ['move', 150],
    ['up', 150],
  ] as const)
    row.dispatchEvent(new PointerEvent(`pointer${type}`, { ...touch, clientX }))
  expect([edges(menu), edges(orders)]).toEqual([
    [0, 280],
    [281, 1000],
  ])
  // The row is told once, when the drag begins, and not again at the second move.
  expect(lost).toHaveBeenCalledOnce()
})

test('a menu that moves on leaves the work beside it alone, and is there when the work leads back', async () => {
  const folder = new Menu('Folder', menu)
  folder.enter()
  const invoices = new Orders('Invoices', folder)
  invoices.enter()
  menu.enter()
  expect([folder.left.aborted, invoices.element.isConnected]).toEqual([false, true])
  await turn(700, 1000)
  invoices.enter()
  invoices.back()
  // "Back" leads to the folder that the invoices came from, though the other menu was entered
  // last.
  expect(edges(folder)).toEqual([0, 196])
})

test('where there is no menu, the work has the whole window', () => {
  menu.leave()
  orders.enter()
  expect(edges(orders)).toEqual([0, 1000])
})

test('the login takes the whole window, and afterwards both pages come back', () => {
  Object.assign(session.user, { userID: 'RENEE' })
  orders.enter()
  keepPages()
  const login = new Login('Login')
  login.enter()
  // A single page in the document means that the other two were taken out, not just covered.
  expect([edges(login), document.querySelectorAll('.page').length]).toEqual([[0, 1000], 1])
  for (const page of takeKeptPages()) page.enter()
  expect([edges(menu), edges(orders), currentPage(), login.left.aborted]).toEqual([[0, 280], [281, 1000], orders, true])
})
