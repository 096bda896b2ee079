/*
 * Checks the words of `pagerLabel` for full, short, uncounted and empty tables.
 */
import { expect, test } from 'vitest'
import { pagerLabel } from './RecordPager.ts'

// From 20 on, ten rows would end at 30; the label stops at the count, 25.
test.each([
  [{ start: 0, length: 10, count: 25 }, 'Displaying records 1-10 of 25'],
  [{ start: 20, length: 10, count: 25 }, 'Displaying records 21-25 of 25'],
  [{ start: 0, length: 10, count: 1000, isExact: false }, 'Displaying records 1-10 of over 1,000'],
  [{ start: 0, length: 10, count: 0 }, 'No Data'],
])('a page of a table says where it stands: %o', (display, label) => {
  expect(pagerLabel(display)).toBe(label)
})
