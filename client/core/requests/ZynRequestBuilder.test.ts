import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { phone } from '../../../standin/phone/phone.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import { answerRecords, type RecordStep } from './records.ts'
import { ZynRequestBuilder } from './ZynRequestBuilder.ts'

const sites = '/vetra/WebWXPAuthenticateServlet?ACTION=GET_SITES&userId=DEMO&OBJ_NAME=order'
const callback = { onReply: vi.fn(), onFailure: vi.fn() }

beforeEach(async () => {
  openStartPage()
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'GOOD'
  vi.resetAllMocks()
  await enter('DEMO')
})
afterEach(() => startAfresh())

test('the reply reaches the callback, and is kept when it is no refusal', async () => {
  // A GET carries no body, so the query given here a second time is dropped.
  const map = { REQUEST_DATA: 'the query once more', LOCAL_STORAGE_KEY: 'DEMO_kept' }
  await ZynStorage.removeItem('DEMO_kept')
  // The refusal comes with status 200 and therefore reaches `onReply` like any reply; only its
  // text keeps it out of the storage.
  await letFail({ what: 'error' })
  await new ZynRequestBuilder('GET', sites).sendRequest(map, callback)
  expect(await ZynStorage.getItem('DEMO_kept')).toBe('')
  await new ZynRequestBuilder('GET', sites).sendRequest(map, callback)
  const [refused, accepted] = callback.onReply.mock.calls.map(([, reply]) => reply)
  expect(refused).toEqual({ status: 200, text: expect.stringContaining('<Errors>') })
  expect(accepted).toEqual({ status: 200, text: await ZynStorage.getItem('DEMO_kept') })
  // Without a status there is no reply to hand over, so this one ends in `onFailure`.
  await letFail({ what: 'lost answer' })
  await new ZynRequestBuilder('GET', sites).sendRequestData('', callback)
  expect(callback.onFailure).toHaveBeenCalledOnce()
})

test('a request that a gate drops calls nobody back, but it ends', async () => {
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'POOR'
  // Not awaited yet: the request ends only after the dialog has been answered.
  const sent = new ZynRequestBuilder('GET', sites).sendRequest({}, callback)
  await page.getByRole('alertdialog').getByText('OK').click()
  await sent
  expect(callback.onReply).not.toHaveBeenCalled()
  expect(callback.onFailure).not.toHaveBeenCalled()
})

test('an object that works offline is answered from its record', async () => {
  const steps: RecordStep[] = []
  answerRecords(async (step) => {
    steps.push(step)
    return step.row === '2' ? { kind: 'declined' } : { kind: 'reply', text: '<Root/>' }
  })
  const send = (map: object): Promise<void> => new ZynRequestBuilder('GET', sites).send({ OFFLINE_ENABLED: 'TRUE', ...map }, callback)
  // Both names fit a step, "next" for the method and "add" for the action. The table is searched
  // from the top, where ADD_DETAIL_DOM stands before setRequestDom, so the step is "add". The
  // object's name comes from the query of the address.
  await send({ METHOD_NAME: 'setRequestDom', ACTION: 'ADD_DETAIL_DOM', FORM_NO: '2', STORAGE_ID: '1', PK_COL_VAL: 'SO-1' })
  await send({ METHOD_NAME: 'removeRequestDom', STORAGE_ID: '2' })
  expect(steps).toMatchObject([
    { object: 'order', form: 2, step: 'add', row: '1', parent: 'SO-1' },
    { step: 'remove', row: '2' },
  ])
  // A declined step still calls `onReply`, with the text "false".
  expect(callback.onReply.mock.calls.map(([, reply]) => reply.text)).toEqual(['<Root/>', 'false'])
})
