import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { currentOwner } from '../queue/owner.ts'
import { canChange, isHere } from '../queue/queue.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import { progress } from '../sending/progress.ts'
import { text } from '../texts.ts'
import { claim, giveBack, isBeingEdited } from './editing.ts'
import { isOpenElsewhere, lookElsewhere } from './marks.ts'

/** What its user wants with a stored transaction. What may be booked already can only be looked at or deleted. */
type Purpose = 'open' | 'change' | 'delete'

function whyNot(entry: StoredTransaction, purpose: Purpose): string | undefined {
  if (isBeingEdited(entry.id)) return text.isOpen
  if (isOpenElsewhere(entry.id)) return text.openElsewhere
  // A transaction of another site would be booked for this one if it were finished here. It can be deleted here.
  if (!isHere(entry, currentOwner()) && purpose !== 'delete') return fillIn(text.notHere, entry.owner.workplace ?? '')
  if (progress.isSending) return text.noChangeInRun
  return purpose !== 'change' || canChange(entry) ? undefined : text.sendFirst
}

/** Whether its user may do that with a stored transaction now; where not, he is told why. */
export async function mayChange(id: string, purpose: Purpose = 'change'): Promise<boolean> {
  await lookElsewhere()
  const entry = offlineStore.find(id)
  if (!entry || entry.state.kind === 'booked') return tellGone(id)
  const problem = whyNot(entry, purpose)
  if (problem) await ZynAlert.showAlert(problem)
  return !problem
}

/** Tells the user why a transaction has left the queue while it stood before him: another page has sent it, or has deleted it. */
export async function tellGone(id: string): Promise<false> {
  const key = await offlineStore.keyOfBooked(id)
  await ZynAlert.showAlert(key === undefined ? text.deletedMeanwhile : fillIn(text.bookedMeanwhile, key))
  return false
}

/**
 * Takes a stored transaction for an editor of this page. Undefined: the transaction can't be opened, and the user knows why. To `open`, it may
 * also be one that can't be changed.
 */
export async function takeStored(id: string, purpose: Purpose = 'change'): Promise<StoredTransaction | undefined> {
  const isFree = await claim(id)
  const entry = offlineStore.find(id)
  const canBeShown = purpose === 'open' && entry?.state.kind === 'sent' && !progress.isSending
  if (isFree && entry && (canChange(entry) || canBeShown) && isHere(entry, currentOwner())) return entry
  if (isFree) giveBack(id)
  await mayChange(id)
  return undefined
}
