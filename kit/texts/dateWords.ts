import { moveDate, readDate, writeDate } from './dates.ts'

const units = { D: 'days', W: 'weeks', M: 'months', Y: 'years' } as const
const call = /^(LAST|NEXT)\s*\(\s*(\d{1,5})\s*(?:,\s*["']?([DWMY])["']?\s*)?\)$/

/** So long before today (-1) or after it (1). Without a unit it is counted in days. */
export function awayFromToday(direction: 1 | -1, count: number, unit: string = 'D'): Date {
  const known = units[unit.toUpperCase() as keyof typeof units]
  if (!known || !Number.isInteger(count)) throw new Error(`"${count}, ${unit}" is no span of time.`)
  return moveDate(new Date(), direction * count, known)
}

/** "LAST(3,M)" was three months ago, "NEXT(2)" is the day after tomorrow; whatever says neither is today. */
export function readDateWord(word: string): Date {
  const [, side, count, unit] = call.exec(word.trim().toUpperCase()) ?? []
  if (!side && /^(LAST|NEXT)/i.test(word.trim())) console.error(`The date "${word}" can't be read: it is today.`)
  return side ? awayFromToday(side === 'LAST' ? -1 : 1, Number(count), unit) : new Date()
}

const isWord = (text: string): boolean => /^\s*(LAST|NEXT|CURRENT_)/i.test(text)

/** A month ("03/2026") that may be written as such a word; anything else as it is. */
export const readMonthWord = (text: string): string => (isWord(text) ? writeDate(readDateWord(text), 'MM/yyyy') : text.trim())
/** The same for a year. */
export const readYearWord = (text: string): string => (isWord(text) ? writeDate(readDateWord(text), 'yyyy') : text.trim())

/** "03/2026" is "Mar 2026" for people. */
export function writeMonth(month: string): string {
  const date = readDate(month, 'MM/yyyy')
  return date ? writeDate(date, 'MMM yyyy') : month
}
