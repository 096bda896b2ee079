import { readFigure, summedFigure } from '../../../kit/texts/readFigure.ts'
import { blank, listOf, type Row, textOf } from '../data/componentRows.ts'
import { add, emptySum, resultOf, type Sum } from '../pivot/sums.ts'

/** A column of the rows, and what the chart does with it. */
interface ChartColumn {
  /** "COUNT", "GROUP_BY"; with another word it gives names or values. */
  aggFunction?: string
  value?: string
  /** Set where the column has the names. */
  key?: unknown
}

interface Counted {
  labels: string[]
  values: (number | undefined)[]
  /** How many different ones were counted. */
  count?: number
}

/** The first row for each value of a column. */
function distinct(rows: readonly Row[], column: string): Row[] {
  const seen = new Set<string>()
  return rows.filter((row) => seen.size < seen.add(textOf(row[column])).size)
}

/** The rows with each value of a column: what they come to in another one, or how many they are where that has no figures. */
function groupBy(rows: readonly Row[], column: string, summed = ''): Counted {
  const groups = new Map<string, Sum>()
  for (const row of rows) {
    const name = textOf(row[column])
    const sum = groups.get(name) ?? emptySum()
    groups.set(name, sum)
    add(sum, summedFigure(row[summed]), true)
  }
  // Where some can be read, the others are figures, too, and no codes.
  const hasFigures = rows.some((row) => readFigure(row[summed]) !== undefined)
  return {
    labels: [...groups.keys()].map((name) => name || blank),
    values: [...groups.values()].map((sum) => (hasFigures ? resultOf(sum) : sum.count)),
  }
}

/**
 * What a chart shows of its rows, as their column groups say. With "COUNT" each value of its column counts once, in whichever order the
 * columns stand. "GROUP_BY" sums the column of values up, and alone counts all rows.
 */
export function countGroups(rows: readonly Row[], groups: unknown): Counted | undefined {
  const columns = listOf(groups as { columns?: ChartColumn | ChartColumn[] }[]).flatMap((group) => listOf(group.columns))
  const columnOf = (word: string): string | undefined => columns.find(({ aggFunction, value }) => aggFunction === word && value)?.value
  const [counted, grouped] = [columnOf('COUNT'), columnOf('GROUP_BY')]
  if (counted) {
    const single = distinct(rows, counted)
    return { ...(grouped ? groupBy(single, grouped) : groupBy(rows, counted)), count: single.length }
  }
  const plain = columns.filter(({ aggFunction, value }) => aggFunction !== 'GROUP_BY' && value)
  const names = plain.findLast(({ key }) => key)
  const values = plain.findLast((column) => column !== names)?.value
  if (grouped) return groupBy(rows, grouped, values)
  return names && values
    ? { labels: rows.map((row) => textOf(row[names.value!])), values: rows.map((row) => readFigure(row[values])) }
    : undefined
}
