import { type DashboardDatasource, hasFailed } from '../../../wire/figures/hosted/dashboards.ts'
import type { FilterValues } from '../../../wire/figures/hosted/filterText.ts'
import { type Row, rowsIn, textOf } from './componentRows.ts'
import { type DrillDownRequest, meantBy } from './DrillDownRequest.ts'

/** What a reply has for its widget, or why it has nothing. */
export type WidgetData = { kind: 'data'; data: unknown } | { kind: 'nothing'; message: string }

type Members = Readonly<Record<string, unknown>>

/**
 * The part of the reply that lies under the chosen value; of several values, or without a choice, the rows of these parts together. Where the
 * source has no such parts, it is the whole reply; nothing where the reply lacks the value.
 */
export function getFilteredDashboardData({ filterKey = '' }: DashboardDatasource, filters: FilterValues, reply: unknown): unknown {
  if (!filterKey || Array.isArray(reply)) return reply
  const chosen = Object.hasOwn(filters, filterKey) ? filters[filterKey]! : []
  if ('from' in chosen || !chosen.length) {
    const lists = Object.values(reply as Members).filter(Array.isArray)
    return lists.length ? lists.flat() : reply
  }
  const parts = chosen.flatMap((value) => (Object.hasOwn(reply as object, value) ? [(reply as Members)[value]] : []))
  return parts.length > 1 ? parts.flat() : parts[0]
}

const noData = 'No Data'
const isEmpty = (data: unknown): boolean => data === undefined || data === null || (data instanceof Object && !Object.keys(data).length)

export function readWidgetData(source: DashboardDatasource, filters: FilterValues, reply: unknown): WidgetData {
  const { result, data, message } = reply as Members
  const isFailure = hasFailed(reply)
  const said = (result as Members | undefined)?.message ?? (isFailure && message)
  const nothing = { kind: 'nothing', message: said ? String(said) : noData } as const
  if (isEmpty(reply) || isFailure) return nothing
  const shown = data ?? getFilteredDashboardData(source, filters, reply)
  return isEmpty(shown) ? nothing : { kind: 'data', data: shown }
}

/** Those that were asked for. Rows that don't know a column were chosen by the server. */
function onlyAsked(rows: readonly Row[], tapped?: DrillDownRequest): readonly Row[] {
  const asked = Object.entries(meantBy(tapped)).filter(([column]) => rows.some((row) => column in row))
  return rows.filter((row) => asked.every(([column, value]) => textOf(row[column]) === textOf(value)))
}

/** For a widget that shows rows: those behind what was tapped in the dashboard around it. */
export function readRows(read: WidgetData, tapped?: DrillDownRequest): WidgetData {
  if (read.kind === 'nothing') return read
  const data = onlyAsked(rowsIn(read.data), tapped)
  return data.length ? { kind: 'data', data } : { kind: 'nothing', message: noData }
}
