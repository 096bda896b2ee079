import { add, format, isValid, parse } from 'date-fns'

/** One sign between days, months and years, whichever of the usual ones was written. */
const oneSign = (text: string): string => text.trim().replace(/[/.]/g, '-')
/** Where a pattern has no AM or PM, the server means the hour of the full day, also under the signs for half of it. */
const fullDay = (pattern: string): string => (pattern.includes('a') ? pattern : pattern.replace(/[hK]/g, 'H'))
/** Some servers write months like minutes: beside a day or a year "mm" is the month. */
const realMonth = (pattern: string): string => pattern.replace(/(?<=[dy][-/.]?)mm|mm(?=[-/.]?[dy])/g, 'MM')
const readPattern = (pattern: string): string => fullDay(realMonth(pattern))

const hasShortYear = (pattern: string): boolean => /(?:^|[^y])yy(?:$|[^y])/.test(pattern)

/** Missing parts are those of today. A year of two digits reaches 20 years ahead: "58" is a birthday, not an appointment. */
function reference(pattern: string): Date {
  const now = new Date()
  // The library looks from here for the nearest such year, up to 49 years ahead.
  if (hasShortYear(pattern)) now.setFullYear(now.getFullYear() - 29)
  return now
}

/** A date text in one of the server's patterns ("dd-MMM-yyyy hh:mm:ss"); nothing when it is something else. */
export function readDate(text: string, pattern: string): Date | undefined {
  // Without a pattern "" would be this very moment, and what has no end would have ended.
  if (!text.trim()) return undefined
  const date = parse(oneSign(text), readPattern(oneSign(pattern)), reference(pattern))
  // "24" in the place of "2024" is no year of the Romans.
  return isValid(date) && date.getFullYear() > 99 ? date : undefined
}

export const writeDate = (date: Date, pattern: string): string => format(date, readPattern(pattern))

const shorter = (pattern: string): string[] => [pattern, pattern.replace(/MMM+/, 'MM')].flatMap((one) => [one, one.replace('yyyy', 'yy')])

/** A date as somebody has typed it for one of these patterns: the month may be a number, the year may have two digits, seconds may be missing. */
export const readTypedDate = (text: string, patterns: readonly string[]): Date | undefined =>
  patterns
    .flatMap((one) => [one, one.replace(/:ss$/, '')])
    .flatMap(shorter)
    .map((one) => readDate(text, one))
    .find(Boolean)

/** The text in another pattern, or as it is when it doesn't fit the first. */
export function getValidDateString(text: string, from: string, to: string): string {
  const date = readDate(text, from)
  return date ? writeDate(date, to) : text
}

/** So many days, weeks, months or years later. A month that is too short for the day ends on its last one. */
export const moveDate = (date: Date, count: number, unit: 'days' | 'weeks' | 'months' | 'years'): Date => add(date, { [unit]: count })

/** Whether it was today, or so many days ago. */
export const isDay = (date: Date, daysAgo: number, now: Date): boolean =>
  new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysAgo).toDateString() === date.toDateString()

export const isToday = (time: number): boolean => isDay(new Date(time), 0, new Date())

/** A month as the server writes it: "202701". */
export const periodOf = (date: Date): string => writeDate(date, 'yyyyMM')
