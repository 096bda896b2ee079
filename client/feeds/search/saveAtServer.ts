import { isOnline } from '../../../bridges/phone/network.ts'
import type { Change } from '../../../wire/exchange.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { change } from '../../core/requests/change.ts'
import { text } from '../../core/texts.ts'
import { text as objects } from '../../objects/texts.ts'

interface Words {
  busy: string
  /** What stands before the reason where the request came to nothing. */
  failure: string
  /** What else has happened already: it stands before every reason. */
  before?: string
  /** Nobody knows whether it is kept: asks the server what there is. */
  renew(): Promise<unknown>
}

/** Sends what the user keeps on the server. Nothing: it isn't kept, and he knows why. A `reply` is there where the server says what there is now. */
export async function saveAtServer<Args, Reply>(
  exchange: Change<Args, Reply>,
  args: Args,
  { busy, failure, before = '', renew }: Words,
): Promise<{ reply?: Reply } | undefined> {
  const answer = isOnline()
    ? await change(exchange, args, { busy, unsure: text.maybeDone })
    : { kind: 'refused' as const, message: objects.networkRequired }
  if (answer.kind === 'reply') return answer
  if (answer.kind === 'unknown') await renew()
  if ('message' in answer) await ZynAlert.showAlert((before || (answer.kind === 'not done' ? failure : '')) + answer.message)
  return undefined
}
