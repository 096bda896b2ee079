import type { ServletReply } from '../kit/requests/transport.ts'
import type { AnyExchange } from './exchange.ts'
import { readTypedMessages } from './messages.ts'
import { errorWords, hasDecided, type Refusal, readRefusal } from './refusal.ts'
import { findNo, findNotice, findSpokenNo, isBroken } from './yesOrNo.ts'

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
  const found = readRefusal(status, text, exchange.isLog)
  const isReply = found?.kind === 'error page' && exchange.isReply?.(text) === true
  const refusal = isReply ? undefined : found
  if (refusal && refusal.kind !== 'refused') return endOf(refusal, Boolean(hasLeft))
  const errors = (exchange.errors ?? (exchange.changes && readTypedMessages))?.(text)
  if (errors) return { kind: 'refused', refusal: { kind: 'errors', errors } }
  const own = exchange.readOwn?.(text)
  if (own !== undefined) return { kind: 'reply', reply: own }
  if (refusal) return { kind: 'refused', refusal }
  const no = isReply ? undefined : (findNo(text) ?? (exchange.needs === 'answer' ? findSpokenNo(text) : undefined))
  if (no) return refuse(exchange, no)
  if (exchange.changes && !isReply && isBroken(text)) return { kind: 'unknown' }
  try {
    return { kind: 'reply', reply: exchange.read(text) }
  } catch {
    const spoken = findSpokenNo(text)
    if (spoken) return refuse(exchange, spoken)
    return { kind: 'unknown', refusal: exchange.changes ? findNotice(text) : undefined }
  }
}

/** Who has only asked goes on with what the phone has kept, and reads why. */
const refuse = (exchange: AnyExchange<never, unknown>, refusal: Refusal): End<never> => ({
  kind: exchange.changes ? 'refused' : 'unknown',
  refusal,
})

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

/** What the server has said in place of an answer; empty where it has said nothing. */
export const saidInstead = (refusal: Refusal | undefined): string => (refusal?.kind === 'errors' ? errorWords(refusal.errors) : '')

export const sayUnsure = <Ended extends { kind: string; says?: string }>(ended: Ended, { unsure }: Unsure): Ended =>
  ended.kind === 'unknown' && unsure !== 'harmless' ? { ...ended, message: [ended.says, unsure].filter(Boolean).join('\n') } : ended
