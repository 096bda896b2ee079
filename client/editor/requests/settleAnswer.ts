import type { Exchange } from '../../../wire/exchange.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import type { Editor } from '../Editor.ts'
import { type AskedRow, settleRefusal } from './settleRefusal.ts'

/** What applies now: a warning comes with it once it is confirmed. Nothing where the server refuses or fails, and the user knows why. */
export async function settleAnswer<Reply>(
  editor: Editor,
  exchange: Pick<Exchange<never, Reply>, 'read'>,
  answer: Answer<Reply>,
  asked?: AskedRow,
): Promise<Reply | undefined> {
  if (answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
  if (answer.kind === 'refused') return (await settleRefusal(editor, answer, asked)) ? exchange.read(answer.text) : undefined
  return answer.kind === 'reply' ? answer.reply : undefined
}
