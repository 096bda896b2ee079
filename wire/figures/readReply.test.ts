/*
 * Nulls stand in three places of one reply; b, which is 0, must survive, so falsy values aren't
 * dropped wholesale.
 */
import { expect, test } from 'vitest'
import { readReply } from './readReply.ts'

test('members that a server has left empty leave their defaults in force; lists keep their length', () => {
  const { CALL_DETAILS = [], rows } = readReply('{"CALL_DETAILS":null,"rows":[null,{"a":null,"b":0}]}') as Record<string, unknown>
  expect([CALL_DETAILS, rows]).toEqual([[], [null, { b: 0 }]])
})
