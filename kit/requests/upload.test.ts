/*
 * Runs an upload on a fake clock against a request that never gets an answer, and checks the
 * moment at which it gives up.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { upload } from './upload.ts'

const minutes = (count: number): number => count * 60_000

afterEach(() => void vi.useRealTimers())

test('an upload goes on as long as anything moves, and ends three minutes after the last byte', async () => {
  vi.useFakeTimers()
  // A real server would answer, and a quick one before the last of the three minutes is over.
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(() => {})
  // With `send` stubbed nothing is under way, so the real `abort` would fire no loadend, and the
  // promise of `upload` settles only there.
  const abort = vi.spyOn(XMLHttpRequest.prototype, 'abort').mockImplementation(function (this: XMLHttpRequest) {
    this.dispatchEvent(new ProgressEvent('loadend'))
  })
  const [moved, ended] = [vi.fn(), vi.fn()]
  const reply = upload({ method: 'POST', url: '/vetra/photo', body: new Blob(['shelf']) }, { moved }).then((answer) => {
    ended()
    return answer
  })
  const [request] = send.mock.contexts as XMLHttpRequest[]
  // Progress comes at minutes 2, 4 and 6. Each restarts the timer, so minute 3 passes without an
  // end and the limit moves to minute 9.
  for (const loaded of [1, 2, 3]) {
    await vi.advanceTimersByTimeAsync(minutes(2))
    request!.upload.dispatchEvent(new ProgressEvent('progress', { loaded, total: 5 }))
  }
  expect(moved).toHaveBeenLastCalledWith(3, 5)
  await vi.advanceTimersByTimeAsync(minutes(3) - 1)
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(await reply).toEqual({ status: 0, text: '', hasLeft: true })
  for (const spy of [send, abort]) spy.mockRestore()
})
