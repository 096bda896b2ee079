import { capital } from '../../../kit/texts/capital.ts'
import { type ComponentData, listOf, type Row, rowsIn } from '../data/componentRows.ts'

export const sumWays = ['sum', 'count', 'average', 'min', 'max'] as const
export type SumWay = (typeof sumWays)[number]

/** A column of the rows, and its part in a report. */
export interface ReportField {
  /** By which the rows name it. */
  id: string
  /** What its user reads. */
  value: string
  /** "desc", or the values in the order that they shall have ("Oct,Nov,Dec"). As it comes, from the least to the greatest. */
  sortOrder?: string
  /** Of a measure. */
  aggrFunction?: SumWay
  /** Its user has chosen how it is reckoned: the name that came with it may say otherwise. */
  saysWay?: boolean
}

/** "Amount", or "Amount, average" */
export const nameOfMeasure = ({ value, aggrFunction = 'sum', saysWay }: ReportField): string =>
  saysWay ? `${value}, ${aggrFunction}` : value

/** "flat": one line a row; "tree": one column with levels; "olap": a column a level. */
const gridTypes = ['flat', 'tree', 'olap'] as const
export type GridType = (typeof gridTypes)[number]

/** How rows are arranged. It is saved without them. */
export interface PivotReport {
  viewType: 'grid' | 'charts'
  /** Of a grid, or the kind of a chart. */
  type: string
  slice: {
    rows: ReportField[]
    columns: ReportField[]
    measures: ReportField[]
    /** Groups have their sums also while they are open; closed ones always have. */
    showTotals: boolean
    showGrandTotals: boolean
  }
}

/** Where a field can stand. */
export const places = ['rows', 'columns', 'measures'] as const
export type Place = (typeof places)[number]

const isYes = (value: unknown): boolean => value === true || /^(1|y|yes|true)$/i.test(String(value))

/** "CUST_NAME" is "Cust name". */
export function captionOf(id: string): string {
  return capital((id === id.toUpperCase() ? id.toLowerCase() : id).replaceAll('_', ' ').trim())
}

function readField(given: unknown): ReportField[] {
  if (typeof given === 'string') return given ? [{ id: given, value: captionOf(given) }] : []
  if (!(given instanceof Object)) return []
  const { id, value, sortOrder, aggFunction, aggrFunction = aggFunction, saysWay } = given as Record<string, unknown>
  const name = String(id ?? value ?? '')
  const way = sumWays.find((one) => one === String(aggrFunction ?? '').toLowerCase())
  return name
    ? [
        {
          id: name,
          value: id && value ? String(value) : captionOf(name),
          ...(sortOrder ? { sortOrder: String(sortOrder) } : {}),
          ...(way ? { aggrFunction: way } : {}),
          ...(saysWay ? { saysWay: true } : {}),
        },
      ]
    : []
}

const readFields = (given: unknown): ReportField[] => listOf(given).flatMap(readField)

/** A report as it is saved, or as a component describes it. Nothing where it is something else. */
export function readReport(given: unknown): PivotReport | undefined {
  if (!(given instanceof Object) || !('slice' in given) || !(given.slice instanceof Object)) return undefined
  const { viewType, type, slice } = given as Record<string, unknown>
  const { rows, columns, measures, showTotals, showGrandTotals } = slice as Record<string, unknown>
  return {
    viewType: viewType === 'charts' ? 'charts' : 'grid',
    type: String(type || ''),
    slice: {
      rows: readFields(rows),
      columns: readFields(columns),
      measures: readFields(measures),
      showTotals: isYes(showTotals),
      showGrandTotals: isYes(showGrandTotals),
    },
  }
}

/** A group names its columns, or is one itself: its `id` ("x-axis") where the rows have such a column, else its `value`. */
function inGroup(group: object, rows: readonly Row[]): ReportField[] {
  const { id, value, columns = { ...group, id: rows.some((row) => String(id) in row) ? id : value } } = group as Record<string, unknown>
  return readFields(columns)
}

/** The report that a component brings with it: a grid by its slice, or a chart by its axes. */
export function ownReport(given: ComponentData): PivotReport {
  const { viewType, type, slice = {}, columnsList, column_group, data } = given
  const rows = rowsIn(data)
  const described = readReport({ viewType, type, slice })!
  if (described.viewType === 'grid') {
    const { rows: levels, measures } = described.slice
    const listed = [...described.slice.columns, ...readFields(columnsList)]
    const columns =
      listed.length || levels.length || measures.length
        ? listed
        : listOf(column_group).flatMap((group) => (group instanceof Object ? inGroup(group, rows) : []))
    return { ...described, type: described.type || 'flat', slice: { ...described.slice, columns } }
  }
  const axis = (id: string): ReportField[] =>
    listOf(column_group)
      .filter((group): group is Record<string, unknown> => group instanceof Object && (group as { id?: unknown }).id === id)
      .flatMap((group) => inGroup(group, rows))
  return {
    ...described,
    type: described.type || 'bar',
    slice: {
      ...described.slice,
      rows: described.slice.rows.length ? described.slice.rows : axis('x-axis'),
      measures: described.slice.measures.length ? described.slice.measures : axis('y-axis'),
    },
  }
}
