/*
 * Checks the address that commentsAddress builds from a record's key, with and without names for
 * the key's parts.
 */
import { expect, test } from 'vitest'
import { session } from '../core/session.ts'
import { ObjDetails } from '../objects/details/ObjDetails.ts'
import { commentsAddress } from './getcomments.ts'

// The second key has a colon inside its time, so the parts must come from `data` by name: "08:30"
// stays whole and becomes "08%3A30".
test.each([
  [{ key: 'A&B : 12-Jan-2020:', keyNames: '', data: {} }, 'A%26B~2020-01-12'],
  [{ key: '12-Jan-2020:08:30:', keyNames: 'day:time:', data: { day: '12-Jan-2020', time: '08:30' } }, '2020-01-12~08%3A30'],
])('the page with comments knows a record by its key, dates in its own writing', (record, id) => {
  session.server.hostUrl = 'https://erp.example'
  const details = new ObjDetails('sales_order')
  details.object.refSeries = 'SO'
  expect(commentsAddress({ details }, record)).toBe(
    `https://erp.example/vetra/webwxp/jsp/ZynTransComments.jsp?OBJ_NAME=sales_order&TRAN_ID=${id}&REF_SER=SO`,
  )
})
