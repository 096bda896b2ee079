/*
 * Reads and changes the tags of records in a shared cache that has one entry for each series and
 * record key. A change goes to the server first: a reply updates the cache here, an unknown
 * outcome renews it from the server, and any other failure leaves it as it was. A record without
 * an entry counts as having no tags.
 */
import { isOnline } from '../../../bridges/phone/network.ts'
import { tagRecords } from '../../../wire/search/tagging.ts'
import { change } from '../../core/requests/change.ts'
import { text as frame } from '../../core/texts.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { FeedRow } from '../list/Feed.ts'
import { writeKey } from '../list/FeedRecord.ts'
import { renewTagInfo, TaggedRowCache } from '../list/TaggedRowCache.ts'
import { text } from '../texts.ts'
import type { FilteredRow } from './columns.ts'
import type { Tagging } from './TagHandler.ts'

/**
 * Series 'SO' and key 'A:' give 'SO~SEP~A:'.
 */
const keyOf = ({ object }: ObjDetails, key: string): string => `${object.refSeries}~SEP~${key}`
const tagsAt = (details: ObjDetails, key: string): readonly string[] => TaggedRowCache().get(keyOf(details, key)) ?? []

export const tagsOf = (details: ObjDetails, keyNames: string, row: FilteredRow): readonly string[] =>
  tagsAt(details, writeKey(keyNames, row))

export const isTagged = (details: ObjDetails, key: string, tag: string): boolean => tagsAt(details, key).includes(tag)

/** Puts a tag on rows, or takes it off. Until the server has done it, nothing is marked. */
export async function updateTaggingDtl(details: ObjDetails, rows: readonly FeedRow[], tag: string, isOn: boolean): Promise<Tagging> {
  if (!isOnline()) return { kind: 'failed', isOn, why: text.tagsNeedNetwork }
  const keys = rows.map(({ key }) => key)
  const answer = await change(tagRecords, { object: details.name, keys, tag, isOn }, { busy: false, unsure: frame.maybeDone })
  // The change may or may not have been made, so neither the old marks nor the wanted ones can be
  // relied on. The renewal is awaited, so the caller draws after it.
  if (answer.kind === 'unknown') {
    await renewTagInfo(details.object.refSeries)
    return { kind: 'unknown', why: answer.message }
  }
  if (answer.kind !== 'reply') return { kind: 'failed', isOn, why: 'message' in answer ? answer.message : '' }
  addTagValues(details, keys, tag, isOn)
  return { kind: 'done', isOn }
}

function addTagValues(details: ObjDetails, keys: readonly string[], tag: string, isOn: boolean): void {
  for (const key of keys) {
    // Taken out even when it is being put on, so a tag never stands twice: T1 put on ['T1', 'T2']
    // gives ['T2', 'T1'].
    const others = tagsAt(details, key).filter((one) => one !== tag)
    TaggedRowCache().set(keyOf(details, key), isOn ? [...others, tag] : others)
  }
}
