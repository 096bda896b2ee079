import { summedFigure } from '../../../kit/texts/readFigure.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportColumn, ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { withoutSums } from './tableOf.ts'

/** Columns that play the same part may come in several groups. */
export const columnsFor = ({ groups }: ReportComponent, part: string): readonly ReportColumn[] =>
  groups.filter(({ id }) => id === part).flatMap(({ columns }) => columns)

/** Each value is rounded before it is added, halves upward; what has no figure is left out. Nothing where one can't be read. */
function sum(component: ReportComponent, rows: readonly FigureRow[], part: string): number | undefined {
  const columns = columnsFor(component, part)
  const total = withoutSums(component, rows).reduce(
    (all, row) => columns.reduce((sum, { name }) => sum + Math.round(summedFigure(row[name]) ?? 0), all),
    0,
  )
  return Number.isNaN(total) ? undefined : total
}

/** The total that stands large below the title. */
export const subTitleValTotal = (component: ReportComponent, rows: readonly FigureRow[]): number | undefined =>
  sum(component, rows, 'subtitle')

/** The total at the lower right corner. */
export const getZAxisSummary = (component: ReportComponent, rows: readonly FigureRow[]): number | undefined =>
  sum(component, rows, 'z-axis')

/** What the rows of a sales grid were selected by: the last row that says so counts. */
export const buildChartDataMSSG = (rows: readonly FigureRow[]): string =>
  rows.findLast((row) => row.selction_criteria)?.selction_criteria ?? ''
