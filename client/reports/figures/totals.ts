import { readFigure } from '../../../kit/texts/readFigure.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportColumn, ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { withoutSums } from './tableOf.ts'

/** Columns that play the same part may come in several groups. */
export const columnsFor = ({ groups }: ReportComponent, part: string): readonly ReportColumn[] =>
  groups.filter(({ id }) => id === part).flatMap(({ columns }) => columns)

/** What is no number is left out, but for a figure that can't be read, such as "(200.00)": without it any total would be wrong. */
const countedIn = (text = ''): number => Math.round(readFigure(text) ?? (/\d/.test(text) ? Number.NaN : 0))

/** Each value is rounded before it is added, halves upward. */
function sum(component: ReportComponent, rows: readonly FigureRow[], part: string): number | undefined {
  const columns = columnsFor(component, part)
  const total = withoutSums(component, rows).reduce((all, row) => columns.reduce((sum, { name }) => sum + countedIn(row[name]), all), 0)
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
