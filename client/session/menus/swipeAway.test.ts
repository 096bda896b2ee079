import { expect, test } from 'vitest'
import { isSwipeAway } from './swipeAway.ts'

test.each([
  [-40, -5, true],
  [-40, 3, true],
  [-40, -12, false], // scrolls
  [-12, 0, false], // rests
  [40, 0, false],
])('a finger that moves by %i, %i pushes the menu away: %s', (x, y, isAway) => {
  expect(isSwipeAway({ x: 100, y: 100 }, { x: 100 + x, y: 100 + y })).toBe(isAway)
})
