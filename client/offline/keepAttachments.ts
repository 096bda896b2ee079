import { keyValueStore } from '../../kit/keyValueStore.ts'
import { readList } from '../../kit/lists.ts'
import { attachmentsKey } from './attachments.ts'
import { autoSync } from './autoSync.ts'
import { offlineStore } from './offlineStore.ts'
import { currentOwner, objectKey } from './owner.ts'
import { accept, idOf, type Queue, store } from './queue.ts'

/** For a record that was booked without ever waiting here: its attachments wait from now on, and are uploaded as soon as that is possible. */
export async function keepAttachments(object: string, editorId: string, key: string): Promise<void> {
  const id = idOf(object, editorId)
  const attachments = readList(keyValueStore.get(attachmentsKey(id)))
  if (!attachments.length) return
  const finish = { object, form: 1, formType: '', editorId, mode: 'E', keys: key, details: '', forced: false } as const
  const about = { objectType: 'T', title: object, key, objectKey: objectKey(object), owner: currentOwner(), savedAt: Date.now() }
  const step = (queue: Queue): Queue =>
    queue.some((one) => one.id === id) ? queue : accept(store(queue, { finish, ...about, attachments }), id, key)
  if (!(await offlineStore.change(step))) return
  keyValueStore.remove(attachmentsKey(id))
  await autoSync()
}
