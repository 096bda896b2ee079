import { readFigure } from '../../../kit/texts/readFigure.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportColumn, ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { withoutSums } from './tableOf.ts'

/** Columns that play the same part may come in several groups. */
export const columnsFor = ({ groups }: ReportComponent, part: string): readonly ReportColumn[] =>
  groups.filter(({ id }) => id === part).flatMap(({ columns }) => columns)

/** Each value is rounded before it is added, halves upward; what is no number is left out. */
const sum = (component: ReportComponent, rows: readonly FigureRow[], part: string): number => {
  const columns = columnsFor(component, part)
  return withoutSums(component, rows).reduce(
    (total, row) => columns.reduce((all, { name }) => all + Math.round(readFigure(row[name]) ?? 0), total),
    0,
  )
}

/** The total that stands large below the title. */
export const subTitleValTotal = (component: ReportComponent, rows: readonly FigureRow[]): number => sum(component, rows, 'subtitle')

/** The total at the lower right corner. */
export const getZAxisSummary = (component: ReportComponent, rows: readonly FigureRow[]): number => sum(component, rows, 'z-axis')

/** What the rows of a sales grid were selected by: the last row that says so counts. */
export const buildChartDataMSSG = (rows: readonly FigureRow[]): string =>
  rows.findLast((row) => row.selction_criteria)?.selction_criteria ?? ''
