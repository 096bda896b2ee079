/*
 * Runs answers to a change through readEnd and checks which end they come to: 'reply', 'refused'
 * or 'unknown'. `endOf` builds the exchange from a bare GET change wrapped in orNothing, so a test
 * overrides only what it is about. The last test passes a question unwrapped, where words of
 * refusal must still be found.
 */
import { expect, test } from 'vitest'
import { type Change, type Exchange, orNothing } from './exchange.ts'
import { readEnd } from './readEnd.ts'

const change: Change<void, string> = { changes: true, method: 'GET', path: '/', parameters: () => ({}), read: (text) => text }
const endOf = (text: string, more: Partial<Change<void, string>> = {}, status = 200) =>
  readEnd(orNothing({ ...change, ...more }), { status, text })

// Only the ways to say no are known, so complete answers with unfamiliar words pass as done. JSON
// without a "result", such as {"id":5} or a list, counts as success.
test.each([
  '',
  'null',
  'true',
  'Success',
  'Saved, 3 of 3',
  '17',
  '<Reply/>',
  '<Root><Detail>Done</Detail></Root>',
  '<Root><Message>2 lines are short</Message></Root>',
  '{"id":5}',
  '{"result":"Success"}',
  '{"result":{"status":"Success"}}',
  '[]',
  '[{"a":1}]',
])('a change that was answered with %j is done', (text) => expect(endOf(text).kind).toBe('reply'))

// The second value is the reason to be found; undefined marks a bare no. In plain text a blank
// decides: "status: false" is kept as the description, "Exist" is not.
test.each([
  ['false', undefined],
  ['status: false', 'status: false'],
  ['<Reply>false</Reply>', undefined],
  ['Exist', undefined],
  ['columnExist', undefined],
  ['Error', undefined],
  ['Failed: the order is locked', 'Failed: the order is locked'],
  ['"Failed: locked"', 'Failed: locked'],
  ['<Root><Detail>Error : no rights</Detail></Root>', 'Error : no rights'],
  ['java.lang.NullPointerException', undefined],
  ['<Exception>null</Exception>', undefined],
  ['<Root><Errors>Locked by Ann</Errors></Root>', 'Locked by Ann'],
  ['<Errors><error id="1" type="X"><a>Stock</a><b>None left</b></error></Errors>', 'None left'],
  ['<Root><Message type="e"><message>Locked</message><description>By Ann</description></Message></Root>', 'By Ann'],
  ['{"EXCEPTION":"No rights"}', 'No rights'],
  ['{"result":"failed"}', undefined],
  ['{"result":{"status":"Failure","message":"Locked by Ann"}}', 'Locked by Ann'],
])('%j says no', (text, why) => {
  const end = endOf(text)
  expect(end.kind).toBe('refused')
  if (why) expect(end).toMatchObject({ refusal: { errors: [{ description: why }] } })
})

test.each(['<!DOCTYPE html><title>Guest network</title>', '<Root><Detail>Do', '{"id": 5'])('%j tells nothing', (text) => {
  expect(endOf(text).kind).toBe('unknown')
})

test('where words are needed an empty answer is none; an answer that lacks what it could bring is one all the same', () => {
  for (const nothing of ['', ' null\n']) expect(endOf(nothing, { needsWords: true }).kind).toBe('unknown')
  const read = (): never => {
    throw new Error('No number.')
  }
  // The change still counts as answered when `read` throws; only its value is missing.
  expect(endOf('true', { read })).toEqual({ kind: 'reply', reply: undefined })
  expect([endOf('', {}, 201).kind, endOf('', {}, 204).kind, endOf('', {}, 302).kind]).toEqual(['reply', 'reply', 'unknown'])
})

test('who has asked for rows and gets a no in their place reads why', () => {
  // JSON.parse throws on both texts below, so the outcome hangs on their words: "Failed" gives a
  // refusal, while "Nothing" is no known way to say no.
  const question: Exchange<void, unknown> = { ...change, changes: undefined, read: (text) => JSON.parse(text) }
  expect(readEnd(question, { status: 200, text: 'Failed: locked' })).toMatchObject({
    refusal: { errors: [{ description: 'Failed: locked' }] },
  })
  expect(readEnd(question, { status: 200, text: 'Nothing' })).toEqual({ kind: 'unknown' })
})
