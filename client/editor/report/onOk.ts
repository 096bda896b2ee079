import type { Exchange } from '../../../wire/exchange.ts'
import { type Print, printReport, printStatus, validateCriteria } from '../../../wire/printing/printReport.ts'
import { showDocument } from '../../collab/documents/mainEdition/showDocument.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import type { Editor } from '../Editor.ts'
import { checkForm } from '../place/checkForm.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { text } from '../texts.ts'
import { criteriaOf } from './entered.ts'

/** Has the report printed and opens it. What was entered stays, for the next try. */
export async function onOk(editor: Editor): Promise<void> {
  if (!checkForm(editor)) return
  const print: Print = { object: editor.entry.object.name, criteria: criteriaOf(editor), forced: false }
  if ((await insist(editor, validateCriteria, print, text.checking)) === undefined) return
  const status = await insist(editor, printStatus, print, text.checking)
  if (status === undefined || !(await mayPrint(status)) || editor.left.aborted) return
  const document = await insist(editor, printReport, print, text.printing)
  if (document && !editor.left.aborted) await showDocument(document, editor.left)
}

/** Sends one step, again once its user has confirmed what the server warns of: the steps behind it need no other word. */
async function insist<Reply>(editor: Editor, step: Exchange<Print, Reply>, print: Print, busy: string): Promise<Reply | undefined> {
  const send = () => ask(step, print, { busy, gates: true, signal: editor.left })
  let answer = await send()
  while (answer.kind === 'refused') {
    if (!(await settleRefusal(editor, answer))) return undefined
    print.forced = true
    answer = await send()
  }
  if (answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
  return answer.kind === 'reply' ? answer.reply : undefined
}

/** Why the server doesn't print, by its words for it. */
const refusals: Record<string, string> = {
  USR_SITE_E: text.noSiteAccess,
  E: text.noReprint,
  INC_RPNT_SQL_E: text.wrongReprint,
}

async function mayPrint(status: string): Promise<boolean> {
  if (status === 'S') return true
  if (status === 'W') return ZynAlert.confirm(text.printAgain, text.reprint, text.notAgain)
  await ZynAlert.showAlert(refusals[status] ?? text.notPrinted)
  return false
}
