import { readDate } from '../texts/dates.ts'
import { readFigure } from '../texts/readFigure.ts'

const patterns = ['dd/MM/yy', 'dd-MMM-yyyy']

const months = 'jan feb mar apr may jun jul aug sep oct nov dec'.split(' ')
/** "Oct", "October 2026": neither "Marta" nor "Decor" is a month. */
const month =
  /^(jan(?:uary)?|feb(?:ruary)?|mar(?:ch)?|apr(?:il)?|may|june?|july?|aug(?:ust)?|sept?(?:ember)?|oct(?:ober)?|nov(?:ember)?|dec(?:ember)?)\.?[-/ ]?(\d{2,4})?$/i

/** "Oct", "October 2026", "15/01/24", "05-Jan-2027" */
function readDay(text: string): number | undefined {
  const [, name, year = '0'] = month.exec(text.trim()) ?? []
  if (name) return Date.UTC(Number(year), months.indexOf(name.slice(0, 3).toLowerCase()))
  if (!/^\d\d?[-/.]/.test(text)) return undefined
  for (const pattern of patterns) {
    const date = readDate(text, pattern)
    if (date) return date.getTime()
  }
}

/** By date where both hold one, else by number, else by text. */
export function compareCells(one: string, other: string): number {
  for (const read of [readDay, readFigure]) {
    const [first, second] = [read(one), read(other)]
    if (first !== undefined && second !== undefined) return first - second
  }
  return one < other ? -1 : Number(one > other)
}
