import type { Table, TableLine } from '../../../kit/rows/dataTable.ts'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportColumn, ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { showNumber } from '../../fields/values/numberText.ts'

export interface FigureLine extends TableLine {
  row: FigureRow
}

/** A row with this word in one of its cells has the sums of others. */
const mark = 'Total'
const hasMark = ({ cells }: FigureLine): boolean => cells.some((cell) => String(typeof cell === 'object' ? cell.text : cell).includes(mark))

interface Column extends ReportColumn {
  group: string
}

/** Those of a table. What is summed below its title, or at its corner, is no column of its own. */
export const columnsOf = ({ groups }: ReportComponent): Column[] =>
  groups
    .filter(({ id }) => id !== 'subtitle' && id !== 'z-axis')
    .flatMap(({ title, columns }) => columns.map((column) => ({ ...column, group: title })))

/** The last row is the total of the whole table, where it says so. */
export function creatFlxTbl(component: ReportComponent, rows: readonly FigureRow[], leads: boolean): Table<FigureLine> {
  const columns = columnsOf(component)
  const writers = columns.map(({ name, align }) => (align === 'right' ? numberWriter(rows, name) : (value: string) => value))
  const lines = rows.map((row): FigureLine => {
    const cells = columns.map(({ name }, place) => writers[place]!(row[name] ?? ''))
    return { row, cells: leads && cells[0] ? [{ text: cells[0], leads }, ...cells.slice(1)] : cells }
  })
  const last = lines.at(-1)
  const totals = last && lines.length > 1 && hasMark(last) ? lines.pop() : undefined
  return {
    title: component.title,
    columns: columns.map(({ caption, group, align }) => ({ name: caption, group, align: align === 'right' ? 'right' : 'left' })),
    lines: lines.map((line) => (hasMark(line) ? { ...line, cells: withoutLead(line), sums: true } : line)),
    totals: totals && { cells: withoutLead(totals) },
    sorts: true,
  }
}

/** Nothing lies behind a sum. */
const withoutLead = ({ cells }: FigureLine): string[] => cells.map((cell) => (typeof cell === 'object' ? cell.text : cell))

/** All numbers of a column have as many decimals as the most precise one. */
function numberWriter(rows: readonly FigureRow[], name: string): (value: string) => string {
  const decimals = Math.min(2, Math.max(0, ...rows.map((row) => row[name]?.match(/^-?[\d,]*\.(\d+)$/)?.[1]?.length ?? 0)))
  return (value) => (readFigure(value) === undefined ? value : showNumber(value.replaceAll(',', ''), decimals))
}
