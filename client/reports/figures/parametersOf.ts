import { queryText } from '../../../kit/requests/queryText.ts'
import { codesOf, type ReportValues } from './ReportValues.ts'
import type { ZynDashBoardPage } from './ZynDashBoardPage.ts'

/** What a page of the server is told of a report: "&REGION=North". A touched value wins over a filter of the same name. */
export function parametersOf(report: ZynDashBoardPage, touched: ReportValues = {}): string {
  const filters = (report.metadata?.filters ?? []).map(({ fieldName }) => [fieldName, report.value(fieldName)] as const)
  const values = Object.entries({ ...Object.fromEntries(filters), ...touched }).map(([name, value]) => [name, codesOf(value)])
  return values.length ? `&${queryText(Object.fromEntries(values))}` : ''
}
