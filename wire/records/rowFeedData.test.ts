import { expect, test } from 'vitest'
import { getRowFeedData } from './rowFeedData.ts'

test.each([
  ['a:1,b:2', { a: '1', b: '2' }],
  ['a:1,a: 3 ', { a: '3' }],
  ['a:x:y,city:Köln, Rhein,b:null', { a: 'x:y', city: 'Köln, Rhein', b: '' }],
  ['alone,b:2', { alone: '', b: '2' }],
])('the row of a dashboard, "%s", keeps values that hold its own signs', (text, row) => {
  expect(getRowFeedData(text)).toEqual(row)
})
