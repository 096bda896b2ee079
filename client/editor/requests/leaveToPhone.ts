import { isOnline } from '../../../bridges/phone/network.ts'
import { session } from '../../core/session.ts'
import type { EditorEntry } from '../../objects/record/EditorEntry.ts'
import { OfflineKeyHelper } from '../../offline/entry/OfflineKeyHelper.ts'
import { beginEditing } from '../../offline/opened/editing.ts'
import { canChange } from '../../offline/queue/queue.ts'
import type { StoredTransaction } from '../../offline/queue/StoredTransaction.ts'
import type { Editor } from '../Editor.ts'

/** Whether what is finished without a network may wait here. */
export const canWait = (): boolean => session.connectionMode === 'AUTO' && session.page.callerInterface === 'MOBILE'

/** Whether the phone may answer for the server when there is no network. */
export const canWorkOffline = ({ offline }: EditorEntry): boolean => offline && canWait()

/** Whether the phone answers for the server, or would if it were asked now. Nothing changes by this question. */
export const answersAlone = ({ isOffline, entry }: Editor): boolean => isOffline || (!isOnline() && canWorkOffline(entry))

/** From now on the phone answers the requests of this transaction, beginning with the rows that the editor has. */
function begin(editor: Editor): void {
  editor.isOffline = true
  const { record } = OfflineKeyHelper.push(editor.entry.object.name, editor.transaction.signal)
  record.insertRowDataOffline(editor.rows.allDetails())
}

/** A transaction begins in this editor: a new one, or one that waits on this phone and is opened once more. */
export function beginTransaction(editor: Editor, stored?: StoredTransaction): void {
  editor.transaction.abort()
  editor.transaction = new AbortController()
  editor.isOffline = false
  if (!stored) return
  const { editorId, mode, keys } = stored.finish
  // What the server may have booked already mustn't become another record here.
  Object.assign(editor, { editorId, mode: canChange(stored) ? mode : 'V', keys })
  beginEditing(stored.id, editor.transaction.signal)
  begin(editor)
}

const mayTakeOver = ({ entry, ways }: Editor, isLocal: boolean): boolean =>
  ways.waits !== 'none' && (canWorkOffline(entry) || (isLocal && ways.waits === 'all' && canWait()))

/** Whether the record may wait here once it is finished. */
export const canWaitHere = (editor: Editor): boolean => !session.hostedMode && mayTakeOver(editor, true)

/**
 * Where the server can't be reached the phone goes on with what the user has so far; `isLocal`: his next step needs nothing else. False:
 * it can't, the record or its object isn't here.
 */
export function takeOver(editor: Editor, isLocal = false): boolean {
  const { mode, rows } = editor
  if (!mayTakeOver(editor, isLocal) || (mode !== 'A' && !rows.allDetails())) return false
  begin(editor)
  return true
}

/**
 * Has the phone answer for the server where there is no network: from now on, until the transaction ends. Gives whether it does, also where it
 * has begun before.
 */
export const leaveToPhone = (editor: Editor, isLocal = false): boolean => editor.isOffline || (!isOnline() && takeOver(editor, isLocal))
