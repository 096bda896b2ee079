/*
 * Turns a timestamp in milliseconds into a rough age in words, and from 30 days on into a written
 * date.
 */
import { writeDate } from '../../../kit/texts/dates.ts'
import { applDateFormat } from '../../host/window.ts'

/** A time as people say it. */
export const TimeAgoPipe = {
  transform(value: number): string {
    const seconds = (Date.now() - value) / 1000
    const days = Math.floor(seconds / 86_400)
    // Put as a negation so that NaN, like a time still to come, gives an empty text.
    if (!(seconds >= 0)) return ''
    if (seconds < 60) return 'Just now'
    if (seconds < 120) return '1 minute ago'
    if (seconds < 3600) return `${Math.floor(seconds / 60)} minutes ago`
    if (seconds < 7200) return '1 hour ago'
    if (!days) return `${Math.floor(seconds / 3600)} hours ago`
    if (days === 1) return 'Yesterday'
    if (days < 7) return `${days} days ago`
    return days < 30 ? `${Math.ceil(days / 7)} week(s) ago` : writeDate(new Date(value), applDateFormat())
  },
}
