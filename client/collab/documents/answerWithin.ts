import type { Outcome } from './Edition.ts'

/** A server that is silent for longer, in milliseconds, counts as one that nobody has reached. Without a time it has as long as any other request. */
export async function answerWithin<Reply>(
  time: number | undefined,
  ask: (signal: AbortSignal) => Promise<Outcome<Reply>>,
): Promise<Outcome<Reply>> {
  const late = new AbortController()
  const timer = time === undefined ? undefined : setTimeout(() => late.abort(), time)
  const answer = await ask(late.signal)
  clearTimeout(timer)
  return answer.kind === 'not sent' && late.signal.aborted ? { kind: 'failed', status: 0, message: '' } : answer
}
