import { ofUser } from '../../../kit/ofUser.ts'
import type { DashboardFilter } from '../../../wire/figures/hosted/dashboards.ts'
import { type FilterValue, type FilterValues, plainFilter } from '../../../wire/figures/hosted/filterText.ts'
import { afterLoading } from '../../host/afterLoading.ts'
import { PophelpService } from '../../host/lookups/PophelpService.ts'
import { readLookupItem } from '../../host/lookups/readLookupItem.ts'

const known = ofUser(() => new Map<string, Promise<ReadonlyMap<string, string>>>())

/** What the codes of a lookup mean, so that its user reads "Germany" and not "DE". */
export function wordsOf(dataSource: string): Promise<ReadonlyMap<string, string>> {
  const words = known().get(dataSource) ?? loadWords(dataSource)
  known().set(dataSource, words)
  return words
}

async function loadWords(dataSource: string): Promise<ReadonlyMap<string, string>> {
  const reply = await afterLoading(PophelpService.getRows(dataSource))
  if (reply.kind !== 'rows') known().delete(dataSource) // with a network there may be words
  const items = reply.kind === 'rows' ? reply.rows.map(readLookupItem) : []
  return new Map(items.map(({ id, label }) => [id, label]))
}

/** The values below the title of a dashboard, in words instead of codes. */
export async function inWords(filters: readonly DashboardFilter[], values: FilterValues): Promise<FilterValues> {
  const shown = filters.filter(({ col_name, show_ontitle }) => show_ontitle === '1' && plainFilter(values[col_name] ?? []))
  const words = shown.map(async ({ col_name, dataSource, filterValues: { item } }): Promise<[string, FilterValue]> => {
    const value = values[col_name]!
    if ('from' in value) return [col_name, value]
    const known = dataSource ? await wordsOf(dataSource) : new Map(item.map(({ data, display }) => [data, display]))
    return [col_name, value.map((code) => known.get(code) || code)]
  })
  return { ...values, ...Object.fromEntries(await Promise.all(words)) }
}
