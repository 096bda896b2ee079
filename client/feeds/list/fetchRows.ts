import { type FeedFile, feedFile, feedRows } from '../../../wire/records/feedRows.ts'
import { searchHistory } from '../../../wire/records/searchHistory.ts'
import type { FeedSearch } from '../../../wire/search/feedSearch.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'

/** The rows from one number to another; all without a window, and all that match a text. Nothing in the reply: the server has found none. */
export async function fetchRows(
  { name, object }: ObjDetails,
  { text, ...search }: FeedSearch,
  window: readonly [from: number, to: number] | undefined,
  signal: AbortSignal,
): Promise<Answer<FeedFile | undefined>> {
  const way = { busy: false, signal } as const
  const rows = text ? undefined : window
  const place = await ask(feedRows, { object: name, ...search, search: text, rows }, way)
  if (place.kind !== 'reply') return place
  if (place.reply.kind === 'none') return { ...place, reply: undefined }
  if (text) void ask(searchHistory, { object: name, text }, { busy: false })
  return ask(feedFile(object.feedForm || '1'), { file: session.server.hostUrl + place.reply.file }, way)
}
