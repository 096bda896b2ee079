import { expect, test } from 'vitest'
import { getValidDateString } from './dates.ts'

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
