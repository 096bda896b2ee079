/*
 * Checks when an entry runs its command: on a tap, not after a finger that has wandered off, and
 * by key only while it has a command.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { ZynTouchEntry } from './ZynTouchEntry.ts'

const command = vi.fn()
beforeEach(() => command.mockReset())

// Up to 25 px each way is still a tap; 26 is not, even if the finger returns.
test.each([
  [[[25, -25]], 1],
  [[[26, 0]], 0],
  [
    [
      [0, -26],
      [0, 0],
    ],
    0,
  ], // back where it began
])('a finger that moves by %j runs the command %i times', (moves, times) => {
  const { element } = new ZynTouchEntry('No notification', command)
  const touch = (type: string, clientX: number, clientY: number): boolean =>
    element.dispatchEvent(new PointerEvent(type, { isPrimary: true, pointerId: 5, clientX, clientY }))
  touch('pointerdown', 100, 100)
  for (const [x = 0, y = 0] of moves) touch('pointermove', 100 + x, 100 + y)
  // A `detail` of 1 marks the click of a pointer; `click()` further down sends 0, as a key does,
  // and so counts despite the scroll before it.
  element.dispatchEvent(new MouseEvent('click', { detail: 1 }))
  expect(command).toHaveBeenCalledTimes(times)
  // A finger that has gone off scrolling takes nothing from the press of a key.
  touch('pointerdown', 100, 100)
  touch('pointermove', 100, 200)
  element.click()
  expect(command).toHaveBeenCalledTimes(times + 1)
})

test('an entry out of use does nothing and is passed over by the keyboard', async () => {
  const entry = new ZynTouchEntry('Sales', command)
  document.body.replaceChildren(entry.element)
  // Without a command the entry loses its `tabindex`, so Tab does not stop there and Enter goes
  // elsewhere.
  entry.setCommand(null)
  entry.element.click()
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  expect(command).not.toHaveBeenCalled()
  entry.setCommand(command)
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  // The element is a `div`, so Enter works only through its own keydown listener, which must click
  // just once.
  expect(command).toHaveBeenCalledOnce()
})
