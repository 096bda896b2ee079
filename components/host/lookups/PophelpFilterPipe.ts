import type { LookupItem } from './readLookupItem.ts'

/** What a search leaves of a list. */
export const PophelpFilterPipe = {
  transform<Item extends LookupItem>(items: readonly Item[] | undefined, search: string, byLabel = false): readonly Item[] {
    const wanted = search.toLowerCase()
    return wanted ? (items ?? []).filter((item) => item[byLabel ? 'label' : 'value'].toLowerCase().includes(wanted)) : (items ?? [])
  },
}
