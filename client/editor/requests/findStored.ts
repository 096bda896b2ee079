import { isOnline } from '../../../bridges/phone/network.ts'
import type { EditorEntry } from '../../objects/record/EditorEntry.ts'
import { takeStored } from '../../offline/opened/mayChange.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { listedHere } from '../../offline/queue/queue.ts'
import type { StoredTransaction } from '../../offline/queue/StoredTransaction.ts'
import { canWorkOffline } from './leaveToPhone.ts'

/** Not every way to a record ends its key with a colon. */
const withoutColon = (keys: string): string => keys.replace(/:$/, '')

/**
 * The stored transaction that an editor opens: the one that the user has chosen, or his last one of this record. Whoever changed the record
 * beside it would have the old one put over his changes as soon as it is sent; whoever only looks sees what the server has, if he can.
 */
function findStored(entry: EditorEntry): string | undefined {
  const { object, mode, keys, stored } = entry
  if (stored || mode === 'A' || (mode === 'V' && (isOnline() || !canWorkOffline(entry)))) return stored
  const mine = listedHere(offlineStore.queue, currentOwner())
  return mine.findLast(({ finish }) => finish.object === object.name && withoutColon(finish.keys) === withoutColon(keys))?.id
}

/** Takes the stored transaction for this editor alone. `closed`: it can't be opened, and the user knows why. */
export async function openStored(entry: EditorEntry): Promise<StoredTransaction | undefined | 'closed'> {
  if (entry.mode !== 'A' || entry.stored) await offlineStore.load()
  const id = findStored(entry)
  return id === undefined ? undefined : ((await takeStored(id, 'open')) ?? 'closed')
}
