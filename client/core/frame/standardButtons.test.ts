/*
 * Tests what the standard buttons do to a page that lies over another one. Before each test a list
 * is entered and an order on top of it, so that the list being back in the document shows that the
 * order was left. The flags and counters of the order steer its answers and record what was
 * called.
 */
import { html } from 'lit'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page as screen } from 'vitest/browser'
import { session } from '../session.ts'
import { disableOtherButtons, handleButton, standardButton } from './standardButtons.ts'
import { type Content, WallToWallPanel } from './WallToWallPanel.ts'

class Order extends WallToWallPanel {
  viewed = false
  ends = true
  done = 0
  aborted = 0
  constructor(from?: WallToWallPanel) {
    super('Order', from)
    this.setFooter(html`${standardButton(this, 'Abort')}<button class="button" @click=${() => this.done++}>Done</button>`)
  }
  protected draw(): Content {
    return 'An order'
  }
  override get isViewed(): boolean {
    return this.viewed
  }
  override async abort(): Promise<boolean> {
    this.aborted++
    return this.ends
  }
}

let list: Order
let order: Order
/**
 * `force` clicks without first waiting until the button can take it, so a press on a held button
 * is really made.
 */
const press = (name: string): Promise<void> => screen.getByRole('button', { name, exact: true }).click({ force: true })

beforeEach(() => {
  session.device.deviceType = 'Mobile'
  list = new Order()
  list.enter()
  order = new Order(list)
  order.enter()
})
afterEach(() => {
  order.leave()
  list.leave()
})

test('"Abort" drops changes only after a yes, and stays where ending the entry failed', async () => {
  await press('Abort')
  await expect.element(screen.getByRole('alertdialog')).toHaveTextContent('You will loose the changes')
  await press('Keep editing')
  expect([order.aborted, order.element.isConnected]).toEqual([0, true])

  // When `abort` answers false, `handleButton` doesn't call `back`, so the order stays though the
  // user agreed to drop the changes.
  order.ends = false
  await press('Abort')
  await press('Drop changes')
  await expect.poll(() => order.aborted).toBe(1)
  expect(order.element.isConnected).toBe(true)

  order.ends = true
  await press('Abort')
  await press('Drop changes')
  await expect.poll(() => list.element.isConnected).toBe(true)
})

// Only a viewed page on a mobile goes through `abort`, hence 1; the other two rows go straight to
// `back`, hence 0. The list returns in all three.
test.each([
  ['Mobile', true, 1],
  ['Mobile', false, 0],
  ['Tablet', true, 0],
] as const)('"Back" on a %s, only looked at: %s, ends the entry %i times, without a question', async (deviceType, viewed, times) => {
  session.device.deviceType = deviceType
  order.viewed = viewed
  await handleButton(order, 'Back')
  expect([order.aborted, list.element.isConnected]).toEqual([times, true])
})

test('while a step runs only "Abort" can be pressed, and afterwards all, also when the step failed', async () => {
  let fail: (error: Error) => void = () => {}
  // The step is called before anything is awaited, so `fail` already holds `reject` when the next
  // line runs.
  const step = disableOtherButtons(order, () => new Promise((_, reject) => (fail = reject)))
  // The count of running steps goes from 1 to 2 and back to 1, so the page stays busy.
  await disableOtherButtons(order, async () => {}) // one that ends meanwhile frees nothing
  order.element.querySelector<HTMLElement>('.outerFooter button:last-child')?.click()
  await press('Back')
  expect([order.done, order.element.isConnected]).toEqual([0, true])
  await press('Abort')
  await press('Keep editing')

  fail(new Error('No reply'))
  await expect(step).rejects.toThrow('No reply')
  await press('Done')
  expect([order.done, order.element.ariaBusy]).toEqual([1, null])
})
