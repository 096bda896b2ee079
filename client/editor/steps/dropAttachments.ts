import { attachCachingIds, removeAttachCachingId } from '../../device/caches/attachCachingIds.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { idOf } from '../../offline/queue/queue.ts'
import type { Editor } from '../Editor.ts'

/**
 * The user gives up what he has entered, and its files go, too. Files stay that belong to an older state of the record, which waits on
 * this phone.
 */
export async function dropAttachments({ entry, editorId }: Editor): Promise<void> {
  const { name } = entry.object
  const stored = offlineStore.find(idOf(name, editorId))?.attachments ?? []
  const dropped = attachCachingIds(name, editorId).filter((id) => !stored.includes(id))
  if (!dropped.length) return
  for (const id of dropped) removeAttachCachingId(name, editorId, id)
  await ContentCache.remove(dropped)
}
