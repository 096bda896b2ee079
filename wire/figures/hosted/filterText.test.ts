/*
 * Filter texts are read into values and written back, which must give the same text.
 */
import { expect, test } from 'vitest'
import { type FilterValues, readFilters, writeFilters } from './filterText.ts'

test.each<[string, FilterValues]>([
  ['REGION=North,South&SITE=&', { REGION: ['North', 'South'], SITE: [] }],
  ['REGION=North %26 South%3D1,50%25%2C 2%2B&', { REGION: ['North & South=1', '50%, 2+'] }],
  ['DAY=01-Jan-2027..05-Jan-2027&', { DAY: { from: '01-Jan-2027', to: '05-Jan-2027' } }],
  ['SITE=..HAM%2E%2E4&', { SITE: { from: '', to: 'HAM..4' } }],
])('"%s" says what was chosen, and comes back as it was', (text, values) => {
  expect(writeFilters(values)).toBe(text)
  expect(readFilters(text)).toEqual(values)
})

test('a text that encodes nothing is read, too', () => {
  // The lone % can't be decoded and stays; "lost" has no equals sign and "=x" no name before it,
  // so both are dropped.
  expect(readFilters('GROWTH=100%&lost&=x')).toEqual({ GROWTH: ['100%'] })
})
