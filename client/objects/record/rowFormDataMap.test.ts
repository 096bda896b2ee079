/*
 * Checks how the fields of an XML row overwrite a row map in place, and how a row's attribute
 * element turns into a map of its own.
 */
import { expect, test } from 'vitest'
import { readXml } from '../../../kit/texts/xml.ts'
import { checkForParentData, getAttributeMap, updateRowFormDataMap } from './rowFormDataMap.ts'

test('an element changes its field, also to nothing; one without content says nothing', () => {
  const detail = readXml(
    '<Detail2><attribute domID="2:9" pkNames="a:"/><qty>7</qty><note><![CDATA[]]></note><unit/><Taxes><Tax/></Taxes></Detail2>',
  )!
  // Taxes adds no field because it holds an element, and the attribute element none because it has
  // no content.
  expect(updateRowFormDataMap({ qty: '5', note: 'old', unit: 'KG' }, detail)).toEqual({ qty: '7', note: '', unit: 'KG' })
  expect(getAttributeMap(detail.firstElementChild!, true)).toEqual({ domID: '2', pkNames: 'a:' })
})

test('a page script names fields by their whole key', () => {
  const row = { amount: '1', qty: '5' }
  checkForParentData(2, '<Root><Detail2><Detail2.5.amount>10</Detail2.5.amount><qty>9</qty></Detail2></Root>', row)
  // An answer without any row element must leave the row as the call before made it.
  checkForParentData(2, 'protect_subform', row)
  expect(row).toEqual({ amount: '10', qty: '5' })
})
