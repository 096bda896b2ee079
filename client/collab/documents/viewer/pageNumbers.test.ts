import { expect, test } from 'vitest'
import { pageNumbers } from './pageNumbers.ts'

test.each([
  ['', ''],
  ['1, 3-5', { selectedPages: '1,3,4,5' }],
  ['{"selectedPages":"2-3","importantPages":"3"}', { selectedPages: '2,3', importantPages: '3' }],
  // Nobody has such a document, and the phone would stand still over it.
  ['1-999999999', { selectedPages: '1-999999999' }],
])('the pages "%s"', (pages, read) => {
  expect(pageNumbers(pages)).toBe(read && JSON.stringify(read))
})
