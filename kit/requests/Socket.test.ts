import { afterEach, expect, test, vi } from 'vitest'
import { Socket } from './Socket.ts'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/** A server that isn't there. The browser's own sockets would slow such a series down as it likes. */
const attempts: number[] = []
class Refused {
  static readonly OPEN = 1
  onclose?: (event: Event) => void
  constructor() {
    attempts.push(Date.now())
    setTimeout(() => this.onclose?.(new CloseEvent('close')))
  }
  close(): void {}
}

test('a socket that is not let in tries again, at once first, then after growing pauses, until its owner closes it', () => {
  vi.stubGlobal('WebSocket', Refused)
  vi.useFakeTimers({ now: 0 })
  const ignore = (): void => {}
  const socket = new Socket({ address: () => 'ws://nowhere', opened: ignore, message: ignore, failed: ignore, closed: ignore })
  socket.open()
  vi.advanceTimersByTime(10_000)
  expect(attempts.splice(0).map((time) => Math.round(time / 1000))).toEqual([0, 0, 1, 3, 7])

  // A network that comes back doesn't have to wait for the next attempt.
  dispatchEvent(new Event('online'))
  expect(attempts.splice(0)).toEqual([10_000])
  socket.close()
  vi.advanceTimersByTime(600_000)
  dispatchEvent(new Event('online'))
  expect(attempts).toEqual([])
})
