import type { ServletReply } from '../../../kit/requests/transport.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import { mayBeDone, readRefusal, type ServerError } from '../../../wire/refusal.ts'
import { text } from '../texts.ts'
import { refusalMessage, whyNoAnswer } from './refusalMessage.ts'

/** What the server has said to an exchange. */
export type Said<Reply> =
  | { kind: 'reply'; reply: Reply }
  /**
   * A warning may be confirmed, and the request sent again. The errors stand apart for those who know their fields; `text` is the
   * whole reply, for an exchange whose warnings come with what follows once they are confirmed.
   */
  | { kind: 'refused'; message: string; warning: boolean; errors: ServerError[]; text: string }
  | { kind: 'signed out' }
  /** Status 0: no reply came. `isLost`: the server may have done the work all the same. */
  | { kind: 'failed'; status: number; message: string; isLost?: boolean }

export function readReply<Reply>(exchange: Exchange<never, Reply>, arrived: ServletReply): Said<Reply> {
  const { status, text: reply } = arrived
  const failed = (message: string): Said<Reply> => ({ kind: 'failed', status, message, ...(mayBeDone(arrived) && { isLost: true }) })
  const own = exchange.errors?.(reply)
  const refusal = readRefusal(status, reply) ?? (own && { kind: 'errors', errors: own })
  if (!refusal) {
    try {
      return { kind: 'reply', reply: exchange.read(reply) }
    } catch {
      return failed(text.dataError)
    }
  }
  const message = status ? refusalMessage(refusal) : whyNoAnswer()
  if (refusal.kind === 'signed out') return { kind: 'signed out' }
  if (refusal.kind === 'failed' || refusal.kind === 'error page') return failed(message)
  const errors = refusal.kind === 'errors' ? refusal.errors : []
  return { kind: 'refused', message, warning: errors.length > 0 && errors.every(({ type }) => type === 'W'), errors, text: reply }
}
