import { ofUser } from '../../../kit/ofUser.ts'
import { tagDetails } from '../../../wire/records/tagDetails.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'

/** "<reference series>~SEP~<row key>" -> ids of the tags that the user has put on that record. */
export const TaggedRowCache = ofUser(() => new Map<string, readonly string[]>())

const downloaded = ofUser(() => new Set<string>())

/** Nobody knows which tags records have: whoever draws them waits for it. */
export function renewTagInfo(refSeries: string): Promise<void> {
  downloaded().delete(refSeries)
  return downloadTagInfo(refSeries)
}

/**
 * Fills the cache for the records of an object, once: the user may have set tags on another device since the last time. Nobody waits
 * for it: what doesn't come is asked for with the next feed.
 */
export async function downloadTagInfo(refSeries: string): Promise<void> {
  const [series, cache] = [downloaded(), TaggedRowCache()]
  if (!refSeries || series.has(refSeries)) return
  series.add(refSeries)
  const keep = `GET_REF_SER_TAG_DTL_${refSeries}_${session.user.userID}`
  const before = new Map(cache)
  const answer = await ask(tagDetails, { refSeries }, { keep, fresh: true, busy: false })
  if (answer.kind !== 'reply') return void series.delete(refSeries)
  const start = `${refSeries}~SEP~`
  const told = new Map([...answer.reply].map(([key, tags]) => [start + key, tags]))
  // The server names only records that have tags, and doesn't know what has been tagged since it was asked.
  const known = [...before.keys()].filter((key) => key.startsWith(start))
  for (const key of new Set([...known, ...told.keys()])) if (cache.get(key) === before.get(key)) cache.set(key, told.get(key) ?? [])
}
