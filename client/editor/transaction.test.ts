import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, type Fault, letFail, startAfresh } from '../../standin/server/instructions.ts'
import { beginWork, openEditor, press } from '../../tools/openEditor.ts'
import { hear } from '../core/news.ts'
import { ZynPushChannel } from '../core/push/ZynPushChannel.ts'
import { heldRequests } from '../core/requests/heldRequests.ts'
import { addScreens } from '../core/screens.ts'
import { session } from '../core/session.ts'
import { ZynStorage } from '../core/storage/ZynStorage.ts'
import { formsKey, itemChangeKey, layoutKey } from '../objects/details/layoutKey.ts'
import type { Editor } from './Editor.ts'
import { pressButton } from './order/runOrder.ts'
import { checkForm } from './place/checkForm.ts'

/**
 * Its signal goes to the editors and to the listeners of a test, so that one abort ends them
 * together.
 */
let leave: AbortController
addScreens({ login: async () => ({ open: () => undefined }) })
/**
 * A locator looks for its element at the time of use, so this one can stand here before there is a
 * dialog.
 */
const dialog = page.getByRole('alertdialog')

/**
 * With these two fields filled in, going on to form 2 brings one row with quantity 1; without them
 * it brings none.
 */
const header = { cust_code: 'C1008', delivery_date: '07-Jan-2099' }

const openNew = (preset: Record<string, string> = header): Promise<Editor> => openEditor({ left: leave.signal, preset })
const headerValue = (editor: Editor, field: string): string => editor.model.get(`Detail1.1.${field}`).value
/**
 * In the order of the list: '' is an empty quantity, undefined a row that has no such field.
 */
const quantities = (editor: Editor): (string | undefined)[] => editor.rows.of(2).map(({ fields }) => fields.get('quantity')?.value)

beforeEach(async () => {
  session.loginMode = 'MZ'
  // An aborted controller stays aborted, so each test needs a new one: with the old one its editor
  // would count as left from the start.
  leave = new AbortController()
  await beginWork()
  ZynPushChannel.open(location.origin, 'DEMO')
})
afterEach(async () => {
  leave.abort()
  ZynPushChannel.close()
  await startAfresh()
})

test('next and back lose nothing, and what the server puts into a form comes once', async () => {
  const editor = await openNew({ ...header, status: 'C', delivery_note: 'Gate 2', shelf: 'A-01' })
  const fields = ['cust_code', 'status', 'delivery_note', 'shelf']
  // Two of the four presets arrive. The status stays 'D' although 'C' was given, and the shelf
  // stays empty.
  expect(fields.map((field) => headerValue(editor, field))).toEqual(['C1008', 'D', 'Gate 2', ''])
  editor.model.type('Detail1.1.delivery_note', 'Ring twice')
  await press(editor, 'next')
  expect(editor.place).toMatchObject({ kind: 'rows', formNo: 2 })
  expect(quantities(editor)).toEqual(['1'])
  editor.model.type('Detail2.1.quantity', '6')
  await press(editor, 'previous')
  expect(headerValue(editor, 'delivery_note')).toBe('Ring twice')
  await press(editor, 'next')
  // Neither ['1'] nor ['6', '1']: going on a second time doesn't bring the server's row again, and
  // doesn't overwrite what was typed.
  expect(quantities(editor)).toEqual(['6'])

  // A deleted row must stay away too: an empty list that is come to again isn't taken for one that
  // still has to be filled.
  await press(editor, { event: 'open', form: 2, row: '1' })
  await press(editor, 'delete')
  await press(editor, 'previous')
  await press(editor, 'next')
  expect(quantities(editor)).toEqual([])
})

test('a record opens with its first form; whoever goes on is told when the next one can not be had, and stays where he is', async () => {
  await openNew()
  // The first opening has put the layouts on the phone. Without this one the next editor can still
  // open form 1, but has to ask for form 2.
  await ZynStorage.removeItem(layoutKey('sales_order', 2, 'T'))
  // So many times that asking again, or ahead of the press, doesn't get the layout after all.
  await letFail({ what: 'status 500', action: 'OBJ_METADATA', times: 99 })
  const editor = await openNew()
  // Not awaited yet: the press ends after the dialog has been answered, and awaiting it here would
  // block the test.
  const next = press(editor, 'next')
  await expect.element(dialog).toHaveTextContent('Downloading metadata fail.')
  await dialog.getByText('CANCEL').click()
  await next
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 1 })

  await startAfresh()
  await enter('DEMO')
  // The same editor goes on, so the failure before mustn't have been kept as the answer for form
  // 2.
  await press(editor, 'next')
  expect(editor.place).toMatchObject({ kind: 'rows', formNo: 2 })
})

test('a new record for which the server has no row begins today, on whichever day its layout came', async () => {
  const today = headerValue(await openNew(), 'order_date')
  const key = layoutKey('sales_order', 1, 'F')
  const layout = await ZynStorage.getItem(key)
  // Makes the kept layout look as if it had come on another day. The test relies on today's date
  // standing in it; otherwise nothing would be replaced.
  await ZynStorage.setItem(key, layout!.replaceAll(today, '04-Jan-2021'))
  // With no row from the server the values can come from the layout alone, and taken as they are
  // they would say 04-Jan-2021.
  await letFail({ what: 'text', action: 'XML_DATA_DETAIL', message: '<Root/>' })
  expect(headerValue(await openNew(), 'order_date')).toBe(today)
})

test('whoever goes on soon after the opening waits for the next form and the check of the first at once', async () => {
  await openNew()
  await ZynStorage.removeItem(layoutKey('sales_order', 2, 'T'))
  // Long enough for the layout to be still on its way when the press asks for the check.
  await letFail({ what: 'late', ms: 500, action: 'OBJ_METADATA' })
  const steps: string[] = []
  // Taken before the spy is set: the mock calls the real function, and through `globalThis` it
  // would call itself.
  const { fetch } = globalThis
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, manner) => {
    // The action may stand in the address or in the body, so both are searched as one text. Other
    // requests give '' and are passed on unrecorded.
    const [, action = ''] = /ACTION=(OBJ_METADATA|NEXT)\b/.exec(`${address} ${manner?.body}`) ?? []
    if (action) steps.push(`ask ${action}`)
    const reply = await fetch(address, manner)
    if (action) steps.push(`have ${action}`)
    return reply
  })
  const editor = await openNew()
  await press(editor, 'next')
  // Before the expectations, so that a failing one doesn't leave the mock in place for the tests
  // after it.
  vi.restoreAllMocks()
  expect(editor.place).toMatchObject({ kind: 'rows', formNo: 2 })
  // One after the other would read 'ask OBJ_METADATA', 'have OBJ_METADATA', 'ask NEXT'. Later
  // requests, such as one for a further layout, are cut off.
  expect(steps.slice(0, 4)).toEqual(['ask OBJ_METADATA', 'ask NEXT', 'have NEXT', 'have OBJ_METADATA'])
})

test.each([
  ['filled in', header, ['1']],
  ['not filled in', {}, []],
])('a record that begins at its list has there what a form before it that is %s leads to', async (_, preset, lines) => {
  const request = '/vetra/RIAWizardHandlerServlet?ACTION=OBJ_FORMS_DET_N_BUTTON_INFO&OBJ_NAME=sales_order'
  const forms = await (await fetch(request)).text()
  // The server's own reply with one element more, so that the rest of the forms stays as the
  // editor knows it. A string pattern replaces the first match alone.
  const message = forms.replace('<object>', '<object><startForm>2</startForm>')
  // Kept forms would be used instead of the changed reply. They are removed again after the
  // opening, so that the changed ones don't stay on the phone.
  await ZynStorage.removeItem(formsKey('sales_order'))
  await letFail({ what: 'text', action: 'OBJ_FORMS_DET_N_BUTTON_INFO', message })
  const editor = await openNew(preset)
  await ZynStorage.removeItem(formsKey('sales_order'))
  // What a reply doesn't say stays: the next orders begin with their header again.
  editor.details.object.startForm = ''
  expect([editor.place.kind, editor.formNo, quantities(editor)]).toEqual(['rows', 2, lines])
  // Form 1 has its row with the defaults, although it hasn't been on screen.
  expect(headerValue(editor, 'order_date')).not.toBe('')
  await press(editor, 'previous')
  for (const [name, value] of Object.entries(header)) editor.model.type(`Detail1.1.${name}`, value)
  // Both cases end with one row: the empty list gets its first, and the filled one doesn't get a
  // second.
  await press(editor, 'next')
  expect(quantities(editor)).toEqual(['1'])
})

test('who may only view records looks at them, and begins none, wherever he comes from', async () => {
  const { mode, place } = await openEditor({ left: leave.signal, name: 'invoice', keys: 'IN-08777:' })
  expect([mode, place.kind]).toEqual(['V', 'form'])
  // Without keys it would be a new record, which the right to view doesn't cover.
  const { place: none } = await openEditor({ left: leave.signal, name: 'invoice' })
  expect(none).toMatchObject({ kind: 'broken', message: 'You are not authorized user to add transaction.' })
})

test('a record that was seen before can be looked at without the server, but not edited', async () => {
  const open = (keys: string): Promise<Editor> => openEditor({ left: leave.signal, keys })
  // This opening leaves the copy that the later ones fall back on.
  const { model, mode } = await open('SO-09998:')
  expect(mode).toBe('E')
  // Twice: once for the record that has a copy, and once for SO-09997, which hasn't been opened
  // before and therefore breaks.
  await letFail({ what: 'lost answer', action: 'XML_DATA_DETAIL', times: 2 })
  // The key without its colon finds the copy that was made under 'SO-09998:'.
  const copy = await open('SO-09998')
  expect([copy.mode, copy.isCopy, headerValue(copy, 'cust_code')]).toEqual(['V', true, model.get('Detail1.1.cust_code').value])
  expect((await open('SO-09997:')).place.kind).toBe('broken')

  // A record that the server doesn't have any more takes no copy along: it may have another one tomorrow.
  await letFail([
    { what: 'text', action: 'XML_DATA_DETAIL', message: '<Root/>' },
    { what: 'lost answer', action: 'XML_DATA_DETAIL', after: 1 },
  ])
  // An empty reply is an answer, unlike a lost one, so the copy isn't shown in its place. The
  // second opening loses its answer and shows that the copy is still there.
  expect((await open('SO-09998:')).place).toMatchObject({ kind: 'broken', message: 'Data mismatch zero row returned.' })
  expect((await open('SO-09998:')).isCopy).toBe(true)
})

test('there is something to lose once the user has entered something, and not after he has taken it back', async () => {
  const editor = await openNew()
  await press(editor, 'next')
  // The row that the server has put into form 2 doesn't count as an entry.
  expect(editor.model.isChanged).toBe(false)
  await press(editor, 'add')
  expect(editor.model.isChanged).toBe(true)
  await press(editor, 'cancel')
  expect(editor.model.isChanged).toBe(false)
})

test.each(['refused', 'empty'] as const)('a server that says no (%s) wants to hear of no field, and the record opens', async (what) => {
  // Otherwise the list kept on the phone would do, and the server wouldn't be asked.
  await ZynStorage.removeItem(itemChangeKey('sales_order'))
  await letFail({ what, action: 'OBJ_ITEMCHANGE_DET' })
  const editor = await openNew()
  expect([editor.place.kind, editor.itemChangeFields.size]).toEqual(['form', 0])
  // The phone keeps neither answer: it may be another one tomorrow.
  expect((await openNew()).itemChangeFields.size).toBeGreaterThan(0)
})

test('what a record came with keeps nobody from his work; what is entered here must be readable', async () => {
  const editor = await openNew({ ...header, delivery_date: 'week 3' })
  // 'week 3' is no date, but it came with the record, and its user may not be able to mend it. The
  // same field fails as soon as 'soon' is typed into it.
  expect(checkForm(editor)).toBe(true)
  editor.model.type('Detail1.1.delivery_date', 'soon')
  expect(checkForm(editor)).toBe(false)
})

test('a new row gets an id of its own, also when the phone has kept it from another time', async () => {
  const editor = await openNew()
  await press(editor, 'next')
  // Its domID 1 is taken already by the row that came with the list, so it has to become 2.
  const kept = '<Root><Detail2 domID="1"><attribute updateFlag="A"/><quantity>3</quantity></Detail2></Root>'
  await letFail({ what: 'text', action: 'XML_DATA_DETAIL', message: kept })
  await press(editor, 'add')
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2, domID: '2' })
  expect(quantities(editor)).toEqual(['1', '3'])

  // By its own number the server speaks of the row when something in it changes.
  await press(editor, 'cancel')
  // Number 4 is free, so the row keeps it, although 2 would be the next one.
  await letFail({ what: 'text', action: 'XML_DATA_DETAIL', message: kept.replace('domID="1"', 'domID="4"') })
  await press(editor, 'add')
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2, domID: '4' })
})

test('a kept new row serves only where there is no network: it has the prices of its day', async () => {
  const editor = await openNew()
  Object.assign(editor.details.getFormDetails(2)!, { storageKeyMetadata: 'OBJ_NAME' })
  await press(editor, 'next')
  const kept = '<Root><Detail2 domID="1"><attribute updateFlag="A"/><quantity>3</quantity></Detail2></Root>'
  await letFail({ what: 'text', action: 'XML_DATA_DETAIL', message: kept })
  await press(editor, 'add')
  await press(editor, 'cancel')
  await press(editor, 'add')
  // Had the row kept from the first 'add' served again, the second quantity would be '3'. The
  // cancelled row is gone, so there are two and not three.
  expect(quantities(editor)).toEqual(['1', ''])
})

// A refusal or a lost answer leaves its user on form 1 whatever he presses; after a warning his
// answer decides, and 'Continue' leads to form 2.
test.each([
  [{ what: 'error', action: 'NEXT', message: 'Blocked customer' }, 'Blocked customer', 'OK', 1],
  [{ what: 'refused', action: 'NEXT' }, 'The server has refused this.', 'OK', 1],
  [{ what: 'lost answer', action: 'NEXT' }, 'connection', 'OK', 1],
  [{ what: 'warning', action: 'NEXT', message: 'Open order' }, 'Open order', 'Check', 1],
  [{ what: 'warning', action: 'NEXT', message: 'Open order' }, 'Open order', 'Continue', 2],
] as [Fault, string, string, number][])('next that gets %o says %j, and after %j form %i is open', async (fault, says, answer, form) => {
  const editor = await openNew()
  await letFail(fault)
  const done = press(editor, 'next')
  await expect.element(dialog).toHaveTextContent(says)
  await dialog.getByRole('button', { name: answer }).click()
  await done
  expect(editor.place).toMatchObject({ formNo: form })
})

test('a finish without an answer covers the page until it has gone out again, the same; it is booked once', async () => {
  const finished: string[] = []
  hear('transaction finished', ({ key }) => finished.push(key), leave.signal)
  const editor = await openNew()
  await press(editor, 'next')
  const { editorId } = editor
  await letFail({ what: 'lost answer', action: 'finish' })
  const done = press(editor, 'finish')
  // Polled, because the finish is still under way: its promise settles after `again` or when the
  // editor is left.
  await expect.poll(() => editor.place.kind).toBe('broken')
  // Neither button may get past the cover or begin a second finish under another id.
  for (const event of ['next', 'finish'] as const) pressButton(editor, { event })
  expect([editor.place.kind, editor.editorId]).toEqual(['broken', editorId])
  // The condition is there for the type, as `again` exists on a broken place; the line above has
  // made sure of the kind.
  if (editor.place.kind === 'broken') editor.place.again()
  await done
  expect(finished).toEqual(['SO-10001'])
  // The new id shows that the next order has begun, with nothing sent or entered in it yet.
  expect([editor.isSent || editor.model.isChanged, editor.editorId === editorId]).toEqual([false, false])
})

test('the deliveries of a line still belong to it after a finish without an answer', async () => {
  const editor = await openNew()
  await press(editor, 'next')
  await press(editor, { event: 'open', row: '1' })
  await press(editor, { event: 'open', form: 3 })
  await press(editor, 'add')
  editor.model.type('Detail3.1.delivered', '1')
  // The first finish loses its answer, and the one sent again gets the error, so the editor has to
  // come back from the cover to the list it was in.
  await letFail([
    { what: 'lost answer', action: 'finish' },
    { what: 'error', action: 'finish', message: 'Stocktaking', after: 1 },
  ])
  const done = press(editor, 'finish')
  await expect.poll(() => editor.place.kind).toBe('broken')
  if (editor.place.kind === 'broken') editor.place.again()
  await dialog.getByRole('button').click()
  await done
  // Without its parent the list would no longer know its line, and 'done' couldn't lead back to
  // row 1.
  expect(editor.place).toMatchObject({ kind: 'rows', formNo: 3, parent: '1' })
  await press(editor, 'done')
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2, domID: '1' })
})

test('whoever leaves instead of sending it again ends the finish', async () => {
  const editor = await openNew()
  await press(editor, 'next')
  await letFail({ what: 'lost answer', action: 'finish' })
  const done = press(editor, 'finish')
  await expect.poll(() => editor.place.kind).toBe('broken')
  leave.abort()
  // This is the check itself: a finish that still waited for `again` would run the test into its
  // timeout.
  await done
})

test.each([
  [{ what: 'session over', action: 'finish' }, 'Session'],
  [{ what: 'error', action: 'finish', message: 'Stocktaking' }, 'Stocktaking'],
] as [Fault, string][])('what was entered is still there after a finish that gets %o, and can be sent', async (fault, says) => {
  const finished: string[] = []
  hear('transaction finished', ({ key }) => finished.push(key), leave.signal)
  const editor = await openNew()
  await press(editor, 'next')
  editor.model.type('Detail2.1.quantity', '6')
  await letFail(fault)
  const failed = press(editor, 'finish')
  await expect.element(dialog).toHaveTextContent(says)
  await dialog.getByRole('button').click()
  await failed
  expect(quantities(editor)).toEqual(['6'])

  // Needed where the session was over; after the other fault it is merely a second login.
  await enter('DEMO')
  heldRequests.release() // as on his first page
  await press(editor, 'finish')
  // One entry after two attempts: the failed one has announced nothing.
  expect(finished).toEqual(['SO-10001'])
})
