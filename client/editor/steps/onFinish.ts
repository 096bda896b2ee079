import { logged } from '../../../kit/log.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { type Booked, type Finish, type FinishReply, nameRecord } from '../../../wire/records/finishTransaction.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { tell } from '../../core/news.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { newEditorId } from '../../objects/record/newEditorId.ts'
import { dropLostPhotos, removeTakenOut } from '../../offline/files/entryFiles.ts'
import { idOf } from '../../offline/queue/queue.ts'
import { watchFinish } from '../../offline/sending/FinishWatch.ts'
import { keepAttachments } from '../../offline/sending/keepAttachments.ts'
import type { Editor } from '../Editor.ts'
import { checkForm } from '../place/checkForm.ts'
import { endPlace, showBroken } from '../place/showPlace.ts'
import { editedForm } from '../requests/requests.ts'
import { seenKey } from '../requests/seenRecords.ts'
import { sendFinish } from '../requests/sendFinish.ts'
import { openWarning } from '../requests/sendKept.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { text } from '../texts.ts'
import { confirmUnmatched } from './confirmUnmatched.ts'
import { type Finished, summaryTitle } from './summary/Finished.ts'
import { getAllFormSummaryXsl } from './summary/getAllFormSummaryXsl.ts'

/** Sends the whole record. It is booked once, however often it has to be sent; where it can't be sent, it waits on the phone. */
export async function onFinish(editor: Editor): Promise<void> {
  if (!checkForm(editor) || !(await confirmUnmatched(editor))) return
  const record = { ...editedForm(editor, editor.formNo), details: editor.rows.allDetails() }
  // As it is sent: a list that comes later may still change what stands in the form.
  const own = editor.rows.generateAllFormXML()
  const watch = watchFinish()
  const result = await finish(editor, record)
  if (!result) return watch.end()
  const { booked, stored } = result
  // The copy for the time without a network has the values of before.
  void ZynStorage.removeItem(seenKey(record))
  const { editorId, entry } = editor
  const object = entry.object.name
  // At once: whoever closes the client while the summary is on its way would lose his photos. What was sent from the phone's list has its attachments noted there.
  if (booked) void logged('photo', 'removeTakenOut', () => removeTakenOut(idOf(object, editorId), record.details))
  if (booked && !stored) void logged('ZynSync', 'keepAttachments', () => keepAttachments(object, editorId, booked.key))
  const summary = booked ? await busy(text.booked, () => watch.summaryOf(booked, () => own)) : own
  watch.end()
  // When a stored transaction is sent, `ZynSync` tells the others.
  if (booked && !stored) tell('transaction finished', { object, key: booked.key, summary })
  // A booked record can't be edited here any more, whatever becomes of its summary.
  endPlace(editor)
  editor.transaction.abort()
  editor.place = { kind: 'opening' }
  editor.editorId = newEditorId()
  editor.model.settle()
  if (!editor.left.aborted) await showSummary({ editor, booked, editorId, summary })
}

async function showSummary(finished: Finished): Promise<void> {
  const failed = (): void => showBroken(finished.editor, summaryTitle(finished), () => void showSummary(finished))
  await logged('ZynTransEditor', 'showSummaryPage', () => getAllFormSummaryXsl(finished), failed)
}

/**
 * Sends the record and settles what the server has against it. Without `booked` it waits on the phone; undefined: it was refused, the
 * user knows why, and his entry is as it was.
 */
async function finish(editor: Editor, record: Omit<Finish, 'forced'>): Promise<{ booked?: Booked; stored: boolean } | undefined> {
  await logged('photo', 'dropLostPhotos', () => dropLostPhotos(idOf(record.object, record.editorId), record.details))
  const warning = openWarning(editor)
  let answer = warning ?? (await sendFinish(editor, { ...record, forced: false }))
  while (answer.kind === 'refused') {
    const done = resultIn(editor, answer)
    if (done) await ZynAlert.showAlert(answer.message)
    else if (!(await settleRefusal(editor, answer))) break
    answer = done ?? (await sendFinish(editor, { ...record, forced: true }))
  }
  if (answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
  if (answer.kind !== 'reply') return undefined
  const { reply, stored } = answer
  if (reply.kind === 'booked') return { booked: nameRecord(reply, record), stored }
  if (reply.kind === 'kept') return { stored }
  await ZynAlert.showAlert(reply.kind === 'not sent' ? text.notSent : `${text.noTransaction}\n${reply.says}`.trim())
  return undefined
}

/**
 * Processes do their work in spite of a warning, and tell its result beside it. Nobody is asked then whether he wants to go on: who said no
 * would take for undone what is done, and do it twice.
 */
function resultIn(
  { ways }: Editor,
  { warning, text: reply }: Extract<Answer<FinishReply>, { kind: 'refused' }>,
): Answer<FinishReply> | undefined {
  const result = warning && reply ? logged('ZynProcessEditor', 'finish', () => ways.finish.read(reply)) : undefined
  return result?.kind === 'booked' ? { kind: 'reply', reply: result, stored: false } : undefined
}
