import { html, render } from 'lit'
import { tabRound } from '../focus.ts'
import { restButtons } from '../restButtons.ts'
import { texts } from '../texts/language.ts'
import { unlessEnded } from '../within.ts'
import { addLayer, isHighest, moveLayer, nextLevel, removeLayer } from './layers.ts'

export interface Wait {
  say(text: string): void
  end(): void
}

interface Running {
  text: string
  /** Below the text: how far the work is, or a button for those who can do without its end. */
  extras?: Node
  level: number
  stop?: AbortController
  /** Its user has waited so long that he may stop it. */
  isLong?: boolean
}

/** What whoever waits may press after a while, also where a page of its own shows how far something is. */
export const words = texts({ goOn: ["Don't wait", 'Не ждать'] })

/** A network may be gone although the phone still shows it. Whoever has waited this long would rather end the client, and lose his entry. */
export const patience = 15_000

/** For so long the sign can't be seen, nor take a tap: short waits stay calm. */
const unseen = 300

/** Several may be on at once. One sign shows the last of them, in front of what stood there when it began. */
const running: Running[] = []
let sign: { layer: HTMLElement; gone: AbortController } | undefined
let since = 0
let until = Number.NEGATIVE_INFINITY

/**
 * Shows that the user must wait, from 300 ms on, until the work ends, however it ends. `stop` ends work that can be stopped: after a while
 * its user may do so.
 */
export function busy<T>(text: string, work: (signal: AbortSignal) => Promise<T>, stop: AbortController): Promise<T>
export function busy<T>(text: string, work: () => Promise<T>, stop?: AbortController): Promise<T>
export async function busy<T>(text: string, work: (signal: AbortSignal) => Promise<T>, stop?: AbortController): Promise<T> {
  const { signal } = stop ?? new AbortController()
  const wait = begin({ text, stop, level: nextLevel() })
  const offer = (): void => {
    // A popup may have opened meanwhile that waits for the same.
    Object.assign(wait, { isLong: true, level: nextLevel() })
    show()
  }
  const held = sign ? performance.now() - since : 0
  const timer = stop && setTimeout(offer, patience - held)
  try {
    return await work(signal)
  } finally {
    clearTimeout(timer)
    end(wait)
  }
}

/** For work that goes on by itself: after a while its user needn't wait for the end. Nothing where he hasn't. */
export const waitFor = <T>(text: string, work: () => Promise<T>): Promise<T | undefined> =>
  busy(text, (signal) => unlessEnded(signal, work()), new AbortController())

/** What is on its way together was begun by one press, and its user sees one wait: he ends all that can be stopped. */
function goOn(): void {
  for (const wait of running) {
    wait.isLong = false
    wait.stop?.abort()
  }
  show()
}

/** How many places say themselves that something is on its way to them. */
let placeholders = 0

/** For work whose result has placeholders on the page: no sign covers them, unless it has a button for its user. */
export async function waitInPlace<T>(work: () => Promise<T>): Promise<T> {
  placeholders++
  try {
    return await work()
  } finally {
    placeholders--
    show()
  }
}

/** For a wait that has more to say than one text, or whose work can't be wrapped. `extras` stand below the text. */
export function beginWait(text: string, extras?: Node): Wait {
  const wait = begin({ text, extras, level: nextLevel() })
  // Its button comes where the finger has just been.
  if (extras) setTimeout(() => sign && restButtons(sign.layer), unseen - (performance.now() - since))
  return {
    say(news) {
      wait.text = news
      show()
    },
    end: () => end(wait),
  }
}

function begin(wait: Running): Running {
  running.push(wait)
  show()
  return wait
}

function end(wait: Running): void {
  const place = running.indexOf(wait)
  if (place >= 0) running.splice(place, 1)
  show()
}

/** The sign of a wait, for a place of its own in a page that stays usable. */
export const drawWait = (text: string, extras?: unknown) => html`
  <div class="loadingPnl" role="status">
    <div class="newLoadingPnl"></div>
    <div class="busyIndicatorMessage">${text}</div>
    ${extras}
  </div>`

function show(): void {
  const last = running.findLast(({ extras, isLong }) => extras || isLong || !placeholders)
  if (!last) {
    hide()
    return
  }
  const level = Math.max(...running.map((wait) => wait.level))
  sign ??= cover(level)
  moveLayer(sign.layer, level)
  const button = html`<button type="button" class="button" @click=${goOn}>${words.goOn}</button>`
  const below = [last.extras, running.some(({ isLong }) => isLong) ? button : null]
  render(html`<div class="backgroundGlass"></div>${drawWait(last.text, below)}`, sign.layer)
}

function cover(level: number): { layer: HTMLElement; gone: AbortController } {
  const layer = addLayer(level)
  layer.classList.add('waiting')
  // Steps that follow one another are one wait to the user: the sign doesn't blink between them.
  const now = performance.now()
  if (now - until > 150) since = now
  layer.style.setProperty('--waited', `${Math.round(now - since)}ms`)
  const gone = new AbortController()
  const heard = { capture: true, signal: gone.signal }
  document.addEventListener('keydown', (event) => holdKey(event, layer), heard)
  document.addEventListener('click', (event) => holdClick(event, layer), heard)
  return { layer, gone }
}

function hide(): void {
  if (!sign) return
  sign.gone.abort()
  removeLayer(sign.layer)
  sign = undefined
  until = performance.now()
}

/** Typing goes on while a request runs, for the focus stays where it is; what would start something new does not. */
function holdKey(event: KeyboardEvent, layer: HTMLElement): void {
  if (!isHighest(layer)) return
  if (event.key === 'Tab') tabRound(event, layer)
  const isCommand = /^(Enter|Escape|F\d+)$/.test(event.key) || event.ctrlKey || event.altKey || event.metaKey
  if (!isCommand || layer.contains(event.target as Node)) return
  event.stopImmediatePropagation()
  if (event.key === 'Enter') event.preventDefault()
}

/** The glass stops the finger; this stops a button that is pressed by key. */
function holdClick(event: MouseEvent, layer: HTMLElement): void {
  if (!event.isTrusted || !isHighest(layer) || layer.contains(event.target as Node)) return
  event.preventDefault()
  event.stopImmediatePropagation()
}
