import { isOnline } from '../../../bridges/phone/network.ts'
import { logged } from '../../../kit/log.ts'
import { shared } from '../../../kit/shared.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { SignStatus, WorkflowEntry } from '../../../wire/workflow/inbox.ts'
import { type Signature, signed, signOff } from '../../../wire/workflow/signOff.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { change } from '../../core/requests/change.ts'
import { settleWarnings } from '../../core/requests/warnings.ts'
import { text } from '../texts.ts'
import {
  fetchPending,
  isGone,
  isUnclear,
  noteUnclear,
  pendingEntries,
  removePending,
  shownGroups,
  tellChanged,
} from './pendingWorkflows.ts'

/** The list from which records are signed, and to which their pages lead back. */
export interface Inbox {
  openEntry(entry: WorkflowEntry): void
  showList(): void
}

const failures: Record<SignStatus, string> = { S: text.notApproved, R: text.notRejected, K: text.notAcknowledged }

/**
 * Signs, and leads the user on: to the next entry, or back to the list. Where the entry still waits he stays where he is, with all that he
 * has entered. A second press while the first one is under way counts for nothing.
 */
export const actionPerformed = shared(async (inbox: Inbox, signature: Signature): Promise<void> => {
  const tellFailure = (error: string): void => void ZynAlert.showAlert(text.requestException + error)
  await logged('ZynSignDetail', 'actionPerformed', () => sign(inbox, signature), tellFailure)
})

async function sign(inbox: Inbox, signature: Signature): Promise<void> {
  if (!isOnline()) return ZynAlert.showAlert(text.signingNeedsNetwork)
  const { entry, status } = signature
  const unsure = fillIn(text.signatureUnclear, entry.ref_id)
  const send = (isForced: boolean) => change(signOff, { ...signature, isForced }, { gates: true, busy: text.sending, unsure })
  const answer = await settleWarnings(send)
  // He knows why.
  if (answer.kind === 'not sent' || answer.kind === 'signed out') return
  if (answer.kind === 'unknown') {
    noteUnclear(entry)
    await ZynAlert.showAlert(answer.message)
    await fetchPending()
    if (isGone(entry)) inbox.showList()
    return
  }
  const isSigned = answer.kind === 'reply' && answer.reply === signed
  // After another yes the list tells. Where the server has words of its own, somebody else may have signed it, or an earlier signature counts.
  const isYes = answer.kind === 'reply' && answer.reply === undefined
  if (isYes) noteUnclear(entry)
  if (!isSigned) await fetchPending()
  if (isYes && isUnclear(entry)) return ZynAlert.showAlert(unsure)
  if (!isSigned && !(isYes && isGone(entry))) {
    const reason = answer.kind === 'reply' ? (answer.reply ?? '') : answer.message
    await ZynAlert.showAlert(`${fillIn(isGone(entry) ? text.notWaiting : failures[status], entry.ref_id)}\n${reason}`)
    if (!isGone(entry)) return
    tellChanged(entry)
    return inbox.showList()
  }

  await removePending(entry)
  tellChanged(entry)
  const next = await tellSigned(signature)
  if (next) inbox.openEntry(next)
  else inbox.showList()
}

/** The entry that the user wants to see next, if any. */
async function tellSigned({ entry, status }: Signature): Promise<WorkflowEntry | undefined> {
  if (status !== 'S') {
    await ZynAlert.showAlert(fillIn(status === 'R' ? text.transactionRejected : text.transactionAcknowledged, entry.ref_id))
    return undefined
  }
  if (!pendingEntries().length) return undefined
  const question = fillIn(text.approvedNext, entry.title || entry.ref_ser)
  if (!(await ZynAlert.confirm(question, text.reviewNext, text.notNow))) return undefined
  return shownGroups()[0]?.entries[0]
}
