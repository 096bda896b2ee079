/*
 * Takes date texts from one pattern to another and checks where years of two digits fall.
 */
import { expect, test } from 'vitest'
import { getValidDateString, readDate } from './dates.ts'

// A text that gives no date comes back unchanged: 31 February doesn't exist, and "26" under yyyy
// is the year 26, too early to count. Without an "a" in the pattern, hh takes 14 as an hour of the
// full day.
test.each([
  ['05-JAN-2026', 'dd-MMM-yyyy', 'dd/MM/yy', '05/01/26'],
  ['05.01.26', 'dd/MM/yy', 'dd-MMM-yyyy', '05-Jan-2026'],
  ['05-Jan-2026 14:30:00', 'dd-MMM-yyyy hh:mm:ss', 'dd-MM-yyyy hh:mm a', '05-01-2026 02:30 PM'],
  ['05-Jan-2026 14:30:00', 'dd-MMM-yyyy HH:mm:ss', 'dd/MM/yy hh:mm', '05/01/26 14:30'],
  ['2026-01-05 12:05:09.0', 'yyyy-MM-dd hh:mm:ss.S', 'HH:mm', '12:05'],
  ['31-Feb-2026', 'dd-MMM-yyyy', 'dd/MM/yy', '31-Feb-2026'],
  ['05-Jan-26', 'dd-MMM-yyyy', 'dd/MM/yy', '05-Jan-26'],
  ['', 'dd-MMM-yyyy', 'dd/MM/yy', ''],
  ['', '', 'dd/MM/yy', ''],
  ['10-06-2015 14:30:00', 'dd-mm-yyyy HH:mm:ss', 'yyyy/mm/dd hh:mm', '2015/06/10 14:30'],
  ['06/10/15', 'mm/dd/yy', 'dd-MMM-yyyy', '10-Jun-2015'],
])('%s from %s to %s', (text, from, to, written) => {
  expect(getValidDateString(text, from, to)).toBe(written)
})

test('years of two digits reach 20 years ahead and 79 back; a time alone is of today', () => {
  const now = new Date().getFullYear()
  // If this year is 2026, "47" is read as 1947 and "46" as 2046.
  const read = (year: number): number => readDate(`05/01/${String(year % 100).padStart(2, '0')}`, 'dd/MM/yy')!.getFullYear()
  expect([now - 79, now, now + 20].map(read)).toEqual([now - 79, now, now + 20])
  expect(readDate('09:05', 'HH:mm')!.getFullYear()).toBe(now)
})
