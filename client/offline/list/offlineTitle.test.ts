/*
 * Checks how a waiting transaction gets its title and icon words from its detail XML and a
 * template in the key-value store. The table writes templates straight into the store; the last
 * test has keepTitle put template and columns there, then reads them back through offlineTitle.
 */
import { expect, test } from 'vitest'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { enter } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { loadObjDetails } from '../../objects/details/objectDetails.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import { keepTitle, offlineTitle } from './offlineTitle.ts'

/**
 * The first row's empty city counts as found, so Rome from the second row never replaces it.
 */
const details =
  '<Detail1><name><![CDATA[<i>Å</i> & Co]]></name><city/><day>5</day><event_date>01-Jan-2027</event_date></Detail1><Detail2><name>line</name><city>Rome</city></Detail2>'

// With city empty, "{city}, {day}" first gives ", 5"; the leading separator is stripped and the
// icon words fall back to the second field, 5. The "W" case has neither strg_name nor
// activity_descr, so it too goes by its template.
test.each([
  ['<name> - <day>', 'T', '<i>Å</i> & Co - 5', '<i>Å</i> & Co'],
  ['<city> - <day>', 'T', 'No value for city - 5', '5'],
  ['<html>{logo}@img<b>{name}</b> {day}</html>', 'S', '<i>Å</i> & Co 5', '<i>Å</i> & Co'],
  ['', 'T', '-', ''],
  ['{city}, {day}', 'T', '5', '5'],
  ['<b>{name}</b>, {day}', 'T', '<i>Å</i> & Co, 5', '<i>Å</i> & Co'],
  ['{name}, {event_date}', 'W', '<i>Å</i> & Co, 01-Jan-2027', '<i>Å</i> & Co'],
])('By "%s" (%s) it is called "%s"', (template, objectType, title, iconWords) => {
  keyValueStore.set('order_OFFLINE-DISPMETADATA', template)
  const entry = { finish: { object: 'order', details }, objectType } as StoredTransaction
  const { lines, iconWords: words } = offlineTitle(entry)
  const text = lines.map((line) => (typeof line === 'string' ? line : line.textContent)).join('')
  expect([text, words]).toEqual([title, iconWords])
})

test('while it waits a record is called in words, also where they lay in a file of their own', async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await enter('DEMO')
  const answer = await loadObjDetails('customer')
  if (answer.kind === 'reply') answer.reply.getFormDetails(1)!.dispMetadata = '{cust_name}, {price_list}'
  // Must follow the change of dispMetadata, which it copies into the store. The kept columns let
  // the code G come out as Gastronomy 2027.
  await keepTitle('customer')
  const waiting = '<Detail1><cust_name>Lund</cust_name><price_list>G</price_list></Detail1>'
  const entry = { finish: { object: 'customer', details: waiting }, objectType: 'T' } as StoredTransaction
  expect(offlineTitle(entry).lines).toEqual(['Lund, Gastronomy 2027'])
})
