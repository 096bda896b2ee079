/*
 * Checks which touches near the divider show or hide the menu; a handle at 0 stands for a hidden
 * menu, one at 280 for an open one.
 */
import { expect, test } from 'vitest'
import { SwipeTouch } from './SwipeTouch.ts'

/** Whether a touch that goes through these points shows or hides the menu. */
function toggles(handle: number, [start = [0, 0], ...points]: [x: number, y: number][]): boolean {
  let drag = SwipeTouch.onTouchStart(handle, ...start)
  // A touch that was given up stays so: the scroll ends at its second point, 50 px down, and the
  // 200 after it counts for nothing.
  for (const point of points) drag &&= SwipeTouch.onTouchMove(drag, ...point)
  return drag ? SwipeTouch.onTouchEnd(drag, points.at(-1)?.[0] ?? start[0]) : false
}

// With an open menu, any point beyond 281 ends the drag, which rules out the row touched at 300
// and the pull to 330. What counts at the end is the distance from the start, so 270 to 150 to 265
// is only 5.
test.each<[what: string, handle: number, points: [number, number][], toggled: boolean]>([
  [
    '100 px from the edge',
    0,
    [
      [20, 300],
      [60, 310],
      [120, 320],
    ],
    true,
  ],
  [
    '99 px from the edge',
    0,
    [
      [20, 300],
      [60, 310],
      [119, 320],
    ],
    false,
  ],
  [
    '40 px from the line',
    280,
    [
      [240, 300],
      [200, 300],
      [140, 300],
    ],
    true,
  ],
  [
    '50 px from the line',
    280,
    [
      [230, 300],
      [200, 300],
      [130, 300],
    ],
    false,
  ],
  [
    'there and back again',
    280,
    [
      [270, 300],
      [150, 300],
      [265, 300],
    ],
    false,
  ],
  [
    'a scroll that turns aside',
    0,
    [
      [20, 300],
      [25, 350],
      [200, 300],
    ],
    false,
  ],
  [
    'a row beside the menu, swiped fast',
    280,
    [
      [300, 300],
      [180, 300],
    ],
    false,
  ],
  [
    'an open menu pulled wider',
    280,
    [
      [275, 300],
      [330, 300],
      [150, 300],
    ],
    false,
  ],
])('a drag: %s', (_, handle, points, toggled) => {
  expect(toggles(handle, points)).toBe(toggled)
})
