/*
 * Checks with fake timers that `answerWithin` measures silence, not total time.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { answerWithin } from './answerWithin.ts'
import type { Outcome } from './Edition.ts'

afterEach(() => void vi.useRealTimers())

test('a file may take long, but not stand still', async () => {
  vi.useFakeTimers()
  let moves = (): void => {}
  const ended = vi.fn()
  const upload = (signal: AbortSignal, stirs: () => void): Promise<Outcome<never>> => {
    moves = stirs
    return new Promise((end) => signal.addEventListener('abort', () => end({ kind: 'not sent' })))
  }
  void answerWithin(1000, upload).then(ended)
  // Five steps of 900 ms make 4500 ms, far beyond the limit of 1000, yet each `moves()` restarts
  // the timer 100 ms before it runs out.
  for (let second = 0; second < 5; second++) {
    await vi.advanceTimersByTimeAsync(900)
    moves()
  }
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(ended).toHaveBeenCalledWith({ kind: 'failed', status: 0, message: '' })
})
