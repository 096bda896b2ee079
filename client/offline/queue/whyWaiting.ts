import { isBeingEdited } from '../opened/editing.ts'
import { isOpenElsewhere } from '../opened/marks.ts'
import { replayOf } from '../sending/replays.ts'
import { offlineStore } from './offlineStore.ts'
import { currentOwner } from './owner.ts'
import { isHere, listed } from './queue.ts'
import type { StoredTransaction } from './StoredTransaction.ts'

/** Why a transaction is still on this phone, and what a run does with it. Nobody tells a run when one is closed: it looks again. */
const reasons = {
  'of another place': 'leaves it',
  'open here': 'looks again',
  'open elsewhere': 'looks again',
  'of an unknown kind': 'leaves it',
  refused: 'sends it',
  'not answered yet': 'sends it',
  'next in turn': 'sends it',
} as const
export type Why = keyof typeof reasons

/** The one answer to "Why isn't it sent?": runs and the list of waiting records go by it. */
export function whyWaiting(entry: StoredTransaction): Why {
  if (!isHere(entry, currentOwner())) return 'of another place'
  if (isBeingEdited(entry.id)) return 'open here'
  if (isOpenElsewhere(entry.id)) return 'open elsewhere'
  if (!replayOf(entry.objectType)) return 'of an unknown kind'
  if (entry.state.kind === 'refused') return 'refused'
  return entry.state.kind === 'sent' ? 'not answered yet' : 'next in turn'
}

export const canBeSent = (entry: StoredTransaction): boolean => reasons[whyWaiting(entry)] === 'sends it'
export const mayBeSentLater = (entry: StoredTransaction): boolean => reasons[whyWaiting(entry)] === 'looks again'

/** For the log: what the signed-in user has waiting, and why. */
export const waitingNow = (): string =>
  listed(offlineStore.queue, currentOwner())
    .map((one) => `${one.id} (${whyWaiting(one)})`)
    .join(', ')
