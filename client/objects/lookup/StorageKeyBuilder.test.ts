import { expect, test } from 'vitest'
import { ObjDetails } from '../details/ObjDetails.ts'
import { StorageKeyBuilder } from './StorageKeyBuilder.ts'

const details = Object.assign(new ObjDetails('sales_order'), {
  forms: [
    { no: '1', storageKeyMetadata: 'code, site_code' },
    { no: '2', storageKeyMetadata: 'null' },
  ],
})

test.each([
  ['item_code=5&code=7&site_code=S1', 1, 'sales_order_1_7_S1_'],
  ['Detail1_SEP1_2_SEP1_code=7%20a&Detail1.2.site_code=', 1, 'sales_order_1_7%20a__'],
  ['code=7', 2, undefined],
  ['code=7', 9, undefined],
  ['', 1, undefined],
])('the reply to %j of form %i is kept as %s', (request, form, key) => {
  expect(new StorageKeyBuilder(details).getStorageKey(form, request)).toBe(key)
})
