/*
 * Pins down how readEnd judges the same answer for different kinds of request. The big table runs
 * each answer through four sample exchanges and compares only the kind of end; the tests after it
 * look at the words handed on with a refusal, at names that resemble a no, and at empty answers
 * with other statuses. The last table leaves readEnd aside and checks which lists readListJson
 * finds.
 */
import { expect, test } from 'vitest'
import type { AnyExchange, Change, Exchange } from './exchange.ts'
import { readListJson } from './jsonReply.ts'
import { readEnd } from './readEnd.ts'
import { isMarkup } from './refusal.ts'
import { readListXml } from './xmlReply.ts'
import { readYes } from './yesOrNo.ts'

const request = { method: 'GET', path: '/', parameters: () => ({}) } as const
const text = (reply: string): string => reply

/**
 * 'letting go' counts as done only if readYes accepts the answer, while 'going on' takes any text.
 * So for 'going on' it is isBroken that keeps a reply cut off at `{"id": 5` from passing as done.
 * `isReply` lets the page accept markup that would otherwise be taken for an error page.
 */
const kinds = {
  'letting go': { ...request, needs: 'proof', changes: true, read: readYes } satisfies Change<void, void>,
  'going on': { ...request, needs: 'answer', changes: true, read: text } satisfies Change<void, string>,
  list: { ...request, needs: 'proof', read: (reply) => readListXml(reply, 'row') } satisfies Exchange<void, unknown>,
  page: { ...request, needs: 'proof', isReply: isMarkup, read: text } satisfies Exchange<void, string>,
}
/**
 * `hasLeft` is left out, which readEnd treats as false; it matters only for a failure without a
 * status.
 */
const endOf = (exchange: AnyExchange<void, unknown>, reply: string, status = 200) => readEnd(exchange, { status, text: reply })

const done = 'reply'
const nobodyKnows = 'unknown'

/** What the client makes of an answer: `done`, 'refused', or `nobodyKnows`, which for a list means that the kept one still holds. */
test.each([
  // the answer                                     letting go   going on     list         page
  ['true', done, done, nobodyKnows, done],
  ['"Success"', done, done, nobodyKnows, done],
  ['{"result":"Success"}', done, done, nobodyKnows, done],
  ['<Root><Detail>Saved</Detail></Root>', done, done, nobodyKnows, done],
  ['<Root><row/></Root>', done, done, done, done],
  ['<Root/>', done, done, done, done],
  ['<Root><Header>DEMO</Header></Root>', done, done, done, done],
  ['[]', done, done, done, done],
  ['', nobodyKnows, done, done, done],
  ['null', nobodyKnows, done, done, done],
  ['0', nobodyKnows, done, nobodyKnows, done],
  ['Stocktaking until 14:00', nobodyKnows, done, nobodyKnows, done],
  ['<h1>Please sign in</h1>', nobodyKnows, nobodyKnows, nobodyKnows, done],
  ['<!DOCTYPE html><title>Guest network</title>', nobodyKnows, nobodyKnows, nobodyKnows, nobodyKnows],
  ['<Root><Detail>Do', nobodyKnows, nobodyKnows, nobodyKnows, done],
  ['{"id": 5', nobodyKnows, nobodyKnows, nobodyKnows, done],
  ['false', 'refused', 'refused', 'refused', 'refused'],
  ['Failed: the order is locked', 'refused', 'refused', nobodyKnows, done],
  ['<Error>Database is down</Error>', 'refused', 'refused', nobodyKnows, nobodyKnows],
])('%s', (answer, ...ends) => {
  // The ends follow the order of the keys in `kinds`, so moving a key there shifts the columns of
  // the table.
  expect(Object.values(kinds).map((exchange) => endOf(exchange, answer).kind)).toEqual(ends)
})

const change = kinds['letting go']

test.each([
  ['status: false', 'status: false'],
  ['<Reply>false</Reply>', undefined],
  ['Exist', undefined],
  ['"Failed: locked"', 'Failed: locked'],
  ['<Root><Detail>Error : no rights</Detail></Root>', 'Error : no rights'],
  ['java.lang.NullPointerException', undefined],
  ['<Exception>null</Exception>', undefined],
  ['<Root><Errors>Locked by Ann</Errors></Root>', 'Locked by Ann'],
  ['<Errors><error id="1" type="X"><a>Stock</a><b>None left</b></error></Errors>', 'None left'],
  ['<Root><Message type="e"><message>Locked</message><description>By Ann</description></Message></Root>', 'By Ann'],
  ['{"EXCEPTION":"No rights"}', 'No rights'],
  ['{"error":"No room"}', 'No room'],
  ['{"success":false}', undefined],
  ['{"result":"failed"}', undefined],
  ['{"status":"failure","message":"No room"}', 'No room'],
  ['{"result":{"status":"Failure","message":"Locked by Ann"}}', 'Locked by Ann'],
])('%s says no, whatever is done', (answer, why) => {
  for (const exchange of [change, kinds['going on']]) {
    const end = endOf(exchange, answer)
    expect(end.kind).toBe('refused')
    // Where the table gives no words, as for "Exist", the kind alone is checked.
    if (why) expect(end).toMatchObject({ refusal: { errors: [{ description: why }] } })
  }
})

test('a name may begin like a no, and a row may say "false"', () => {
  // This `read` accepts a text with "~", and for a request that needs proof findSpokenNo is asked
  // only after `read` has thrown. So "Failure analysis" stays a name.
  const named: Exchange<void, string> = { ...kinds.page, read: (reply) => (reply.includes('~') ? reply : change.read(reply)) as string }
  expect(endOf(named, 'Failure analysis~Cold store~~A').kind).toBe(done)
  expect(endOf(change, '<Detail1 domID="1"><approved>false</approved></Detail1>').kind).toBe(done)
})

// Both ends are 'unknown', not 'refused': the change because a notice is neither yes nor no, the
// list because it changes nothing. The words still travel along in `refusal`.
test('whoever lets go of something reads what the server has said in place of a yes, and whoever has asked for something why it says no', () => {
  const notice = 'Stocktaking until 14:00'
  expect(endOf(change, notice)).toMatchObject({ refusal: { errors: [{ description: notice }] } })
  expect(endOf(kinds.list, 'Failed: locked')).toMatchObject({ refusal: { errors: [{ description: 'Failed: locked' }] } })
})

test('an empty answer may have another status', () => {
  const exchange = kinds['going on']
  expect([201, 204, 302].map((status) => endOf(exchange, '', status).kind)).toEqual([done, done, nobodyKnows])
})

// An object without the named list gives undefined, which differs from an empty list, and a bare
// string comes back as it is.
test.each([
  ['[]', []],
  ['{}', []],
  ['null', []],
  ['<Root/>', []],
  ['<Root>null</Root>', []],
  ['{"rows":[]}', []],
  ['[1]', [1]],
  ['{"rows":[1]}', [1]],
  ['{"message":"Sign in"}', undefined],
  ['"Sign in"', 'Sign in'],
])('the list in %s', (reply, list) => expect(readListJson(reply, 'rows')).toEqual(list))
