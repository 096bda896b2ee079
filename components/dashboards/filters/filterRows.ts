import { ofUser } from '../../../kit/ofUser.ts'
import type { DashboardFilter } from '../../../wire/figures/hosted/dashboards.ts'
import { type FilterValue, type FilterValues, plainFilter } from '../../../wire/figures/hosted/filterText.ts'
import { afterLoading } from '../../host/afterLoading.ts'
import { codeOf } from '../../host/lookups/ChosenRows.ts'
import { PophelpService } from '../../host/lookups/PophelpService.ts'
import { readLookupItem, type Wanted } from '../../host/lookups/readLookupItem.ts'

const known = ofUser(() => new Map<string, Promise<ReadonlyMap<string, string>>>())

/** Rows of sites may begin with something else, such as the financial entity. */
export const wantedBy = ({ type }: DashboardFilter): Wanted | undefined =>
  type === '8' ? { column: 'Site_Code', isNamed: true } : undefined

/** What the codes of a filter's lookup mean, so that its user reads "Germany" and not "DE". */
export function wordsOf(filter: DashboardFilter): Promise<ReadonlyMap<string, string>> {
  const { dataSource } = filter
  const wanted = wantedBy(filter)
  const name = `${dataSource} ${wanted?.column ?? ''}`
  const words = known().get(name) ?? loadWords(name, dataSource, wanted)
  known().set(name, words)
  return words
}

async function loadWords(name: string, dataSource: string, wanted?: Wanted): Promise<ReadonlyMap<string, string>> {
  const reply = await afterLoading(PophelpService.getRows(dataSource))
  if (reply.kind !== 'rows') known().delete(name) // with a network there may be words
  const items = reply.kind === 'rows' ? reply.rows.map((row) => readLookupItem(row, wanted)) : []
  return new Map(items.map(({ id, label }) => [codeOf(id), label]))
}

/** The values below the title of a dashboard, in words instead of codes. */
export async function inWords(filters: readonly DashboardFilter[], values: FilterValues): Promise<FilterValues> {
  const shown = filters.filter(({ col_name, show_ontitle }) => show_ontitle === '1' && plainFilter(values[col_name] ?? []))
  const words = shown.map(async (filter): Promise<[string, FilterValue]> => {
    const { col_name, dataSource, filterValues } = filter
    const value = values[col_name]!
    if ('from' in value) return [col_name, value]
    const known = dataSource ? await wordsOf(filter) : new Map(filterValues.item.map(({ data, display }) => [data, display]))
    return [col_name, value.map((code) => known.get(code) || code)]
  })
  return { ...values, ...Object.fromEntries(await Promise.all(words)) }
}
