import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { handOver } from '../files/entryFiles.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { onTheWay } from '../queue/onTheWay.ts'
import { currentOwner, objectKey } from '../queue/owner.ts'
import { accept, idOf, store } from '../queue/queue.ts'
import { text } from '../texts.ts'
import { autoSync } from './autoSync.ts'
import { stay } from './ZynSync.ts'

/** Files wait for a record that was booked under this key, until they can be uploaded. False: the phone couldn't note it. */
export function noteAttachments(object: string, editorId: string, key: string, attachments: string[]): Promise<boolean> {
  const id = idOf(object, editorId)
  const finish = { object, form: 1, formType: '', editorId, mode: 'E', keys: key, details: '', forced: false } as const
  const title = session.objects.find(({ name }) => name === object)?.title ?? object
  const about = { objectType: 'T', title, key, objectKey: objectKey(object), owner: currentOwner(), savedAt: Date.now() }
  return offlineStore.change((queue) =>
    queue.some((one) => one.id === id) ? queue : accept(store(queue, { finish, ...about, attachments }), id, key),
  )
}

/** True: all of them have arrived. */
async function uploadNow(attachments: readonly string[], key: string): Promise<boolean> {
  await ContentCache.refer(attachments, key)
  const { settled } = await ContentCache.sync(attachments, { until: stay().signal })
  return settled.length === attachments.length
}

/**
 * For a record that was booked without ever waiting here: its attachments wait from now on, and are uploaded as soon as that is
 * possible; nobody waits for the upload. Where the phone can't note them, having no room or no database, they go at once. Without a network
 * the user is told, and may give them up.
 */
export async function keepAttachments(object: string, editorId: string, key: string): Promise<void> {
  const id = idOf(object, editorId)
  const isKept = await handOver(id, async (attachments) => {
    while (!(await noteAttachments(object, editorId, key, attachments)) && !(await uploadNow(attachments, key).catch(() => false)))
      if (!(await ZynAlert.confirm(text.filesNotNoted, frame.tryAgain, text.goOnWithout))) return false
    return true
  })
  if (isKept) void autoSync()
  // Not sooner: a client that ends just now has its photos by that note.
  await onTheWay.forget(id)
}
