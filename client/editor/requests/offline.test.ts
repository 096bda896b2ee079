import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { writeDate } from '../../../kit/texts/dates.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { arrivals, holdSummaries, letFail, push, startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, openEditor, press } from '../../../tools/openEditor.ts'
import { writeFinishMessage } from '../../../wire/records/finishMessage.ts'
import { hear } from '../../core/news.ts'
import { WebSocketWrapper } from '../../core/push/WebSocketWrapper.ts'
import { ZynPushChannel } from '../../core/push/ZynPushChannel.ts'
import { answerRecords } from '../../core/requests/records.ts'
import { session } from '../../core/session.ts'
import { StorageKeyBuilder } from '../../objects/lookup/StorageKeyBuilder.ts'
import { answerStep } from '../../offline/entry/answerStep.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { accept } from '../../offline/queue/queue.ts'
import type { StoredTransaction } from '../../offline/queue/StoredTransaction.ts'
import { ZynSync } from '../../offline/sending/ZynSync.ts'
import type { Editor } from '../Editor.ts'
import { enterValue } from '../order/enterValue.ts'
import '../../../start/replays.ts'

let leave: AbortController
let isOnline: boolean
let booked: string[]
const dialog = page.getByRole('alertdialog')
answerRecords(answerStep)

const preset = { cust_code: 'C1008', delivery_date: '07-Jan-2099' }
/** A new one, or what was stored last. */
const open = (name?: string): Promise<Editor> => openEditor({ left: leave.signal, name, preset, stored: offlineStore.queue.at(-1) })
async function addLine(editor: Editor): Promise<void> {
  await press(editor, 'next')
  await press(editor, 'add')
  const row = editor.rows.of(2).at(-1)!.domID
  for (const [field, value] of Object.entries({ item_code: '11037', quantity: '6' })) editor.model.type(`Detail2.${row}.${field}`, value)
  await press(editor, 'done')
}
async function finishOrder(editor: Editor): Promise<void> {
  await addLine(editor)
  await press(editor, 'finish')
}
const waiting = (): string[] => offlineStore.queue.map(({ state }) => state.kind)
const summaryOf = ({ place }: Editor): string => (place.kind === 'summary' ? (place.element.textContent ?? '') : place.kind)

beforeEach(async () => {
  session.connectionMode = 'AUTO'
  session.loginMode = 'MZ'
  keyValueStore.set('OFFLINE-OBJ-DEMO', 'sales_order')
  isOnline = true
  vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => isOnline)
  leave = new AbortController()
  booked = []
  hear('transaction finished', ({ key }) => booked.push(key), leave.signal)
  await beginWork()
  ZynPushChannel.open(location.origin, 'DEMO')
  await vi.waitUntil(() => WebSocketWrapper.getWebSocketWrapperObjectByName('DEMO'))
  await offlineStore.load()
})
afterEach(async () => {
  leave.abort()
  vi.useRealTimers()
  vi.restoreAllMocks()
  ZynPushChannel.close()
  await offlineStore.change(() => [])
  await startAfresh()
})

test('the network goes in the middle of an order: it is finished all the same, waits with all that was entered, and is sent once', async () => {
  const editor = await open()
  isOnline = false
  editor.model.type('Detail1.1.delivery_note', 'Gate 2')
  await finishOrder(editor)
  expect(summaryOf(editor)).toContain('kept on this phone')
  expect([waiting(), booked, editor.model.isChanged]).toEqual([['waiting'], [], false])
  if (editor.place.kind === 'summary') editor.place.element.querySelector<HTMLElement>('#SummaryPage_SummryData_Done')?.click()
  await expect.element(dialog).not.toBeInTheDocument() // "The order is on its way to the warehouse."
  expect(offlineStore.queue[0]?.finish.details).toMatch(/Gate 2.*11037/s)

  isOnline = true
  await holdSummaries()
  expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 1 })
  expect(waiting()).toEqual([])
  await expect.poll(() => summaryOf(editor)).toMatch(/^\s*Transaction Completed #ID SO-10001.*11037/s)
  // Not waited for here, it would be told as missing in the middle of a later test.
  await push({ room: 'DEMO', message: writeFinishMessage('<Root><Detail1 dbID="SO-10001"><remarks>Gate 3</remarks></Detail1></Root>') })
  await expect.poll(() => booked).toEqual(['SO-10001'])
})

/** An order from where there was no network. */
async function keepOrder(): Promise<Editor> {
  isOnline = false
  const editor = await open()
  await finishOrder(editor)
  isOnline = true
  return editor
}

test("the server's own summary stays, also where the phone reads its notes later", async () => {
  const kept = await keepOrder()
  const shown = vi.waitUntil(() => summaryOf(kept).includes('La Brûlerie'))
  const { keyOfBooked } = offlineStore
  const late = vi.spyOn(offlineStore, 'keyOfBooked').mockImplementation((id) => shown.then(() => keyOfBooked(id)))
  await ZynSync.sync()
  await shown
  await Promise.all(late.mock.results.map(({ value }) => value))
  expect(summaryOf(kept)).toMatch(/^\s*Transaction Completed #ID SO-\d+.*La Brûlerie/s)
})

test('a warning that came while nobody was there is told by the open summary, and asked when the order is finished again: a yes is sent with it', async () => {
  const kept = await keepOrder()
  await letFail({ what: 'warning', action: 'finish', message: 'Credit limit' })
  expect(await ZynSync.sync()).toMatchObject({ kind: 'refused', message: expect.stringContaining('Credit limit') })
  await expect.poll(() => summaryOf(kept)).toMatch(/^\s*To be corrected: .*Credit limit/)
  const editor = await open()
  expect(editor.model.get('Detail1.1.cust_code').value).toBe('C1008')
  await press(editor, 'next')
  const done = press(editor, 'finish')
  await expect.element(dialog).toHaveTextContent('Credit limit')
  await dialog.getByRole('button', { name: 'Continue' }).click()
  await done
  expect([booked.length, waiting()]).toEqual([1, []])
  expect(summaryOf(editor)).toContain(`Transaction Completed #ID ${booked[0]}`)
})

test('an order that was refused while nobody was there opens at the field that is wrong; what is about no field is told', async () => {
  isOnline = false
  const kept = await open()
  await addLine(kept)
  const item = `Detail2.${kept.rows.of(2).at(-1)!.domID}.item_code` as const
  kept.model.type(item, '99999')
  await press(kept, 'finish')
  isOnline = true
  await ZynSync.sync()
  const editor = await open()
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2 })
  expect(editor.model.get(item).error).toBe('There is no item "99999".')
  await expect.element(dialog).not.toBeInTheDocument()

  editor.model.type(item, '11037')
  await press(editor, 'done')
  await letFail({ what: 'error', action: 'finish', message: 'Credit limit' })
  const refused = press(editor, 'finish')
  await expect.element(dialog).toHaveTextContent('Credit limit')
  await dialog.getByRole('button').click()
  await refused
  editor.transaction.abort() // as when its page is left
  await open()
  await expect.element(dialog).toHaveTextContent('Credit limit')
  await dialog.getByRole('button').click()
})

test.each([
  ['opened from there', keepOrder],
  ['without an answer', () => letFail({ what: 'error page', action: 'finish' })],
])('what is refused as the phone sends it, %s, stays open and stored, with its fault marked, until it is corrected', async (_, begin) => {
  await begin()
  const editor = await open()
  await press(editor, 'next')
  editor.model.type('Detail1.1.cust_code', 'C9999')
  const refused = press(editor, 'finish')
  await expect.poll(() => editor.place.kind === 'broken' || dialog.query()).toBeTruthy()
  if (editor.place.kind === 'broken') editor.place.again()
  await expect.element(dialog).toHaveTextContent('There is no customer')
  await dialog.getByRole('button').click()
  await refused
  expect([editor.place.kind, waiting()]).toEqual(['form', ['refused']])
  expect(editor.model.get('Detail1.1.cust_code').error).toContain('There is no customer')
  editor.model.type('Detail1.1.cust_code', 'C1008')
  await press(editor, 'finish')
  expect([booked.length, waiting()]).toEqual([1, []])
})

test('with a poor network an order waits on the phone, and what needs the server stays open', async () => {
  const [order, visit] = [await open(), await open('visit')]
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'POOR'
  await press(order, 'finish')
  expect(summaryOf(order)).toContain('kept on this phone')
  const done = press(visit, 'finish')
  await expect.element(dialog).toHaveTextContent('Nothing was sent')
  await dialog.getByRole('button').click()
  await done
  expect([visit.place.kind, waiting()]).toEqual(['form', ['waiting']])
})

test.each(['POOR', 'Good'])(
  'behind a network (%s) there is no server: an order is finished all the same, and waits with all that was entered',
  async (network) => {
    const order = await open()
    await press(order, 'next')
    await press(order, 'add')
    const row = `Detail2.${order.rows.of(2).at(-1)!.domID}` as const
    order.model.type(`${row}.quantity`, '6')
    phone.answers['AppNetworkBandwidth.checkBandwidth'] = network
    await letFail({ what: 'lost answer', times: 99 })
    enterValue(order, `${row}.item_code`, '11037')
    await dialog.getByRole('button').click()
    await press(order, 'done')
    await press(order, 'finish')
    expect(summaryOf(order)).toContain('kept on this phone')
    expect(offlineStore.queue[0]?.finish.details).toContain('11037')
  },
)

test('behind the login of a guest network an order is begun and entered as without a network, once its user has tried again', async () => {
  await addLine(await open()) // the phone knows its forms now
  await letFail({ what: 'error page', path: 'Servlet', times: 999 })
  const order = await open()
  if (order.place.kind === 'broken') order.place.again()
  await expect.poll(() => order.place.kind).toBe('form')
  await finishOrder(order)
  expect(summaryOf(order)).toContain('kept on this phone')
  expect(offlineStore.queue[0]?.finish.details).toContain('11037')
})

test('an order stays with a server that has failed on one of its pages', async () => {
  const order = await open()
  await letFail({ what: 'status 500', action: 'NEXT', times: 2 })
  for (const _ of [1, 2]) {
    const failed = press(order, 'next')
    await dialog.getByRole('button').click()
    await failed
  }
  await press(order, 'next')
  expect([order.formNo, order.isOffline]).toEqual([2, false])
})

test('a new order that the server does not answer begins with what it said days ago, but today', async () => {
  vi.spyOn(StorageKeyBuilder.prototype, 'getStorageKey').mockReturnValue('new_order')
  await open()
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3 * 24 * 60 * 60 * 1000 })
  await letFail({ what: 'error page', action: 'XML_DATA_DETAIL' })
  expect((await open()).model.get('Detail1.1.order_date').value).toBe(writeDate(new Date(), 'dd-MMM-yyyy'))
})

test('a new record that the phone has begun in a poor network, without its form, begins with the server at the next try', async () => {
  keyValueStore.set('OFFLINE-OBJ-DEMO', 'appointment')
  const noForm = { what: 'status 500', action: 'OBJ_METADATA' } as const
  await letFail([noForm, { what: 'status 500', action: 'XML_DATA_DETAIL' }])
  const opening = openEditor({ left: leave.signal, name: 'appointment' })
  await dialog.getByText('Cancel').click()
  const editor = await opening
  const tryAgain = async (network: string): Promise<void> => {
    phone.answers['AppNetworkBandwidth.checkBandwidth'] = network
    await expect.poll(() => editor.place.kind).toBe('broken')
    if (editor.place.kind === 'broken') editor.place.again()
  }
  await letFail(noForm)
  await tryAgain('POOR')
  await dialog.getByText('Cancel').click()
  expect(editor.isOffline).toBe(true)
  await tryAgain('Good')
  await expect.poll(() => editor.place.kind).toBe('form')
  expect([editor.isOffline, editor.model.get('Detail1.1.color').value]).toEqual([false, 'BLUE'])
})

test.each([
  ['sales_order', 'T', 'lost answer'],
  ['sales_order', 'C', 'error page'], // the menu has its calendar
  ['goods_return', 'W', 'lost answer'],
  ['goods_return', 'W', 'error page'],
] as const)('%s (%s) that gets no answer but "%s" waits on the phone, and is booked once', async (name, type, what) => {
  const editor = await openEditor({ left: leave.signal, name, type, preset })
  await addLine(editor)
  if (type === 'W') await press(editor, 'next')
  if (type === 'W') editor.model.type('Detail3.1.reason', 'Torn')
  await letFail({ what, action: 'finish' })
  const done = press(editor, 'finish')
  await expect.poll(() => editor.place.kind).toBe('broken')
  // As long as its user stands before it no run sends it, and he may leave it without a question.
  expect(await ZynSync.sync()).toMatchObject({ processed: 0 })
  expect([waiting(), editor.isSent || editor.model.isChanged]).toEqual([['sent'], false])
  isOnline = false
  if (editor.place.kind === 'broken') editor.place.again()
  await done
  expect([summaryOf(editor), waiting()]).toEqual([expect.stringContaining('kept on this phone'), ['sent']])

  isOnline = true
  expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 1 })
  expect([(await arrivals()).bookings.map(({ row }) => row.cust_code), waiting()]).toEqual([['C1008'], []])
})

/** A wizard that was ended without a network. */
async function keepReturn(): Promise<void> {
  const editor = await openEditor({ left: leave.signal, name: 'goods_return', type: 'W', preset })
  await addLine(editor)
  await press(editor, 'next')
  editor.model.type('Detail3.1.reason', 'Torn')
  isOnline = false
  await press(editor, 'finish')
  isOnline = true
}

test('a wizard that the server does not begin, though it is there, holds up no others', async () => {
  await keepReturn()
  await keepReturn()
  await letFail({ what: 'error page', action: 'CREATE_WIZARD_BEAN' })
  const [first] = offlineStore.queue
  expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 1, undecided: [first?.id] })
  expect(offlineStore.queue).toMatchObject([{ id: first?.id, state: { kind: 'waiting' } }])
})

test('a wizard that is begun anew while its user goes to another site is not booked for that one', async () => {
  session.application.siteCode = 'AAR02'
  await keepReturn()
  await letFail({ what: 'late', ms: 500, action: 'CREATE_WIZARD_BEAN' })
  const run = ZynSync.sync()
  await expect.poll(waiting).toEqual(['sent'])
  session.application.siteCode = 'CPH01'
  await run
  expect([waiting(), (await arrivals()).bookings]).toEqual([['waiting'], []])
  session.application.siteCode = ''
})

test('what another page has sent while it stood here is not said to wait', async () => {
  const editor = await open()
  await letFail({ what: 'error page', action: 'finish' })
  const done = press(editor, 'finish')
  await expect.poll(() => editor.place.kind).toBe('broken')
  const [{ id }] = offlineStore.queue as [StoredTransaction]
  await offlineStore.change((queue) => accept(queue, id, 'SO-7'), [id, 'SO-7'])
  if (editor.place.kind === 'broken') editor.place.again()
  await expect.element(dialog).toHaveTextContent('booked as SO-7')
  await dialog.getByRole('button').click()
  await done
  expect(editor.place.kind).not.toBe('summary')
})
