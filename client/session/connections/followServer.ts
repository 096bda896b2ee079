import { session } from '../../core/session.ts'
import { dropAddress, ownName } from '../../core/storage/userServers.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { moveEntries } from '../../offline/queue/moveEntries.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { isOf } from '../../offline/queue/queue.ts'
import { signIn } from '../signIn.ts'
import { isSameUser, type StoredConnection } from './StoredConnection.ts'

/**
 * A connection leads to another address than `before`, for its user has corrected it: what waits on the phone goes along. `others`: all
 * connections but this one.
 */
export async function followServer(before: StoredConnection, others: readonly StoredConnection[]): Promise<void> {
  const { currhostUrl: from = '', selectedAppName: application = '' } = before
  const { userId, serverUrl: to } = signIn
  const { userID } = session.user
  const owner = { user: userID, server: from, application }
  await offlineStore.load()
  const entries = offlineStore.queue.filter((one) => isOf(one, owner) && one.owner.application === application)
  if (!(await moveEntries(owner, to))) return
  // Where he has had a connection before, his files lie under another name.
  const files = entries.flatMap(({ attachments }) => attachments)
  await ContentCache.move(files, ownName(userId, from), ownName(userId, to))
  if (others.some((one) => isSameUser(one, before))) return
  for (const user of new Set([userId, userID])) dropAddress(user, from)
}
