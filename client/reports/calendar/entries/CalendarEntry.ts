import { moveDate, readDate, writeDate } from '../../../../kit/texts/dates.ts'
import type { WrittenEntry } from '../../../../wire/calendar/calendarEntries.ts'
import { readEntryKey } from '../../../../wire/calendar/entryKey.ts'
import { dateManner, shortDate } from '../../../fields/values/dateText.ts'
import { normaliseDateTime } from './normaliseDateTime.ts'

/** What stands in a calendar: an appointment, leave, a holiday. */
export interface CalendarEntry extends Omit<WrittenEntry, 'start' | 'end'> {
  object: string
  start: Date
  /** The first moment after it. */
  end: Date
  /** It takes whole days, without a time. */
  isWholeDays: boolean
}

/** What has no end, or ends before it begins, is drawn for so many minutes. */
const shortest = 30

const isMidnight = (date: Date): boolean => date.getHours() + date.getMinutes() + date.getSeconds() === 0

/** A long period has many entries and few days, and reading a date by its pattern takes long. */
function timeReader(): (text: string) => Date | undefined {
  const { pattern } = shortDate()
  const days = new Map<string, Date | undefined>()
  return (text) => {
    const [day = '', time = ''] = normaliseDateTime(text).split(' ')
    if (!days.has(day)) days.set(day, readDate(day, pattern))
    const date = days.get(day)
    const [hours, minutes, seconds] = time.split(':').map(Number)
    if (!date || !(hours! < 24 && minutes! < 60)) return undefined
    return new Date(date.getFullYear(), date.getMonth(), date.getDate(), hours, minutes, seconds || 0)
  }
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
    const end = one.end ? read(one.end) : undefined
    const last = end && end >= start ? end : start
    const isWholeDays = isMidnight(start) && isMidnight(last)
    // Its last day counts, too.
    const until = isWholeDays ? moveDate(last, 1, 'days') : last > start ? last : new Date(start.getTime() + shortest * 60_000)
    return [{ ...one, title: tidyTitle(one.title), object: readEntryKey(one.key).object, start, end: until, isWholeDays }]
  })
}

/** Capitals throughout are hard to read; anything else may hold names. */
function tidyTitle(title: string): string {
  const text = title.trim()
  return text === text.toUpperCase() ? text.charAt(0) + text.slice(1).toLowerCase() : text
}

export const writeTime = (date: Date): string => writeDate(date, dateManner({ type: 'java.sql.Timestamp', format: '' })!.pattern)

/** The end as the server wants it: of whole days the last one. */
export const lastMoment = ({ end, isWholeDays }: Pick<CalendarEntry, 'end' | 'isWholeDays'>): Date =>
  isWholeDays ? moveDate(end, -1, 'days') : end
export const isHoliday = ({ object }: Pick<CalendarEntry, 'object'>): boolean => /holiday/i.test(object)
