import type { ServletReply } from '../../../kit/requests/transport.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import { readRefusal, type ServerError } from '../../../wire/refusal.ts'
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
  /** Status 0: no reply came. Whether the server has done the work is not known then. */
  | { kind: 'failed'; status: number; message: string }

export function readReply<Reply>(exchange: Exchange<never, Reply>, { status, text: reply }: ServletReply): Said<Reply> {
  const own = exchange.errors?.(reply)
  const refusal = readRefusal(status, reply) ?? (own && { kind: 'errors', errors: own })
  if (!refusal) {
    try {
      return { kind: 'reply', reply: exchange.read(reply) }
    } catch {
      return { kind: 'failed', status, message: text.dataError }
    }
  }
  const message = status ? refusalMessage(refusal) : whyNoAnswer()
  if (refusal.kind === 'signed out') return { kind: 'signed out' }
  if (refusal.kind === 'failed' || refusal.kind === 'error page') return { kind: 'failed', status, message }
  const errors = refusal.kind === 'errors' ? refusal.errors : []
  return { kind: 'refused', message, warning: errors.length > 0 && errors.every(({ type }) => type === 'W'), errors, text: reply }
}
