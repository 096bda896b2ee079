/*
 * Sends made-up pointer and click events to one row that is laid out in the page, and compares
 * what `listenToRow` makes of them with the calls that `done` has recorded. The row, the mock and
 * the open strip outlive a test, so both are reset before the next one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import '../../../../kit/theme.css'
import '../../../../kit/parts.css'
import { closeStrips, listenToRow } from './rowGestures.ts'

const done = vi.fn()
const action = (text: string) => ({ text, icon: null, color: '', run: () => done(text) })
const actions = { left: [action('Cancel')], right: [action('Confirm'), action('Close')] }

const place = document.createElement('div')
const row = place.appendChild(document.createElement('button'))
row.textContent = 'Café Grünwald'
row.onclick = () => done('tap')
place.className = 'swipeHorPnl'
// `listenToRow` hands the measured width on when a pull begins, so a fixed one keeps the distances
// below meaningful.
place.style.width = '390px'
document.body.append(place)
listenToRow(place, { onLongPress: () => done('long press'), actions: () => actions })

/**
 * Sent to the button, the events bubble to `place`, where the listeners are.
 */
const touch = (type: string, clientX: number, clientY = 20): boolean =>
  row.dispatchEvent(new PointerEvent(`pointer${type}`, { isPrimary: true, pointerId: 1, clientX, clientY, bubbles: true }))
/** What the browser makes of a finger that is lifted. */
const click = (): boolean => row.dispatchEvent(new MouseEvent('click', { detail: 1, bubbles: true, cancelable: true }))
const wait = (ms: number): Promise<void> => new Promise((over) => setTimeout(over, ms))
const openWidth = (side: 'left' | 'right'): number => place.querySelector<HTMLElement>(`.${side}HoriPanel`)?.offsetWidth ?? 0
const happened = (): string[] => done.mock.calls.flat()

beforeEach(() => {
  closeStrips()
  done.mockClear()
})

// The long press comes at 500 ms: 400 leaves a tap, while after 600 the click that follows is
// swallowed.
test.each([
  [400, ['tap']],
  [600, ['long press']],
])('a finger that rests for %i ms', async (ms, expected) => {
  touch('down', 200)
  await wait(ms)
  touch('up', 200)
  click()
  expect(happened()).toEqual(expected)
})

test('a strip follows the finger, stays open for a tap, and closes when the list scrolls', () => {
  touch('down', 300)
  touch('move', 250)
  expect(openWidth('right')).toBe(40)
  touch('up', 250)
  // The pull has spent this touch, so its click must not reach the row as a tap.
  click()
  expect([openWidth('right'), openWidth('left'), happened()]).toEqual([120, 0, []])
  // A click made by script has `detail` 0 and passes as a key press would, though the touch is
  // spent.
  place.querySelectorAll<HTMLElement>('.rightHoriPanel .actionBtn')[1]?.click()
  expect(happened()).toEqual(['Close'])
  touch('down', 200)
  touch('cancel', 200)
  expect(openWidth('right')).toBe(0)
})

// A pull to the right runs the first action on the left, a pull to the left the last one on the
// right.
test.each([
  [50, 300, 'Cancel'],
  [350, 60, 'Close'],
])('pulled from %i to %i, the outermost action runs once', async (from, to, expected) => {
  touch('down', from)
  touch('move', to)
  touch('up', to)
  // The first lift has cleared the swipe, so a second finds nothing to run.
  touch('up', to)
  click()
  // Longer than the 500 ms of a long press, so a timer left running would show up in the calls.
  await wait(600)
  expect([happened(), openWidth('left'), openWidth('right')]).toEqual([[expected], 0, 0])
})
