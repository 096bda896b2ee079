import { debug, errorText } from '../../../kit/log.ts'
import { within } from '../../../kit/within.ts'
import type { Finish, FinishReply } from '../../../wire/records/finishTransaction.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { type FinishNote, keepFinished, noteFinish } from '../../offline/entry/writeOfflineDataToFile.ts'
import { forgetNote } from '../../offline/files/entryFiles.ts'
import { beginEditing } from '../../offline/opened/editing.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { onTheWay } from '../../offline/queue/onTheWay.ts'
import { idOf, refuse, takeIn } from '../../offline/queue/queue.ts'
import { autoSync } from '../../offline/sending/autoSync.ts'
import { judge, type Sent } from '../../offline/sending/judge.ts'
import type { Editor } from '../Editor.ts'
import { showFreeFormPage, showTableFormPage } from '../place/showForm.ts'
import { showBroken } from '../place/showPlace.ts'
import { text } from '../texts.ts'
import { canWaitHere } from './leaveToPhone.ts'
import { stepManner } from './requests.ts'
import { sendKept } from './sendKept.ts'

type Outcome = Answer<FinishReply>

/** A phone that is full or slow holds up no record. */
const longestNote = 50

/** Sends a finish. What could wait on this phone is noted there until the answer: people close a client that seems to hang. */
export async function sendFinish(editor: Editor, finish: Finish): Promise<Outcome> {
  const { left, ways, entry } = editor
  // The request goes on when its page is left: the record's row in the lists waits for the reply.
  const { type, title } = entry.object
  // Its type in the menus may be another: that of the calendar in which it stands, or the start page says which objects are wizards.
  const ownType = ways.kind === 'wizard' ? 'W' : 'T'
  const menu = { title, type: ownType === 'W' && /^[WZ]$/i.test(type) ? type : ownType }
  const manner = {
    ...stepManner(editor, { step: 'finish', form: finish.form, detail: finish.details, finish, menu }),
    busy: text.sending,
    signal: undefined,
  }
  const finished = { finish, objectType: menu.type, title }
  if (manner.online && canWaitHere(editor)) await within(longestNote, noteFinish(finished)).catch((error) => debug(errorText(error)))
  const answer = await sendRecord(editor, finished, manner)
  const id = idOf(finish.object, finish.editorId)
  if (!onTheWay.has(id)) return answer
  if (left.aborted) return leaveToRun(id, answer)
  // The note of a booked record has its photos, until they wait for their upload (`keepAttachments`).
  if (answer.kind !== 'reply' || answer.reply.kind !== 'booked' || answer.stored) void onTheWay.forget(id)
  return answer
}

/** Somebody else may be signed in by now: a run of the record's own user finds out what has become of it. */
async function leaveToRun(id: string, answer: Outcome): Promise<Outcome> {
  const verdict = judge(answer, false)
  // Sent once more it would count as unanswered, and nobody could correct it.
  if (verdict.kind === 'refused')
    await offlineStore.change((queue, noted) => refuse(noted.filter((one) => one.id === id).reduce(takeIn, queue), id, verdict))
  await onTheWay.leave(id)
  await offlineStore.takeForgotten()
  if (!offlineStore.find(id)) return answer
  forgetNote(id)
  void autoSync()
  return hasLeft
}

/** Where nobody knows what has become of a record, it is covered until its user sends it again, unchanged, or leaves. */
async function sendRecord(editor: Editor, finished: FinishNote, manner: Manner): Promise<Outcome> {
  const { place, left, ways } = editor
  const { finish } = finished
  const obstacle = await ways.catchUp?.(editor, true)
  if (obstacle) return obstacle
  const first = await ask(ways.finish, finish, manner)
  if (first.kind === 'reply' && first.reply.kind === 'kept') return sendKept(editor)
  const verdict = judge(first, false)
  if (first.kind === 'failed' && verdict.kind === 'refused') return { ...first, message: verdict.message }
  // A yes without a number its user reads as it has come.
  if (first.kind === 'reply' || verdict.kind !== 'unknown' || left.aborted) return first
  const says = first.kind === 'failed' && first.says ? `${first.says}\n` : ''
  const isKept = canWaitHere(editor) && (await keepSent(editor, finished))
  const answer = isKept
    ? await sendFromPhone(editor, says)
    : await sendUntilAnswered(editor, says, () =>
        ask(ways.finish, finish, { ...manner, online: true, record: undefined, takeOver: undefined }),
      )
  if (left.aborted) return answer
  if (place.kind === 'form') showFreeFormPage(editor, place.formNo, place.domID)
  else if (place.kind === 'rows') showTableFormPage(editor, place.formNo, place.parent, place.before)
  return answer
}

/**
 * Puts a record that the server may have booked among those that wait on this phone. It counts as open as long as its user stands before
 * it, so that no run sends it meanwhile. False: there is no room.
 */
async function keepSent({ model, transaction }: Editor, finished: FinishNote): Promise<boolean> {
  if ((await keepFinished(finished, true)) !== 'kept') return false
  model.settle()
  beginEditing(idOf(finished.finish.object, finished.finish.editorId), transaction.signal)
  return true
}

/** Covers the record until its user wants to send it again. False: he has left. */
async function untilAgain(editor: Editor, message: string): Promise<boolean> {
  const { left } = editor
  if (!left.aborted)
    await new Promise<void>((resolve) => {
      left.addEventListener('abort', () => resolve(), { once: true })
      showBroken(editor, message, resolve)
    })
  return !left.aborted
}

const hasLeft: Outcome = { kind: 'not sent', why: 'aborted' }

/** `says`: what the server has said in place of an answer. */
async function sendFromPhone(editor: Editor, says: string): Promise<Outcome> {
  if (await untilAgain(editor, says + text.keptUnanswered)) return sendKept(editor)
  void autoSync()
  return hasLeft
}

/** For what can't wait on this phone. */
async function sendUntilAnswered(editor: Editor, says: string, send: () => Promise<Outcome>): Promise<Outcome> {
  editor.isSent = true
  for (;;) {
    if (!(await untilAgain(editor, says + text.noAnswer))) return hasLeft
    const why = await editor.ways.catchUp?.(editor, true)
    const answer: Sent = why ? { kind: 'not begun', why } : await send()
    if (answer.kind === 'not begun' || !['booked', 'refused'].includes(judge(answer, true).kind)) continue
    editor.isSent = false
    return answer
  }
}
