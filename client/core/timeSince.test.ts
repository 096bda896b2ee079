/*
 * Checks both wordings of a time against a fixed clock, around midnight and noon.
 */
import { expect, test } from 'vitest'
import { getDisplayDate, getTimeSince } from './timeSince.ts'

test.each([
  ['02-Mar-2026 00:10:00', '12:10 AM', '12:10 AM'],
  ['01-Mar-2026 12:30:00', 'Yesterday 12:30 PM', 'Yesterday'],
  ['01-Mar-2026 00:05:00', 'Yesterday 12:05 AM', 'Yesterday'],
  ['28-Feb-2026 23:59:00', '28-Feb-2026', '28-Feb-26 11:59 PM'],
  ['soon', '', 'soon'],
])('at one in the morning, %s is "%s", and for what was posted "%s"', (time, since, posted) => {
  // Months count from 0, so this is 2 March; 28 February lies two days back.
  const now = new Date(2026, 2, 2, 1, 0)
  expect([getTimeSince(time, '', '', now), getDisplayDate(time, now)]).toEqual([since, posted])
})
