import { expect, test } from 'vitest'
import type { Exchange } from '../exchange.ts'
import { readEnd } from '../readEnd.ts'
import { scopeFile, scopeFiles } from './dataModels.ts'
import { lookupAt, lookupList, writeLookup } from './lookup.ts'
import { writeLookupModel } from './readDataModel.ts'
import { scanLookup } from './scanLookup.ts'
import { scopeData } from './scopeData.ts'

const rows = [
  { site: 'S03', descr: 'Oslo' },
  { site: 'S05', descr: 'Århus & Vejle' },
]
const details = rows.map(({ site, descr }) => `<DETAIL><site>${site}</site><descr><![CDATA[${descr}]]></descr></DETAIL>`).join('')

test.each([
  ['a list', writeLookup(rows), rows],
  ['a single row', '<row site="S03" descr="Oslo"/>', rows.slice(0, 1)],
  ['columns as elements', `<DOCUMENTROOT><METADATA/><GROUP0><HEADER0>${details}</HEADER0></GROUP0></DOCUMENTROOT>`, rows],
  [
    'rows that leave out what they do not have',
    '<Root><row site="S03"/><row site="S05" descr="Oslo"/></Root>',
    [
      { site: 'S03', descr: '' },
      { site: 'S05', descr: 'Oslo' },
    ],
  ],
  ['no rows', writeLookup([]), []],
  ['no rows, but what else is to be known', '<DOCUMENTROOT><METADATA><DEFAULT_COL>1</DEFAULT_COL></METADATA><GROUP0/></DOCUMENTROOT>', []],
  ['an empty element', '<Root/>', []],
])('the values of a field: %s', (_, text, found) => {
  expect(lookupList.read(text).map((row) => ({ ...row }))).toEqual(found)
})

test.each([writeLookup(rows), JSON.stringify(rows), writeLookupModel(['site', 'descr'], { rows, filter: '', name: '' })])(
  'an address may have its rows as a lookup or as a data model: %s',
  (text) => expect(lookupAt.read(text)).toMatchObject({ rows, filter: '' }),
)

test.each<[Exchange<never, unknown>, string]>([
  [
    lookupList,
    '<?xml version="1.0"?><!DOCTYPE html PUBLIC "-//W3C//DTD XHTML 1.0 Strict//EN" ""><html xmlns="http://www.w3.org/1999/xhtml"/>',
  ],
  [lookupList, '<Root><row site="S03"'],
  [lookupList, '<Root><Detail>Stocktaking</Detail></Root>'],
  [scopeFiles, 'Stocktaking until 14:00'],
  [scopeFile, 'null'],
  [scopeFile, '{"message":"Stocktaking"}'],
  [scopeData, '[{"message":"Stocktaking"}]'],
  [scanLookup, '{"message":"Stocktaking"}'],
])('what is something else proves no list without rows, and no code: %o %s', (exchange, text) =>
  expect(readEnd(exchange, { status: 200, text }).kind).toBe('unknown'),
)
