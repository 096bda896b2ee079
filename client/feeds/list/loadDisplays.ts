import { type FormMetadata, readOptions } from '../../../wire/details/formMetadata.ts'
import { downloadFormMetadata } from '../../objects/details/formMetadata.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { DisplayMaps } from '../../objects/titles/feedTitles.ts'

/** What a list's form says of its columns: how they are described, and the words of those that hold codes. */
export interface RowWords {
  layout?: FormMetadata
  displays: DisplayMaps
}

/** Where the layout of the form doesn't come, rows show what is stored. */
export async function loadRowWords(details: ObjDetails, signal: AbortSignal): Promise<RowWords> {
  const answer = await downloadFormMetadata(details, details.object.feedForm || '1', 'transaction', { busy: false, signal })
  const layout = answer.kind === 'reply' ? answer.reply : undefined
  const columns = layout?.table_column.filter(({ values }) => values) ?? []
  return { layout, displays: new Map(columns.map(({ name, values }) => [name, readOptions(values)])) }
}

export const loadDisplays = async (details: ObjDetails, signal: AbortSignal): Promise<DisplayMaps> =>
  (await loadRowWords(details, signal)).displays
