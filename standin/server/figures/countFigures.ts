import { readDate, writeDate } from '../../../kit/texts/dates.ts'
import { holds, readExpression } from '../../../kit/texts/expression.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import { days, findObject, recordsFor } from '../businessData.ts'
import type { Column } from '../businessObject.ts'
import { company } from '../readCompany.ts'
import { withOthers } from '../records/conditions.ts'
import type { Row } from '../records/recipes.ts'
import type { Visitor } from '../visitors.ts'

/** Figures that are counted from the company's records, or stand here as they are. */
export interface Source {
  code: string
  rows?: Record<string, unknown>[]
  object?: string
  /** Whose rows are counted; the first one, when left out. */
  form?: number
  /** Only so many of the newest records. */
  newest?: number
  where?: string
  /** The column whose values each get a row, or several; without it there is one row for all. */
  by?: string
  /** Of a date: "day", "week", "month", "weekday". */
  each?: string
  values?: Record<string, string | number>
  /** The value by which they stand, the largest first. */
  order?: string
  top?: number
  /** The last one comes first. */
  rising?: boolean
  /** A last row has the sums; the value in which it says so. */
  total?: string
  /** Parameter -> column, or what is made of one; "since order_date" for the day with which they begin. */
  filters?: Record<string, string>
}

const spans: Record<string, string> = { day: days.format, week: "'W'I", month: 'MMMM yyyy', period: 'yyyyMM', weekday: 'EEE' }

const weekdays = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun']

/** "W52", "December 2026" */
const spanOf = (text: string, each: string): string => {
  const date = readDate(text, days.format)
  return date && spans[each] ? writeDate(date, spans[each]) : text
}

/** A date fits when it lies before another one, or in the week, month or period that is named; any other value when it is among those named. */
function fits(value: string, wanted: string): boolean {
  const date = readDate(value, days.format)
  if (!date) return value === wanted || readList(wanted).includes(value)
  const until = readDate(wanted, days.format)
  return until ? date <= until : Object.values(spans).some((span) => readList(wanted).includes(writeDate(date, span)))
}

/** Whether a row belongs to what a parameter asks for. */
function isMeant(row: Row, column: string, wanted: string): boolean {
  const [, day] = /^since (\w+)$/.exec(column) ?? []
  const [date, first] = [readDate(row[day ?? ''] ?? '', days.format), readDate(wanted, days.format)]
  return day ? !date || !first || date >= first : fits(valueIn(row, column), wanted)
}

type Given = Record<string, string | undefined>

function rowsOf(source: Source, visitor: Visitor, given: Given): Row[] {
  const { object: code = '', form = 1, newest, where, filters = {} } = source
  const object = findObject(code)!
  const records = recordsFor(visitor, code)
  const asked = JSON.stringify(source)
  /** Those of whose records something is asked: there are thousands of rows. */
  const columnsOf = (number: number): Column[] => object.forms[number - 1]!.columns.filter(({ name }) => asked.includes(`${name}.`))
  const wanted = Object.entries(filters).flatMap(([parameter, column]) => (given[parameter] ? [[column, given[parameter]] as const] : []))
  const condition = where ? readExpression(where) : undefined
  return records
    .rows(0, Math.min(newest ?? records.count, records.count))
    .map((row) => withOthers(visitor, columnsOf(1), row))
    .flatMap((row) => {
      if (form === 1) return [row]
      const lines = records.whole(records.company.keyOf(row))?.[form - 1] ?? []
      // A spread takes ten times as long here, and there are thousands of lines.
      return lines.map((line) => Object.assign({}, row, withOthers(visitor, columnsOf(form), line)))
    })
    .filter((row) => (!condition || holds(condition, row)) && wanted.every(([column, value]) => isMeant(row, column, value)))
}

export const sum = (rows: readonly Row[], column: string): number => rows.reduce((total, row) => total + Number(row[column] || 0), 0)

/** What a value of a row says, by its first word. */
const workers: Record<string, (rows: Row[], words: string[], known: Record<string, unknown>) => unknown> = {
  /** All of them, or those with a value. */
  count: (rows, [column, value]) => (column ? rows.filter((row) => row[column] === value).length : rows.length),
  sum: (rows, [column = '']) => sum(rows, column).toFixed(2),
  /** How many different ones. */
  different: (rows, [column = '']) => new Set(rows.map((row) => row[column])).size,
  first: ([row], [column = '']) => row?.[column] ?? '',
  span: ([row], [each = '', column = '']) => spanOf(row?.[column] ?? '', each),
  /** The meaning of a code. */
  named: ([row], [list = '', column = '']) => company.dashboards.lists[list]?.[row?.[column] ?? ''] ?? row?.[column],
  /** With its thousands apart, for people. */
  written: (_, [name = ''], known) => writeFigure(Number(known[name] ?? 0), 2),
  percent: (_, [part = '', whole = ''], known) => Math.round((100 * Number(known[part])) / Number(known[whole])),
}

const valueIn = (row: Row, column: string): string => {
  const [word = '', ...words] = column.split(' ')
  return words.length ? String(workers[word]?.([row], words, {})) : (row[column] ?? '')
}

function describe(values: Source['values'] = {}, rows: Row[]): Record<string, unknown> {
  const known: Record<string, unknown> = {}
  for (const [name, value] of Object.entries(values)) {
    const [word = '', ...words] = String(value).split(' ')
    known[name] = workers[word]?.(rows, words, known) ?? value
  }
  return known
}

/** Spans of time stand by their days, the newest first: a record that was entered just now is the first of its list, whatever its day. */
function placeOf(name: string, [first]: Row[], by = '', each = ''): number {
  if (each === 'weekday') return weekdays.indexOf(name)
  return -Number(readDate(first?.[by] ?? '', days.format) ?? 0)
}

export function countFigures(source: Source, visitor: Visitor, given: Given): Record<string, unknown>[] {
  if (source.rows) return source.rows
  const { by, each = '', values, order, top, rising, total } = source
  const rows = rowsOf(source, visitor, given)
  const groups = new Map<string, Row[]>()
  const columns = by?.split(' ') ?? []
  for (const row of rows) {
    const name = columns.map((column) => spanOf(row[column] ?? '', each)).join('\n')
    const group = groups.get(name)
    if (group) group.push(row)
    else groups.set(name, [row])
  }
  const inOrder = [...groups].map(([name, group]) => ({ group, place: placeOf(name, group, by, each) }))
  inOrder.sort((one, other) => one.place - other.place)
  const counted = inOrder.map(({ group }) => describe(values, group))
  if (!counted.length && !by) counted.push(describe(values, []))
  if (order) counted.sort((one, other) => Number(other[order]) - Number(one[order]))
  const first = counted.slice(0, top)
  if (rising) first.reverse()
  return total ? [...first, { ...describe(values, rows), [total]: 'Total' }] : first
}
