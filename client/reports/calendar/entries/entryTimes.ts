import { readDate, writeDate } from '../../../../kit/texts/dates.ts'
import { dateManner, shortDate } from '../../../fields/values/dateText.ts'
import { normaliseDateTime } from './normaliseDateTime.ts'

/** As the server writes the times of entries, and wants them. */
const ownPattern = (): string => dateManner({ type: 'java.sql.Timestamp', format: '' })!.pattern

/** The day and the time of a text or a pattern: "05/01/2027" and "01:30 PM". */
function divide(text: string): { day: string; time: string } {
  const [, day = '', time = ''] = /^(.*?)(?:\s+(\S*:.*))?$/.exec(text.trim()) ?? []
  return { day, time }
}

/** Its clock has never been changed. */
const anyDay = '2000-01-01'

/** Reading by a pattern takes long. A long period has many entries, but few days and few times: each of these is read once. */
function readerOf(pattern: string): (text: string) => Date | undefined {
  const own = divide(pattern)
  const readDay = once((day) => readDate(day, own.day))
  const readTime = once((time) => readDate(`${anyDay} ${time}`, `yyyy-MM-dd ${own.time}`))
  return (text) => {
    const { day, time } = divide(text)
    const date = readDay(day)
    if (!date || !(time || own.time)) return date
    const clock = readTime(time)
    return clock && new Date(date.getFullYear(), date.getMonth(), date.getDate(), clock.getHours(), clock.getMinutes(), clock.getSeconds())
  }
}

function once(read: (text: string) => Date | undefined): typeof read {
  const known = new Map<string, Date | undefined>()
  return (text) => {
    if (!known.has(text)) known.set(text, read(text))
    return known.get(text)
  }
}

/** Reads what the server has written, also where it has cut the time short, or taken the format of days for it, or that of servers without one. */
export function timeReader(): (text: string) => Date | undefined {
  const read = readerOf(ownPattern())
  const others = [shortDate().pattern, divide(ownPattern()).day, 'dd-MMM-yyyy'].map((day) => readerOf(`${day} HH:mm:ss`))
  return (text) => {
    const date = read(text)
    if (date) return date
    const completed = normaliseDateTime(text).replace(/\.\d+$/, '')
    return others.map((other) => other(completed)).find(Boolean)
  }
}

export const writeTime = (date: Date): string => writeDate(date, ownPattern())

/** Where the clocks change at midnight, a day begins at one. Its midnight can be written all the same. */
export function writeMidnight(day: Date): string {
  const own = divide(ownPattern())
  return own.time ? `${writeDate(day, own.day)} ${writeDate(new Date(`${anyDay}T00:00`), own.time)}` : writeTime(day)
}
