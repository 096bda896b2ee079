/*
 * Drives real popups in a browser and checks who gets the focus, keys, taps and finger moves while
 * one is open, and what returns to the page afterwards. Most tests build their popup through one
 * helper that ties it to an abort signal standing for the page's end. A fresh signal and a focused
 * field precede every test, and aborting that signal closes what is still open, document listeners
 * included.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import '../theme.css'
import '../parts.css'
import { openPopup, type PopupManner } from './popup.ts'

const field = document.createElement('input')
const other = document.createElement('input')
/**
 * Must be new for every test: with a signal that has already aborted, openPopup shows nothing.
 */
let left: AbortController

beforeEach(() => {
  left = new AbortController()
  document.body.replaceChildren(field, other)
  field.focus()
})
afterEach(() => left.abort())

function open(manner: PopupManner = {}): HTMLElement {
  const box = document.createElement('div')
  box.className = 'popup_container'
  box.innerHTML = '<button>First</button><button>Last</button>'
  // `manner` comes last, so a test can override these defaults; `dismiss` runs only after `close`
  // has been assigned.
  const close = openPopup(box, { glass: 'bgGlass', until: left.signal, dismiss: () => close(), ...manner })
  return box
}
/**
 * openPopup puts the glass directly before the box, so this needs a popup with a `glass` class.
 */
const glassOf = (box: HTMLElement): Element => box.previousElementSibling as Element

test('Escape closes the last popup only, and the focus goes back the way it came', async () => {
  const lower = open()
  const upper = open()
  expect(upper.contains(document.activeElement)).toBe(true)
  await userEvent.keyboard('{Escape}')
  expect([upper.isConnected, lower.contains(document.activeElement)]).toEqual([false, true])
  await userEvent.keyboard('{Escape}')
  expect(document.activeElement).toBe(field)
})

test('the focus stays in a popup; a field that asks for it meanwhile gets it afterwards', async () => {
  const box = open()
  // The focus starts on First, as the box has neither an autofocus nor a text field; going back
  // from there wraps round to Last.
  await userEvent.tab({ shift: true })
  expect(document.activeElement?.textContent).toBe('Last')
  await userEvent.tab()
  expect(document.activeElement?.textContent).toBe('First')
  other.focus()
  expect(box.contains(document.activeElement)).toBe(true)
  await userEvent.keyboard('{Escape}')
  expect(document.activeElement).toBe(other)
})

test.each([
  [{ outside: true }, false],
  [{ outside: false }, true],
])('a tap beside a popup that is %o', async (manner, stays) => {
  const box = open(manner)
  await userEvent.click(glassOf(box), { position: { x: 5, y: 5 } })
  expect(box.isConnected).toBe(stays)
})

test.each([
  ['click', 'dblClick'],
  // Charts hear a finger as soon as it leaves the glass.
  ['pointerup', 'click'],
] as const)('a popup that a %s opens is not closed by the same %s', async (event, press) => {
  const button = document.createElement('button')
  document.body.append(button)
  let box: HTMLElement | undefined
  // `once` keeps the second half of the double click from opening another popup.
  button.addEventListener(event, () => (box = open({ outside: true })), { once: true })
  await userEvent[press](button)
  expect(box?.isConnected).toBe(true)
  // A new single press that starts on the glass does count, unlike the one that opened the popup.
  await userEvent.click(glassOf(box!), { position: { x: 1, y: 1 } })
  expect(box?.isConnected).toBe(false)
})

test('who presses twice to close a popup does not press the button that stood below its own', async () => {
  const pressed = vi.fn()
  const footer = Object.assign(document.createElement('footer'), { className: 'outerFooter', innerHTML: '<button>Finish</button>' })
  document.body.append(footer)
  const finish = footer.querySelector('button')!
  finish.addEventListener('click', pressed)
  const box = document.createElement('div')
  // The button fills the window from its corner, so Finish's window coordinates serve as positions
  // within it.
  box.innerHTML = '<button style="position: fixed; inset: 0">Done</button>'
  const close = openPopup(box)
  box.querySelector('button')!.addEventListener('click', close)
  const { left, top, width } = finish.getBoundingClientRect()
  // The first click closes the popup, so the second falls where Finish now lies uncovered.
  await userEvent.dblClick(box.querySelector('button')!, { position: { x: left + width / 2, y: top + 9 } })
  expect([box.isConnected, pressed.mock.calls.length]).toEqual([false, 0])
  await userEvent.click(finish)
  expect(pressed).toHaveBeenCalledOnce()
})

test('a popup goes with its page, and its keys are not those of the page', async () => {
  const hotkey = vi.fn()
  document.addEventListener('keydown', hotkey, { signal: left.signal })
  const box = open()
  await userEvent.keyboard('s')
  expect(hotkey).not.toHaveBeenCalled()
  left.abort()
  expect(box.isConnected).toBe(false)
})

test.each([
  ['wide', 1000, 20, [true, false]],
  ['tall', 20, 1000, [false, true]],
  ['small', 20, 20, [false, false]],
])('a finger on something %s scrolls it, and never the page behind', (_, width, height, scrolls) => {
  const box = open()
  box.innerHTML = `<div style="width: 90px; height: 90px; overflow: auto"><p style="width: ${width}px; height: ${height}px"></p></div>`
  const target = box.querySelector('p')!
  const touch = (type: string, clientX: number, clientY: number): boolean =>
    target.dispatchEvent(
      new TouchEvent(type, { touches: [new Touch({ identifier: 1, target, clientX, clientY })], bubbles: true, cancelable: true }),
    )
  // dispatchEvent gives false once preventDefault was called, so true means the browser may
  // scroll. From 50,50 the first move ends at 20,59: 30 across against 9 down, hence sideways; the
  // second goes 30 up.
  const moves = [
    [-30, 9],
    [9, -30],
  ].map(([x = 0, y = 0]) => touch('touchstart', 50, 50) && touch('touchmove', 50 + x, 50 + y))
  expect(moves).toEqual(scrolls)
})
