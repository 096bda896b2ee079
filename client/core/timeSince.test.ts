import { expect, test } from 'vitest'
import { getTimeSince } from './timeSince.ts'

test.each([
  ['02-Mar-2026 00:10:00', '00:10 AM'],
  ['01-Mar-2026 23:05:00', 'Yesterday 11:05 PM'],
  ['01-Mar-2026 00:05:00', 'Yesterday 00:05 AM'],
  ['28-Feb-2026 23:59:00', '28-Feb-2026'],
  ['soon', ''],
])('at one in the morning, %s is "%s"', (time, said) => {
  expect(getTimeSince(time, '', '', new Date(2026, 2, 2, 1, 0))).toBe(said)
})
