/*
 * Runs waits in a real page and judges them by what the user meets: whether a press reaches the
 * button, and what the sign says. A wait ends with its work, or when its end is called. Waits can
 * overlap, so some tests end one and look at what the others still do. Each test ends its own,
 * since beforeEach resets only the count, the button and the page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import '../theme.css'
import '../parts.css'
import { beginWait, busy, waitInPlace } from './busy.ts'
import { openPopup } from './popup.ts'

const sign = page.getByRole('status')
const button = document.createElement('button')
const field = document.createElement('input')
let presses: number

beforeEach(() => {
  presses = 0
  button.textContent = 'Save'
  button.onclick = () => presses++
  document.body.replaceChildren(button, field)
})

/**
 * Gives the topmost element just inside the button's corner: the button itself when a tap would
 * reach it, else what covers it.
 */
const underFinger = (element: HTMLElement): Element | null => {
  const { left, top } = element.getBoundingClientRect()
  return document.elementFromPoint(left + 3, top + 3)
}

test('a wait stops a second press at once, shows itself late and ends with its work, also when that fails', async () => {
  let fail = (_: Error): void => {}
  const waiting = busy('Authenticating user', () => new Promise((_, reject) => (fail = reject)))
  expect(underFinger(button)).not.toBe(button)
  expect(sign.query()).toBeNull()
  button.focus()
  // Enter and the space bar both press a focused button, so a cover against fingers alone would
  // not keep the count at 0.
  await userEvent.keyboard('{Enter} ')
  expect(presses).toBe(0)
  await expect.element(sign).toBeVisible()
  fail(new Error('no network'))
  await expect(waiting).rejects.toThrow('no network')
  await userEvent.keyboard('{Enter}')
  expect(presses).toBe(1)
})

test('placeholders are covered only by a sign that has something to offer', async () => {
  let come = (): void => {}
  const waiting = waitInPlace(() => new Promise<void>((done) => (come = done)))
  const waits = [beginWait('Loading')]
  expect(underFinger(button)).toBe(button)
  waits.push(beginWait('Loading', Object.assign(document.createElement('button'), { textContent: "Don't wait" })))
  await expect.element(page.getByText("Don't wait")).toBeVisible()
  waits.pop()!.end()
  expect(underFinger(button)).toBe(button)
  come()
  await waiting
  // The first wait is still running. Now that no placeholders stand for it, it covers the button.
  expect(underFinger(button)).not.toBe(button)
  waits.pop()!.end()
})

test('what is typed while a request runs arrives', async () => {
  const { end } = beginWait('Working')
  field.focus()
  await userEvent.keyboard('12')
  end()
  expect(field.value).toBe('12')
})

test('a dialog that opens during a wait can be used, and waits for its own requests', async () => {
  const login = beginWait('Authenticating user')
  const dialog = document.createElement('div')
  dialog.className = 'popup_container'
  dialog.append(button)
  const close = openPopup(dialog, { glass: 'bgGlass' })
  await expect.poll(() => underFinger(button)).toBe(button) // not yet for the second tap of a hasty finger
  const code = beginWait('Checking the code')
  expect(underFinger(button)).not.toBe(button)
  code.end()
  // A second end must not count against the login's wait, whose sign has to be there after the
  // dialog closes.
  code.end()
  expect(underFinger(button)).toBe(button)
  close()
  await expect.element(sign).toHaveTextContent('Authenticating user')
  login.end()
  await expect.element(sign).not.toBeInTheDocument()
})

test('whoever has waited long goes on without all that can be stopped, and waits for the rest', async () => {
  // Comes before the waits begin, as advancing the clock moves only timers that were set with the
  // faked setTimeout.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const rest = beginWait('Authenticating user')
  // Ends only when it is aborted: one press must stop both, or the test hangs.
  const untilStopped = (signal: AbortSignal): Promise<void> =>
    new Promise((done) => signal.addEventListener('abort', () => done(), { once: true }))
  const stopped = Promise.all([1, 2].map(() => busy('Loading', untilStopped, new AbortController())))
  vi.advanceTimersByTime(15_000)
  vi.useRealTimers()
  await page.getByText("Don't wait").click()
  await stopped
  await expect.element(sign).toHaveTextContent(/^\s*Authenticating user\s*$/)
  rest.end()
})
