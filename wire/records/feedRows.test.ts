/*
 * Takes files of rows apart with readFeedFile after writeFeedRow and writeFeedFile have put them
 * together, and checks which texts count as empty and which must throw. The last cases turn the
 * server's short reply into the address of such a file.
 */
import { expect, test } from 'vitest'
import { feedRows, readFeedFile, writeFeedFile, writeFeedRow } from './feedRows.ts'

const row = (domID: string, note: string): string =>
  writeFeedRow('1', { domID, keys: ['tran_id', 'site'], fields: { tran_id: domID, note } })

// An end tag or a row's start inside a field must not cut the row. Form 11 finds nothing among
// rows of form 1, and gets an empty list without an error.
test('a file of rows comes apart as it was put together, whatever somebody wrote into a field', () => {
  const rows = [row('1', 'ends </Detail1> here'), row('2', 'a ]]> b <Detail1 domID="9">'), '<Detail1 domID="3"/>', row('4', '')]
  const file = { sheet: '/vetra/ZynRIA/xsl/orders.xsl?a=1&b=2', total: 10_000, rows }
  expect(readFeedFile(writeFeedFile(file), '1')).toEqual(file)
  expect(readFeedFile(writeFeedFile({ sheet: '', rows }), '11')).toEqual({ sheet: '', total: undefined, rows: [] })
})

test.each([
  ['', 0],
  ['<?xml version="1.0"?>\n', 0],
  ['<Root/>', 0],
  [row('1', ''), 1],
  [`<?xml version="1.0"?>${row('1', '')}`, 1],
  [`<a><b>${row('1', '')}${row('2', '')}</b></a>`, 2],
])('%j has its rows whatever stands around them', (text, count) => {
  expect(readFeedFile(text, '1')).toMatchObject({ sheet: '', total: undefined, rows: { length: count } })
})

// The first cut removes the row's own end tag, so the search for it throws. The second leaves the
// row whole but the root unclosed, which an added root can't mend.
test.each([
  ['Stocktaking until 14:00', 'no XML'],
  ['<Root><Detail>Stocktaking until 14:00</Detail></Root>', 'words in place of rows'],
  [writeFeedFile({ sheet: '', rows: [row('1', '')] }).slice(0, -30), 'broken within a row'],
  [writeFeedFile({ sheet: '', rows: [row('1', '')] }).slice(0, -3), 'broken behind the last row'],
])('%j is no file of rows: %s', (text) => {
  expect(() => readFeedFile(text, '1')).toThrow()
})

// Only the part behind the first comma names the file, and "Success" is looked for before
// "Failure": "Success,7,Failure" still leads to file 7.
test.each([
  ['Success,12', { kind: 'rows', file: '/vetra/ZynRIA/HeaderDataFiles/HDR_DATA(12).xml' }],
  ['Success,/files/orders.xml', { kind: 'rows', file: '/files/orders.xml' }],
  ['Success,files/orders.xml', { kind: 'rows', file: '/files/orders.xml' }],
  ['Failure', { kind: 'none' }],
  ['Success,7,Failure', { kind: 'rows', file: '/vetra/ZynRIA/HeaderDataFiles/HDR_DATA(7).xml' }],
])('the reply %j leads to %j', (text, reply) => {
  expect(feedRows.read(text)).toEqual(reply)
})
