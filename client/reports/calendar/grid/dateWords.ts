import { capital } from '../../../../kit/texts/capital.ts'
import { moveDate, writeDate } from '../../../../kit/texts/dates.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { language } from '../../../../kit/texts/language.ts'
import type { CalendarView } from '../../../../wire/calendar/calendarSetup.ts'
import { shortDate } from '../../../fields/values/dateText.ts'
import { text } from '../../texts.ts'
import type { CalendarEntry } from '../entries/CalendarEntry.ts'
import type { DayPart } from './dayParts.ts'
import { isSameDay, mondayOf, toDay } from './days.ts'

const writer = (how: Intl.DateTimeFormatOptions) => {
  const format = new Intl.DateTimeFormat(language, how)
  return (date: Date): string => format.format(date)
}
export const weekdayOf = writer({ weekday: 'short' })
const monthName = writer({ month: 'long' })
const dayOfYear = new Intl.DateTimeFormat(language, { day: 'numeric', month: 'short' })
/** As it stands beside a day: Russian bends it. */
const shortMonth = (date: Date): string => dayOfYear.formatToParts(date).find(({ type }) => type === 'month')!.value
const dayOfMonth = (date: Date): string => writeDate(date, 'dd')

/** The name of a month, from 1 to 12. */
export const getMonthName = (month: number): string => monthName(new Date(2000, month - 1, 1))
export const monthAndYear = (date: Date): string => `${capital(getMonthName(date.getMonth() + 1))}\u00a0${date.getFullYear()}`
const dayAndMonth = (date: Date): string => `${dayOfMonth(date)} ${shortMonth(date)}`

/** What stands above the calendar: "January 2027", "04 – 10 Jan", "05 Jan". */
export function dateString(view: CalendarView, day: Date): string {
  if (view === 'MONTHLY') return monthAndYear(day)
  if (view === 'DAILY') return dayAndMonth(day)
  const monday = mondayOf(day)
  return `${dayOfMonth(monday)} – ${dayAndMonth(moveDate(monday, 6, 'days'))}`
}

/** "Today, 05-Jan-2027", "Wed, 06-Jan-2027" */
export const dayTitle = (day: Date): string =>
  `${isSameDay(day, new Date()) ? text.today : `${weekdayOf(day)},`} ${writeDate(day, shortDate().pattern)}`

export const countWords = (count: number): string => (count > 1 ? fillIn(text.entries, count) : count ? text.oneEntry : text.noEntries)
/** For those who can't see what lies in a day. Until the entries are there, it is the day alone. */
export const dayLabel = (day: Date, count: number | undefined): string =>
  `${weekdayOf(day)} ${writeDate(day, shortDate().pattern)}${count === undefined ? '' : `, ${countWords(count)}`}`

const clock = (minutes: number): string =>
  `${String(Math.floor(minutes / 60) % 24).padStart(2, '0')}:${String(minutes % 60).padStart(2, '0')}`
/** When it begins on this day, and when it ends where anybody knows. */
export const timesOf = ({ entry, from, to }: DayPart): string[] => (entry.isMoment ? [from] : [from, to]).map(clock)

const writeMinute = (date: Date): string => writeDate(date, 'HH:mm')
/** "Thu, 07-Jan-2027, 10:00–11:30", "Thu, 07-Jan-2027 – Fri, 08-Jan-2027" */
export function describeTimes({ start, end, isWholeDays, isMoment }: CalendarEntry): string {
  if (isWholeDays) return [...new Set([start, toDay(end, -1)].map(dayTitle))].join(' – ')
  return `${dayTitle(start)}, ${(isMoment ? [start] : [start, end]).map(writeMinute).join('–')}`
}
