import { focusable, tabRound } from '../focus.ts'
import { type EntryHolder, holdEntry } from '../openEntries.ts'
import { restButtons } from '../restButtons.ts'
import { addLayer, isHighest, nextLevel, removeLayer } from './layers.ts'
import { forgetStanding, standOver } from './overPages.ts'

export interface PopupManner {
  /** The class of the glass behind it. */
  glass?: string
  /** What Escape asks for, and a tap outside where `outside` allows it. Without it only the popup's own buttons close it. */
  dismiss?: () => void
  outside?: boolean
  /** Above everything else: messages and questions. */
  urgent?: boolean
  /** The popup goes with the page that it belongs to, and gives way to others that open below it. */
  until?: AbortSignal
  /** Says whether its user has entered something there: it isn't dropped unasked with what lies below. */
  entry?: EntryHolder
}

/** Where the focus goes once a popup has closed. */
const back = new Map<HTMLElement, Element | null>()

/** Shows an element over the page and keeps the focus in it. What it gives back closes it, once. */
export function openPopup(box: HTMLElement, { glass, dismiss, outside, urgent, until, entry }: PopupManner = {}): () => void {
  if (until?.aborted) return () => {}
  const layer = addLayer(nextLevel(urgent), ...(glass ? [pane(glass)] : []), box)
  restButtons(layer)
  const ended = new AbortController()
  const { signal } = ended
  let pressedOutside = false
  let focused: HTMLElement | undefined

  const close = (): void => {
    if (signal.aborted) return
    ended.abort()
    const { activeElement } = document
    const before = back.get(layer)
    back.delete(layer)
    for (const [other, target] of back) if (layer.contains(target)) back.set(other, before ?? null)
    const hadFocus = activeElement === document.body || layer.contains(activeElement)
    forgetStanding(layer)
    removeLayer(layer)
    restButtons(document.body)
    if (hadFocus && before instanceof HTMLElement) before.focus({ preventScroll: true })
  }

  const onKey = (event: KeyboardEvent): void => {
    if (!isHighest(layer)) return
    if (event.key === 'Tab') tabRound(event, box)
    if (event.key !== 'Escape' || event.defaultPrevented) return
    event.preventDefault()
    event.stopImmediatePropagation() // the popup below would take it for its own as soon as this one is gone
    dismiss?.()
  }

  /** A field of the page that asks for the focus meanwhile gets it when the popup closes. */
  const onFocus = ({ target }: FocusEvent): void => {
    if (!isHighest(layer)) return
    if (layer.contains(target as Node)) {
      focused = target as HTMLElement
      return
    }
    back.set(layer, target as Element)
    if (focused?.isConnected) focused.focus({ preventScroll: true })
    else takeFocus(box)
  }

  /**
   * No wish to close is a click whose press came before the popup (what hears fingers opens it as soon as one leaves the glass), one that ends a
   * text selected from the inside out, or the second half of a double one that has opened the popup.
   */
  const onClick = ({ target, detail }: MouseEvent): void => {
    if (outside && detail < 2 && isHighest(layer) && pressedOutside && !box.contains(target as Node)) dismiss?.()
  }

  document.addEventListener('keydown', onKey, { capture: true, signal })
  document.addEventListener('focusin', onFocus, { signal })
  document.addEventListener('click', onClick, { capture: true, signal })
  document.addEventListener('pointerdown', ({ target }) => (pressedOutside = !box.contains(target as Node)), { capture: true, signal })
  until?.addEventListener('abort', close, { signal })
  if (until) standOver(layer, until, entry)
  if (entry) signal.addEventListener('abort', holdEntry(entry))
  holdPage(layer)
  ignoreEarlierEnter(layer)
  layer.addEventListener('keydown', (event) => event.stopPropagation()) // the page's own keys rest

  back.set(layer, document.activeElement)
  box.tabIndex = -1
  if (isHighest(layer)) takeFocus(box)
  return close
}

function pane(glass: string): HTMLElement {
  const element = document.createElement('div')
  element.className = glass
  return element
}

function takeFocus(box: HTMLElement): void {
  const all = focusable(box)
  const first = box.autofocus
    ? box
    : (all.find((one) => one.matches('[autofocus]')) ?? all.find((one) => one.matches('input, textarea')) ?? all[0] ?? box)
  first.focus({ preventScroll: true })
}

/** An Enter that went down before the popup came is no answer to it: the message would be gone unread. */
function ignoreEarlierEnter(layer: HTMLElement): void {
  let pressedHere = false
  const look = (event: KeyboardEvent): void => {
    if (event.key !== 'Enter') return
    if (event.type === 'keydown' && !event.repeat) pressedHere = true
    if (!pressedHere) event.preventDefault()
  }
  layer.addEventListener('keydown', look)
  layer.addEventListener('keypress', look)
}

/** A finger that moves over a popup scrolls what is in it, never the page behind: only where something gives way in the finger's direction. */
function holdPage(layer: HTMLElement): void {
  let [startX, startY] = [0, 0]
  const begin = ({ touches: [finger] }: TouchEvent): void => {
    if (finger) [startX, startY] = [finger.clientX, finger.clientY]
  }
  const move = (event: TouchEvent): void => {
    const [finger, another] = event.touches
    if (!finger || another || !event.cancelable) return
    const isSideways = Math.abs(finger.clientX - startX) > Math.abs(finger.clientY - startY)
    const givesWay = (one: Element): boolean =>
      isSideways ? one.scrollWidth > one.clientWidth + 1 : one.scrollHeight > one.clientHeight + 1
    const path = event.composedPath()
    const inside = path.slice(0, path.indexOf(layer))
    if (!inside.some((one) => one instanceof Element && givesWay(one))) event.preventDefault()
  }
  layer.addEventListener('touchstart', begin, { passive: true })
  layer.addEventListener('touchmove', move, { passive: false })
}
