import { compareCells } from '../../../kit/rows/compareCells.ts'
import { summedFigure } from '../../../kit/texts/readFigure.ts'
import { type Row, textOf } from '../data/componentRows.ts'
import type { DrillDownRequest } from '../data/DrillDownRequest.ts'
import type { PivotReport, ReportField } from './PivotReport.ts'
import { add, emptySum, type Sum } from './sums.ts'

/** Rows that share their values, down to a level; the sums are by column and measure. */
export interface Group {
  name: string
  /** The values of all levels down to this one. */
  path: readonly string[]
  key: string
  groups: readonly Group[]
  sums: ReadonlyMap<string, readonly Sum[]>
}

/** A column of sums: the values that its rows share. */
export interface SumColumn {
  key: string
  path: readonly string[]
}

const separator = '\u0000'
const keyOf = (path: readonly string[]): string => path.join(separator)

/** The key of the column that has the sums of all others. */
export const whole = ''

interface Building extends Group {
  inside: Map<string, Building>
  groups: Building[]
  sums: Map<string, Sum[]>
}

const begin = (path: readonly string[]): Building => ({
  name: path.at(-1) ?? '',
  path,
  key: keyOf(path),
  inside: new Map(),
  groups: [],
  sums: new Map(),
})

/** In the order that their field has for its values, else from the least to the greatest. */
function orderOf({ sortOrder = '' }: ReportField): (one: string, other: string) => number {
  const listed = sortOrder.split(',').map((value) => value.trim())
  if (/^(asc|desc)?$/i.test(sortOrder.trim())) return /desc/i.test(sortOrder) ? (one, other) => compareCells(other, one) : compareCells
  const place = (value: string): number => (listed.includes(value) ? listed.indexOf(value) : listed.length)
  return (one, other) => place(one) - place(other) || compareCells(one, other)
}

/** The rows of a report in groups, with the sums of each for each column. */
export class Pivot {
  readonly all: Group
  /** The column with the sums of all others is missing here. */
  readonly columns: readonly SumColumn[]

  constructor({ slice: { rows: levels, columns, measures } }: PivotReport, rows: readonly Row[]) {
    const all = begin([])
    const known = new Map<string, SumColumn>()
    for (const row of rows) {
      const path = columns.map(({ id }) => textOf(row[id]))
      const key = keyOf(path)
      if (columns.length && !known.has(key)) known.set(key, { key, path })
      const figures = measures.map(({ id }) => summedFigure(row[id]))
      const there = measures.map(({ id }) => textOf(row[id]) !== '')
      const count = (group: Building): void => {
        for (const column of columns.length ? [whole, key + separator] : [whole]) {
          const sums = group.sums.get(column) ?? measures.map(emptySum)
          group.sums.set(column, sums)
          for (const [place, sum] of sums.entries()) add(sum, figures[place], there[place]!)
        }
      }
      count(all)
      let group = all
      for (const { id } of levels) {
        const name = textOf(row[id])
        let next = group.inside.get(name)
        if (!next) {
          next = begin([...group.path, name])
          group.inside.set(name, next)
          group.groups.push(next)
        }
        count(next)
        group = next
      }
    }
    sort(all, levels.map(orderOf))
    const orders = columns.map(orderOf)
    this.all = all
    this.columns = [...known.values()]
      .map(({ key, path }) => ({ key: key + separator, path }))
      .sort((one, other) => {
        const place = orders.findIndex((order, level) => order(one.path[level]!, other.path[level]!))
        return place < 0 ? 0 : orders[place]!(one.path[place]!, other.path[place]!)
      })
  }
}

function sort({ groups }: Building, [order, ...deeper]: ((one: string, other: string) => number)[]): void {
  if (!order) return
  groups.sort((one, other) => order(one.name, other.name))
  for (const group of groups) sort(group, deeper)
}

/** What a sum stands for, by the values of its group and of its column. */
export function meaningOf(
  { slice: { rows, columns } }: PivotReport,
  group: readonly string[],
  column: readonly string[],
): DrillDownRequest {
  const named = [...column.map((value, level) => [columns[level]!.id, value]), ...group.map((value, level) => [rows[level]!.id, value])]
  const [innermost = [], ...others] = named.reverse()
  return { column: innermost[0], value: innermost[1], within: Object.fromEntries(others) }
}
