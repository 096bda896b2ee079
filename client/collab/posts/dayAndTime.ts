import { readDate, writeDate } from '../../../kit/dates.ts'
import { session } from '../../core/session.ts'
import { text } from '../texts.ts'

const dayOf = (date: Date): number => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime()
const oneDay = 24 * 60 * 60 * 1000

/** "Today 09:12", "Yesterday 16:42"; earlier days as the server writes them. */
export function dayAndTime(written: string): string {
  const date = readDate(written, session.server.applDateTimeFormat || 'dd-MMM-yyyy HH:mm:ss')
  if (!date) return written
  const days = Math.round((dayOf(new Date()) - dayOf(date)) / oneDay)
  const day = days === 0 ? text.today : days === 1 ? text.yesterday : writeDate(date, session.server.applDateTime || 'dd-MMM-yyyy')
  return `${day} ${writeDate(date, 'HH:mm')}`
}
