/*
 * Checks searches and saved filters by sending the client's own exchanges to the server and
 * reading the replies with the client's readers. Each test begins as DEMO and ends with a fresh
 * start, so filters saved in one don't reach the next.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { readXml, textOf } from '../../../kit/texts/xml.ts'
import { objectDetails } from '../../../wire/details/objectDetails.ts'
import { type FeedFile, feedFile, feedRows } from '../../../wire/records/feedRows.ts'
import { readErrors } from '../../../wire/refusal.ts'
import type { ObjectSearch } from '../../../wire/search/objectSearch.ts'
import { deleteFilters, saveFilter } from '../../../wire/search/savedFilters.ts'
import { enter, startAfresh } from '../instructions.ts'
import { send, sendForText } from '../send.ts'

beforeEach(() => enter('DEMO'))
afterEach(() => startAfresh())

const object = 'sales_order'
const everything = { object, query: '', argNames: '', argTypes: '', argValues: '', search: '' }
/**
 * Rows come in two steps: the search replies with what is needed to fetch a file of rows, and a
 * reply of another kind ends it with nothing.
 */
async function rowsOf(query: string): Promise<FeedFile | undefined> {
  const reply = await send(feedRows, { ...everything, query, rows: [1, 30] })
  return reply.kind === 'rows' ? send(feedFile('1'), reply) : undefined
}
const searchOf = async (): Promise<ObjectSearch> => (await send(objectDetails, { object })).search!

test('a list holds the records that meet the conditions, and counts all of them', async () => {
  const { fields, filters } = await searchOf()
  expect(fields.find(({ logicalName }) => logicalName === 'order_date')).toMatchObject({ displayName: 'Order date', type: 'date' })
  const { total = 0, rows } = (await rowsOf(filters[0]!.expression))!
  expect([total > 30, total < 5000, rows.length]).toEqual([true, true, 30])
  expect(new Set(rows.map((row) => textOf(readXml(row)!, 'status')))).toEqual(new Set(['C']))
  // The first query names a column that the object doesn't have, the second lacks its closing
  // quote. Both must give an error, not an unfiltered list.
  for (const query of ["sales_order.gone = '1'", "status = 'C"])
    expect(readErrors(await sendForText(feedRows, { ...everything, query }))).toHaveLength(1)
})

test('a saved filter takes the place of its namesake, and is the own of its user', async () => {
  const [first] = (await searchOf()).filters
  const filter = { name: first!.name.toUpperCase(), expression: " sales_order.city = 'Cork' ", isDefault: true }
  await send(saveFilter, { object, filter })
  // The namesake in capitals has pushed out the first of two filters and stands at the end, its
  // outer spaces kept.
  expect((await searchOf()).filters.slice(1)).toEqual([filter])
  await send(deleteFilters, { object, names: [first!.name, 'none'] })
  expect((await searchOf()).filters).toHaveLength(1)
  await enter('SINGLE')
  // The other user still has both of the company's filters.
  expect((await searchOf()).filters).toHaveLength(2)
})
