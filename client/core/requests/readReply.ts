import type { ServletReply } from '../../../kit/requests/transport.ts'
import type { AnyExchange } from '../../../wire/exchange.ts'
import { readEnd, saidInstead } from '../../../wire/readEnd.ts'
import type { ServerError } from '../../../wire/refusal.ts'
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
  /** Status 0: no reply came. As `End` has these two. */
  | { kind: 'not done'; status: number; message: string }
  /** `says`: what the server has said in place of an answer. */
  | { kind: 'unknown'; status: number; message: string; says?: string }

export function readReply<Reply>(exchange: AnyExchange<never, Reply>, arrived: ServletReply): Said<Reply> {
  const { status, text: reply } = arrived
  const end = readEnd(exchange, arrived)
  if (end.kind === 'reply' || end.kind === 'signed out') return end
  const { kind, refusal } = end
  const message = !refusal ? text.dataError : status ? refusalMessage(refusal) : whyNoAnswer(arrived)
  const says = saidInstead(refusal)
  if (kind !== 'refused') return { kind, status, message, ...(says && { says }) }
  const errors = refusal.kind === 'errors' ? refusal.errors : []
  return { kind, message, warning: errors.length > 0 && errors.every(({ type }) => type === 'W'), errors, text: reply }
}

/** Whoever only asks may ask again: it doesn't matter to him what has become of a request without an answer. */
export type Heard<Reply> =
  | Exclude<Said<Reply>, { kind: 'not done' | 'unknown' }>
  /** Status 0: no reply came. `isUnsent`: the request hasn't even left. */
  | { kind: 'failed'; status: number; message: string; says?: string; isUnsent?: boolean }

export function heard<Reply>(said: Said<Reply>): Heard<Reply> {
  if (said.kind !== 'not done' && said.kind !== 'unknown') return said
  return { ...said, kind: 'failed', isUnsent: said.kind === 'not done' && !said.status }
}
