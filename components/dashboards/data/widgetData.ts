import type { DashboardDatasource } from '../../../wire/figures/hosted/dashboards.ts'
import type { FilterValues } from '../../../wire/figures/hosted/filterText.ts'

/** What a reply has for its widget, or why it has nothing. */
export type WidgetData = { kind: 'data'; data: unknown } | { kind: 'nothing'; message: string }

type Members = Readonly<Record<string, unknown>>

/**
 * The part of the reply that lies under the chosen value, of several values their rows together. Without a choice, or where the source has
 * no such parts, it is the whole reply; nothing where the reply lacks the value.
 */
export function getFilteredDashboardData({ filterKey = '' }: DashboardDatasource, filters: FilterValues, reply: unknown): unknown {
  const chosen = Object.hasOwn(filters, filterKey) ? filters[filterKey]! : []
  if ('from' in chosen || !chosen.length) return reply
  const parts = chosen.flatMap((value) => (Object.hasOwn(reply as object, value) ? [(reply as Members)[value]] : []))
  return parts.length > 1 ? parts.flat() : parts[0]
}

const isEmpty = (data: unknown): boolean => data === undefined || data === null || (data instanceof Object && !Object.keys(data).length)

export function readWidgetData(source: DashboardDatasource, filters: FilterValues, reply: unknown): WidgetData {
  const { status, result, data } = reply as Members
  const { status: outcome, message } = (result instanceof Object ? result : {}) as Members
  const nothing = { kind: 'nothing', message: message ? String(message) : 'No Data' } as const
  if (isEmpty(reply) || status === 'Failure' || outcome === 'Failure') return nothing
  const shown = data ?? getFilteredDashboardData(source, filters, reply)
  return isEmpty(shown) ? nothing : { kind: 'data', data: shown }
}
