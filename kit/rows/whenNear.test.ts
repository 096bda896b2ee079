/*
 * Runs `whenNear` with the browser's own observer and a mock that aborts the signal to end the
 * drawing.
 */
import { expect, test, vi } from 'vitest'
import { whenNear } from './whenNear.ts'

test('it draws until there is nothing left to draw, and then no more', async () => {
  const element = document.createElement('p')
  document.body.append(element)
  const end = new AbortController()
  // The element stays near throughout, so the second call comes only because it is observed afresh
  // after the first.
  const draw = vi.fn(() => draw.mock.calls.length === 2 && end.abort())
  whenNear(element, draw, end.signal)
  await vi.waitFor(() => expect(draw).toHaveBeenCalledTimes(2))
  for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
  expect(draw).toHaveBeenCalledTimes(2)
})

test('what a page script puts into a frame is drawn there, too', async () => {
  const frame = document.createElement('iframe')
  document.body.append(frame)
  const element = document.createElement('p')
  const end = new AbortController()
  const draw = vi.fn(() => end.abort())
  whenNear(element, draw, end.signal)
  // Has to follow without an await: the document to watch is picked in a microtask, once the
  // element has moved.
  frame.contentDocument!.body.append(element)
  await vi.waitFor(() => expect(draw).toHaveBeenCalled())
})
