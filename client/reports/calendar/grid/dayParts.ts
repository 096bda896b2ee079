import type { CalendarEntry } from '../entries/CalendarEntry.ts'
import { toDay } from './days.ts'

/** What a day has of an entry: minutes from midnight to midnight. */
export interface DayPart {
  entry: CalendarEntry
  from: number
  to: number
  /** The whole day belongs to it. */
  isWhole: boolean
  /** It goes over from the day before, or to the next one. */
  goesOn: boolean
}

const wholeDay = 1440
/** As the clock on the wall has it: some days have 23 hours, some 25. */
const minutesOf = (date: Date): number => date.getHours() * 60 + date.getMinutes()
const dayNumber = (date: Date): number => Math.round(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000)

/** For each of these days, which follow one another, what stands in it, in the order in which it is read. */
export function partsOfDays(days: readonly Date[], entries: readonly CalendarEntry[]): DayPart[][] {
  const parts: DayPart[][] = days.map(() => [])
  const ends = days.map((day) => toDay(day, 1))
  const first = dayNumber(days[0]!)
  for (const entry of entries) {
    const { start, end } = entry
    for (let index = Math.max(dayNumber(start) - first, 0); days[index] && days[index]! < end; index++) {
      const [day, next] = [days[index]!, ends[index]!]
      const [from, to] = [start > day ? minutesOf(start) : 0, end < next ? minutesOf(end) : wholeDay]
      const isWhole = from === 0 && to === wholeDay
      parts[index]!.push({ entry, from, to, isWhole, goesOn: isWhole && (start < day || end > next) })
    }
  }
  for (const all of parts) all.sort(inOrder)
  return parts
}

/** Whole days first, and of those what has been there for longest: so a bar stays in its line from day to day. */
function inOrder(one: DayPart, other: DayPart): number {
  if (one.isWhole !== other.isWhole) return one.isWhole ? -1 : 1
  const [a, b] = [one.entry, other.entry]
  if (one.isWhole) return Number(a.start) - Number(b.start) || Number(b.end) - Number(a.end) || a.title.localeCompare(b.title)
  return one.from - other.from || other.to - one.to || a.title.localeCompare(b.title)
}

/** What takes whole days, once for all days that it takes: the numbers of the first one and the last. */
export function spansOf(parts: readonly DayPart[][]): { entry: CalendarEntry; from: number; to: number }[] {
  const spans: { entry: CalendarEntry; from: number; to: number }[] = []
  for (const [index, day] of parts.entries())
    for (const { entry, isWhole } of day) {
      if (!isWhole) continue
      const before = spans.find((span) => span.entry === entry && span.to === index - 1)
      if (before) before.to = index
      else spans.push({ entry, from: index, to: index })
    }
  return spans
}
