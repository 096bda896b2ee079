import { isOnline } from '../../../bridges/phone/network.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { EditorEntry } from '../../objects/record/EditorEntry.ts'
import { takeStored } from '../../offline/opened/mayChange.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { canChange, listedHere } from '../../offline/queue/queue.ts'
import type { StoredTransaction } from '../../offline/queue/StoredTransaction.ts'
import { text as offline } from '../../offline/texts.ts'
import { canWait, canWorkOffline } from './leaveToPhone.ts'

/** Not every way to a record ends its key with a colon. */
const withoutColon = (keys: string): string => keys.replace(/:$/, '')

/**
 * Whoever changed a record beside his edit that waits here would have the old one put over the new one as soon as it is sent. Whoever only
 * looks sees what the server has, if he can.
 */
const comesFirst = (entry: EditorEntry): boolean =>
  entry.mode === 'E' ? canWait() : entry.mode === 'V' && !isOnline() && canWorkOffline(entry)

/** The stored transaction that an editor opens: the one that the user has chosen, or his last one of this record. */
async function findStored(entry: EditorEntry): Promise<string | undefined> {
  const { object, keys, stored } = entry
  if (!stored && !comesFirst(entry)) return undefined
  await offlineStore.load()
  const isMeant = ({ finish }: StoredTransaction): boolean =>
    finish.object === object.name && withoutColon(finish.keys) === withoutColon(keys)
  return stored ?? listedHere(offlineStore.queue, currentOwner()).findLast(isMeant)?.id
}

/**
 * Takes the stored transaction for this editor alone. `closed`: it can't be opened, and the user knows why. Whoever wants to change one that the
 * server may have booked learns why he can only look at it.
 */
export async function openStored(entry: EditorEntry): Promise<StoredTransaction | undefined | 'closed'> {
  const id = await findStored(entry)
  if (id === undefined) return undefined
  const stored = await takeStored(id, 'open')
  if (stored && !canChange(stored) && entry.mode !== 'V') await ZynAlert.showAlert(offline.sendFirst)
  return stored ?? 'closed'
}
