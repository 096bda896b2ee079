/*
 * Mounts the two code screens in the document, works them by clock, buttons and form, and compares
 * what they draw; the drawing of codes is also tried alone. The label test is one long sequence:
 * each stage starts from the codes and the open or closed choice that the stage before has left,
 * so stages can't be moved or dropped singly. Timers, globals and the server are reset after each
 * test.
 */
import { render } from 'lit'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { AsnQrComponent } from './AsnQrComponent.ts'
import { drawCode } from './drawCode.ts'
import { EmployeeQrComponent } from './EmployeeQrComponent.ts'

/**
 * Goes up with each code that is asked for, so a test sees when a new one was made.
 */
let made = 0
beforeEach(() => vi.stubGlobal('getEncodedQr', () => `code ${++made}`))
afterEach(async () => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  await startAfresh()
})

test('a code lives ten minutes by the clock, also on a phone that has slept, and none is made once its screen has ended', async () => {
  // Must come before the screen is made: its constructor reads the clock and starts the interval.
  vi.useFakeTimers({ now: 0 })
  made = 0
  const screen = Object.assign(new EmployeeQrComponent(), { pluginMetadata: { compData: {}, cacheComp: false } })
  document.body.replaceChildren(screen)
  const shown = async (): Promise<unknown[]> => {
    await screen.updateComplete
    return [screen.querySelector('.expires')!.textContent!.replace(/\s+/g, ' ').trim(), made]
  }
  expect(await shown()).toEqual(['QR will expire in 9:59 sec.', 1])
  // 599 - 59 leaves 540 seconds, drawn as 9:0 because seconds aren't padded.
  vi.advanceTimersByTime(59_000)
  expect(await shown()).toEqual(['QR will expire in 9:0 sec.', 1])
  vi.advanceTimersByTime(540_000)
  expect(await shown()).toEqual(['QR will expire in 0:0 sec.', 1])
  vi.advanceTimersByTime(1000)
  expect(await shown()).toEqual(['QR will expire in 9:59 sec.', 2])
  // Moves the clock without running the interval, as sleep does; the event then makes the screen
  // compare times.
  vi.setSystemTime(Date.now() + 3_600_000)
  document.dispatchEvent(new Event('visibilitychange'))
  expect(await shown()).toEqual(['QR will expire in 9:59 sec.', 3])
  screen.destroy()
  // Twenty minutes would bring further codes if the interval still ran.
  vi.advanceTimersByTime(1_200_000)
  expect(made).toBe(3)
})

test('each label’s code holds all that the server says of it; some are made anew. A failure leaves the old ones in sight, a lost answer doesn’t', async () => {
  await enter('DEMO')
  const screen = Object.assign(new AsnQrComponent(), { pluginMetadata: { compData: {}, cacheComp: false } })
  document.body.replaceChildren(screen)
  await screen.updateComplete
  const labels = (): string[] => [...screen.querySelectorAll('.qrLabels li')].map((one) => one.querySelector('path')!.getAttribute('d')!)
  const press = async (name: string): Promise<void> => {
    const button = [...screen.querySelectorAll('button')].find((one) => one.textContent!.trim() === name)!
    button.click()
    await screen.updateComplete
  }
  screen.querySelector('input')!.value = 'R-0050'
  screen.querySelector('form')!.requestSubmit()
  await expect.poll(labels).toHaveLength(3)
  const before = labels()

  await press('Regenerate')
  const [from] = screen.querySelectorAll('select')
  // The last place is 2 already, so only the third label is renewed.
  from!.selectedIndex = 2
  from!.dispatchEvent(new Event('change'))
  await letFail({ what: 'status 500', path: 'regenrateQrData' })
  await press('Regenerate')
  await expect.poll(() => document.querySelector('[role=alertdialog]')).toBeTruthy()
  document.querySelector<HTMLElement>('[role=alertdialog] button')!.click()
  await expect.poll(labels).toEqual(before)
  // No answer comes, and then not the labels either: nobody can print the old ones.
  await letFail([
    { what: 'lost answer', path: 'regenrateQrData' },
    { what: 'status 500', path: 'getQRData' },
  ])
  // The failure left the choice open with its range, so one press sends the request.
  await press('Regenerate')
  await expect.poll(() => document.querySelector('[role=alertdialog]')?.textContent).toContain('may be new')
  expect(labels()).toEqual([])
  document.querySelector<HTMLElement>('[role=alertdialog] button')!.click()
  await expect.poll(() => screen.textContent).toContain('Try again')
  await press('Try again')
  // Only the third code differs: it was renewed although the answer got lost.
  await expect.poll(labels).toEqual([before[0], before[1], expect.not.stringMatching(before[2]!)])
  // The answer has the renewed one alone.
  await press('Regenerate')
  // One label is fewer than the three in sight, so the whole notice is fetched again.
  await letFail({ what: 'text', message: '[{"label_no":1,"item_code":"COF-1"}]', path: 'regenrateQrData' })
  await press('Regenerate')
  await expect.poll(() => screen.querySelector('[aria-label=Loading]')).toBe(null)
  expect(labels()).toHaveLength(3)
  // They are looked for again before the server has made the new codes.
  const old = labels()
  await press('Regenerate')
  let leave = (): void => {}
  const waits = new Promise<void>((done) => (leave = done))
  const asker = { user: 'DEMO', standing: 'known' }
  // Only the first request is held back; the search after it passes.
  vi.stubGlobal(
    'askedBy',
    vi.fn(async () => asker).mockImplementationOnce(() => waits.then(() => asker)),
  )
  // Cancel brings back the search form, which the choice had replaced.
  for (const name of ['Regenerate', 'Cancel']) await press(name)
  screen.querySelector('form')!.requestSubmit()
  await expect.poll(labels).toEqual(old)
  leave()
  await expect.poll(labels).toEqual(old.map((one) => expect.not.stringMatching(one)))
  // Their user may have gone on before it could leave.
  await press('Regenerate')
  // Ends the screen while the renewal is still finding out its user.
  vi.stubGlobal('askedBy', async () => {
    screen.destroy()
    return { user: 'DEMO', standing: 'known' }
  })
  const sent = vi.spyOn(globalThis, 'fetch')
  await press('Regenerate')
  // The renewal goes out all the same, and no labels are fetched after it.
  await expect.poll(() => sent.mock.calls.map(String)).toEqual([expect.stringContaining('regenrateQrData')])
})

test('a label that says more than a code can hold is told, and doesn’t cost the others', () => {
  const place = document.createElement('div')
  // 1500 Cyrillic letters are 3000 bytes in UTF-8, over the 2331 that fit at level M.
  render([drawCode('ж'.repeat(1500), 135), drawCode('short', 135)], place)
  expect(place.textContent).toContain('Too long for a code')
  expect(place.querySelectorAll('svg')).toHaveLength(1)
})
