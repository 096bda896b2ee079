import { expect, test } from 'vitest'
import { plainNumber } from './plainNumber.ts'

test.each([
  ['1,250.75', '1250.75', '1250.75'],
  ['1.250,75', '1250.75', '1250.75'],
  ['12,50,000.5', '1250000.5', '1250000.5'],
  ['1 250,5', '1250.5', '1250.5'],
  ['1.250', '1.250', '1.250'],
  ['1,250', '1250', '1.250'],
  ['0,250', '0.250', '0.250'],
  ['-1,5', '-1.5', '-1.5'],
  ['1.2.3', '1.2.3', '1.2.3'],
])('%s is %s where commas part thousands, else %s', (text, there, elsewhere) => {
  expect([plainNumber(text, true), plainNumber(text, false)]).toEqual([there, elsewhere])
})
