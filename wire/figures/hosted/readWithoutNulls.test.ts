/*
 * One reply shows both cases of null: destructuring gives CALL_DETAILS its [] only if the member
 * is gone or undefined.
 */
import { expect, test } from 'vitest'
import { readWithoutNulls } from './readWithoutNulls.ts'

test('members that a server has left empty leave their defaults in force; lists keep their length', () => {
  const { CALL_DETAILS = [], rows } = readWithoutNulls('{"CALL_DETAILS":null,"rows":[null,{"a":null,"b":0}]}') as Record<string, unknown>
  expect([CALL_DETAILS, rows]).toEqual([[], [null, { b: 0 }]])
})
