import { ofUser } from '../../../kit/ofUser.ts'
import { tell } from '../../core/news.ts'
import { ContentCache, spareListed } from '../../device/caches/ContentCache.ts'
import type { OfflineAttachmentRecord } from '../../device/caches/OfflineAttachmentRecord.ts'
import { pageUploadList } from '../files/pageUploadList.ts'
import { offlineStore } from './offlineStore.ts'
import { currentOwner } from './owner.ts'
import { isHere, isOf } from './queue.ts'
import type { StoredTransaction } from './StoredTransaction.ts'

type Booked = StoredTransaction & { state: { kind: 'booked' } }
const isBooked = (one: StoredTransaction): one is Booked => one.state.kind === 'booked'

/** The files of all users are spared. Until the queue has been read, every file is: any may belong to a transaction in it. */
spareListed(
  (id) => !offlineStore.isLoaded || pageUploadList.includes(id) || offlineStore.queue.some(({ attachments }) => attachments.includes(id)),
)

/** This user's booked records whose files are still to be uploaded, of the application and site where he is. */
export function recordsWithFiles(): Booked[] {
  const owner = currentOwner()
  return offlineStore.queue.filter(isBooked).filter((one) => isOf(one, owner) && isHere(one, owner))
}

/** Files of no record that this user has on the device. */
const ownStrays = ofUser(() => new Set<string>())

/** What waits for its upload, as far as this user knows: also files that can't be found. */
export const waitingAttachments = (): string[] => [
  ...recordsWithFiles().flatMap(({ attachments }) => attachments),
  ...pageUploadList.strays(offlineStore.queue).filter((id) => ownStrays().has(id)),
]

/** The records of the files that wait for their upload, as far as this user has them on the device. */
export async function findAttachments(): Promise<OfflineAttachmentRecord[]> {
  const [own, others] = [ownStrays(), pageUploadList.strays(offlineStore.queue)]
  const found = await ContentCache.recordsOf([...recordsWithFiles().flatMap(({ attachments }) => attachments), ...others])
  const before = own.size
  for (const { local_id } of found) if (others.includes(local_id)) own.add(local_id)
  if (own.size > before) tell('offline list changed', {})
  return found
}

/** Notes in each file's record to which booked record it belongs: until that was booked, nobody knew its key. */
export async function referAttachments(): Promise<void> {
  for (const { attachments, state } of recordsWithFiles()) await ContentCache.refer(attachments, state.key)
}
