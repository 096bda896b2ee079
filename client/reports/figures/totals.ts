import { readFigure } from '../../../kit/texts/readFigure.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ColumnGroup, ReportComponent } from '../../../wire/figures/reportMetadata.ts'

const none: ColumnGroup = { id: '', title: '', columns: [] }
export const groupOf = ({ groups }: Pick<ReportComponent, 'groups'>, id: string): ColumnGroup =>
  groups.find((group) => group.id === id) ?? none

/** Each value is rounded before it is added, halves upward; what is no number is left out. */
const sum = (rows: readonly FigureRow[], { columns }: ColumnGroup): number =>
  rows.reduce((total, row) => columns.reduce((all, { name }) => all + Math.round(readFigure(row[name]) ?? 0), total), 0)

/** The total that stands large below the title. */
export const subTitleValTotal = (component: ReportComponent, rows: readonly FigureRow[]): number =>
  sum(rows, groupOf(component, 'subtitle'))

/** The total at the lower right corner. */
export const getZAxisSummary = (component: ReportComponent, rows: readonly FigureRow[]): number => sum(rows, groupOf(component, 'z-axis'))

/** What the rows of a sales grid were selected by: the last row that says so counts. */
export const buildChartDataMSSG = (rows: readonly FigureRow[]): string =>
  rows.findLast((row) => row.selction_criteria)?.selction_criteria ?? ''
