import { isOnline } from '../../../bridges/phone/network.ts'
import type { EditorEntry } from '../../objects/record/EditorEntry.ts'
import { takeStored } from '../../offline/opened/mayChange.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { listedHere } from '../../offline/queue/queue.ts'
import type { StoredTransaction } from '../../offline/queue/StoredTransaction.ts'
import { canWorkOffline } from './leaveToPhone.ts'

/** The stored transaction that an editor opens: the one that the user has chosen, or without a network his last one of this record. */
function findStored(entry: EditorEntry): string | undefined {
  const { object, mode, keys, stored } = entry
  if (stored || mode === 'A' || isOnline() || !canWorkOffline(entry)) return stored
  const mine = listedHere(offlineStore.queue, currentOwner())
  return mine.find(({ finish }) => finish.object === object.name && finish.keys === keys)?.id
}

/** Takes the stored transaction for this editor alone. `closed`: it can't be opened, and the user knows why. */
export async function openStored(entry: EditorEntry): Promise<StoredTransaction | undefined | 'closed'> {
  if (entry.offline || entry.stored) await offlineStore.load()
  const id = findStored(entry)
  return id === undefined ? undefined : ((await takeStored(id)) ?? 'closed')
}
