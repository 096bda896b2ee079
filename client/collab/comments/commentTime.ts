import { isDay, writeDate } from '../../../kit/texts/dates.ts'
import { text } from '../../core/texts.ts'

/** "09:31 AM", "Yesterday 04:42 PM"; the day itself for earlier ones. */
export function commentTime(at: number, now = new Date()): string {
  const date = new Date(at)
  const time = writeDate(date, text.timeOfDay)
  if (isDay(date, 0, now)) return time
  return isDay(date, 1, now) ? `${text.yesterday} ${time}` : `${writeDate(date, 'dd/MM/yy')} ${time}`
}
