import type { Finish } from '../../../wire/records/finishTransaction.ts'
import { takenPhotos } from '../../collab/documents/strip/takenPhotos.ts'
import { attachCachingIds, removeAttachCachingId } from '../../device/caches/attachCachingIds.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { idOf } from '../../offline/queue/queue.ts'

/**
 * Before a record is sent: a photo that is in none of its fields was replaced, or its row was given up. Not sooner, for a row that is
 * cancelled has its photo from before again.
 */
export async function dropLostPhotos({ object, editorId, details }: Pick<Finish, 'object' | 'editorId' | 'details'>): Promise<void> {
  const noted = attachCachingIds(object, editorId)
  const lost = [...takenPhotos].flatMap(([name, id]) => (noted.includes(id) && !details.includes(name) ? id : []))
  if (!lost.length) return
  for (const id of lost) removeAttachCachingId(object, editorId, id)
  // What waits on this phone keeps its photos until it has been stored anew.
  const stored = offlineStore.find(idOf(object, editorId))?.attachments ?? []
  await ContentCache.remove(lost.filter((id) => !stored.includes(id)))
}
