import { isToday, writeDate } from '../../../kit/texts/dates.ts'
import { applDateFormat } from '../../host/window.ts'

/** When the server gave figures: "Today, 09:42 AM", and of earlier ones the day. */
export function timeText(at: number): string {
  const date = new Date(at)
  return `${isToday(at) ? 'Today' : writeDate(date, applDateFormat())}, ${writeDate(date, 'hh:mm a')}`
}
