import { readTyped, shortDate } from './dateText.ts'

/** "A01..A09", "05-Jan-2027..09-Jan-2027" */
export const between = '..'

export const isDateRange = ({ format }: { format: string }): boolean => format === '[daterange]'

/** Both ends, each empty where none was given. */
export function readRange(value: string): [first: string, last: string] {
  const [first = '', last = ''] = value.split(between)
  return [first.trim(), last.trim()]
}

/** Empty when both ends are. */
export const writeRange = (first: string, last: string): string => (first || last ? first + between + last : '')

const dayOf = (date: Date): number => new Date(date).setHours(0, 0, 0, 0)

/** Whether sites are chosen "from – to", and neither end is given. The field keeps the sign between them, by which it knows how they are chosen. */
export const isOpenRange = ({ editStyle }: { editStyle: string }, value: string): boolean =>
  editStyle === 'argtype' && value.trim() === between

/** Whole days: also the last minute of the last one lies in it. */
const isInRange = (date: Date | undefined, first: Date, last: Date): boolean =>
  date !== undefined && dayOf(date) >= dayOf(first) && dayOf(date) <= dayOf(last)

/** Why a range of dates can't be taken. */
export function faultOfRange(value: string): 'no date' | 'ends early' | undefined {
  const [first, last] = readRange(value).map((end) => readTyped(end, shortDate()))
  if (!first || !last) return 'no date'
  return isInRange(last, first, last) ? undefined : 'ends early'
}
