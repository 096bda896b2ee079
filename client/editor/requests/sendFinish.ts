import type { Finish, FinishReply } from '../../../wire/records/finishTransaction.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { judge, type Sent } from '../../offline/sending/judge.ts'
import type { Editor } from '../Editor.ts'
import { showFreeFormPage, showTableFormPage } from '../place/showForm.ts'
import { showBroken } from '../place/showPlace.ts'
import { text } from '../texts.ts'
import { stepManner } from './requests.ts'
import { sendKept } from './sendKept.ts'

type Outcome = Answer<FinishReply>

/** Sends a finish, unchanged, until it is known what has become of it. Until then nothing can be edited. */
export async function sendFinish(editor: Editor, finish: Finish): Promise<Outcome> {
  const { place, left, ways, entry } = editor
  // The request goes on when its page is left: the record's row in the lists waits for the reply.
  const { type, title } = entry.object
  // Its type in the menus may be another: the start page says which objects are such wizards.
  const menu = { title, type: ways.kind === 'wizard' && !/^[WZ]$/i.test(type) ? 'W' : type }
  const manner = {
    ...stepManner(editor, { step: 'finish', form: finish.form, detail: finish.details, finish, menu }),
    busy: text.sending,
    signal: undefined,
  }
  const obstacle = await ways.catchUp?.(editor, true)
  if (obstacle) return obstacle
  const first = await ask(ways.finish, finish, manner)
  if (first.kind === 'reply' && first.reply.kind === 'kept') return sendKept(editor)
  const verdict = judge(first, false)
  if (first.kind === 'failed' && verdict.kind === 'refused') return { ...first, message: verdict.message }
  // What the server says in place of a booking its user reads as it has come.
  if (first.kind === 'reply' || verdict.kind !== 'unknown' || left.aborted) return first
  editor.isSent = true
  // The phone must not keep the record now: its user could change it there, and a server that has booked it would never look at the change.
  const again = { ...manner, online: true, record: undefined, takeOver: undefined }
  let answer: Sent = first
  do {
    await new Promise<void>((resolve) => {
      left.addEventListener('abort', () => resolve(), { once: true })
      showBroken(editor, text.noAnswer, resolve)
    })
    if (left.aborted) return { kind: 'not sent', why: 'aborted' }
    const why = await ways.catchUp?.(editor, true)
    answer = why ? { kind: 'not begun', why } : await ask(ways.finish, finish, again)
  } while (answer.kind === 'not begun' || !['booked', 'refused'].includes(judge(answer, true).kind))
  editor.isSent = false
  if (place.kind === 'form') showFreeFormPage(editor, place.formNo, place.domID)
  else if (place.kind === 'rows') showTableFormPage(editor, place.formNo, place.parent, place.before)
  return answer
}
