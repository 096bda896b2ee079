/*
 * Turns a server date into the short text shown beside a post, in the formats of the session or
 * their defaults.
 */
import { isDay, readDate, writeDate } from '../../../kit/texts/dates.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { text } from '../texts.ts'

/** "Today 09:12", "Yesterday 16:42"; earlier days as the server writes them. */
export function dayAndTime(written: string): string {
  const date = readDate(written, session.server.applDateTimeFormat || 'dd-MMM-yyyy HH:mm:ss')
  // What can't be read is shown unchanged.
  if (!date) return written
  // Taken once, so that both day checks agree at midnight.
  const now = new Date()
  const time = writeDate(date, 'HH:mm')
  if (isDay(date, 0, now)) return `${text.today} ${time}`
  return `${isDay(date, 1, now) ? frame.yesterday : writeDate(date, session.server.applDateTime || 'dd-MMM-yyyy')} ${time}`
}
