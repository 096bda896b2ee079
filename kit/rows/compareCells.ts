import { readDate } from '../texts/dates.ts'
import { readFigure } from '../texts/readFigure.ts'

const patterns = ['dd/MM/yy', 'dd-MMM-yyyy']

function readDay(text: string): number | undefined {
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
