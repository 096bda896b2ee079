import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { session } from '../../core/session.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { attachmentsKey } from '../queue/attachments.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { currentOwner, objectKey } from '../queue/owner.ts'
import { accept, idOf, store } from '../queue/queue.ts'
import { text } from '../texts.ts'
import { autoSync } from './autoSync.ts'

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

/**
 * For a record that was booked without ever waiting here: its attachments wait from now on, and are uploaded as soon as that is
 * possible; nobody waits for the upload. Where the phone has no room to note them, the user is told, and may give them up.
 */
export async function keepAttachments(object: string, editorId: string, key: string): Promise<void> {
  const noted = attachmentsKey(idOf(object, editorId))
  const attachments = readList(keyValueStore.get(noted))
  if (!attachments.length) return
  const note = (): Promise<boolean> => noteAttachments(object, editorId, key, attachments)
  let isKept = await note()
  while (!isKept && (await ZynAlert.confirm(text.filesNotNoted, text.tryAgain, text.goOnWithout))) isKept = await note()
  keyValueStore.remove(noted)
  if (isKept) void autoSync()
  else await ContentCache.remove(attachments)
}
