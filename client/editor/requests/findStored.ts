import { isOnline } from '../../../bridges/phone/network.ts'
import type { EditorEntry } from '../../objects/record/EditorEntry.ts'
import { offlineStore } from '../../offline/offlineStore.ts'
import { currentOwner } from '../../offline/owner.ts'
import { listed } from '../../offline/queue.ts'
import type { StoredTransaction } from '../../offline/StoredTransaction.ts'
import { canWorkOffline } from './worksOffline.ts'

/** What waits on this phone and is opened with this: the transaction that the user has chosen, or without a network his last word on the record. */
export function findStored(entry: EditorEntry): StoredTransaction | undefined {
  const { object, mode, keys, stored } = entry
  const mine = listed(offlineStore.queue, currentOwner())
  if (stored) return mine.find(({ id }) => id === stored)
  if (mode === 'A' || isOnline() || !canWorkOffline(entry)) return undefined
  return mine.find(({ finish }) => finish.object === object.name && finish.keys === keys)
}
