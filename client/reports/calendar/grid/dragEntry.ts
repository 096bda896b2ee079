import { moveDate } from '../../../../kit/texts/dates.ts'
import type { CalendarEntry } from '../entries/CalendarEntry.ts'

interface Drag {
  entry: CalendarEntry
  /** Minutes from midnight to its lower edge. It has none in a month, nor above the hours: there days can be told apart, but no times. */
  end?: number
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
const toStep = (minutes: number): number => Math.round(minutes / step) * step
/** Wall clocks count: a day may have 23 hours. */
const atMinute = (day: Date, minute: number): Date => new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, minute)
const moveMinutes = (date: Date, by: number): Date => atMinute(date, date.getHours() * 60 + date.getMinutes() + by)
const daysBetween = (one: Date, other: Date): number => Math.round((Number(other) - Number(one)) / 86_400_000)

/** An entry follows the pointer that has gone down on it; where it is let go, `move` hears of it. The entry itself stays where it was. */
export function beginDrag(press: PointerEvent, { entry, end: lowerEdge, move }: Drag): void {
  const element = press.currentTarget as HTMLElement
  // Above the hours the column below it says which day it is.
  const head = element.closest('.daysHead')?.getBoundingClientRect()
  const cellUnder = ({ clientX, clientY }: Point) => cellAt({ clientX, clientY: head ? head.bottom + 1 : clientY })
  const source = cellUnder(press)
  const isTouch = press.pointerType !== 'mouse'
  if (press.button !== 0 || !press.isPrimary || !source) return
  const heightIn = (cell: HTMLElement, { clientY }: Point): number => clientY - cell.getBoundingClientRect().top
  const grabbedAt = heightIn(source, press)
  // Under the mouse a short entry is higher than it lasts.
  const isStretched = lowerEdge !== undefined && !isTouch && grabbedAt <= lowerEdge && grabbedAt > lowerEdge - edge
  // The icons that lie on an entry are pressed, not dragged.
  if (!isStretched && (press.target as Element).closest('.button')) return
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
    if (isStretched) element.style.height = `${event.clientY - element.getBoundingClientRect().top}px`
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
    if (isStretched) {
      const until = atMinute(dayOf(source), toStep(heightIn(source, event)))
      if (until > entry.start && Number(until) !== Number(entry.end)) move({ ...entry, end: until, isMoment: false })
      return
    }
    const minutes = lowerEdge === undefined ? 0 : toStep(heightIn(target, event) - grabbedAt)
    const days = daysBetween(dayOf(source), dayOf(target))
    if (!minutes && !days) return
    const moved = (date: Date): Date => moveMinutes(moveDate(date, days, 'days'), minutes)
    move({ ...entry, start: moved(entry.start), end: moved(entry.end) })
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
