/*
 * Checks that readDataModel finds the rows and the filter in several layouts, from a bare list to
 * what writeLookupModel writes.
 */
import { expect, test } from 'vitest'
import { readDataModel, writeLookupModel } from './readDataModel.ts'

const rows = [{ id: 'C1', value: 'Oslo' }]
const names = { id: 'id', value: 'value' }

// Names count as columns when an empty entry follows them. Before the row of C1 they stay a row
// themselves, so the last but one case finds two.
test.each<[string, unknown, string, object[]?]>([
  ['made for lookups', writeLookupModel(['id', 'value'], { rows, filter: 'id==:ID:', name: 'sites' }), 'id==:ID:'],
  ['with nothing else to be known', { DETAILS: [names, {}, ...rows] }, ''],
  ['whose names are filled up with blanks', { DETAILS: [{ id: 'id   ', value: 'value' }, {}, ...rows] }, ''],
  ['bare', rows, ''],
  ['the first of which reads like its columns', [names, ...rows], '', [names, ...rows]],
  ['in an object', JSON.stringify({ DETAILS: rows }), ''],
])('the rows of a data model %s', (_, reply, filter, found = rows) => expect(readDataModel(reply)).toMatchObject({ rows: found, filter }))

test.each(['', '{}', '[]', '{"DETAILS":null}', '{"DETAILS":[]}'])('%s is a data model without rows', (reply) =>
  expect(readDataModel(reply).rows).toEqual([]),
)
