import type { CalendarEntry } from './entries/CalendarEntry.ts'
import type { OpenCalendar } from './OpenCalendar.ts'

/** An open calendar, for the functions that draw it: they tell it what its user does. */
export interface DrawnCalendar extends OpenCalendar {
  /** The key of the entry that was opened last. */
  marked?: string
  open(entry: CalendarEntry): void
  remove(entry: CalendarEntry): void
  /** The entry with its new times. */
  move(moved: CalendarEntry): void
  add(day: Date): void
  /** Opens a sheet with the entries of a day, over a week. */
  list(day: Date): void
  /** Whether this is the second tap on the same day: phones tell of single ones only. */
  isTappedTwice(day: Date, tap: MouseEvent): boolean
}
