import { periodOf, readDate, readTypedDate, writeDate } from '../kit/texts/dates.ts'
import { Refusal } from './Refusal.ts'

/** How long a period is, in the order in which the lengths are offered. */
export const periodCodes = ['D', 'W', 'M', 'Y', 'A', 'P'] as const
export type PeriodCode = (typeof periodCodes)[number]

/** Its first day and its last. */
export type Range = readonly [from: Date, to: Date]

interface PeriodKind {
  /** The one that is offered first; `day` is today. */
  begin(day: Date): Range
  /** By what it is called in the box: "202612". */
  write(range: Range): string
  /** What somebody has typed there, or why it is no such period. Nothing can be typed for a week. */
  read?(typed: string): Range | Refusal
  /** One such step on, or back. */
  step(range: Range, by: 1 | -1): Range
}

const earliestYear = 1900
const addDays = (date: Date, days: number): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days)
const moveDays = ([from, to]: Range, days: number): Range => [addDays(from, days), addDays(to, days)]
const isLastOfMonth = (date: Date): boolean => addDays(date, 1).getDate() === 1

/** What ends with a February ends with it in leap years, too. */
const moveYears = (date: Date, years: number): Date =>
  isLastOfMonth(date)
    ? new Date(date.getFullYear() + years, date.getMonth() + 1, 0)
    : new Date(date.getFullYear() + years, date.getMonth(), date.getDate())

export const getMonthRange = (month: number, year: number): Range => [new Date(year, month - 1, 1), new Date(year, month, 0)]
const yearRange = (year: number): Range => [new Date(year, 0, 1), new Date(year, 12, 0)]
/** The two months before this one. `flag`: 1 for those who count what lies before January and February to the year after. */
export function getLastTwoMonthsRange(month: number, year: number, flag: 0 | 1 = 0): Range {
  const counted = month < 3 ? year + flag : year
  return [new Date(counted, month - 3, 1), new Date(counted, month - 1, 0)]
}

/** 1 for Monday to 7 for Sunday, as people count where the phone's language is spoken. */
function firstWeekday(): number {
  const locale = new Intl.Locale(navigator.language) as { getWeekInfo?(): { firstDay: number }; weekInfo?: { firstDay: number } }
  return (locale.getWeekInfo?.() ?? locale.weekInfo)?.firstDay ?? 1
}

/** The week in which a day lies: it begins with the last such weekday up to that day. */
export function getFirstAndLastDateOfWeek(day: Date, first = firstWeekday()): Range {
  const from = addDays(day, -((day.getDay() - first + 7) % 7))
  return [from, addDays(from, 6)]
}

/** Counted from the last day of the year before. */
export function getWeekNo(date: Date): number {
  const days = Math.round((date.getTime() - new Date(date.getFullYear(), 0, 0).getTime()) / 86_400_000)
  return Math.floor(days / 7) + 1
}

const readMonth =
  (rangeOf: typeof getMonthRange) =>
  (typed: string): Range | Refusal => {
    if (typed.length !== 6) return new Refusal('monthLength')
    if (!/^\d+$/.test(typed)) return new Refusal('digitsOnly')
    const [year, month] = [Number(typed.slice(0, 4)), Number(typed.slice(4))]
    return year >= earliestYear && month >= 1 && month <= 12 ? rangeOf(month, year) : new Refusal('monthOutside')
  }

function readDay(typed: string, pattern: string): Range | Refusal {
  const day = readTypedDate(typed, [pattern])
  if (!day) return new Refusal('noDay')
  return day.getFullYear() < earliestYear ? new Refusal('dayOutside') : [day, day]
}

function readYear(typed: string): Range | Refusal {
  if (typed.length !== 4) return new Refusal('yearLength')
  if (!/^\d+$/.test(typed)) return new Refusal('digitsOnly')
  return Number(typed) >= earliestYear ? yearRange(Number(typed)) : new Refusal('yearOutside')
}

/** `start` and `end`: an accounting year of the company, as the server writes them. Without one it is that of the calendar. */
function accountingYear(start: string, end: string): PeriodKind {
  const [first, last] = [start, end].map((date) => readDate(date.slice(0, 10), 'yyyy-MM-dd'))
  const [from, to] = first && last ? [first, last] : yearRange(new Date().getFullYear())
  const inYears = (one: number, other: number): Range => [
    moveYears(from, one - from.getFullYear()),
    moveYears(to, other - to.getFullYear()),
  ]
  const span = to.getFullYear() - from.getFullYear()
  return {
    begin(day) {
      const latest = day.getFullYear()
      const year = [latest - span, latest].find((one) => addDays(inYears(one, one + span)[1], 1) > day) ?? latest
      return inYears(year, year + span)
    },
    write: ([one, other]) => `${one.getFullYear()}-${other.getFullYear()}`,
    read(typed) {
      if (typed.length !== 9) return new Refusal('monthLength')
      const years = [typed.slice(0, 4), typed.slice(5)]
      if (!years.every((year) => /^\d+$/.test(year))) return new Refusal('digitsOnly')
      const [one, other] = years.map(Number) as [number, number]
      if (one > other) return new Refusal('yearsReversed')
      return one >= earliestYear ? inYears(one, other) : new Refusal('monthOutside')
    },
    step: ([one, other], by) => [moveYears(one, by), moveYears(other, by)],
  }
}

/** All kinds of periods of an object. `pattern`: that of a typed day. */
export const periodKinds = (
  { yearStart, yearEnd }: { yearStart: string; yearEnd: string },
  pattern: string,
): Record<PeriodCode, PeriodKind> => ({
  D: {
    begin: (day) => [day, day],
    write: ([day]) => writeDate(day, pattern),
    read: (typed) => readDay(typed, pattern),
    step: moveDays,
  },
  W: {
    begin: (day) => getFirstAndLastDateOfWeek(day),
    write: ([first]) => String(getWeekNo(first)),
    step: (range, by) => moveDays(range, 7 * by),
  },
  M: {
    begin: (day) => getMonthRange(day.getMonth() + 1, day.getFullYear()),
    write: ([first]) => periodOf(first),
    read: readMonth(getMonthRange),
    step: ([first], by) => getMonthRange(first.getMonth() + 1 + by, first.getFullYear()),
  },
  Y: {
    begin: (day) => yearRange(day.getFullYear()),
    write: ([first]) => String(first.getFullYear()),
    read: readYear,
    step: ([first], by) => yearRange(first.getFullYear() + by),
  },
  A: accountingYear(yearStart, yearEnd),
  P: {
    begin: (day) => getLastTwoMonthsRange(day.getMonth() + 1, day.getFullYear()),
    write: ([, last]) => periodOf(addDays(last, 1)),
    read: readMonth((month, year) => getLastTwoMonthsRange(month, year)),
    step: ([first], by) => getLastTwoMonthsRange(first.getMonth() + 3 + by, first.getFullYear()),
  },
})
