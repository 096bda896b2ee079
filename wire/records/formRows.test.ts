import { expect, test } from 'vitest'
import { readXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readNotices } from '../messages.ts'
import { readEnd } from '../readEnd.ts'
import { confirmRow } from './confirmRows.ts'
import { type FormRows, mergeRows, nameRows, splitForms } from './formRows.ts'
import { itemChange } from './itemChange.ts'
import { nextForm } from './nextForm.ts'
import { offeredRows } from './offeredRows.ts'
import { newRecordData, recordData } from './recordData.ts'
import { taxItemChange } from './taxes.ts'
import { nextPage } from './wizardPages.ts'

const row = '<Detail2 domID="1"><qty>false</qty></Detail2>'
const empty = '<Root><Header><editFlag>E</editFlag></Header><Errors/></Root>'
const message = '<Root><Message>Only 3 are left</Message></Root>'

test.each<[string, Exchange<never, FormRows>, string, string]>([
  ['a form that is left', nextForm, 'true', 'no rows'],
  ['a form that is left', nextForm, 'SUCCESS', 'no rows'],
  ['a form that is left', nextForm, '', 'no rows'],
  ['a form that is left', nextForm, '{"result":"Success"}', 'no rows'],
  ['a form that is left', nextForm, row, 'rows'],
  ['a form that is left', nextForm, 'false', 'refused'],
  ['a form that is left', nextForm, 'Error: no stock', 'refused'],
  ['a changed field', itemChange, row, 'rows'],
  ['a changed field', itemChange, '', 'refused'],
  ['a changed tax', taxItemChange, '<Root><Taxes><Tax><tax_amt>7.00</tax_amt></Tax></Taxes></Root>', 'rows'],
  ['a changed tax', taxItemChange, '<Detail-1><tax_amt>7.00</tax_amt></Detail-1>', 'rows'],
  ['a changed tax', taxItemChange, '<Root><Detail2><tax_amt>7.00</tax_amt></Detail2></Root>', 'unknown'],
  ['a changed tax', taxItemChange, 'SUCCESS', 'no rows'],
  ['a row', confirmRow, message, 'no rows'],
  ['a row', confirmRow, 'Failed: locked', 'refused'],
  ['a record', recordData, message, 'refused'],
  ['a record', recordData, 'SUCCESS', 'unknown'],
  ['a record', recordData, empty, 'no rows'],
  ['a new record', newRecordData, 'SUCCESS', 'no rows'],
  ['a page', nextPage, 'SUCCESS', 'no rows'],
  ['a page', nextPage, empty, 'rows'],
])('to %s (%#) the server says %j: %s', (_, exchange, text, kind) => {
  const end = readEnd(exchange, { status: 200, text })
  expect(end.kind === 'reply' ? end.reply.kind : end.kind).toBe(kind)
})

test('rows to choose from are rows, or nothing', () => {
  const offered = ['', empty, row, 'Stocktaking until 14:00'].map((text) => readEnd(offeredRows, { status: 200, text }))
  expect(offered.map((end) => (end.kind === 'reply' ? end.reply.length : end.kind))).toEqual([0, 0, 1, 'unknown'])
})

test.each([
  ['one row', ['3'], 1, ['3']],
  ['two rows', ['3', '4'], 2, ['3', '4']],
  ['two rows', ['3', '4'], 1, []],
])('to %s (%j) comes an answer of %i without a number: it speaks of %j', (_, asked, count, numbers) => {
  const answer = nameRows('<Detail2/>'.repeat(count), 2, asked)
  expect([...readXml(answer)!.children].map((detail) => detail.getAttribute('domID'))).toEqual(numbers)
})

test('a line that comes without a number beside those that were asked about takes the place of none', () => {
  const answer = '<Detail2 domID="4"><qty>4</qty></Detail2><Detail2><qty>1</qty></Detail2>'
  for (const asked of [['4'], ['3', '4']]) expect(readXml(nameRows(answer, 2, asked))!.textContent).toBe('4')
})

test('what the server tells beside a row is read to its user', () => expect(readNotices(message)).toBe('Only 3 are left'))

test.each([
  ['new', '<Detail2/>', 'A Y'],
  ['new', '<Detail2><attribute/></Detail2>', 'A Y'],
  ['new', '<Detail2><selectbox>false</selectbox></Detail2>', undefined],
  ['known', '<Detail2/>', 'E null'],
  ['known', '<Detail2 dbID="5"/>', 'E null'],
  ['known', '<Detail2><attribute pkNames="no:"/></Detail2>', 'E null'],
  ['known', '<Detail2><selectbox>false</selectbox></Detail2>', undefined],
  ['known', '<Detail2><attribute updateFlag="A"/></Detail2>', 'A Y'],
] as const)('of a %s record %s goes back as %s', (record, text, flags) => {
  const attribute = readXml(splitForms(text, [2], record).get(2)![0]!)!.querySelector('attribute')
  expect(attribute ? `${attribute.getAttribute('updateFlag')} ${attribute.getAttribute('IS_CHANGE')}` : undefined).toBe(flags)
})

test.each([
  ['dbID="5"', 'E'],
  ['', 'A'],
])('a changed line of which the record only says %j is sent as "%s"', (about, flag) => {
  const merged = mergeRows(`<Detail2 domID="1" ${about}><qty>1</qty></Detail2>`, '<Detail2 domID="1"><qty>2</qty></Detail2>', 2)
  expect(readXml(merged)!.querySelector('attribute')!.getAttribute('updateFlag')).toBe(flag)
})
