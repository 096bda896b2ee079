import { isDay, writeDate } from '../../../kit/texts/dates.ts'
import { text as frame } from '../../core/texts.ts'
import { text } from '../texts.ts'

/** When the server gave the figures, by calendar days: "Today, 09:42 AM". */
export function getRefreshTimeText(time: number, now = new Date()): string {
  const date = new Date(time)
  if (isDay(date, 0, now)) return `${text.refreshedToday} ${writeDate(date, frame.timeOfDay)}`
  return isDay(date, 1, now) ? text.refreshedYesterday : writeDate(date, 'dd/MM/yy')
}
