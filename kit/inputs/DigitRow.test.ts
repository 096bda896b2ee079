/*
 * Types and pastes into a fresh, focused row of four boxes, then checks its digits and what onFull
 * was told.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { DigitRow } from './DigitRow.ts'

const onFull = vi.fn()
let row: DigitRow

beforeEach(() => {
  onFull.mockReset()
  row = new DigitRow({ label: 'PIN', length: 4, masked: true, onFull })
  document.body.replaceChildren(row.element)
  row.focus()
})

// In the last case the arrow skips the first box: 2, 3 and 4 fill the others, then the focus
// returns to the empty one for 1.
test.each([
  ['1234', '1234'],
  ['1a2', '12'],
  ['123{Backspace}{Backspace}9', '19'],
  ['12345', '1235'],
  ['12{ArrowLeft}{ArrowLeft}5678', '5678'],
  ['{ArrowRight}2341', '1234'],
])('typing %s gives %s', async (keys, digits) => {
  await userEvent.keyboard(keys)
  expect(row.value).toBe(digits)
  expect(onFull.mock.lastCall).toEqual(digits.length === 4 ? [digits] : undefined)
})

test('whoever begins anew is heard when he has come to the end again', async () => {
  // Three arrows lead from the last box to the first; 567 leaves 5674, full but not heard until
  // the last box changes.
  await userEvent.keyboard('1234{ArrowLeft}{ArrowLeft}{ArrowLeft}567')
  expect(onFull.mock.calls).toEqual([['1234']])
  await userEvent.keyboard('8')
  expect(onFull).toHaveBeenLastCalledWith('5678')
})

test('a code from the clipboard fills the row', async () => {
  const source = document.createElement('input')
  document.body.prepend(source)
  await userEvent.fill(source, '12-34')
  source.select()
  await userEvent.copy()
  row.focus()
  await userEvent.paste()
  expect(onFull).toHaveBeenCalledExactlyOnceWith('1234')
})
