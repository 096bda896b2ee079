/*
 * Plays whole swipes through the three steps of a page swipe and checks which direction, if any,
 * comes out.
 */
import { expect, test } from 'vitest'
import { SwipeNavigate } from './SwipeNavigate.ts'

/** On a screen of 390 × 844; the page has others on both sides, or only one before it. */
test.each([
  [
    'from the right edge to the next page',
    [
      [385, 400],
      [300, 440],
    ],
    'both',
    'LEFT',
  ],
  [
    'from the left edge to the page before',
    [
      [5, 400],
      [90, 400],
    ],
    'before',
    'RIGHT',
  ],
  [
    'a swipe that begins in the middle',
    [
      [200, 400],
      [90, 400],
    ],
    'both',
    undefined,
  ],
  [
    'a finger that scrolls',
    [
      [385, 400],
      [300, 446],
    ],
    'both',
    undefined,
  ],
  [
    'a finger that turns round',
    [
      [5, 400],
      [90, 400],
      [2, 400],
    ],
    'both',
    undefined,
  ],
  [
    'a short one',
    [
      [385, 400],
      [340, 400],
    ],
    'both',
    undefined,
  ],
  [
    'beyond the last page',
    [
      [385, 400],
      [300, 400],
    ],
    'before',
    undefined,
  ],
] as const)('%s', (_, [[x, y], ...moves], pages, direction) => {
  const leads = (to: string): boolean => pages === 'both' || to === 'RIGHT'
  let swipe = SwipeNavigate.onTouchStart(390, x, y)
  // Once a move has ended the swipe, later points cannot bring it back.
  for (const [toX, toY] of moves) swipe = swipe && SwipeNavigate.onTouchMove(swipe, toX, toY, leads)
  expect(swipe && SwipeNavigate.onTouchEnd(swipe)).toBe(direction)
})
