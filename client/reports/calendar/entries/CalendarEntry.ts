import type { WrittenEntry } from '../../../../wire/calendar/calendarEntries.ts'
import { readEntryKey } from '../../../../wire/calendar/entryKey.ts'
import { text } from '../../texts.ts'
import { toDay } from '../grid/days.ts'
import { timeReader, writeMidnight, writeTime } from './entryTimes.ts'

/** What stands in a calendar: an appointment, leave, a holiday. */
export interface CalendarEntry extends Omit<WrittenEntry, 'start' | 'end'> {
  object: string
  start: Date
  /** The first moment after it, as it is drawn. */
  end: Date
  /** It takes whole days, without a time. */
  isWholeDays: boolean
  /** It has a time, but no length that anybody knows. */
  isMoment: boolean
}

/** What has no length is drawn for so many minutes. */
const shortest = 30

const isMidnight = (date: Date): boolean => Number(date) === Number(toDay(date))

/** So some servers write the end of a day. */
const endOfDay = / 24(?=[:.]00)/

/** "24:00" is the next midnight; but whole days end with the one before the last of them. */
function readEnd(written: string, start: Date, read: (text: string) => Date | undefined): Date | undefined {
  const end = read(written.replace(endOfDay, ' 00'))
  return end && endOfDay.test(written) && !isMidnight(start) ? toDay(end, 1) : end
}

/** Entries without a date that can be read are left out: nobody knows where they stand. */
export function readEntries(written: readonly WrittenEntry[]): CalendarEntry[] {
  const read = timeReader()
  return written.flatMap((one) => {
    const start = read(one.start)
    if (!start) {
      console.error(`The calendar entry "${one.key}" has no date: "${one.start}".`)
      return []
    }
    const end = one.end ? readEnd(one.end, start, read) : start
    const last = end && end >= start ? end : start
    const isWholeDays = isMidnight(start) && isMidnight(last)
    const isMoment = !isWholeDays && last <= start
    const until = isWholeDays ? toDay(last, 1) : isMoment ? shortlyAfter(start) : last
    const { object } = readEntryKey(one.key)
    // Moved, it would lose the length that only its server can read.
    const isReadOnly = one.isReadOnly || !end
    return [{ ...one, title: tidyTitle(one.title), object, start, end: until, isWholeDays, isMoment, isReadOnly }]
  })
}

/** Late in the evening it doesn't go over to the next day. */
const shortlyAfter = (start: Date): Date => new Date(Math.min(Number(start) + shortest * 60_000, Number(toDay(start, 1))))

/** Capitals throughout are hard to read; anything else may hold names. */
function tidyTitle(written: string): string {
  const title = written.trim()
  if (!title) return text.untitled
  return title === title.toUpperCase() ? title.charAt(0) + title.slice(1).toLowerCase() : title
}

/** When it begins and ends, as the server wants it: whole days end with the midnight before the last one, and what has no length gets none. */
export function writeTimes({ start, end, isWholeDays, isMoment }: CalendarEntry): { start: string; end: string } {
  if (isWholeDays) return { start: writeMidnight(start), end: writeMidnight(toDay(end, -1)) }
  return { start: writeTime(start), end: writeTime(isMoment ? start : end) }
}

export const isHoliday = ({ object }: Pick<CalendarEntry, 'object'>): boolean => /holiday/i.test(object)
