import { readFigure } from '../../../kit/texts/readFigure.ts'
import { blank, listOf, type Row, textOf } from '../data/componentRows.ts'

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

function countBy(rows: readonly Row[], column: string): Counted {
  const counts = new Map<string, number>()
  for (const row of rows) counts.set(textOf(row[column]), (counts.get(textOf(row[column])) ?? 0) + 1)
  return { labels: [...counts.keys()].map((name) => name || blank), values: [...counts.values()] }
}

/**
 * What a chart shows of its rows, as their column groups say. With "COUNT" each value of its column counts once, in whichever order the
 * columns stand; "GROUP_BY" alone counts all rows.
 */
export function countGroups(rows: readonly Row[], groups: unknown): Counted | undefined {
  const columns = listOf(groups as { columns?: ChartColumn | ChartColumn[] }[]).flatMap((group) => listOf(group.columns))
  const columnOf = (word: string): string | undefined => columns.find(({ aggFunction, value }) => aggFunction === word && value)?.value
  const [counted, grouped] = [columnOf('COUNT'), columnOf('GROUP_BY')]
  if (counted) {
    const single = distinct(rows, counted)
    return { ...(grouped ? countBy(single, grouped) : countBy(rows, counted)), count: single.length }
  }
  if (grouped) return countBy(rows, grouped)
  const plain = columns.filter(({ value }) => value)
  const names = plain.findLast(({ key }) => key)
  const values = plain.findLast((column) => column !== names)?.value
  return names && values
    ? { labels: rows.map((row) => textOf(row[names.value!])), values: rows.map((row) => readFigure(row[values])) }
    : undefined
}
