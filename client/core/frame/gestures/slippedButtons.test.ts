/*
 * Presses a button that moves between `mousedown` and `click`. The clicks come from the browser's
 * driver, for `pressSlippedButtons` ignores those that scripts make.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { pressSlippedButtons } from './slippedButtons.ts'

test('a button that slips from under the finger, because a field above it is left, is pressed once', async () => {
  pressSlippedButtons()
  document.body.innerHTML = '<input><p></p><button>Add</button><main style="height: 300px"></main>'
  const [button, main] = [document.querySelector('button')!, document.querySelector('main')!]
  const [added, other] = [vi.fn(), vi.fn()]
  button.onclick = added
  main.onclick = other
  const input = document.querySelector('input')!
  // Leaving the field makes the paragraph 100px high, which pushes the button down in the middle
  // of the press.
  input.onblur = () => document.querySelector('p')!.style.setProperty('height', '100px')
  input.focus()
  await userEvent.click(page.getByText('Add'))
  expect(button.getBoundingClientRect().top).toBeGreaterThan(100)
  // The field is left already, so nothing slips and this click takes its usual way.
  await userEvent.click(page.getByText('Add'))
  await userEvent.click(main)
  expect([added.mock.calls.length, other.mock.calls.length]).toEqual([2, 1])
})
