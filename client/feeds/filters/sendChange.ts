import { isOnline } from '../../../bridges/phone/network.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { text as objects } from '../../objects/texts.ts'
import { text } from '../texts.ts'

/** Sends what the user keeps on the server, and gives back the reply. Nothing: all is as it was, and he knows why. */
export async function sendChange<Args, Reply>(exchange: Exchange<Args, Reply>, args: Args, busy: string): Promise<Reply | undefined> {
  if (!isOnline()) {
    await ZynAlert.showAlert(objects.networkRequired)
    return undefined
  }
  const answer = await ask(exchange, args, { busy })
  if (answer.kind === 'reply') return answer.reply
  if ('message' in answer) await ZynAlert.showAlert(answer.kind === 'failed' ? fillRequest(answer.message) : answer.message)
  return undefined
}

const fillRequest = (message: string): string => `${text.requestFailed} - [${message}]`
