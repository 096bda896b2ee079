/*
 * Opens the same address twice, first while requests are held, which must give no page, and then
 * after their release, which must give one.
 */
import { expect, test } from 'vitest'
import '../../../standin/phone/phone.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { heldRequests } from '../../core/requests/heldRequests.ts'
import { open } from './ZynLinkFramePage.ts'

test('while another user signs in no page of the server is opened: it would be his', async () => {
  openStartPage()
  const what = { title: 'Survey', address: '/vetra/survey.jsp' }
  heldRequests.hold()
  // `finally` releases the requests even if `open` throws.
  expect(await open(undefined, what).finally(heldRequests.release)).toBeUndefined()
  expect(await open(undefined, what)).toMatchObject({ title: 'Survey' })
})
