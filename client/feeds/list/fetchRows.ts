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

/**
 * The same up to the row `most`. Some servers give one page at a time, whatever they are asked for: those are asked on until there are as many
 * as are `here`.
 */
export async function renewedRows(
  details: ObjDetails,
  search: FeedSearch,
  { from = 1, here, most }: { from?: number; here: number; most: number },
  signal: AbortSignal,
): Promise<Answer<FeedFile | undefined>> {
  const answer = await fetchRows(details, search, [from, most], signal)
  const file = answer.kind === 'reply' ? answer.reply : undefined
  const isPage = !search.text && file?.rows.length === session.server.PAGE_SIZE
  const next = from + session.server.PAGE_SIZE
  if (!file || !isPage || next > Math.min(here, file.total ?? 0)) return answer
  const rest = await renewedRows(details, search, { from: next, here, most }, signal)
  return rest.kind === 'reply' ? { ...rest, reply: { ...file, ...rest.reply, rows: [...file.rows, ...(rest.reply?.rows ?? [])] } } : rest
}
