import { expect, test } from 'vitest'
import { session } from '../core/session.ts'
import { ObjDetails } from '../objects/details/ObjDetails.ts'
import { commentsAddress } from './getcomments.ts'

test('the page with comments knows a record by its key, dates in its own writing', () => {
  session.server.hostUrl = 'https://erp.example'
  const details = new ObjDetails('sales_order')
  details.object.refSeries = 'SO'
  expect(commentsAddress({ details }, { key: 'A&B : 12-Jan-2020:', keyNames: '', data: {} })).toBe(
    'https://erp.example/vetra/webwxp/jsp/ZynTransComments.jsp?OBJ_NAME=sales_order&TRAN_ID=A%26B~2020-01-12&REF_SER=SO',
  )
})
