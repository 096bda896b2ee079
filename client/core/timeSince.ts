import { isDay, readDate, writeDate } from '../../kit/texts/dates.ts'
import { text } from './texts.ts'

/** The time of day for today and yesterday, the date for any other day; empty when the time can't be read. */
export function getTimeSince(time: string, displayPattern = '', parsePattern = '', now = new Date()): string {
  const date = readDate(time, parsePattern || 'dd-MMM-yyyy hh:mm:ss')
  if (!date) return ''
  if (isDay(date, 0, now)) return writeDate(date, text.timeOfDay)
  return isDay(date, 1, now) ? `${text.yesterday} ${writeDate(date, text.timeOfDay)}` : writeDate(date, displayPattern || 'dd-MMM-yyyy')
}

/** When something was posted: the time for today, no more than the day for yesterday, both for any other day. What can't be read stays as it is. */
export function getDisplayDate(time: string, now = new Date()): string {
  const date = readDate(time, 'dd-MMM-yyyy HH:mm:ss')
  if (!date) return time
  if (isDay(date, 0, now)) return writeDate(date, text.timeOfDay)
  return isDay(date, 1, now) ? text.yesterday : writeDate(date, `dd-MMM-yy ${text.timeOfDay}`)
}
