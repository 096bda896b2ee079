/*
 * Feeds small XML replies through the parsers into an ObjDetails and checks what remains after
 * several of them. Replies pile up in one instance, so each expectation depends on the calls
 * before it: some parts are replaced, others merged or kept when a later reply leaves them empty.
 */
import { expect, test } from 'vitest'
import { readObjectDetails } from '../../../wire/details/objectDetails.ts'
import { popHelp } from '../../../wire/lookups/popHelp.ts'
import { ObjDetails } from './ObjDetails.ts'

const lookups = (...popups: [field: string, module: string][]) =>
  popHelp.read(`<PopHelp>${popups.map(([field, module]) => `<POPUP FIELD_NAME="${field}" MOD_NAME="${module}"/>`).join('')}</PopHelp>`)

test('a later reply replaces actions, links and keys, while letters of actions and the columns of the feed stay', () => {
  const details = new ObjDetails('sales_order')
  details.take(
    readObjectDetails(`<ObjDetails><object><subForms>3, 4</subForms></object>
      <forms><form no="1"><TranIdCols> tran_id </TranIdCols></form><form no="2"><TranIdCols>null</TranIdCols></form></forms>
      <actions><action formNo="2" id="Q" title="Delete"/><action formNo="2" id="N"/><action formNo="2" id="Q"/></actions>
      <columns><link formNo="1"/></columns></ObjDetails>`),
  )
  expect(details.getActionInfoBeans(2).map(({ id }) => id)).toEqual(['Q', 'N', 'Q'])
  // Form 2 has no entry because its key text "null" counts as empty; the spaces around "tran_id"
  // are trimmed before the ":" is added.
  expect([...details.formPKFields]).toEqual([['1', 'tran_id:']])
  // Forms 3 and 4 are sub-forms, so the search from 4 steps down to 2, while 2 is its own answer.
  expect([details.getParentFormNo(4), details.getParentFormNo(2)]).toEqual([2, 2])

  details.take(readObjectDetails('<ObjDetails><object/><actions><action formNo="2" id="S"/></actions></ObjDetails>'))
  expect(details.getActionInfoBeans(2).map(({ id }) => id)).toEqual(['S'])
  // The letters only grow: the second "Q" of the first reply adds nothing, and "S" joins after "Q"
  // and "N".
  expect(details.getActionWrapper(2)?.values).toEqual(['Q', 'N', 'S'])
  expect([details.formPKFields.size, details.columns.length]).toEqual([0, 1])
})

test('what a list is told and what an editor is told take nothing from each other', () => {
  const details = new ObjDetails('sales_order')
  const ofList = readObjectDetails(`<R><rights>V</rights><refSeries>SO</refSeries>
    <form no="1"><title>Orders</title><TranIdCols>order_no</TranIdCols><dispMetadata>{order_no}</dispMetadata></form>
    <action formNo="1" id="V"/><action formNo="2" id="Q"/><link formNo="1"/></R>`)
  details.take(ofList)
  details.takeForms(
    readObjectDetails(
      '<R><form no="1"><title>Order</title></form><form no="2"><scrFlag>T</scrFlag></form><action formNo="2" id="N"/><button formNo="1" name="Next"/></R>',
    ),
  )
  expect(details.object).toMatchObject({ rights: 'V', refSeries: 'SO' })
  expect(details.getFormDetails(1)).toMatchObject({ title: 'Order', dispMetadata: '{order_no}' })
  // The editor's reply names no key, yet the keys are rebuilt from the merged form, which still
  // has "order_no" from the list.
  expect(details.formPKFields.get('1')).toBe('order_no:')
  // Actions are replaced form by form here: "N" ousts "Q" on form 2, and form 1, which the reply
  // doesn't mention, keeps "V".
  expect([1, 2].map((form) => details.getActionInfoBeans(form).map(({ id }) => id))).toEqual([['V'], ['N']])
  expect([details.forms.length, details.getLinkActionInfoBeans(1).length, details.buttons.length]).toEqual([2, 1, 1])
  // The record may still stand open when its list is asked for.
  details.take(ofList)
  expect([details.hasSeveralRows(2), details.buttons.length]).toEqual([true, 1])
})

test("an object's own lookup wins over the one for all, and the first of its own stays", () => {
  const details = new ObjDetails('sales_order')
  details.createPophelpDescriptors(lookups(['ITEM_CODE', 'x'], ['SITE_CODE', 'X'], ['CUST_CODE', 'w_first']))
  details.createPophelpDescriptors(lookups(['ITEM_CODE', 'w_item'], ['SITE_CODE', 'X'], ['CUST_CODE', 'w_second'], ['CUST_CODE', 'X']))
  // Only "item_code__from" lacks a lookup under its full name and falls back to the part before
  // "__".
  const found = ['item_code', 'item_code__from', 'site_code', 'cust_code', 'qty'].map(
    (name) => details.getPophelpDescriptor(name)?.MOD_NAME,
  )
  expect(found).toEqual(['w_item', 'w_item', 'X', 'w_first', undefined])
})
