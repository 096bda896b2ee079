import { readDate, readTypedDate, writeDate } from '../../../kit/texts/dates.ts'
import { session } from '../../core/session.ts'
import type { Descriptor } from '../Descriptor.ts'

/** How the server writes a date or a time, and which picker of the device chooses one. */
export interface DateManner {
  pattern: string
  picker: 'date' | 'time' | 'datetime-local'
}

export function dateManner({ type, format }: Pick<Descriptor, 'type' | 'format'>): DateManner | undefined {
  const { applDateTime, applDateTimeFormat } = session.server
  const date = applDateTime || 'dd-MMM-yyyy'
  if (format === '[time]') return { pattern: 'HH:mm', picker: 'time' }
  if (format === '[datetime]' || type === 'java.sql.Timestamp')
    return { pattern: applDateTimeFormat || `${date} HH:mm:ss`, picker: 'datetime-local' }
  return format === '[shortdate]' || type === 'java.util.Date' ? { pattern: date, picker: 'date' } : undefined
}

/** A day without a time. */
export const shortDate = (): DateManner => dateManner({ type: '', format: '[shortdate]' })!

/** Typed dates may lack the time. A time alone is no date. */
export function readTyped(text: string, { pattern, picker }: DateManner): Date | undefined {
  const [date = ''] = pattern.split(' ')
  return readTypedDate(text, [pattern, picker === 'time' ? 'HH:mm:ss' : date, session.server.applDateTimeFormat].filter(Boolean))
}

export function tidyDate(text: string, manner: DateManner): string {
  const date = readTyped(text, manner)
  return date ? writeDate(date, manner.pattern) : text.trim()
}

const pickerPatterns = { date: 'yyyy-MM-dd', time: 'HH:mm', 'datetime-local': "yyyy-MM-dd'T'HH:mm" }

export function toPicker(text: string, manner: DateManner): string {
  const date = readTyped(text, manner)
  return date ? writeDate(date, pickerPatterns[manner.picker]) : ''
}

/** The picked date in the server's format; empty when the picker was emptied. */
export function fromPicker(picked: string, { pattern, picker }: DateManner): string {
  const date = readDate(picked, pickerPatterns[picker])
  return date ? writeDate(date, pattern) : ''
}
