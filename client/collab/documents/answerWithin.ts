import { endingWith } from '../../../kit/endingWith.ts'
import type { Outcome } from './Edition.ts'

/**
 * A server that is silent for longer, in milliseconds, counts as one that nobody has reached. Without a time it has as long as any other
 * request, unless its user ends it by `until`. While a file moves, `stirs` begins the time anew.
 */
export async function answerWithin<Reply>(
  time: number | undefined,
  ask: (signal: AbortSignal, stirs: () => void) => Promise<Outcome<Reply>>,
  until?: AbortSignal,
): Promise<Outcome<Reply>> {
  const late = endingWith(until)
  let timer: ReturnType<typeof setTimeout> | undefined
  const wait = (): void => {
    clearTimeout(timer)
    if (time !== undefined) timer = setTimeout(() => late.abort(), time)
  }
  wait()
  const answer = await ask(late.signal, wait)
  clearTimeout(timer)
  return answer.kind === 'not sent' && late.signal.aborted ? { kind: 'failed', status: 0, message: '' } : answer
}
