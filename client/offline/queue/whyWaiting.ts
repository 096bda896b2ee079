import { isBeingEdited } from '../opened/editing.ts'
import { isOpenElsewhere } from '../opened/marks.ts'
import { replayOf } from '../sending/replays.ts'
import { offlineStore } from './offlineStore.ts'
import { currentOwner } from './owner.ts'
import { isHere, listed } from './queue.ts'
import type { StoredTransaction } from './StoredTransaction.ts'

/** Why a transaction is still on this phone. A run sends those of the last three kinds, and only those. */
export type Why =
  'of another place' | 'open here' | 'open elsewhere' | 'of an unknown kind' | 'refused' | 'not answered yet' | 'next in turn'

const sent: readonly Why[] = ['refused', 'not answered yet', 'next in turn']

/** The one answer to "Why isn't it sent?": runs and the list of waiting records go by it. */
export function whyWaiting(entry: StoredTransaction): Why {
  if (!isHere(entry, currentOwner())) return 'of another place'
  if (isBeingEdited(entry.id)) return 'open here'
  if (isOpenElsewhere(entry.id)) return 'open elsewhere'
  if (!replayOf(entry.objectType)) return 'of an unknown kind'
  if (entry.state.kind === 'refused') return 'refused'
  return entry.state.kind === 'sent' ? 'not answered yet' : 'next in turn'
}

export const canBeSent = (entry: StoredTransaction): boolean => sent.includes(whyWaiting(entry))

/** For the log: what the signed-in user has waiting, and why. */
export const waitingNow = (): string =>
  listed(offlineStore.queue, currentOwner())
    .map((one) => `${one.id} (${whyWaiting(one)})`)
    .join(', ')
