/*
 * Checks what a finger on a row of a list pulls out, and what stays open or runs when it lets go,
 * with points on both sides of each limit.
 */
import { expect, test } from 'vitest'
import { FeedSwipeHandler } from './FeedSwipeHandler.ts'

/** Three actions on the left, one on the right: the full swipe begins beyond 240 px. */
const row = { left: 3, right: 1, width: 400 }
const strip = (side: string, width: number, isArmed = false) => ({ side, width, isArmed })

// The first 10 px are not shown, so 25 px pull out 15, and on release the strip snaps to 60 px for
// each button: 180 on the left. An armed strip follows the finger in full, 241 for 241.
test.each([
  [[11, 0], strip('left', 1), {}],
  [[15, 0], strip('left', 5), {}],
  [[25, 0], strip('left', 15), { strip: strip('left', 180) }],
  [[-25, 30], strip('right', 15), { strip: strip('right', 60) }],
  [[240, 0], strip('left', 230), { strip: strip('left', 180) }],
  [[241, 0], strip('left', 241, true), { run: 'left' }],
  [[-300, 0], strip('right', 300, true), { run: 'right' }],
  [[10, 0], undefined, {}],
])('a finger that moves by %j', (by, dragged, released) => {
  const [x, y] = [100 + (by[0] ?? 0), 50 + (by[1] ?? 0)]
  const swipe = FeedSwipeHandler.onTouchMove(FeedSwipeHandler.onTouchStart(row, 100, 50), x, y)
  expect(swipe?.strip).toEqual(dragged)
  expect(swipe && FeedSwipeHandler.onTouchEnd(swipe, x, y)).toEqual(released)
})

test('up and down belongs to the list, and a side without actions has no strip', () => {
  const start = FeedSwipeHandler.onTouchStart({ ...row, left: 0 }, 100, 50)
  // 31 px downwards is one more than a swipe may wander.
  expect(FeedSwipeHandler.onTouchMove(start, 105, 81)).toBeUndefined()
  const dragged = FeedSwipeHandler.onTouchMove(start, 380, 50)
  expect([dragged?.isDragging, dragged?.strip]).toEqual([true, undefined])
  expect(dragged && FeedSwipeHandler.onTouchEnd(dragged, 380, 50)).toEqual({})
})
