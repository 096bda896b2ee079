import type { Exchange } from '../../wire/exchange.ts'

/** How a request ended. `refused` and `failed` are the caller's to tell; everything else the user has been told. */
export type Answer<Reply> =
  | { kind: 'reply'; reply: Reply; stored: boolean }
  | { kind: 'refused'; message: string; warning: boolean }
  | { kind: 'signed out' }
  | { kind: 'not sent'; why: 'poor network' | 'no position' | 'declined' }
  | { kind: 'failed'; status: number }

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

export async function ask<Args, Reply>(_exchange: Exchange<Args, Reply>, _args: Args, _manner: Manner = {}): Promise<Answer<Reply>> {
  throw new Error('ask is not there yet')
}

export function answerRecords(_answer: (step: RecordStep) => Promise<{ kind: 'reply'; text: string } | { kind: 'declined' }>): void {
  throw new Error('ask is not there yet')
}
