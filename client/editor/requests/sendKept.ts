import type { FinishReply } from '../../../wire/records/finishTransaction.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { tellGone } from '../../offline/opened/mayChange.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { idOf } from '../../offline/queue/queue.ts'
import type { Refused } from '../../offline/queue/StoredTransaction.ts'
import { sendAtOnce } from '../../offline/sending/sendAtOnce.ts'
import type { Editor } from '../Editor.ts'
import { beginTransaction } from './leaveToPhone.ts'
import { markErrors } from './settleRefusal.ts'

/** Sends what the editor has just left on the phone, where that is possible now. */
export async function sendKept(editor: Editor): Promise<Answer<FinishReply>> {
  const id = idOf(editor.entry.object.name, editor.editorId)
  editor.model.settle()
  editor.transaction.abort()
  const end = await sendAtOnce(id)
  if (end?.kind === 'booked') return { kind: 'reply', reply: end, stored: true }
  const entry = offlineStore.find(id)
  if (!editor.left.aborted && (!entry || entry.state.kind === 'booked')) {
    // Pages that aren't secure don't see what stands open in others: one of those has sent or deleted it.
    await tellGone(id)
    editor.leave()
    return { kind: 'not sent', why: 'declined' }
  }
  if (end?.kind !== 'refused' || !entry || editor.left.aborted) return { kind: 'reply', reply: { kind: 'kept' }, stored: true }
  beginTransaction(editor, entry)
  return refusalOf(end)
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

/** What the server had against the record while nobody was there. */
function keptRefusal({ entry, editorId }: Editor): Refusal | undefined {
  const state = offlineStore.find(idOf(entry.object.name, editorId))?.state
  return state?.kind === 'refused' ? refusalOf(state) : undefined
}

/** A warning that nobody has confirmed yet. Once its user has changed the record, the server judges it anew. */
export function openWarning(editor: Editor): Refusal | undefined {
  const refusal = keptRefusal(editor)
  return refusal?.warning && !editor.model.isChanged ? refusal : undefined
}

/** Whoever opens a refused record sees at its fields what is wrong, and reads what is about no field. A warning is asked when he finishes. */
export async function showKeptRefusal(editor: Editor): Promise<void> {
  const refusal = keptRefusal(editor)
  if (!refusal) return
  const { errors, warning, message } = refusal
  const marked = await markErrors(editor, errors)
  const isAllMarked = marked > 0 && marked === errors.length
  if (!isAllMarked && !warning && !editor.left.aborted) void ZynAlert.showAlert(message)
}
