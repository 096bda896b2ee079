import { readDate } from '../../kit/texts/dates.ts'
import { plainText } from '../../kit/texts/plainText.ts'

export const operators = {
  full: ['=', '>', '<', '>=', '<=', '!=', 'LIKE ENDS WITH', 'LIKE STARTS WITH', 'CONTAINS', 'IN', 'BETWEEN'],
  basic: ['=', '>', '<', '>=', '<=', '!=', 'CONTAINS', 'LIKE STARTS WITH'],
} as const
/** The last one nobody can choose: a "LIKE" that the server has written, whose value is the whole pattern. */
export type Operator = (typeof operators)['full'][number] | 'LIKE EXACT MATCH'

export interface Condition {
  /** As the server calls it: the name of the field, perhaps behind a "." with that of its table before it. */
  column: string
  operator: Operator
  /** One, the two ends of "BETWEEN", or any number for "IN". */
  values: readonly string[]
}

/** Conditions of which all in one of the groups must hold: "And" binds tighter than "Or". Brackets stand around whole filters only. */
export type FilterExpression = readonly (readonly Condition[])[]

export const fieldOf = ({ column }: Condition): string => column.slice(column.indexOf('.') + 1)

/** Whether its user is asked for the value each time. */
export const isPrompt = ({ values }: Condition): boolean => values.length > 0 && values.every((value) => value === '?')

/** With more of them phones come to a halt, and so do servers. */
const mostGroups = 1000

/**
 * Both at once: (a Or b) with c is "a And c Or b And c". Those without conditions change nothing. Nothing where that gives more groups
 * than anybody can work with.
 */
export function allOf(expressions: readonly FilterExpression[]): FilterExpression | undefined {
  const real = expressions.filter(({ length }) => length)
  if (real.reduce((groups, { length }) => groups * length, 1) > mostGroups) return undefined
  return real.reduce((before, next) => (before.length ? before.flatMap((group) => next.map((more) => [...group, ...more])) : next), [])
}

export const writeFilterExpression = (expression: FilterExpression): string =>
  expression.map((group) => group.map(buildCondition).join('And')).join('Or')

const quote = (value = ''): string => `'${value.replaceAll("'", "''")}'`

/** With a blank at both ends. */
export const buildCondition = ({ column, operator, values }: Condition): string => ` ${column} ${writeTest(operator, values)} `

function writeTest(operator: Operator, values: readonly string[]): string {
  const [value = '', end] = values
  if (operator === 'LIKE EXACT MATCH') return `LIKE ${quote(value)}`
  if (operator === 'LIKE ENDS WITH') return `LIKE ${quote(`%${value}`)}`
  if (operator === 'LIKE STARTS WITH') return `LIKE ${quote(`${value}%`)}`
  if (operator === 'CONTAINS') return `LIKE ${quote(`%${value}%`)}`
  if (operator === 'IN') return `IN (${values.map(quote).join(',')})`
  return operator === 'BETWEEN' ? `BETWEEN ${quote(value)} AND ${quote(end)}` : `${operator} ${quote(value)}`
}

const quoted = "'(?:[^']|'')*'"
const comparison = "[<>!]=|<>|[=<>]|(?:LIKE|CONTAINS|IN|BETWEEN)(?=[\\s('])"
const oneCondition = new RegExp(
  `\\s*([^\\s'()=<>!]+)\\s*(${comparison})\\s*(\\(?\\s*${quoted}(?:\\s*(?:,|AND)\\s*${quoted})*\\s*\\)?)\\s*(?:(AND|OR)\\s|$)`,
  'iy',
)

/** A whole filter in its brackets, which all must hold. */
const wholeFilter = /\s*\(((?:'[^']*'|\((?:'[^']*'|[^()'])*\)|[^()'])*)\)\s*(AND\s*(?=\()|$)/iy

function readWholeFilters(text: string): FilterExpression | undefined {
  const filters: FilterExpression[] = []
  let join: string | undefined = 'AND'
  for (wholeFilter.lastIndex = 0; join; ) {
    const [found, inside = '', next] = wholeFilter.exec(text) ?? []
    const place = wholeFilter.lastIndex
    const filter = found === undefined ? undefined : readFilterExpression(inside)
    if (!filter) return undefined
    filters.push(filter)
    wholeFilter.lastIndex = place
    join = next
  }
  return allOf(filters)
}

/** Nothing when it can't be read: to leave out one condition would let through more than was asked for. */
export function readFilterExpression(text: string): FilterExpression | undefined {
  if (text.trimStart().startsWith('(')) return readWholeFilters(text)
  const groups: Condition[][] = [[]]
  let join: string | undefined = text.trim() && 'AND'
  if (!join) return []
  for (oneCondition.lastIndex = 0; join; ) {
    const [found, column, sign, test, next] = oneCondition.exec(text) ?? []
    const condition = found && parseCondition(column!, sign!.toUpperCase(), test!)
    if (!condition) return undefined
    groups.at(-1)!.push(condition)
    if (next?.toUpperCase() === 'OR') groups.push([])
    join = next
  }
  return groups
}

function parseCondition(column: string, sign: string, test: string): Condition | undefined {
  const values = (test.match(new RegExp(quoted, 'g')) ?? []).map((value) => value.slice(1, -1).replaceAll("''", "'"))
  const [value = ''] = values
  if (sign === 'IN') return { column, operator: sign, values }
  if (sign === 'BETWEEN') {
    // One "?" asks for both ends, and nobody can be asked for one of them alone.
    const ends = values.length === 1 && value === '?' ? ['?', '?'] : values
    return ends.length === 2 && ends.filter((end) => end === '?').length !== 1 ? { column, operator: sign, values: ends } : undefined
  }
  if (values.length !== 1) return undefined
  if (sign === 'LIKE') return { column, ...readPattern(value, 'LIKE EXACT MATCH') }
  if (sign === 'CONTAINS') return { column, ...readPattern(value, sign) }
  return { column, operator: sign === '<>' ? '!=' : (sign as Operator), values }
}

/** `bare`: what it means without a "%" at its ends. One within the value is a sign like any other, but in a whole pattern. */
function readPattern(pattern: string, bare: Operator): Pick<Condition, 'operator' | 'values'> {
  const [, start, value = '', end] = /^(%?)(.*?)(%?)$/s.exec(pattern)!
  const operator = start && end ? 'CONTAINS' : start ? 'LIKE ENDS WITH' : end ? 'LIKE STARTS WITH' : bare
  return { operator, values: [value] }
}

/** How the values of a column are compared. A code is chosen, and means itself alone: "r" and "R" may be two. */
export type ColumnKind = 'text' | 'number' | 'date' | 'code'

export const columnKind = (type: string): Exclude<ColumnKind, 'code'> => {
  if (/date|timestamp/i.test(type)) return 'date'
  return /^(?:decimal|number|numeric|int|integer|long|double|float)$/i.test(type.trim()) ? 'number' : 'text'
}

/** A number, a day as one, or a text as people compare them. */
type Read = (text: string) => number | string

const readers: Record<ColumnKind, (dateFormat: string) => Read> = {
  text: () => (text) => plainText(text.trim()),
  code: () => (text) => text.trim(),
  number: () => (text) => (text.trim() && !Number.isNaN(Number(text)) ? Number(text) : plainText(text.trim())),
  date(format) {
    // Thousands of rows have a few hundred days between them.
    const known = new Map<string, number | string>()
    const read: Read = (text) => {
      const [day = ''] = format.includes(' ') ? [text] : text.trim().split(' ')
      return readDate(day, format)?.setHours(0, 0, 0, 0) ?? plainText(text.trim())
    }
    return (text) => {
      if (!known.has(text)) known.set(text, read(text))
      return known.get(text)!
    }
  },
}

type ValueTest = (value: string) => boolean

/** Whether a value of such a column holds a condition. */
export function conditionTest({ operator, values }: Omit<Condition, 'column'>, kind: ColumnKind, dateFormat: string): ValueTest {
  const read = readers[kind](dateFormat)
  const wanted = values.map(read)
  const [from = '', to = ''] = wanted
  const part = plainText(values[0] ?? '')
  const pattern = new RegExp(
    `^${part
      .trim()
      .replace(/[^\w\s%]/g, '\\$&')
      .replace(/%+/g, '.*')}$`,
    's',
  )
  const isBelow = (one: number | string, other: number | string): boolean => typeof one === typeof other && one < other
  const tests: Record<Operator, ValueTest> = {
    '=': (value) => read(value) === from,
    '!=': (value) => read(value) !== from,
    '<': (value) => isBelow(read(value), from),
    '>': (value) => isBelow(from, read(value)),
    '<=': (value) => read(value) === from || isBelow(read(value), from),
    '>=': (value) => read(value) === from || isBelow(from, read(value)),
    IN: (value) => wanted.includes(read(value)),
    BETWEEN: (value) => tests['>='](value) && (read(value) === to || isBelow(read(value), to)),
    CONTAINS: (value) => plainText(value).includes(part),
    'LIKE STARTS WITH': (value) => plainText(value).startsWith(part),
    'LIKE ENDS WITH': (value) => plainText(value).endsWith(part),
    'LIKE EXACT MATCH': (value) => pattern.test(plainText(value).trim()),
  }
  return tests[operator]
}

/**
 * Tests rows by the values of their fields; nothing where a condition has no test, because the object doesn't have its field. An empty
 * expression lets all through.
 */
export function rowTest(
  expression: FilterExpression,
  testOf: (condition: Condition) => ValueTest | undefined,
): ((value: (field: string) => string) => boolean) | undefined {
  const groups = expression.map((group) => group.map((condition) => ({ field: fieldOf(condition), holds: testOf(condition) })))
  if (groups.flat().some(({ holds }) => !holds)) return undefined
  return (value) => !groups.length || groups.some((group) => group.every(({ field, holds }) => holds!(value(field))))
}
