import { moveDate } from '../../../../kit/texts/dates.ts'
import type { CalendarEntry } from '../entries/CalendarEntry.ts'

interface Drag {
  entry: CalendarEntry
  /** In a month, and above the hours, days can be told apart, times can't. */
  byDay: boolean
  /** The entry with its new times. */
  move(moved: CalendarEntry): void
}

/** A finger that scrolls doesn't rest for so long first, in milliseconds. */
const longPress = 500
/** A finger, or a mouse, that goes no further is still. */
const still = { mouse: 4, touch: 10 }
/** An hour is 60 pixels high, so these are minutes, too. */
const step = 5
/** By its lower edge a mouse makes an entry longer or shorter. */
const edge = 8
/** Near the end of the window the page moves along. */
const margin = 70

type Point = Pick<PointerEvent, 'clientX' | 'clientY'>

const cells = '.month > [data-day], .ofHours[data-day]'
const cellAt = ({ clientX, clientY }: Point): HTMLElement | undefined =>
  document.elementsFromPoint(clientX, clientY).find((one): one is HTMLElement => one.matches(cells))
const dayOf = (cell: HTMLElement): Date => new Date(Number(cell.dataset.day))
/** Wall clocks count: a day may have 23 hours. */
const moveMinutes = (date: Date, by: number): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), date.getMinutes() + by)
const daysBetween = (one: Date, other: Date): number => Math.round((Number(other) - Number(one)) / 86_400_000)

/** An entry follows the pointer that has gone down on it; where it is let go, `move` hears of it. The entry itself stays where it was. */
export function beginDrag(press: PointerEvent, { entry, byDay, move }: Drag): void {
  const element = press.currentTarget as HTMLElement
  // Above the hours the column below it says which day it is.
  const head = element.closest('.daysHead')?.getBoundingClientRect()
  const cellUnder = ({ clientX, clientY }: Point) => cellAt({ clientX, clientY: head ? head.bottom + 1 : clientY })
  const source = cellUnder(press)
  const isTouch = press.pointerType !== 'mouse'
  const { bottom, height } = element.getBoundingClientRect()
  const isStretched = !byDay && !isTouch && bottom - press.clientY < edge
  // The icons that lie on an entry are pressed, not dragged.
  const isOnIcon = !isStretched && (press.target as Element).closest('.button') !== null
  if (press.button !== 0 || !press.isPrimary || !source || isOnIcon) return
  const heightIn = (cell: HTMLElement, { clientY }: Point): number => clientY - cell.getBoundingClientRect().top
  const grabbedAt = heightIn(source, press)
  const ended = new AbortController()
  const { signal } = ended
  let isDragging = false
  let hold = 0

  const begin = (): void => {
    isDragging = true
    element.classList.add('dragged')
  }
  const end = (): void => {
    clearTimeout(hold)
    ended.abort()
    element.classList.remove('dragged')
    for (const changed of ['translate', 'height']) element.style.removeProperty(changed)
  }
  const follow = (event: PointerEvent): void => {
    const [x, y] = [event.clientX - press.clientX, heightIn(source, event) - grabbedAt]
    const isStill = Math.hypot(x, y) < (isTouch ? still.touch : still.mouse)
    if (!isDragging && isStill) return
    if (!isDragging && isTouch) {
      end()
      return
    }
    if (!isDragging) begin()
    if (isStretched) element.style.height = `${height + y}px`
    else element.style.translate = `${x}px ${y}px`
    if (head) return
    if (event.clientY > innerHeight - margin) document.scrollingElement?.scrollBy(0, step)
    else if (event.clientY < 3 * margin) document.scrollingElement?.scrollBy(0, -step)
  }
  const drop = (event: PointerEvent): void => {
    const target = cellUnder(event)
    const wasDragging = isDragging
    end()
    if (!wasDragging) return
    ignoreNextClick()
    if (!target) return
    const minutes = byDay || entry.isWholeDays ? 0 : Math.round((heightIn(target, event) - grabbedAt) / step) * step
    const days = isStretched ? 0 : daysBetween(dayOf(source), dayOf(target))
    if (!minutes && !days) return
    const moved = (date: Date): Date => moveMinutes(moveDate(date, days, 'days'), minutes)
    const until = moved(entry.end)
    if (!isStretched) move({ ...entry, start: moved(entry.start), end: until })
    else if (until > entry.start) move({ ...entry, end: until, isMoment: false })
  }

  if (isTouch) hold = Number(setTimeout(begin, longPress))
  document.addEventListener('pointermove', follow, { signal })
  document.addEventListener('pointerup', drop, { signal })
  document.addEventListener('pointercancel', end, { signal })
  // Once the entry follows the finger, the page stays, and no menu of the phone comes up.
  const hush = (event: Event): void => {
    if (isDragging) event.preventDefault()
  }
  document.addEventListener('touchmove', hush, { signal, passive: false })
  document.addEventListener('contextmenu', hush, { signal })
}

/** Letting go is no tap. The question that follows may be answered at once. */
function ignoreNextClick(): void {
  const ended = new AbortController()
  const ignore = (event: MouseEvent): void => {
    if (!(event.target as Element).closest('.calendar')) return
    event.stopPropagation()
    event.preventDefault()
  }
  document.addEventListener('click', ignore, { capture: true, signal: ended.signal })
  setTimeout(() => ended.abort(), 50)
}
