import { moveDate } from '../../../../kit/texts/dates.ts'
import { getFirstAndLastDateOfWeek } from '../../../../rules/periods.ts'
import type { CalendarView } from '../../../../wire/calendar/calendarSetup.ts'

/** The first moment of a day, and of the one so many days later: one in the morning where the clocks change at midnight. */
export const toDay = (date: Date, later = 0): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate() + later)
export const isSameDay = (one: Date, other: Date | undefined): boolean => one.toDateString() === other?.toDateString()
export const isSameMonth = (one: Date, other: Date): boolean =>
  one.getMonth() === other.getMonth() && one.getFullYear() === other.getFullYear()
export const firstOfMonth = (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), 1)
/** Calendars begin their weeks with it, whatever the phone's language does. */
export const mondayOf = (date: Date): Date => getFirstAndLastDateOfWeek(date, 1)[0]

/** The days that a view shows: a month has whole weeks. */
export function daysOf(view: CalendarView, day: Date): Date[] {
  if (view === 'DAILY') return [toDay(day)]
  const from = mondayOf(view === 'WEEKLY' ? day : firstOfMonth(day))
  return Array.from({ length: view === 'WEEKLY' ? 7 : 7 * weeksOf(day) }, (_, index) => toDay(from, index))
}

function weeksOf(day: Date): number {
  const first = firstOfMonth(day)
  const before = (first.getDay() + 6) % 7
  const length = new Date(day.getFullYear(), day.getMonth() + 1, 0).getDate()
  return before + length > 35 ? 6 : 5
}

/** Whether a period has all days of a view. */
export const covers = ({ from, to }: { from: Date; to: Date }, days: readonly Date[]): boolean => from <= days[0]! && to >= days.at(-1)!

/** One period on or back. A month is entered at its first day: not every month has a 31st. */
export function moveDay(view: CalendarView, day: Date, by: number): Date {
  if (view === 'MONTHLY') return moveDate(firstOfMonth(day), by, 'months')
  return moveDate(day, view === 'WEEKLY' ? 7 * by : by, 'days')
}
