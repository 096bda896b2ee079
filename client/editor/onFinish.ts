import { busy } from '../../kit/busy.ts'
import type { Booked } from '../../wire/finishTransaction.ts'
import { tell } from '../core/news.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { checkForm } from './checkForm.ts'
import type { Editor } from './Editor.ts'
import { watchFinish } from './FinishWatch.ts'
import { editedForm } from './requests.ts'
import { sendFinish } from './sendFinish.ts'
import { settleRefusal } from './settleRefusal.ts'
import { allDetails, generateAllFormXML, keepForm } from './storedForms.ts'
import { getAllFormSummaryXsl } from './summary/getAllFormSummaryXsl.ts'
import { text } from './texts.ts'

/** Sends the whole record. It is booked once, however often it has to be sent. */
export async function onFinish(editor: Editor): Promise<void> {
  if (!checkForm(editor)) return
  keepForm(editor)
  const watch = watchFinish()
  const booked = await finish(editor)
  if (!booked) return watch.end()
  editor.isChanged = false
  const summary = await busy(text.booked, () => watch.summaryOf(booked, () => generateAllFormXML(editor)))
  tell('transaction finished', { object: editor.entry.object.name, key: booked.key, summary })
  if (!editor.left.aborted) await getAllFormSummaryXsl(editor, booked, summary)
}

/** Nothing: the user knows why, and his entry is as it was. */
async function finish(editor: Editor): Promise<Booked | undefined> {
  const record = { ...editedForm(editor, editor.formNo), details: allDetails(editor) }
  let answer = await sendFinish(editor, { ...record, forced: false })
  while (answer.kind === 'refused' && (await settleRefusal(editor, answer))) answer = await sendFinish(editor, { ...record, forced: true })
  if (answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
  if (answer.kind !== 'reply') return undefined
  if (answer.reply.kind === 'booked') return answer.reply
  await ZynAlert.showAlert(text.notSent)
  return undefined
}
