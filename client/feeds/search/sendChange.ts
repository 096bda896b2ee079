import { isOnline } from '../../../bridges/phone/network.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { text as objects } from '../../objects/texts.ts'

interface Words {
  busy: string
  /** What stands before the reason where the request came to nothing. */
  failure: string
  /** What else has happened already: it stands before every reason. */
  before?: string
}

/** Sends what the user keeps on the server, and gives back the reply. Nothing: all is as it was, and he knows why. */
export async function sendChange<Args, Reply>(
  exchange: Exchange<Args, Reply>,
  args: Args,
  { busy, failure, before = '' }: Words,
): Promise<Reply | undefined> {
  const answer = isOnline() ? await ask(exchange, args, { busy }) : { kind: 'refused' as const, message: objects.networkRequired }
  if (answer.kind === 'reply') return answer.reply
  if ('message' in answer) await ZynAlert.showAlert((before || (answer.kind === 'failed' ? failure : '')) + answer.message)
  return undefined
}
