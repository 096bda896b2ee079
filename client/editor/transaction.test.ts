import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { phone } from '../../standin/phone/phone.ts'
import { enter, type Fault, letFail, push, startAfresh } from '../../standin/server/orders.ts'
import { writeFinishMessage } from '../../wire/finishMessage.ts'
import { writeBooked } from '../../wire/finishTransaction.ts'
import { hear } from '../core/news.ts'
import { addScreens } from '../core/screens.ts'
import { session } from '../core/session.ts'
import { readSettings } from '../core/settings.ts'
import { ZynPushChannel } from '../core/ZynPushChannel.ts'
import { toEditorEntry } from '../objects/EditorEntry.ts'
import { createEditor } from './createEditor.ts'
import type { Editor } from './Editor.ts'
import { openTransaction } from './openTransaction.ts'
import type { Press } from './order.ts'
import { pressButton } from './runOrder.ts'
import { storedRows } from './storedForms.ts'
import { ZynTransEditor } from './ZynTransEditor.ts'

vi.mock('./drawFreeformPage.ts', () => ({ drawFreeformPage: () => document.createElement('form') }))
vi.mock('./drawRowList.ts', () => ({ drawRowList: () => document.createElement('ul') }))
vi.mock('./checkForm.ts', () => ({ checkForm: () => true }))
vi.mock('./leadToField.ts', () => ({ leadToField: () => {} }))
vi.mock('./objectScript.ts', () => ({ loadObjectScript: async () => undefined }))
vi.mock('./ParentUtil/populateItemChangeFields.ts', () => ({ populateItemChangeFields: async () => true }))
vi.mock('./ParentUtil/getLastDomId.ts', () => ({ getLastDomId: () => '2' }))
vi.mock('./summary/getAllFormSummaryXsl.ts', () => ({ getAllFormSummaryXsl: async () => {} }))
vi.mock('./showPendingEvent.ts', () => ({ showPendingEvent: () => {} }))

const text = (action: string, message: string, times = 1): Fault => ({ what: 'text', action, message, times })
const attribute = '<attribute updateFlag="A"/>'
const header = `<Root><Detail1 domID="1">${attribute}<cust_code/><city>Metz</city></Detail1></Root>`
const line = (domID: string, quantity: string): string =>
  `<Root><Detail2 domID="${domID}">${attribute}<quantity>${quantity}</quantity></Detail2></Root>`

let leave: AbortController
addScreens({ login: async () => ({ open: () => undefined }) })
const dialog = page.getByRole('alertdialog')

async function openNew(preset?: Record<string, string>): Promise<Editor> {
  const object = { name: 'sales_order', type: 'T', title: 'Orders', id: '1' }
  const editor = createEditor(toEditorEntry({ object, mode: 'A', preset }), ZynTransEditor, { left: leave.signal, refresh() {}, back() {} })
  await openTransaction(editor)
  return editor
}
const press = async (editor: Editor, event: Press['event']): Promise<void> => {
  pressButton(editor, { event })
  await vi.waitFor(() => expect(editor.order.running).toBeUndefined(), 5000)
}

beforeEach(async () => {
  document.body.innerHTML = '<span id="callerInterface">MOBILE</span>'
  session.page = readSettings()
  session.user.userID = 'DEMO'
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  session.loginMode = 'MZ'
  leave = new AbortController()
  await enter('DEMO')
  ZynPushChannel.open(location.origin, 'DEMO')
})
afterEach(async () => {
  leave.abort()
  ZynPushChannel.close()
  await startAfresh()
})

test('next and back lose nothing, and what the server puts into a form comes once', async () => {
  await letFail([text('XML_DATA_DETAIL', header), text('NEXT', line('1', '5'))])
  const editor = await openNew({ cust_code: 'C1', city: 'Nancy', remarks: 'Gate 2' })
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 1, domID: '1' })
  expect(['cust_code', 'city', 'remarks'].map((field) => editor.model.get(`Detail1.1.${field}`).value)).toEqual(['C1', 'Metz', 'Gate 2'])

  editor.model.type('Detail1.1.cust_code', 'C2')
  await press(editor, 'next')
  expect(editor.place).toMatchObject({ kind: 'rows', formNo: 2 })
  editor.model.type('Detail2.1.quantity', '6')
  await press(editor, 'previous')
  expect(editor.model.get('Detail1.1.cust_code').value).toBe('C2')
  await letFail(text('NEXT', line('1', '9')))
  await press(editor, 'next')
  expect(storedRows(editor, 2).map(({ fields }) => fields.get('quantity')?.value)).toEqual(['6'])
})

test('a new row gets an id of its own, also when the phone has kept it from another time', async () => {
  await letFail([text('XML_DATA_DETAIL', header), text('NEXT', line('1', '5'))])
  const editor = await openNew()
  await press(editor, 'next')
  await letFail(text('XML_DATA_DETAIL', line('1', '1')))
  await press(editor, 'add')
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2, domID: '2' })
  expect(storedRows(editor, 2).map(({ domID }) => domID)).toEqual(['1', '2'])
})

test.each([
  [{ what: 'error', action: 'NEXT', message: 'Blocked customer' }, 'Blocked customer', 'OK', 1],
  [{ what: 'refused', action: 'NEXT' }, 'The server has refused this.', 'OK', 1],
  [{ what: 'lost answer', action: 'NEXT' }, 'connection', 'OK', 1],
  [{ what: 'warning', action: 'NEXT', message: 'Open order' }, 'Open order', 'Check', 1],
  [{ what: 'warning', action: 'NEXT', message: 'Open order' }, 'Open order', 'Continue', 2],
] as [Fault, string, string, number][])('next that gets %o says %j, and after %j form %i is open', async (fault, says, answer, form) => {
  await letFail([text('XML_DATA_DETAIL', header), fault])
  const editor = await openNew()
  const done = press(editor, 'next')
  await expect.element(dialog).toHaveTextContent(says)
  await dialog.getByRole('button', { name: answer }).click()
  await done
  expect(editor.place).toMatchObject({ formNo: form })
})

const booked = text('finish', writeBooked({ transaction: '7', key: 'SO1' }))
const summary = writeFinishMessage({ object: 'sales_order', transaction: '7', key: 'SO1', summary: '<Root/>' }, 'An order')

test('a finish without an answer covers the page until it has gone out again, the same; then it is booked once', async () => {
  const sent: string[] = []
  const finished: string[] = []
  hear('transaction finished', ({ key }) => finished.push(key), leave.signal)
  await letFail([text('XML_DATA_DETAIL', header), { what: 'lost answer', action: 'finish' }])
  const editor = await openNew()
  const fetchNow = window.fetch
  vi.spyOn(window, 'fetch').mockImplementation((address, request) => {
    if (String(request?.body).includes('ACTION=finish')) sent.push(String(request?.body).replace(/&dummyInt=[^&]*/, ''))
    return fetchNow(address, request)
  })
  const done = press(editor, 'finish')
  await expect.poll(() => editor.place.kind).toBe('broken')
  for (const event of ['next', 'finish'] as const) pressButton(editor, { event })
  await letFail(booked)
  if (editor.place.kind === 'broken') editor.place.again()
  await expect.poll(() => editor.place.kind).toBe('form')
  for (const message of [summary, summary]) await push({ room: 'DEMO', message: { type: 'SUMMARY', data: message } })
  await done
  expect(sent).toHaveLength(2)
  expect(new Set(sent).size).toBe(1)
  expect(finished).toEqual(['SO1'])
})

test.each([
  [{ what: 'session over', action: 'finish' }, 'Session'],
  [{ what: 'error', action: 'finish', message: 'Stocktaking' }, 'Stocktaking'],
] as [Fault, string][])('what was entered is still there after a finish that gets %o, and can be sent', async (fault, says) => {
  await letFail([text('XML_DATA_DETAIL', header), fault])
  const editor = await openNew()
  editor.model.type('Detail1.1.city', 'Toul')
  const failed = press(editor, 'finish')
  await expect.element(dialog).toHaveTextContent(says)
  await dialog.getByText('OK').click()
  await failed
  expect(editor.model.get('Detail1.1.city').value).toBe('Toul')

  await enter('DEMO')
  await letFail(booked)
  const done = press(editor, 'finish')
  await expect.element(page.getByText('Saved. Waiting for the summary...')).toBeInTheDocument()
  await push({ room: 'DEMO', message: { type: 'SUMMARY', data: summary } })
  await done
  expect(editor.isChanged).toBe(false)
})
