import { writeDate } from '../../../kit/dates.ts'
import { text } from '../texts.ts'

/** "09:31 AM", "Yesterday 04:42 PM"; the day itself for earlier ones. */
export function commentTime(at: number, now = new Date()): string {
  const date = new Date(at)
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1)
  const time = writeDate(date, 'hh:mm a')
  if (date.toDateString() === now.toDateString()) return time
  return date.toDateString() === yesterday.toDateString() ? `${text.yesterday} ${time}` : `${writeDate(date, 'dd/MM/yy')} ${time}`
}
