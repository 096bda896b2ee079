/*
 * Checks that an employee's code survives the way through the QR text, and that old, early or
 * foreign texts give "false".
 */
import { expect, test } from 'vitest'
import { session } from '../core/session.ts'
import { decodeQrCode, encodeQrCode } from './employeeQr.ts'

/**
 * The code drops the seconds, so ages count from 23:55:00: ten minutes later it is 10:40 old, cut
 * to 10 and still good, though the year has changed.
 */
const made = Date.UTC(2027, 11, 31, 23, 55, 40)

test.each([
  { employee: 'E0017', minutes: 10, read: 'E0017' },
  { employee: ' 007_ ', minutes: 0, read: '007_' },
  { employee: 'CONTRACTOR-4711', minutes: -5, read: 'CONTRACTOR-4711' },
  { employee: 'E0017', minutes: 11, read: 'false' },
  // A text that was stamped for next year would let its bearer in until then.
  { employee: 'E0017', minutes: -12, read: 'false' },
])('$employee, read $minutes minutes later, is $read', ({ employee, minutes, read }) => {
  session.user.empCode = employee
  expect(decodeQrCode(encodeQrCode(new Date(made)), new Date(made + minutes * 60_000))).toBe(read)
})

test('any other code is nobody', () => {
  expect(['', 'https://example.com', '~Z5E0#~'].map((text) => decodeQrCode(text))).toEqual(['false', 'false', 'false'])
})
