/*
 * Each row is read and written back: " 4, 2 ,3" gives 4, 2 and 3, then "2-4".
 */
import { expect, test } from 'vitest'
import { readPages, writePages } from './pageSequence.ts'

test.each([
  ['', 0, ''],
  ['1-3,5,7-8', 6, '1-3,5,7-8'],
  ['5-5', 1, '5'],
  [' 4, 2 ,3', 3, '2-4'],
])('"%s" names %i pages', (sequence, count, shortest) => {
  const pages = readPages(sequence)
  expect(pages).toHaveLength(count)
  expect(writePages(pages.map(Number))).toBe(shortest)
})
