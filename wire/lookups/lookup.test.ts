import { expect, test } from 'vitest'
import { readEnd } from '../readEnd.ts'
import { lookupAt, lookupList, writeLookup } from './lookup.ts'
import { writeLookupModel } from './readDataModel.ts'

const rows = [
  { site: 'S03', descr: 'Oslo' },
  { site: 'S05', descr: 'Århus & Vejle' },
]
const details = rows.map(({ site, descr }) => `<DETAIL><site>${site}</site><descr><![CDATA[${descr}]]></descr></DETAIL>`).join('')

test.each([
  ['a list', writeLookup(rows), rows],
  ['a single row', '<row site="S03" descr="Oslo"/>', rows.slice(0, 1)],
  ['columns as elements', `<DOCUMENTROOT><METADATA/><GROUP0><HEADER0>${details}</HEADER0></GROUP0></DOCUMENTROOT>`, rows],
  ['no rows', writeLookup([]), []],
  ['an empty element', '<Root/>', []],
])('the values of a field: %s', (_, text, found) => {
  expect(lookupList.read(text).map((row) => ({ ...row }))).toEqual(found)
})

test.each([writeLookup(rows), JSON.stringify(rows), writeLookupModel(['site', 'descr'], { rows, filter: '', name: '' })])(
  'an address may have its rows as a lookup or as a data model: %s',
  (text) => expect(lookupAt.read(text)).toMatchObject({ rows, filter: '' }),
)

test.each([
  '<?xml version="1.0"?><!DOCTYPE html PUBLIC "-//W3C//DTD XHTML 1.0 Strict//EN" ""><html xmlns="http://www.w3.org/1999/xhtml"/>',
  '<Root><row site="S03"',
  'No rows',
])('what is no list is none without rows: %s', (text) => expect(readEnd(lookupList, { status: 200, text }).kind).toBe('unknown'))
