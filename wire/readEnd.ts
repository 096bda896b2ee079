import type { ServletReply } from '../kit/requests/transport.ts'
import { checkNull } from '../kit/texts/checkNull.ts'
import { readChangeAnswer } from './changeAnswer.ts'
import type { AnyExchange } from './exchange.ts'
import { hasDecided, type Refusal, readRefusal } from './refusal.ts'

/** How a request has ended. */
type End<Reply> =
  | { kind: 'reply'; reply: Reply }
  /** The server has said no, in words of its own. */
  | { kind: 'refused'; refusal: Refusal }
  | { kind: 'signed out' }
  /** It hasn't left, or the server has said no by its status alone. */
  | { kind: 'not done'; refusal: Refusal }
  /** No answer has come, or nothing that can be read: sent again, it may be done twice. `refusal`: what has come instead. */
  | { kind: 'unknown'; refusal?: Refusal }

/** What has become of a request. Both programs and all pages go by this, each with words of its own. */
export function readEnd<Reply>(exchange: AnyExchange<never, Reply>, { status, text, hasLeft }: ServletReply): End<Reply> {
  if (exchange.sessionOver && text.includes(exchange.sessionOver)) return { kind: 'signed out' }
  const found = readRefusal(status, text)
  const isReply = found?.kind === 'error page' && exchange.isReply?.(text) === true
  const refusal = isReply ? undefined : found
  if (refusal && refusal.kind !== 'refused') return endOf(refusal, Boolean(hasLeft))
  const errors = exchange.errors?.(text)
  if (errors) return { kind: 'refused', refusal: { kind: 'errors', errors } }
  if (exchange.changes && !isReply) {
    const own = exchange.readOwn?.(text)
    if (own !== undefined) return { kind: 'reply', reply: own }
    const answer = exchange.needsWords && !checkNull(text.trim()) ? 'unknown' : readChangeAnswer(text)
    if (answer === 'unknown') return { kind: 'unknown' }
    if (answer !== 'done') return { kind: 'refused', refusal: answer }
  }
  if (refusal) return { kind: 'refused', refusal }
  try {
    return { kind: 'reply', reply: exchange.read(text) }
  } catch {
    // Who has asked for something and gets a no in its place reads why.
    const said = readChangeAnswer(text)
    return typeof said === 'string' ? { kind: 'unknown' } : { kind: 'unknown', refusal: said }
  }
}

function endOf(refusal: Refusal, hasLeft: boolean): End<never> {
  if (refusal.kind === 'signed out') return { kind: 'signed out' }
  if (refusal.kind === 'error page') return { kind: 'unknown', refusal }
  if (refusal.kind !== 'failed') return { kind: 'refused', refusal }
  const isSettled = refusal.status ? hasDecided(refusal.status) : !hasLeft
  return { kind: isSettled ? 'not done' : 'unknown', refusal }
}

export interface Unsure {
  /** What the user reads where nobody knows whether a change is done; 'harmless' where he may simply repeat it. */
  unsure: string
}

export const sayUnsure = <Ended extends { kind: string }>(ended: Ended, { unsure }: Unsure): Ended =>
  ended.kind === 'unknown' && unsure !== 'harmless' ? { ...ended, message: unsure } : ended
