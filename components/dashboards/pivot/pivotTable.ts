import type { Table, TableCell, TableColumn, TableLine } from '../../../kit/rows/dataTable.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import { blank, type Row } from '../data/componentRows.ts'
import type { DrillDownRequest } from '../data/DrillDownRequest.ts'
import { flatTable } from './flatTable.ts'
import { type Group, meaningOf, Pivot, type SumColumn, whole } from './Pivot.ts'
import { nameOfMeasure, type PivotReport } from './PivotReport.ts'
import { decimalsOf, resultOf } from './sums.ts'

export interface PivotLine extends TableLine {
  /** A line shows the sums of a group, or a single row. */
  group?: Group
  row?: Row
}

/** A report as a table, in which groups open and close. */
export interface PivotTable {
  /** `opened`: keys of groups. */
  table(title: string, opened: ReadonlySet<string>): Table<PivotLine>
  /** The groups with others below them, of one level or of all. */
  groupsAt(level?: number): string[]
  meaningOf(line: PivotLine, column: number): DrillDownRequest | undefined
  /** How many columns there are too many to be shown. */
  missing: number
}

/** Nobody compares more, and a slow phone would draw them for seconds. */
const mostColumns = 100

/** `leads`: there is a report behind each line. `most`: so many columns at the most. */
export const pivotTable = (report: PivotReport, rows: readonly Row[], leads = false, most = mostColumns): PivotTable =>
  report.type === 'flat' ? flatTable(report, rows, leads) : groupedTable(report, rows, leads, most)

/** A measure of a column. */
interface Cell {
  column: SumColumn
  measure: number
}

function groupedTable(report: PivotReport, rows: readonly Row[], leads: boolean, most: number): PivotTable {
  const { rows: levels, columns: across, measures, showTotals, showGrandTotals } = report.slice
  const pivot = new Pivot(report, rows)
  const isTree = report.type !== 'olap'
  const decimals = measures.map((field) => decimalsOf(rows, field))
  const shown = pivot.columns.slice(0, most)
  // The total comes first: a phone shows it without pushing.
  const columns = [...(showGrandTotals || !across.length ? [{ key: whole, path: [] }] : []), ...shown]
  const cells: Cell[] = columns.flatMap((column) => measures.map((_, measure) => ({ column, measure })))

  const heads: TableColumn[] = isTree ? [{ name: levels[0]?.value ?? '' }] : levels.map(({ value }) => ({ name: value }))
  const names = heads.length ? heads : [{ name: '' }]
  const headOf = ({ column: { key, path }, measure }: Cell): TableColumn => {
    const value = nameOfMeasure(measures[measure]!)
    const align = 'right' as const
    if (!across.length) return { name: value, align }
    const parts = key === whole ? ['Total'] : path.map((part) => part || blank)
    return measures.length > 1
      ? { name: value, group: parts.join(' · '), align }
      : { name: parts.at(-1)!, group: parts.slice(0, -1).join(' · ') || undefined, align }
  }
  const sumsOf = ({ sums }: Group): string[] =>
    cells.map(({ column, measure }) => {
      const result = resultOf(sums.get(column.key)?.[measure], measures[measure]!)
      return result === undefined ? '' : writeFigure(result, ...decimals[measure]!)
    })

  const lineOf = (group: Group, opened: ReadonlySet<string>): PivotLine => {
    const level = group.path.length - 1
    const isGroup = group.groups.length > 0
    const open = opened.has(group.key)
    const name: TableCell = { text: group.name || blank, ...(isGroup ? { open } : { leads }) }
    const before = isTree ? [] : levels.slice(0, level).map(() => '')
    const after = isTree ? [] : levels.slice(level + 1).map(() => '')
    const sums = isGroup && open && !showTotals ? cells.map(() => '') : sumsOf(group)
    return { group, sums: isGroup, depth: isTree ? level : 0, cells: [...before, name, ...after, ...sums] }
  }
  const linesOf = (groups: readonly Group[], opened: ReadonlySet<string>, lines: PivotLine[] = []): PivotLine[] => {
    for (const group of groups) {
      lines.push(lineOf(group, opened))
      if (opened.has(group.key)) linesOf(group.groups, opened, lines)
    }
    return lines
  }

  return {
    missing: pivot.columns.length - shown.length,
    table: (title, opened) => ({
      title,
      columns: [...names, ...cells.map(headOf)],
      lines: linesOf(levels.length ? pivot.all.groups : [], opened),
      totals:
        showGrandTotals || !levels.length ? { cells: ['Grand Total', ...names.slice(1).map(() => ''), ...sumsOf(pivot.all)] } : undefined,
    }),
    groupsAt(level) {
      const found: string[] = []
      const look = (groups: readonly Group[]): void => {
        for (const { key, path, groups: below } of groups) {
          if (below.length && (level === undefined || path.length === level + 1)) found.push(key)
          look(below)
        }
      }
      look(pivot.all.groups)
      return found
    },
    meaningOf: ({ group }, place) => group && meaningOf(report, group.path, cells[place - names.length]?.column.path ?? []),
  }
}
