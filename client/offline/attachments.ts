import { keyValueStore } from '../../kit/keyValueStore.ts'
import { readList } from '../../kit/lists.ts'
import { ContentCache } from '../device/caches/ContentCache.ts'
import { offlineStore } from './offlineStore.ts'
import { currentOwner } from './owner.ts'
import { isOf } from './queue.ts'

/** Noted by the fields of an editor while a transaction is being entered. */
export const attachmentsKey = (id: string): string => `${id}_ATTACH_CACHING_IDS`

/** What can be uploaded now: the files of this user's booked records, and those that page scripts have put on the list. */
export function waitingAttachments(): string[] {
  const owner = currentOwner()
  const booked = offlineStore.queue.filter(({ state }) => state.kind === 'booked')
  const known = new Set(booked.flatMap(({ attachments }) => attachments))
  const mine = booked.filter((one) => isOf(one, owner)).flatMap(({ attachments }) => attachments)
  return [...mine, ...readList(keyValueStore.get('ATTACH_CACHING_IDS')).filter((id) => !known.has(id))]
}

/** Tells each file which record it belongs to: until that was booked, nobody knew its key. */
export async function referAttachments(): Promise<void> {
  const owner = currentOwner()
  for (const one of offlineStore.queue)
    if (one.state.kind === 'booked' && isOf(one, owner)) await ContentCache.refer(one.attachments, one.state.key)
}
