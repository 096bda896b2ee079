import type { Table, TableCell, TableLine } from '../../../kit/rows/dataTable.ts'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportColumn, ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { showNumber } from '../../fields/values/numberText.ts'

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

/** A row with this word in one of its cells has the sums of others. */
const mark = 'Total'

/** By which style sheets of the server know a cell. The label of a sum begins with its mark. */
const styleOf = ({ align }: Column, isLabel: boolean): string =>
  align === 'left' || align === 'right' ? `FlexTable-${isLabel ? 'LblCell' : 'Even-Cell'}-${align === 'left' ? 'Left' : 'Right'}` : ''

/** The last row is the total of the whole table, where it says so. Nothing lies behind a sum. */
export function creatFlxTbl(component: ReportComponent, rows: readonly FigureRow[], leads: boolean): Table<FigureLine> {
  const columns = columnsOf(component)
  const writers = columns.map(({ name, align }) => (align === 'right' ? numberWriter(rows, name) : (value: string) => value))
  const lines = rows.map((row): FigureLine => {
    const texts = columns.map(({ name }, place) => writers[place]!(row[name] ?? ''))
    const marked = texts.findIndex((text) => text.includes(mark))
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

/** All numbers of a column have as many decimals as the most precise one. */
function numberWriter(rows: readonly FigureRow[], name: string): (value: string) => string {
  const decimals = Math.min(3, Math.max(0, ...rows.map((row) => row[name]?.match(/^-?[\d,]*\.(\d+)$/)?.[1]?.length ?? 0)))
  return (value) => (readFigure(value) === undefined ? value : showNumber(value.replaceAll(',', ''), decimals))
}
