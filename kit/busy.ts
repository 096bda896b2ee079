import { tabRound } from './focus.ts'
import { addLayer, isHighest, moveLayer, nextLevel, removeLayer } from './layers.ts'

interface Wait {
  text: string
  level: number
}

/** Several may be on at once. One sign shows the last of them, in front of what stood there when it began. */
const waits: Wait[] = []
let sign: { layer: HTMLElement; ended: AbortController } | undefined
let shownSince = 0
let shownUntil = Number.NEGATIVE_INFINITY

const box = document.createElement('div')
const message = document.createElement('div')
/** Below the message: a bar of progress, buttons of those who can do without the end. */
export const busyExtras = document.createElement('div')
draw()

/** Shows that the user must wait, from 300 ms on, until the work ends, however it ends. */
export async function busy<T>(text: string, work: () => Promise<T>): Promise<T> {
  const end = beginBusy(text)
  try {
    return await work()
  } finally {
    end()
  }
}

/** For callers that can't wrap their work; what it gives back ends the wait, once. */
export function beginBusy(text: string): () => void {
  const wait = { text, level: nextLevel() }
  waits.push(wait)
  show()
  return () => {
    const place = waits.indexOf(wait)
    if (place < 0) return
    waits.splice(place, 1)
    show()
  }
}

/** A new text for the wait that is on. */
export function busyText(text: string): void {
  const wait = waits.at(-1)
  if (!wait) return
  wait.text = text
  show()
}

function draw(): void {
  box.className = 'loadingPnl'
  box.setAttribute('role', 'status')
  const spinner = document.createElement('div')
  spinner.className = 'newLoadingPnl'
  message.className = 'busyIndicatorMessage'
  busyExtras.className = 'loadingPanelContainer'
  box.append(spinner, message, busyExtras)
}

function show(): void {
  const wait = waits.at(-1)
  if (!wait) {
    hide()
    return
  }
  if (message.textContent !== wait.text) message.textContent = wait.text
  if (sign) moveLayer(sign.layer, wait.level)
  else sign = begin(wait.level)
}

function begin(level: number): { layer: HTMLElement; ended: AbortController } {
  const glass = document.createElement('div')
  glass.className = 'backgroundGlass'
  const layer = addLayer(level, glass, box)
  layer.classList.add('waiting')
  // Steps that follow one another are one wait to the user: the sign doesn't blink between them.
  const now = performance.now()
  if (now - shownUntil > 150) shownSince = now
  layer.style.setProperty('--waited', `${Math.round(now - shownSince)}ms`)
  const ended = new AbortController()
  const heard = { capture: true, signal: ended.signal }
  document.addEventListener('keydown', (event) => holdKey(event, layer), heard)
  document.addEventListener('click', (event) => holdClick(event, layer), heard)
  return { layer, ended }
}

function hide(): void {
  if (!sign) return
  sign.ended.abort()
  removeLayer(sign.layer)
  sign = undefined
  shownUntil = performance.now()
}

/** Typing goes on while a request runs, for the focus stays where it is; what would start something new does not. */
function holdKey(event: KeyboardEvent, layer: HTMLElement): void {
  if (!isHighest(layer)) return
  if (event.key === 'Tab') tabRound(event, box)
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
