/*
 * Checks what the three service handlers send for an action, and how the row handler reads its
 * reply. Each case varies one shared call, and its parameters are boiled down to a fixed list of
 * values, so that what is left out gets compared as well.
 */
import { expect, test } from 'vitest'
import type { QueryValues } from '../../kit/requests/queryText.ts'
import { readXml } from '../../kit/texts/xml.ts'
import { type ActionInfoBean, readAction } from '../details/ActionInfoBean.ts'
import type { Caller } from '../exchange.ts'
import { formServiceHandler, recordServiceHandler, rowServiceHandler } from './serviceHandler.ts'

const action: ActionInfoBean = { ...readAction(document.createElement('action')), id: 'C', title: 'Confirm', objContext: '1' }
const call = (handler: string) => ({ object: 'sales_order', action, handler, keyNames: 'site:order_no:', keys: 'CPH:SO-1' })
const record = { editorId: '77', keyValue: 'SO-1' }
const sent = (parameters: QueryValues) => {
  const { REF_ID, PK_FLD_NAMES, ACTION_CHAR, CORE_MDL_ID, XML_STR, CHG_STR = '' } = parameters
  // The edit flag and key value lie inside the XML of CHG_STR, so its header is parsed back. An
  // empty key stays visible as "keyValue " with its space.
  const header = [...(readXml(String(CHG_STR))?.firstElementChild?.children ?? [])].map(
    ({ nodeName, textContent }) => `${nodeName} ${textContent}`,
  )
  return [header.filter((one) => /^(editFlag|keyValue) /.test(one)).join(), REF_ID, PK_FLD_NAMES, ACTION_CHAR, CORE_MDL_ID, XML_STR]
}

// A form sends E and the key names even for handler 1, where a row sends A and no names.
test.each([
  ['a row', '1', rowServiceHandler.parameters(call('1'), {} as Caller), ['editFlag A,keyValue ', 'CPH:SO-1']],
  ['a row', '2', rowServiceHandler.parameters(call('2'), {} as Caller), ['editFlag A,keyValue ', 'CPH:SO-1', 'site:order_no', 'C']],
  [
    'a record',
    '3',
    recordServiceHandler.parameters({ ...call('3'), keys: 'SO-1:', record }, {} as Caller),
    ['editFlag E,keyValue SO-1', 'SO-1', undefined, undefined, '77'],
  ],
  [
    'a form',
    '1',
    formServiceHandler.parameters({ ...call('1'), record, xml: '<Detail1/>' }, {} as Caller),
    ['editFlag E,keyValue SO-1', 'CPH:SO-1', 'site:order_no', 'C', '77', '<Detail1/>'],
  ],
])('what %s tells handler %s', (_, _handler, parameters, expected) => {
  // toEqual compares lengths, and sent gives six values: two expected ones get four undefined
  // behind them.
  expect(sent(parameters)).toEqual([...expected, ...Array(6 - expected.length).fill(undefined)])
})

// Column and value go by place, whatever their elements are called. Empty elements still give
// empty strings.
test.each([
  ['<Root><additionInfo><a>status</a><b>C</b></additionInfo></Root>', { column: 'status', value: 'C' }],
  ['<Root><additionInfo><a/><b/></additionInfo></Root>', { column: '', value: '' }],
  ['<Root/>', undefined],
  ['', undefined],
])('the column in %j', (reply, expected) => {
  expect(rowServiceHandler.read(reply)).toEqual(expected)
})
