import { readFigure } from '../texts/readFigure.ts'

const months = 'jan feb mar apr may jun jul aug sep oct nov dec'.split(' ')
/** Neither "Marta" nor "Decor". */
const monthName =
  'jan(?:uary)?|feb(?:ruary)?|mar(?:ch)?|apr(?:il)?|may|june?|july?|aug(?:ust)?|sept?(?:ember)?|oct(?:ober)?|nov(?:ember)?|dec(?:ember)?'
const spans = [
  // "Oct", "October 2026"
  new RegExp(`^(?<month>${monthName})\\.?[-/ ]?(?<year>\\d{4}|\\d\\d)?$`, 'i'),
  // "10/2026", but no code such as "10-4471"
  /^(?<month>\d\d?)[-/](?<year>(?:19|20)\d\d)$/,
  // "15/01/24", "05-Jan-2027", "31.12.2026 11:59 PM"
  /^(?<day>\d\d?)[-/.](?<month>\d\d?|[a-z]{3})[-/.](?<year>\d{4}|\d\d)(?:\s+(?<hour>\d\d?):(?<minute>\d\d)(?::\d\d)?\s*(?<half>[ap]m)?)?$/i,
]

/** Thousands of cells are compared many times, which leaves no time for the patterns of the server. */
function readTime(text: string): number | undefined {
  const parts = spans.map((span) => span.exec(text)?.groups).find(Boolean)
  if (!parts) return undefined
  const { day = 1, month = '', year = '', hour = 0, minute = 0, half } = parts
  const place = /\d/.test(month) ? Number(month) - 1 : months.indexOf(month.slice(0, 3).toLowerCase())
  if (!(place in months) || Number(day) > 31) return undefined
  const hours = half ? (Number(hour) % 12) + (/p/i.test(half) ? 12 : 0) : Number(hour)
  return Date.UTC(Number(year.length === 2 ? `20${year}` : year), place, Number(day), hours, Number(minute))
}

const withoutPercent = (cell: string): string => cell.trim().replace(/\s*%$/, '')

/** By time where both hold one, else by number, else by text. */
export function compareCells(one: string, other: string): number {
  for (const read of [readTime, readFigure]) {
    const [first, second] = [read(withoutPercent(one)), read(withoutPercent(other))]
    if (first !== undefined && second !== undefined) return first - second
  }
  return one < other ? -1 : Number(one > other)
}
