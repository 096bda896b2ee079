import type { Table, TableCell, TableLine } from '../../../kit/rows/dataTable.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportColumn, ReportComponent } from '../../../wire/figures/reportMetadata.ts'

export interface FigureLine extends TableLine {
  row: FigureRow
  cells: readonly TableCell[]
}

interface Column extends ReportColumn {
  group: string
}

/** Those of a table. What is summed below its title, or at its corner, is no column of its own. */
export const columnsOf = ({ groups }: ReportComponent): Column[] =>
  groups
    .filter(({ id }) => id !== 'subtitle' && id !== 'z-axis')
    .flatMap(({ title, columns }) => columns.map((column) => ({ ...column, group: title })))

/** A row has the sums of others if one of its cells says this and nothing else: a customer may be called "Total Garden Supplies". */
const isMark = (text: string): boolean => text === 'Total' || text === 'Grand Total'

/** The rows that aren't sums of others; where all are, the last one, which has them all. */
export function withoutSums(component: ReportComponent, rows: readonly FigureRow[]): readonly FigureRow[] {
  const columns = columnsOf(component)
  const single = rows.filter((row) => !columns.some(({ name }) => isMark(row[name] ?? '')))
  return single.length ? single : rows.slice(-1)
}

/** By which style sheets of the server know a cell. The label of a sum begins with its mark. */
const styleOf = ({ align }: Column, isLabel: boolean): string =>
  align === 'left' || align === 'right' ? `FlexTable-${isLabel ? 'LblCell' : 'Even-Cell'}-${align === 'left' ? 'Left' : 'Right'}` : ''

/** All cells say what the server has sent: whatever reads like a number may be a code. The last row is the total of the table, where it says so. */
export function creatFlxTbl(component: ReportComponent, rows: readonly FigureRow[], leads: boolean): Table<FigureLine> {
  const columns = columnsOf(component)
  const lines = rows.map((row): FigureLine => {
    const texts = columns.map(({ name }) => row[name] ?? '')
    const marked = texts.findIndex(isMark)
    const sums = marked >= 0
    const cells = texts.map((text, place) => ({
      text,
      style: styleOf(columns[place]!, sums && place >= marked),
      leads: leads && !sums && !place && Boolean(text),
    }))
    return { row, cells, sums }
  })
  const totals = lines.length > 1 && lines.at(-1)!.sums ? lines.pop() : undefined
  return {
    title: component.title,
    columns: columns.map(({ caption, group, align }) => ({ name: caption, group, align: align === 'right' ? 'right' : 'left' })),
    lines,
    totals,
    sorts: true,
  }
}
