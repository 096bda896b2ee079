import { busy } from '../../kit/busy.ts'
import { logged } from '../../kit/log.ts'
import { type Booked, transactionCompleted } from '../../wire/finishTransaction.ts'
import { tell } from '../core/news.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { checkForm } from './checkForm.ts'
import { newEditorId } from './createEditor.ts'
import type { Editor } from './Editor.ts'
import { watchFinish } from './FinishWatch.ts'
import { editedForm } from './requests.ts'
import { sendFinish } from './sendFinish.ts'
import { settleRefusal } from './settleRefusal.ts'
import { endPlace, showBroken } from './showPlace.ts'
import { allDetails, generateAllFormXML, keepForm } from './storedForms.ts'
import type { Finished } from './summary/Finished.ts'
import { getAllFormSummaryXsl } from './summary/getAllFormSummaryXsl.ts'
import { text } from './texts.ts'

/** Sends the whole record. It is booked once, however often it has to be sent. */
export async function onFinish(editor: Editor): Promise<void> {
  if (!checkForm(editor)) return
  keepForm(editor)
  const watch = watchFinish()
  const booked = await finish(editor)
  if (!booked) return watch.end()
  const summary = await busy(text.booked, () => watch.summaryOf(booked, () => generateAllFormXML(editor)))
  tell('transaction finished', { object: editor.entry.object.name, key: booked.key, summary })
  // What is through can't be edited any more, whatever becomes of its summary.
  const finished = { editor, booked, editorId: editor.editorId }
  endPlace(editor)
  editor.place = { kind: 'opening' }
  editor.editorId = newEditorId()
  editor.isChanged = false
  if (!editor.left.aborted) await showSummary(finished, summary)
}

async function showSummary(finished: Finished, summary: string): Promise<void> {
  const { editor, booked } = finished
  const failed = (): void => showBroken(editor, `${transactionCompleted} ${booked.key}`, () => void showSummary(finished, summary))
  await logged('ZynTransEditor', 'showSummaryPage', () => getAllFormSummaryXsl(finished, summary), failed)
}

/** Nothing: the user knows why, and his entry is as it was. */
async function finish(editor: Editor): Promise<Booked | undefined> {
  const record = { ...editedForm(editor, editor.formNo), details: allDetails(editor) }
  let answer = await sendFinish(editor, { ...record, forced: false })
  while (answer.kind === 'refused' && (await settleRefusal(editor, answer))) answer = await sendFinish(editor, { ...record, forced: true })
  if (answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
  if (answer.kind !== 'reply') return undefined
  const { reply } = answer
  if (reply.kind === 'booked') return reply
  if (reply.kind === 'kept') {
    await ZynAlert.showAlert(text.keptOnPhone)
    // It waits in the queue as it is: changed and finished here once more, it would be sent twice.
    editor.isChanged = false
    editor.leave()
    return undefined
  }
  await ZynAlert.showAlert(reply.kind === 'not sent' ? text.notSent : `${text.noTransaction}\n${reply.says}`.trim())
  return undefined
}
