/*
 * Pins how readSeveral splits a typed list and writes its parts by their kind.
 */
import { expect, test } from 'vitest'
import { readSeveral } from './conditions.ts'

// In "12,549.13" the comma groups thousands, in "1,2,3" it separates.
test.each([
  ['number', '12,549.13', ['12549.13']],
  ['number', '1,2,3', ['1', '2', '3']],
  ['number', '5, much', ['5', 'much']],
  ['date', '5.1.27, 31-Dec-26', ['05-Jan-2027', '31-Dec-2026']],
  ['text', 'New York, Cork', ['New York', 'Cork']],
] as const)('among several of kind %s, "%s" is %j', (kind, typed, read) => {
  expect(readSeveral(kind, typed, 'dd-MMM-yyyy')).toEqual(read)
})
