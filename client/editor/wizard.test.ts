/*
 * Takes wizards from their first page to the booking, with a network, without one, and across
 * sessions that end or answers that get lost. Two wizards do most of the work: a goods return, and
 * an observation that is listed in `bmrObjectNames` and that the server keeps page by page. Tests
 * switch the network through `isOnline`, arrange answers with `letFail`, and read from `arrivals`
 * what has really been booked. Since the offline queue and the object details outlive a single
 * test, each has to be put back before the next one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { arrivals, enter, letFail, startAfresh } from '../../standin/server/instructions.ts'
import { beginWork, isIdle, openEditor, press } from '../../tools/openEditor.ts'
import { ZynPushChannel } from '../core/push/ZynPushChannel.ts'
import { caller } from '../core/requests/caller.ts'
import { answerRecords } from '../core/requests/records.ts'
import { leaveSession, signInAs } from '../core/requests/sessionMark.ts'
import { session } from '../core/session.ts'
import { ObjDetails } from '../objects/details/ObjDetails.ts'
import { answerStep } from '../offline/entry/answerStep.ts'
import { offlineStore } from '../offline/queue/offlineStore.ts'
import { autoSync } from '../offline/sending/autoSync.ts'
import { ZynSync } from '../offline/sending/ZynSync.ts'
import type { Editor } from './Editor.ts'
import { listenToKeys } from './order/commands.ts'
import { enterValue } from './order/enterValue.ts'
import { needLayout } from './requests/loadLayouts.ts'
import { chooseRow } from './rows/choice/chooseRow.ts'
import { ZynProcessEditor } from './ZynProcessEditor.ts'
import '../../start/replays.ts'

let leave: AbortController
/**
 * Read anew whenever `navigator.onLine` is asked, so an assignment in the middle of a test counts
 * at once.
 */
let isOnline: boolean
answerRecords(answerStep)
const openReturn = (keys?: string): Promise<Editor> => openEditor({ left: leave.signal, name: 'goods_return', type: 'W', keys })

const openObservation = (): Promise<Editor> => openEditor({ left: leave.signal, name: 'wo_observ_entry', type: 'W' })

/** A return up to its last page. */
async function enterReturn(): Promise<Editor> {
  const editor = await openReturn()
  editor.model.type('Detail1.1.cust_code', 'C1008')
  await press(editor, 'next')
  await press(editor, 'add')
  editor.model.type('Detail2.1.item_code', '11037')
  editor.model.type('Detail2.1.quantity', '2')
  await press(editor, 'done')
  await press(editor, 'next')
  editor.model.type('Detail3.1.reason', 'Torn')
  return editor
}

/**
 * The second page is passed as it is; nothing has to be typed there.
 */
async function enterObservation(): Promise<Editor> {
  const editor = await openObservation()
  editor.model.type('Detail1.1.batch', '27-118')
  await press(editor, 'next')
  await press(editor, 'next')
  editor.model.type('Detail3.1.colour', '100')
  return editor
}

beforeEach(async () => {
  session.sessionCheckBypassed = true
  session.connectionMode = 'AUTO'
  isOnline = true
  vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => isOnline)
  leave = new AbortController()
  await beginWork()
  ZynPushChannel.open(location.origin, 'DEMO')
  session.page.bmrObjectNames = 'wo_observ_entry,'
  await offlineStore.load()
  // Records left in the queue by an earlier test would be sent along with those of the next one
  // and spoil the count of bookings.
  await offlineStore.change(() => [])
})
afterEach(async () => {
  leave.abort()
  ZynPushChannel.close()
  leaveSession()
  vi.restoreAllMocks()
  // Some tests list objects here as available offline; the next test must not inherit that.
  keyValueStore.remove('OFFLINE-OBJ-DEMO')
  await startAfresh()
})

test('a wizard begins with the record that is edited, however long that is, and only its changes are booked', async () => {
  const editor = await openReturn('RT-0040:')
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 1 })
  const customer = editor.model.get('Detail1.1.cust_code').value
  expect(customer).toMatch(/^C/)
  const fields = new Map(Object.entries({ item_code: '11037', quantity: '1' }).map(([name, value]) => [name, { value, attributes: {} }]))
  // The ID is asked for again in each turn, since every stored row moves it on. The field map can
  // be the same for all, as the rows are not edited afterwards.
  for (let line = 0; line < 25; line++) editor.rows.store({ form: 2, domID: editor.rows.getLastDomId(2), attributes: {}, fields })
  await press(editor, 'next')
  await press(editor, 'next')
  await press(editor, 'finish')
  expect(editor.place.kind).toBe('summary')

  // Opened again to see what has arrived: the added lines must be there, and the customer, whom
  // nobody has touched, must not have been lost.
  const again = await openReturn('RT-0040:')
  expect(again.rows.of(2).length).toBeGreaterThan(25)
  expect(again.model.get('Detail1.1.cust_code').value).toBe(customer)
})

test('a reply replaces the pages that it names, and the summary has what is left of them', async () => {
  const editor = await openReturn('RT-0040:')
  const lines = editor.rows.of(2).length
  // Names forms 1 and 3 but not 2, so the lines have to stay, while the customer's name is
  // replaced.
  editor.rows.getFormData(
    '<Root><Detail1 domID="1"><cust_name>A</cust_name></Detail1><Detail3 domID="1"><reason>B</reason></Detail3></Root>',
  )
  expect([editor.rows.of(2).length, editor.model.get('Detail1.1.cust_name').value]).toEqual([lines, 'A'])
  editor.rows.remove(2, '1')
  // A removed row must not appear in the summary's XML, not even as one marked for deletion.
  expect(editor.rows.generateAllFormXML().match(/<Detail2/g) ?? []).toHaveLength(lines - 1)
})

test('a warning before the first page can be confirmed', async () => {
  await letFail({ what: 'warning', action: 'CREATE_WIZARD_BEAN', message: 'The lorry is full today.' })
  // Not awaited yet: opening doesn't end until the warning is answered, so waiting here would
  // block the test for good.
  const opening = openReturn()
  const dialog = page.getByRole('alertdialog')
  await expect.element(dialog).toHaveTextContent('The lorry is full today.')
  await dialog.getByRole('button', { name: 'Continue' }).click()
  expect((await opening).place).toMatchObject({ kind: 'form', formNo: 1 })
})

test('what the server keeps page by page is changed and taken out there, too, and counts as entered', async () => {
  const editor = await openObservation()
  listenToKeys(editor, document.body)
  // 119 is the key code of F8, which is pressed below.
  session.page.hotkeys.next = '119'
  const minutes = () => editor.rows.of(2).map(({ fields }) => fields.get('minute')?.value)
  // Has characters that mean something in XML, and a tilde. All of them must come back unchanged
  // when the page is opened again.
  editor.model.type('Detail1.1.batch', '27-118 ~ "A" & <B>')
  await userEvent.keyboard('{F8}')
  await isIdle(editor)
  expect(minutes()).toEqual(['1'])
  await press(editor, { event: 'open', form: 2, row: '1' })
  await press(editor, 'delete')
  for (const minute of ['2', '3']) {
    await press(editor, 'add')
    // The last row is the one that has just been added. Its ID is looked up because the first row
    // was deleted and numbers needn't begin at 1.
    editor.model.type(`Detail2.${editor.rows.of(2).at(-1)!.domID}.minute`, minute)
    editor.model.type(`Detail2.${editor.rows.of(2).at(-1)!.domID}.temperature`, '170')
    await press(editor, 'done')
  }
  await press(editor, 'previous')
  expect(editor.model.get('Detail1.1.batch').value).toBe('27-118 ~ "A" & <B>')
  // The pages have been stored on the server by now, yet nothing is booked, so the record must
  // still count as changed.
  expect(editor.model.isChanged).toBe(true)
  await press(editor, 'next')
  expect(minutes()).toEqual(['2', '3'])

  await letFail({ what: 'refused', action: 'previous' })
  // Awaited only after the message is closed, because the step lasts as long as its dialog.
  const refused = press(editor, 'previous')
  await page.getByRole('alertdialog').getByRole('button').click()
  await refused
  // A refused step leaves the user on his page with his rows.
  expect([editor.formNo, minutes()]).toEqual([2, ['2', '3']])

  // Going back has to work without the network too, and what was entered must still be there once
  // the server is asked again.
  isOnline = false
  await press(editor, 'previous')
  expect(editor.formNo).toBe(1)
  isOnline = true
  await press(editor, 'next')
  expect([editor.formNo, minutes()]).toEqual([2, ['2', '3']])
  // The server still looks at each page.
  editor.model.type(`Detail2.${editor.rows.of(2)[0]!.domID}.temperature`, '250')
  const hot = press(editor, 'next')
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('switched off')
  await page.getByRole('alertdialog').getByRole('button').click()
  await hot
  expect(editor.formNo).toBe(2)
})

/** The user signs in, which ends the session that he had. */
async function beginSession(): Promise<void> {
  await enter('DEMO')
  // The sign-in is answered on the spot, without a request; `enter` has already opened the session
  // on the server's side.
  await signInAs('DEMO', location.origin, async () => ({ kind: 'reply', reply: 'DEMO', stored: false }), String)
}

test.each([
  ['goods_return', enterReturn, 'cust_code', 'C1008'],
  ['wo_observ_entry', enterObservation, 'batch', '27-118'],
])('%s outlives its session, also while nobody knows whether it is booked, and is booked once', async (_, fillIn, field, value) => {
  await beginSession()
  const editor = await fillIn()
  // The first attempt ends with the session, before anything is booked. The same editor must be
  // able to finish after the next sign-in.
  await letFail({ what: 'session over', action: 'finish' })
  await press(editor, 'finish')
  await beginSession()
  // The next 'finish' loses its answer, and the one after it meets an ended session. In between,
  // the client can't know whether the record is booked.
  await letFail([
    { what: 'lost answer', action: 'finish' },
    { what: 'session over', action: 'finish', after: 1 },
  ])
  const done = press(editor, 'finish')
  await expect.poll(() => editor.place.kind).toBe('broken')
  await beginSession()
  // The check also narrows the type, as only a broken place has `again`.
  if (editor.place.kind === 'broken') editor.place.again()
  await done
  await beginSession()
  // Whatever still waits in the queue is sent now; only when that is empty can the bookings be
  // counted.
  await expect.poll(() => autoSync().then(() => offlineStore.queue)).toEqual([])
  // Exactly one booking, although 'finish' was sent several times: a repeated one must not book
  // again.
  expect([editor.place.kind, (await arrivals()).bookings.map(({ row }) => row[field])]).toEqual(['summary', [value]])
})

test('a page stays as its user has left it: without a network, and where the answer says nothing of it', async () => {
  await openObservation().then(async (first) => {
    first.model.type('Detail1.1.batch', '27-118')
    for (const _ of [1, 2]) await press(first, 'next') // the phone knows all forms now
  })
  // In the first round there is no network and the object is listed for offline use. In the second
  // the server answers 'next' with a bare SUCCESS, which has no rows in it.
  for (const answer of ['none', 'SUCCESS']) {
    keyValueStore.set('OFFLINE-OBJ-DEMO', answer === 'none' ? 'wo_observ_entry' : '')
    isOnline = answer !== 'none'
    const editor = await openObservation()
    editor.model.type('Detail1.1.batch', '27-118')
    await press(editor, 'next')
    await press(editor, 'add')
    const row = editor.rows.of(2).at(-1)!.domID
    for (const [field, value] of [
      ['minute', '2'],
      ['temperature', '170'],
    ])
      editor.model.type(`Detail2.${row}.${field}`, value!)
    await press(editor, 'done')
    const entered = editor.rows.of(2).map(({ fields }) => fields.get('temperature')!.value)
    await press(editor, 'previous')
    // Arranged only now, since the earlier 'next' would have used it up. Only the return to the
    // page is meant to get the bare answer.
    if (isOnline) await letFail({ what: 'text', message: answer, action: 'next' })
    await press(editor, 'next')
    expect(editor.rows.of(2).map(({ fields }) => fields.get('temperature')!.value)).toEqual(entered)
  }
})

/**
 * Changes the details that all editors of this object share. Whoever calls it has to set it back
 * to '' after opening, or later tests would begin at the wrong page.
 */
const beginAt = (name: string, form: string): void => {
  ObjDetails.getObjDetails(name).object.startForm = form
}

test('a wizard that begins with a list has no line there before its user adds one, also without a network', async () => {
  await enterReturn() // the phone knows its forms now
  keyValueStore.set('OFFLINE-OBJ-DEMO', 'goods_return')
  isOnline = false
  beginAt('goods_return', '2')
  const { place, rows } = await openReturn()
  // Only after the wizard is open, because the start form is needed while it opens.
  beginAt('goods_return', '')
  expect([place.kind, rows.of(2)]).toEqual(['rows', []])
})

test('a wizard that begins at a later page is booked with the values that it was opened with', async () => {
  await openObservation()
  beginAt('wo_observ_entry', '2')
  // The first page, which has the batch, is never shown, so its value can reach the booking only
  // through the preset.
  const editor = await openEditor({ left: leave.signal, name: 'wo_observ_entry', type: 'W', preset: { batch: '27-118' } })
  beginAt('wo_observ_entry', '')
  await press(editor, 'next')
  editor.model.type('Detail3.1.colour', '100')
  await press(editor, 'finish')
  expect((await arrivals()).bookings.map(({ row }) => row.batch)).toEqual(['27-118'])
})

test('what its user has put in the place of a proposal is there when he comes back', async () => {
  session.page.bmrObjectNames = 'sales_order'
  const editor = await openEditor({ left: leave.signal, type: 'W' })
  const message = '<Root><Detail1 domID="1"><delivery_note>Standard</delivery_note></Detail1></Root>'
  // Every change of an item proposes 'Standard' again. If coming back to the page set off such a
  // change, it would overwrite what the user has typed.
  await letFail({ what: 'text', message, action: 'ITEM_CHANGE', times: 99 })
  enterValue(editor, 'Detail1.1.cust_code', 'C1008')
  await isIdle(editor)
  editor.model.type('Detail1.1.delivery_note', 'Gate 2')
  await press(editor, 'next')
  await press(editor, 'previous')
  // Lets work begin that the page puts off until after it has opened. Without this turn the editor
  // could seem idle too early, and the proposal would arrive after the check.
  await new Promise((opened) => setTimeout(opened))
  await isIdle(editor)
  expect(editor.model.get('Detail1.1.delivery_note').value).toBe('Gate 2')
})

test('a wizard that its server has never heard of begins anew after the first refusal, with all that was entered', async () => {
  // The client takes the wizard as begun although the server has not created it. That comes to
  // light at 'finish', whose refusal must make the second attempt start from the beginning.
  await letFail({ what: 'text', message: 'SUCCESS', action: 'CREATE_WIZARD_BEAN' })
  const editor = await enterReturn()
  const refused = press(editor, 'finish')
  await page.getByRole('alertdialog').getByRole('button').click()
  await refused
  await press(editor, 'finish')
  expect((await arrivals()).bookings.map(({ row }) => row.cust_code)).toEqual(['C1008'])
})

test('what was chosen on a page that the server keeps is offered no second time', async () => {
  session.page.bmrObjectNames = 'tasting'
  const preset = { cust_code: 'C1008', event_date: '05-Jan-2027' }
  const editor = await openEditor({ left: leave.signal, name: 'tasting', type: 'W', preset })
  await needLayout(editor, 2)
  // A row gets its number when it is booked.
  editor.layouts!.keyFields.set('2', 'tran_id~line_no')
  await press(editor, 'next')
  // Takes the second row on offer, and the number of all rows to compare with afterwards.
  const { length, 1: row } = editor.rows.choiceOf(2)
  chooseRow(editor, 2, row!.domID, true)
  editor.model.type(`Detail2.${row!.domID}.quantity`, '3')
  for (const event of ['previous', 'next'] as const) await press(editor, event)
  // One row is chosen, and the offer is as long as before. If the stored row were not recognised,
  // it would stand there twice.
  expect([editor.rows.of(2).length, editor.rows.choiceOf(2).length]).toEqual([1, length])
})

test('rows of a table, and what belongs to each, reach the server with their page', async () => {
  session.page.callerInterface = 'BROWSER'
  session.page.bmrObjectNames = 'sales_order'
  const editor = await openEditor({ left: leave.signal, type: 'W', preset: { cust_code: 'C1008' } })
  await press(editor, 'next')
  await press(editor, { event: 'open', form: 2, row: '1' })
  await press(editor, { event: 'open', form: 3 })
  await press(editor, 'add')
  editor.model.type('Detail3.1.delivered', '1')
  // The three 'done' lead from the delivery back out to the lines. Going back and forth then makes
  // the server store the page and return it before it is booked.
  for (const event of ['done', 'done', 'done', 'previous', 'next', 'finish'] as const) await press(editor, event)
  const [booking] = (await arrivals()).bookings
  // Read back from the server under the key of the booking, so the counts are those of what was
  // stored and not of what the editor still holds.
  const booked = await openEditor({ left: leave.signal, keys: `${booking!.key}:` })
  expect([2, 3].map((form) => booked.rows.of(form).length)).toEqual([1, 1])
})

test('a process sends the rows that are selected, and no others', () => {
  const row = (domID: string, selected: string, updateFlag = 'A'): string =>
    `<Detail2 domID="${domID}" selected="${selected}"><attribute updateFlag="${updateFlag}"/><name>row ${domID}</name></Detail2>`
  const finish = { object: 'reminder_run', form: 2, formType: '', editorId: 'DEMO1', mode: 'A', keys: '', forced: false } as const
  // Row 2 isn't selected, and row 3 is selected but flagged 'D'; both must be left out. Row 11
  // makes sure that numbers of two digits get through as well.
  const details = row('1', 'Y') + row('2', 'N') + row('3', 'Y', 'D') + row('11', 'Y')
  const { CHG_STR = '' } = ZynProcessEditor.finish.parameters({ ...finish, details }, caller())
  expect(String(CHG_STR).match(/row \d+/g)).toEqual(['row 1', 'row 11'])
})

test.each([
  ['goods_return', 'at its end', enterReturn, 'C1008'],
  ['wo_observ_entry', 'at its end', enterObservation, '27-118'],
  ['goods_return', 'before it begins', enterReturn, 'C1008'],
])(
  '%s, whose network goes %s, waits; while the server does not even begin it, it can be changed, and it is booked once',
  async (name, moment, enter, value) => {
    const states = (): string[] => offlineStore.queue.map(({ state }) => state.kind)
    if (moment === 'before it begins') {
      // A first entry with the network teaches the phone the forms. It is never finished, so it
      // adds no booking.
      await enter()
      keyValueStore.set('OFFLINE-OBJ-DEMO', name)
      isOnline = false
    }
    const editor = await enter()
    isOnline = false
    await press(editor, 'finish')
    expect([editor.place.kind, states()]).toEqual(['summary', ['waiting']])

    isOnline = true
    // The wizard has not even begun on the server, so nothing can have been booked: the record
    // goes on waiting and may still be changed.
    await letFail({ what: 'lost answer', action: 'CREATE_WIZARD_BEAN' })
    expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 0 })
    expect(states()).toEqual(['waiting'])
    await letFail({ what: 'lost answer', action: 'finish' })
    await ZynSync.sync()
    // Now 'finish' has gone out and only its answer is lost. The record may be booked already, so
    // it no longer counts as merely waiting.
    expect(states()).toEqual(['sent'])
    expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 1 })
    // The third attempt settles it, with a single booking in total. The return is known by its
    // customer, the observation by its batch.
    expect((await arrivals()).bookings.map(({ row }) => row.cust_code ?? row.batch)).toEqual([value])
  },
)
