/*
 * Holds the clock at one morning and checks which days, months and years the words stand for.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { writeDate } from './dates.ts'
import { readDateWord, readMonthWord, readYearWord, writeMonth } from './dateWords.ts'

beforeEach(() => {
  vi.useFakeTimers()
  // Months count from 0, so 4 is May. Three months back from the 31st ends on 28 February.
  vi.setSystemTime(new Date(2026, 4, 31, 9))
})
afterEach(() => void vi.useRealTimers())

// The last one doesn't fit the pattern, so it is today, like the empty word.
test.each([
  ['CURRENT_DATE', '2026-05-31'],
  ['', '2026-05-31'],
  ['LAST(3,M)', '2026-02-28'],
  ['LAST(1)', '2026-05-30'],
  ["next( 2, 'w' )", '2026-06-14'],
  ['NEXT(1,Y)', '2027-05-31'],
  ['LAST(alert(1))', '2026-05-31'],
])('on 31 May 2026 the date "%s" is %s', (word, date) => expect(writeDate(readDateWord(word), 'yyyy-MM-dd')).toBe(date))

test('months and years may be such words, or stand as they are', () => {
  expect(['LAST(3,M)', 'CURRENT_MONTH', '03/2026'].map(readMonthWord)).toEqual(['02/2026', '05/2026', '03/2026'])
  expect(['LAST(1,Y)', '2024', ''].map(readYearWord)).toEqual(['2025', '2024', ''])
  expect(['03/2026', 'spring'].map(writeMonth)).toEqual(['Mar 2026', 'spring'])
})
