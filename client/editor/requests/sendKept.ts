import { isOnline } from '../../../bridges/phone/network.ts'
import type { FinishReply } from '../../../wire/records/finishTransaction.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { getOfflineTransCnt, idOf } from '../../offline/queue/queue.ts'
import type { Refused } from '../../offline/queue/StoredTransaction.ts'
import { autoSync } from '../../offline/sending/autoSync.ts'
import { ZynSync } from '../../offline/sending/ZynSync.ts'
import type { Editor } from '../Editor.ts'
import { beginTransaction } from './worksOffline.ts'

/**
 * What the editor has just left on the phone is sent at once where the network allows it and nothing else waits: then its user
 * hears what the server says while the record still stands before him.
 */
export async function sendKept(editor: Editor): Promise<Answer<FinishReply>> {
  const id = idOf(editor.entry.object.name, editor.editorId)
  editor.model.settle()
  // A synchronisation leaves out transactions that are being edited.
  editor.transaction.abort()
  const isAlone = getOfflineTransCnt(offlineStore.queue, currentOwner()) === 1
  const canSend = isAlone && isOnline() && !(await findNetworkProblem())
  const end = canSend ? await ZynSync.sync({ except: (one) => one.id !== id }) : undefined
  if (end?.kind === 'done' && end.booked) return { kind: 'reply', reply: { kind: 'booked', ...end.booked }, stored: true }
  const entry = offlineStore.find(id)
  if (entry?.state.kind !== 'refused' || editor.left.aborted) {
    // The phone may have had a network all the time, only a poor one: then nothing else would begin a run.
    void autoSync()
    return { kind: 'reply', reply: { kind: 'kept' }, stored: true }
  }
  beginTransaction(editor, entry)
  return refusalOf(entry.state)
}

type Refusal = Extract<Answer<FinishReply>, { kind: 'refused' }>

/** The server's refusal of a stored transaction, as if it had come just now. */
const refusalOf = ({ message, warning, errors = [] }: Refused): Refusal => ({
  kind: 'refused',
  message,
  warning,
  errors: [...errors],
  text: '',
})

/** A warning that the server gave while nobody was there to confirm it. Once its user has changed the record, the server judges it anew. */
export function openWarning({ entry, editorId, model }: Editor): Refusal | undefined {
  const state = offlineStore.find(idOf(entry.object.name, editorId))?.state
  return state?.kind === 'refused' && state.warning && !model.isChanged ? refusalOf(state) : undefined
}
