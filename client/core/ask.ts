import { busy } from '../../kit/busy.ts'
import { queryText } from '../../kit/queryText.ts'
import type { Exchange } from '../../wire/exchange.ts'
import { type Refusal, readRefusal, type ServerError } from '../../wire/refusal.ts'
import { prepareUrl, withQuery } from './address.ts'
import { caller } from './caller.ts'
import { text } from './texts.ts'
import { type ServletRequest, send } from './transport.ts'

/** How a request ended. `refused` and `failed` are the caller's to tell; everything else the user has been told. */
export type Answer<Reply> =
  | { kind: 'reply'; reply: Reply; stored: boolean }
  | { kind: 'refused'; message: string; warning: boolean; errors: ServerError[] }
  | { kind: 'signed out' }
  | { kind: 'not sent'; why: 'poor network' | 'no position' | 'declined' | 'aborted' }
  | { kind: 'failed'; status: number; message: string }

export interface Manner {
  /** Another server than the session's. */
  server?: string
  /** Keep the reply under this key, and answer from it when it is there. */
  keep?: string
  /** The text of the busy indicator; false for none. */
  busy?: string | false
  /** Pass the network and position gates. */
  gates?: boolean
  record?: RecordStep
  signal?: AbortSignal
}

/** The step of a transaction that a request stands for; without a network the record on the phone answers it. */
export interface RecordStep {
  object: string
  form: number
  step: 'open' | 'next' | 'add' | 'remove' | 'finish'
  detail?: string
}

export async function ask<Args, Reply>(exchange: Exchange<Args, Reply>, args: Args, manner: Manner = {}): Promise<Answer<Reply>> {
  const request = toRequest(exchange, args, manner.server)
  const work = () => send(request, manner.signal)
  const { status, text: reply } = await (manner.busy === false ? work() : busy(manner.busy ?? text.loading, work))
  if (manner.signal?.aborted) return { kind: 'not sent', why: 'aborted' }
  const refusal = readRefusal(status, reply)
  if (refusal) return refuse(refusal)
  return { kind: 'reply', reply: exchange.read(reply), stored: false }
}

function toRequest<Args, Reply>(exchange: Exchange<Args, Reply>, args: Args, server?: string): ServletRequest {
  const path = typeof exchange.path === 'string' ? exchange.path : exchange.path(args)
  const query = queryText(exchange.parameters(args, caller()))
  const { method } = exchange
  if (exchange.body !== 'form') return { method, url: prepareUrl(withQuery(path, query), server) }
  return { method, url: prepareUrl(path, server), headers: { 'Content-Type': 'application/x-www-form-urlencoded' }, body: query }
}

function refuse(refusal: Refusal): Answer<never> {
  switch (refusal.kind) {
    case 'signed out':
      return { kind: 'signed out' }
    case 'errors':
      return {
        kind: 'refused',
        message: refusal.errors.map(({ message, description }) => description || message).join('\n'),
        warning: refusal.errors.every(({ type }) => type === 'W'),
        errors: refusal.errors,
      }
    case 'failed':
      return { kind: 'failed', status: refusal.status, message: text.noConnection }
    default:
      return { kind: 'refused', message: text.dataError, warning: false, errors: [] }
  }
}

export function answerRecords(_answer: (step: RecordStep) => Promise<{ kind: 'reply'; text: string } | { kind: 'declined' }>): void {
  throw new Error('ask is not there yet')
}
