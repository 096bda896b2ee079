import { expect, test } from 'vitest'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { linkedKey } from './followLink.ts'

const order = { key: 'SO-1:', keyNames: 'order_no:', data: { order_no: 'SO-1', cust_code: 'K7', site: 'S1' } }

test.each([
  ['customer', 'cust_code.x, site.y', 'K7:S1:'],
  ['customer', 'cust_code', 'K7:'],
  // The order doesn't know it, or none is named.
  ['customer', 'cust_code.x,region.y', 'SO-1:'],
  ['customer', '', 'SO-1:'],
  ['invoice', 'constructor.x', 'SO-1:'],
  // To the same object
  ['sales_order', 'cust_code.x', 'SO-1:'],
  ['', 'cust_code.x', 'SO-1:'],
])('a link from an order to "%s" with the argument "%s" opens %s', (targetObject, linkArg, key) => {
  expect(linkedKey('sales_order', { targetObject, linkArg } as LinkActionInfoBean, order)).toBe(key)
})
