import { readDate, writeDate } from '../../kit/dates.ts'
import { text } from './texts.ts'

/** The time of day for today and yesterday, the date for any other day; empty when the time can't be read. */
export function getTimeSince(time: string, displayPattern = '', parsePattern = '', now = new Date()): string {
  const date = readDate(time, parsePattern || 'dd-MMM-yyyy hh:mm:ss')
  if (!date) return ''
  const isDay = (daysAgo: number): boolean =>
    new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysAgo).toDateString() === date.toDateString()
  const ofDay = writeDate(date, 'KK:mm a')
  if (isDay(0)) return ofDay
  return isDay(1) ? `${text.yesterday} ${ofDay}` : writeDate(date, displayPattern || 'dd-MMM-yyyy')
}
