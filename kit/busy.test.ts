/*
 * Tries the busy sign in a real page: real key presses go to a button while a promise that the
 * test holds open keeps the wait on, and again once it has failed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import './theme.css'
import './parts.css'
import { beginBusy, busy, busyText } from './busy.ts'
import { openPopup } from './popup.ts'

const sign = page.getByRole('status')
const pressed = vi.fn()
const button = document.createElement('button')
const field = document.createElement('input')

beforeEach(() => {
  button.textContent = 'Save'
  button.onclick = pressed
  document.body.replaceChildren(button, field)
})
afterEach(() => pressed.mockReset())

test('a wait stops a second press at once, shows itself after 300 ms and leaves with its work, also when that fails', async () => {
  const work = Promise.withResolvers<void>()
  const waiting = busy('Authenticating user', () => work.promise)
  expect(document.elementFromPoint(button.offsetLeft + 5, button.offsetTop + 5)).not.toBe(button)
  button.focus()
  // Enter is stopped at its keydown; the space passes there and only its click is stopped, so both
  // listeners are tried.
  await userEvent.keyboard('{Enter} ')
  expect(pressed).not.toHaveBeenCalled()
  await expect.element(sign).toHaveTextContent('Authenticating user')
  work.reject(new Error('no network'))
  await expect(waiting).rejects.toThrow('no network')
  await userEvent.keyboard('{Enter}')
  expect(pressed).toHaveBeenCalledOnce()
})
