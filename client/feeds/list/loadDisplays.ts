import { readOptions } from '../../../wire/details/formMetadata.ts'
import { downloadFormMetadata } from '../../objects/details/formMetadata.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { DisplayMaps } from '../../objects/titles/feedTitles.ts'

/** The words of columns that hold codes, from the layout of their form. Where that doesn't come there are none, and rows show the codes. */
export async function loadDisplays(details: ObjDetails, signal: AbortSignal): Promise<DisplayMaps> {
  const answer = await downloadFormMetadata(details, details.object.feedForm || '1', 'transaction', { busy: false, signal })
  const columns = answer.kind === 'reply' ? answer.reply.table_column : []
  return new Map(columns.filter(({ values }) => values).map(({ name, values }) => [name, readOptions(values)]))
}
