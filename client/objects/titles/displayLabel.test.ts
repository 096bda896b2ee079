/*
 * Checks that underscores become single spaces and only first letters are raised, so "ITEM_CODE"
 * keeps its capitals.
 */
import { expect, test } from 'vitest'
import { getDisplayLabelForPophelp } from './displayLabel.ts'

test.each([
  ['qty', 'Qty'],
  ['ITEM_CODE', 'ITEM CODE'],
  ['item__unit_code', 'Item Unit Code'],
  ['', ''],
])('the column %j is called %j', (column, label) => {
  expect(getDisplayLabelForPophelp(column)).toBe(label)
})
