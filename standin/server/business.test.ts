/*
 * Plays through the lists, forms and actions of the company DEMO by sending the requests that a
 * client sends. Most checks rest on rowsOf, which asks for rows and then fetches the file that
 * holds them, and on valueIn, which reads one field out of a row's XML. Changes stay with the
 * visitor who makes them, so each test enters anew and starts afresh afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { readXml, textOf } from '../../kit/texts/xml.ts'
import { readSheet } from '../../kit/texts/xslt.ts'
import { formMetadata } from '../../wire/details/formMetadata.ts'
import { objectDetails } from '../../wire/details/objectDetails.ts'
import { popHelp } from '../../wire/lookups/popHelp.ts'
import { explorer } from '../../wire/menus/explorer.ts'
import { favourites } from '../../wire/menus/favourites.ts'
import { type FeedFile, type FeedRowsRequest, feedFile, feedRows, feedSheet } from '../../wire/records/feedRows.ts'
import { rowServiceHandler } from '../../wire/records/serviceHandler.ts'
import { readErrors } from '../../wire/refusal.ts'
import { enter, letFail, startAfresh } from './instructions.ts'
import { send, sendForText } from './send.ts'

beforeEach(() => enter('DEMO'))
afterEach(() => startAfresh())

/**
 * Gives undefined for any reply that isn't rows, so an empty result and a failure look the same to
 * its callers.
 */
async function rowsOf(object: string, more: Partial<FeedRowsRequest> = {}): Promise<FeedFile | undefined> {
  const reply = await send(feedRows, { object, query: '', argNames: '', argTypes: '', argValues: '', search: '', ...more })
  return reply.kind === 'rows' ? send(feedFile('1'), reply) : undefined
}
const valueIn = (row: string, field: string): string => textOf(readXml(row)!, field)

test('whatever the menu offers can be opened, listed and drawn', async () => {
  const entries = await send(explorer, { hosted: false })
  expect(entries.find(({ title }) => title === 'Items for the baskets')).toMatchObject({
    id: 'SFA.1.5.1.1.1',
    objName: 'gift_items',
    kind: '',
  })
  expect((await send(favourites, { hosted: false, loginMode: 'MZ' })).map(({ objName }) => objName)).toContain('sales_order')

  // A set, because several entries may open the same object. Entries with a kind, frozen ones and
  // those of the types A, C, I, M, R and S are left out of this check.
  const objects = new Set(
    entries.filter(({ kind, freeze, objType }) => !kind && freeze === 'false' && !/^[ACIMRS]$/.test(objType)).map(({ objName }) => objName),
  )
  // Guards the loop below, which would pass without checking anything if the filter let nothing
  // through.
  expect(objects.size).toBeGreaterThan(6)
  for (const object of objects) {
    const { forms } = await send(objectDetails, { object })
    for (const { no } of forms) {
      const layout = await send(formMetadata, { object, form: no, tabType: 'F', editor: 'transaction' })
      expect(layout.table_column.some(({ key }) => key)).toBe(true)
    }
    const lookups = await send(popHelp, { object, shared: false })
    expect(lookups.every(({ MSG_TITLE }) => MSG_TITLE)).toBe(true)

    const { sheet, rows } = (await rowsOf(object, { rows: [1, 30] }))!
    if (!sheet) continue // clients draw these by their titles
    const draw = await readSheet(await send(feedSheet, { address: sheet }))
    const page = new DOMParser().parseFromString(await draw(`<Root>${rows.join('')}</Root>`), 'text/html')
    // The sheet has to draw exactly one element per row, in the same order, because the loop pairs
    // them by index.
    expect(page.body.children).toHaveLength(rows.length)
    for (const [index, row] of [...page.body.children].entries()) {
      // The key column is that of the first form. The drawn element carries the key twice: in its
      // id, followed by a colon, and among the values of its JSON.
      const key = valueIn(rows[index]!, forms[0]!.TranIdCols)
      expect(row.id).toBe(`${key}:`)
      expect(Object.values(JSON.parse(row.getAttribute('feeddatajson')!))).toContain(key)
    }
  }
})

test('a list that is like another one shows its part of the records, and what is done there is done in both', async () => {
  const statuses = async (object: string): Promise<Set<string>> =>
    new Set((await rowsOf(object))!.rows.map((row) => valueIn(row, 'status')))
  // The list has no records of its own: it shows those of another object that meet its condition,
  // here the ones with status K.
  expect(await statuses('orders_to_release')).toEqual(new Set(['K']))
  const { total = 0, rows } = (await rowsOf('orders_to_pick'))!
  const key = valueIn(rows[0]!, 'order_no')
  const { actions } = await send(objectDetails, { object: 'orders_to_pick' })
  const action = actions.find(({ title }) => title === 'Cancel')!
  const call = { object: 'orders_to_pick', action, handler: action.serviceHandler, keyNames: 'order_no:', keys: `${key}:` }
  await sendForText(rowServiceHandler, call)
  // The cancelled order no longer meets the condition of this list, so the total falls by one,
  // while the full list below still finds it, now with status X.
  expect((await rowsOf('orders_to_pick'))!.total).toBe(total - 1)
  expect(valueIn((await rowsOf('sales_order', { search: key }))!.rows[0]!, 'status')).toBe('X')
})

test('a customer owes what stands on his unpaid invoices', async () => {
  const [customer] = (await rowsOf('customer', { search: 'Nórdico' }))!.rows
  const { rows } = (await rowsOf('invoice', { query: "cust_name = 'Nórdico Café' And status != 'P'" }))!
  const owed = rows.reduce((sum, row) => sum + Number(valueIn(row, 'amount')), 0)
  // The sum must be above zero, or a customer without invoices would pass with "0.00" on both
  // sides. Rounding to two places also hides the tiny errors of adding fractions.
  expect([owed > 0, valueIn(customer!, 'balance')]).toEqual([true, owed.toFixed(2)])
})

test('a list comes page by page, or as everything that matches', async () => {
  // Of the thirty rows asked for, 9991 to 10020, just the ten up to 10000 exist, while the total
  // still counts everything that matches.
  const { total, rows } = (await rowsOf('sales_order', { rows: [9991, 10020] }))!
  expect([total, rows.length]).toEqual([10_000, 10])
  // A page that begins behind the last row brings no rows at all, not an empty file.
  expect(await rowsOf('sales_order', { rows: [10_021, 10_050] })).toBeUndefined()
  // The apostrophe and the ampersand have meanings of their own in conditions and in markup, so
  // this search fails if either is taken for more than text.
  const found = await rowsOf('customer', { search: "o'sullivan & D" })
  expect(found?.rows.map((row) => valueIn(row, 'city'))).toEqual(['Cork'])
  expect(await rowsOf('customer', { search: 'Atlantis' })).toBeUndefined()
})

test('a fault strikes the object that it names, and no other', async () => {
  await letFail({ what: 'text', message: 'Failure', object: 'customer' })
  const sizes = []
  // One after the other, since the order is what is tested: the sales orders come through without
  // using up the fault, the first request for customers meets it, and the second works again.
  for (const object of ['sales_order', 'customer', 'customer']) sizes.push((await rowsOf(object, { rows: [1, 5] }))?.rows.length)
  expect(sizes).toEqual([5, undefined, 5])
})

test('an action changes the record for whoever runs it, or says why not', async () => {
  // Picks the first of a hundred orders that has the wanted status, so it needs at least one
  // there. The keys are returned as sent, with the closing colon.
  const run = async (title: string, status: string): Promise<{ keys: string; reply: string }> => {
    const { actions } = await send(objectDetails, { object: 'sales_order' })
    const { rows } = (await rowsOf('sales_order', { rows: [1, 100] }))!
    const keys = `${valueIn(rows.find((row) => valueIn(row, 'status') === status)!, 'order_no')}:`
    const action = actions.find((one) => one.title === title)!
    const call = { object: 'sales_order', action, handler: action.serviceHandler, keyNames: 'order_no:', keys }
    return { keys, reply: await sendForText(rowServiceHandler, call) }
  }
  // Asks the server again instead of trusting the reply; the colon is cut off because the search
  // wants the bare order number.
  const statusOf = async (keys: string): Promise<string> =>
    valueIn((await rowsOf('sales_order', { search: keys.slice(0, -1) }))!.rows[0]!, 'status')

  const { keys, reply } = await run('Confirm', 'D')
  expect(rowServiceHandler.read(reply)).toEqual({ column: 'status', value: 'C' })
  expect(await statusOf(keys)).toBe('C')
  const refused = await run('Cancel', 'S')
  // A refusal arrives as an ordinary reply that holds an error, so the text is read for it, and
  // the status is then checked to be untouched.
  expect(readErrors(refused.reply)?.[0]?.description).toBe(`${refused.keys.slice(0, -1)} is delivered. Enter a return instead.`)
  expect(await statusOf(refused.keys)).toBe('S')

  // After a fresh start the confirmed order is a draft again: the change was kept for the visitor
  // and never reached the company's own records.
  await startAfresh()
  await enter('DEMO')
  expect(await statusOf(keys)).toBe('D')
})
