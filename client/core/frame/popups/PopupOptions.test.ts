/*
 * Checks the option menu in a real browser: what choosing, Escape and a tap beside it do, and
 * where it stands at its button. An AbortController plays the page that opened the menu, so
 * aborting it must close the menu. The style sheets are needed because the second test measures
 * real boxes.
 */
import '../../../../kit/theme.css'
import '../../../../kit/parts.css'
import { expect, test, vi } from 'vitest'
import { page as screen, userEvent } from 'vitest/browser'
import { PopupOptions } from './PopupOptions.ts'

test('a chosen option runs once the menu is gone; Escape and a tap beside it choose nothing', async () => {
  const left = new AbortController()
  // Returns whether the menu is still in the document at the moment the option runs, so the mock's
  // results record the order: false means that the menu was hidden first.
  const chosen = vi.fn(() => menu.element.isConnected)
  const menu = new PopupOptions('Order', [
    { text: 'Print', run: chosen },
    { text: 'Cancel order', run: chosen, style: 'bad' },
  ])
  menu.show(left.signal)
  await userEvent.keyboard('{Escape}')
  expect(menu.element.isConnected).toBe(false)
  menu.show(left.signal)
  await userEvent.click(document.querySelector('.bgGlass') as Element, { position: { x: 5, y: 5 } })
  expect([menu.element.isConnected, chosen.mock.calls.length]).toEqual([false, 0])

  menu.show(left.signal)
  // Redraws the menu while it is open. The same mock stands behind "Confirm", and as Escape and
  // the tap called nothing, its one result comes from this click.
  menu.updateCont([{ text: 'Confirm', run: chosen }])
  await screen.getByRole('button', { name: 'Confirm' }).click()
  expect(chosen.mock.results.map(({ value }) => value)).toEqual([false])
  menu.show(left.signal)
  left.abort()
  expect(menu.element.isConnected).toBe(false)
})

test.each([
  ['0 0 auto auto', 390],
  ['0 0 auto auto', 1024],
  ['auto auto 0 0', 1024],
])('the menu of a button at %s stays in sight, also when a window of %i px is turned', async (inset, width) => {
  await screen.viewport(width, 700)
  const button = document.createElement('button')
  button.style.cssText = `position: fixed; inset: ${inset}`
  document.body.append(button)
  const left = new AbortController()
  const menu = new PopupOptions('Order', [{ text: 'Print', run: () => {} }])
  menu.show(left.signal, button)
  for (const [wide, high] of [
    [width, 700],
    [700, width],
  ] as const) {
    // The menu isn't shown anew after the turn, for instance from 390 by 700 to 700 by 390, so
    // what was set when it opened has to fit both windows.
    await screen.viewport(wide, high)
    // A box measured in the middle of an animation would not be the final place.
    for (const animation of menu.element.getAnimations()) animation.finish()
    const { top, right, bottom, left: start } = menu.element.getBoundingClientRect()
    expect([top >= 0, start >= 0, right <= wide, bottom <= high]).toEqual([true, true, true, true])
  }
  left.abort()
  button.remove()
})
