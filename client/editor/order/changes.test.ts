/*
 * Follows the change of a field from the editor to the server and back: which requests leave, what
 * their answers write into the record, and what stays of the user's own entries meanwhile. A test
 * tells the server beforehand how to answer, enters values, waits until the editor is idle and
 * then reads the record or the list of requests that have left. That list and the signal that ends
 * the editors are renewed before each test. Times matter in many of them: an answer is held back
 * so that something can happen while it is under way.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, isIdle, openEditor, press } from '../../../tools/openEditor.ts'
import { readCustomRows, writeCell } from '../../../wire/records/customRows.ts'
import { heldRequests } from '../../core/requests/heldRequests.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { showFreeFormPage } from '../place/showForm.ts'
import { isProtected } from '../rows/store/protectSubForm.ts'
import { fieldChanged } from './fieldChanged.ts'
import type { Press } from './order.ts'
import { pressButton } from './runOrder.ts'

/**
 * The editors get its signal as `left`, so that they are told when their test is over.
 */
let leave: AbortController
/**
 * The field names of the item changes in the order in which they leave. A request counts as soon
 * as it is made, even if its answer is lost.
 */
let sent: string[]
const dialog = page.getByRole('alertdialog')

beforeEach(async () => {
  leave = new AbortController()
  await beginWork()
  sent = []
  // Taken before the spy is set, for the spy has to hand every request on to it.
  const fetchNow = window.fetch
  vi.spyOn(window, 'fetch').mockImplementation((address, request) => {
    const values = new URLSearchParams(String(request?.body))
    if (values.get('ACTION') === 'ITEM_CHANGE') sent.push(values.get('FIELD_NAME')!)
    return fetchNow(address, request)
  })
})
// The spy has to go after each test, so that the next one finds the page's own fetch to wrap.
afterEach(async () => {
  leave.abort()
  vi.restoreAllMocks()
  await startAfresh()
})

/**
 * A booked order has its values already; a new one begins with a customer code, from which changes
 * follow at once.
 */
const openOld = (): Promise<Editor> => openEditor({ left: leave.signal, keys: 'SO-09998:' })
const openNew = (): Promise<Editor> => openEditor({ left: leave.signal, preset: { cust_code: 'C1176' } })
/** A line of an order; the first is 15 at 29.40. */
async function openLine(row = '1'): Promise<Editor> {
  const editor = await openOld()
  await press(editor, { event: 'next' })
  await press(editor, { event: 'open', form: 2, row })
  return editor
}
/**
 * The old value has to be read before the new one is typed, for fieldChanged is told of it.
 */
function enterValue(editor: Editor, id: FieldId, value: string): void {
  const before = editor.model.get(id).value
  editor.model.type(id, value)
  fieldChanged(editor, id, before)
}

test('amounts follow quantities, and what is being typed meanwhile stays', async () => {
  const editor = await openLine()
  await letFail({ what: 'late', action: 'ITEM_CHANGE', ms: 200 })
  enterValue(editor, 'Detail2.1.quantity', '40')
  // Typed but not yet reported, as when the user is still in the field. So the amount belongs to
  // the 40 that was sent: 40 x 29.40 = 1176.00.
  editor.model.type('Detail2.1.quantity', '4')
  await isIdle(editor)
  expect(editor.model.get('Detail2.1.amount').value).toBe('1176.00')
  expect(editor.model.get('Detail2.1.quantity').value).toBe('4')
})

// In the first case the price stays: 50 x 29.40 = 1470.00. In the second the new item costs 13.75:
// 50 x 13.75 = 687.50. There the quantity is not among the fields that are sent, so the amount has
// to come without an answer to it.
test.each([
  ['the next answer fails', ['item_code', 'quantity'], 'quantity', '40', '1470.00'],
  ["the server doesn't want to hear of it", ['item_code'], 'item_code', '11037', '687.50'],
])(
  'an answer that is late leaves the amounts of the quantity that was entered meanwhile, also where %s',
  async (_, fields, name, value, amount) => {
    const editor = await openLine()
    editor.itemChangeFields = new Map([[2, fields]])
    // The first answer comes late, so that 50 is entered before it. The refusal is meant for the
    // request after it and finds none where just the item is sent.
    await letFail([
      { what: 'late', action: 'ITEM_CHANGE', ms: 200 },
      { what: 'refused', action: 'ITEM_CHANGE', after: 1 },
    ])
    enterValue(editor, `Detail2.1.${name}`, value)
    enterValue(editor, 'Detail2.1.quantity', '50')
    // Splitting the details at the amount gives one piece more than it occurs, so the 2 below
    // means that it stands in two places.
    await isIdle(editor)
    // Its taxes, too.
    expect(editor.rows.allDetails().split(amount).length - 1).toBe(2)
  },
)

test('where the server wants to hear of it, it is told that an old row is opened', async () => {
  const editor = await openOld()
  // Has to be set before the row is opened, for that is when DefaultItemChange reads it. The
  // quantity is listed to show that it is not sent for an old row, although it holds a value.
  editor.itemChangeFields = new Map([[2, ['itm_defaultedit', 'quantity']]])
  await press(editor, { event: 'next' })
  await letFail({ what: 'text', message: '<Root><Detail2><remark>Seen</remark></Detail2></Root>', action: 'ITEM_CHANGE', times: 9 })
  await press(editor, { event: 'open', form: 2, row: '2' })
  await expect.poll(() => editor.model.get('Detail2.2.remark').value).toBe('Seen')
  expect(sent).toEqual(['itm_defaultedit'])
})

test('a value that has left before the user was done with its field is sent once', async () => {
  const editor = await openLine()
  await letFail({ what: 'late', action: 'ITEM_CHANGE', ms: 200 })
  enterValue(editor, 'Detail2.1.quantity', '40')
  // Reports 40 a second time while its request is still under way. As the value is the one that
  // has left, no second request may follow.
  fieldChanged(editor, 'Detail2.1.quantity', '15')
  await isIdle(editor)
  expect(sent).toEqual(['quantity'])
})

test.each([
  ['another lot of the same item', ['Lot 2']],
  ['another item, and then the same again', ['Rice', 'Coffee']],
])('whoever takes %s, while the server is busy with the first, has the price of his last choice', async (_, names) => {
  const editor = await openLine()
  await letFail({ what: 'late', action: 'ITEM_CHANGE', ms: 200 })
  editor.model.type('Detail2.1.item_name', 'Coffee')
  enterValue(editor, 'Detail2.1.item_code', '11037')
  // The code stays 11037 throughout and just the name beside it changes, so comparing codes would
  // find nothing to send.
  for (const name of names) {
    editor.model.type('Detail2.1.item_name', name)
    fieldChanged(editor, 'Detail2.1.item_code')
  }
  await isIdle(editor)
  // One request for the first choice and one for the last. In the second case there are three
  // choices, Coffee, Rice and Coffee, and the middle one is never sent by itself.
  expect(sent).toEqual(['item_code', 'item_code'])
})

test('what the server has against a value is told once, also where the rules of the object have reckoned with it meanwhile', async () => {
  const editor = await openLine()
  const of = { action: 'ITEM_CHANGE' } as const
  // Both instructions meet the same request: its answer is late, and it is an error.
  await letFail([
    { what: 'late', ms: 200, ...of },
    { what: 'error', message: 'At least 1', ...of },
  ])
  enterValue(editor, 'Detail2.1.quantity', '0')
  // The second report has to come while the request is under way, so the test waits until it has
  // left.
  await expect.poll(() => sent).toEqual(['quantity'])
  fieldChanged(editor, 'Detail2.1.quantity')
  editor.model.take([['Detail2.1.amount', { value: '0' }]])
  await dialog.getByText('OK').click()
  await isIdle(editor)
  expect(sent).toEqual(['quantity'])
})

// The last column has the requests that are expected by the end. Where the server has answered,
// one is enough; where the connection failed, the change is sent again.
test.each([
  [{ what: 'refused' }, 'The server has refused this.', ['quantity']],
  [{ what: 'empty' }, 'A data or application error occurred.', ['quantity']],
  [{ what: 'error', message: 'Not for sale' }, 'Not for sale', ['quantity']],
  [{ what: 'lost answer' }, 'The connection to the server failed.', ['quantity', 'quantity']],
  [{ what: 'status 500' }, 'The connection to the server failed.', ['quantity', 'quantity']],
  [{ what: 'error page' }, 'The connection to the server failed.', ['quantity', 'quantity']],
] as [Fault, string, string[]][])('a change that gets %o keeps the row open and says %j', async (fault, says, requests) => {
  const editor = await openLine()
  await letFail({ ...fault, action: 'ITEM_CHANGE' })
  enterValue(editor, 'Detail2.1.quantity', '40')
  // Waits behind the change. As that is not applied, the press is dropped and the row stays open
  // with the 40 in it.
  pressButton(editor, { event: 'done' })
  await expect.element(dialog).toHaveTextContent(says)
  await dialog.getByText('OK').click()
  await isIdle(editor)
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2 })
  expect(editor.model.get('Detail2.1.quantity').value).toBe('40')
  // After a lost answer the editor does not count as outdated, though that change is sent again as
  // well.
  expect(editor.isOutdated).toBe(fault.what !== 'lost answer')

  // Pressed once more, it does close the row: a failed change holds its user up once.
  await press(editor, { event: 'done' })
  expect(editor.place.kind).toBe('rows')
  // What the server has not heard of it hears before anything else, also when somebody has looked at the row meanwhile.
  await press(editor, { event: 'open', form: 2, row: '1' })
  // Opening the row and cancelling it must not make the editor forget the change that it still
  // owes the server.
  await press(editor, { event: 'cancel' })
  await press(editor, { event: 'add' })
  expect(sent.slice(0, 2)).toEqual(requests)
})

test('a change that could not leave because somebody else had signed in leaves once its user is back', async () => {
  const editor = await openLine()
  // While requests are held the editor becomes idle without having sent the change.
  heldRequests.hold()
  enterValue(editor, 'Detail2.1.quantity', '40')
  await isIdle(editor)
  heldRequests.release()
  expect(sent).toEqual([])
  // Letting the requests go has not sent the change at once; the next press that needs the server
  // takes it along, ahead of its own request.
  await press(editor, { event: 'add' })
  expect(sent[0]).toBe('quantity')
})

test('a server that fails twice on the same change holds nobody up, and hears of it once it is well again', async () => {
  const editor = await openLine()
  // Two failures: one when the value is entered, one when the change is sent again. Just the first
  // is answered with OK here, so the second must not stop the new row from opening.
  await letFail({ what: 'status 500', action: 'ITEM_CHANGE', times: 2 })
  enterValue(editor, 'Detail2.1.quantity', '40')
  await dialog.getByText('OK').click()
  await press(editor, { event: 'done' })
  await press(editor, { event: 'add' })
  expect([editor.place, sent, editor.isOutdated]).toEqual([expect.objectContaining({ kind: 'form' }), ['quantity', 'quantity'], true])
  // By now both failures are used up, so the third attempt gets through and the editor is no
  // longer outdated. The new row may send changes of its own, hence the loose comparison.
  await press(editor, { event: 'cancel' })
  await press(editor, { event: 'add' })
  expect([sent.slice(2), editor.isOutdated]).toEqual([expect.arrayContaining(['quantity']), false])
})

test('a row that is cancelled is as before, whatever the server says of it later', async () => {
  const editor = await openLine()
  await letFail({ what: 'late', action: 'ITEM_CHANGE', ms: 300 })
  enterValue(editor, 'Detail2.1.quantity', '40')
  await press(editor, { event: 'cancel' })
  expect(editor.place.kind).toBe('rows')
  // Longer than the 300 ms by which the answer is held back, so it has come before the values are
  // read. They are those from before: 15 x 29.40 = 441.00.
  await new Promise((later) => setTimeout(later, 500))
  expect(['quantity', 'amount'].map((field) => editor.model.get(`Detail2.1.${field}`).value)).toEqual(['15', '441.00'])
})

test('the rules of an object change the row that they were asked about, and close what belongs to it', async () => {
  const answer = '<Root><Detail2><item_name>By the crate</item_name></Detail2><protect_subform>3</protect_subform></Root>'
  const source = `function itemchangeData(...given) { return given[4] === 'quantity' ? '${answer}' : '' }`
  // Has to be arranged before the editor is opened, for the script is loaded along with the
  // object. It answers just where its fifth argument is the quantity.
  await letFail({ what: 'text', path: 'webwxp/js/', message: source })
  const editor = await openLine('2')
  enterValue(editor, 'Detail2.2.quantity', '40')
  // Read without waiting: the rules run in the page, so their answer is in the row as soon as the
  // value is reported. Row 1 shows that no other row was touched.
  expect(['1', '2'].map((row) => editor.model.get(`Detail2.${row}.item_name`).value)).toEqual(['Arborio rice, 10 kg', 'By the crate'])
  expect(['1', '2'].map((row) => isProtected(editor, 3, editor.rows.get(2, row)))).toEqual([false, true])
  await isIdle(editor)
})

test('a cell of a small table is told of like a field of its row, and what follows goes into its neighbours', async () => {
  const editor = await openLine()
  const columns = editor.layouts!.layouts.get('2')!.ColumnObject
  // The layout gets a further column that holds a small table; readChange looks among such columns
  // when a key has a row within a row.
  columns.push({ ...columns[0]!, name: 'batches', format: '[rows]' })
  editor.itemChangeFields = new Map([[2, ['stock_info']]])
  // Writes the cell into the text of the whole table, then reports it by a key such as
  // "Detail2.1.1.stock": row 1 of the form, row 1 of the table. The text is read anew each time,
  // or the second cell would undo the first.
  const enter = (row: string, column: string, value: string): void => {
    const table = editor.model.get('Detail2.1.batches').value
    editor.model.type('Detail2.1.batches', writeCell(table, row, column, value))
    fieldChanged(editor, `Detail2.1.${row}.${column}`, '')
  }
  const message =
    '<Root><Detail2><expiry_date>05-Mar-2027</expiry_date><stock>9</stock><item_name>By the crate</item_name></Detail2></Root>'
  // The answer names two cells, expiry_date and stock, and item_name, which is a column of the
  // form itself. So it has to be divided between the table and the row.
  await letFail({ what: 'text', action: 'ITEM_CHANGE', message })
  enter('1', 'stock_info', 'B-12')
  enter('1', 'stock', '4')
  await isIdle(editor)
  expect(sent).toEqual(['stock_info'])
  // The 4 was entered after the change of stock_info. takeCells writes a cell only if it still
  // holds what it held when the change was read, so the 9 is left out.
  expect(readCustomRows(editor.model.get('Detail2.1.batches').value).rows.get('1')).toEqual({
    stock: '4',
    stock_info: 'B-12',
    expiry_date: '05-Mar-2027',
  })
  // The name has gone into the row. The expiry date is not there, for it was cut out of the answer
  // for the table.
  const { item_name, expiry_date } = editor.model.buildRowMap(2, '1')
  expect([item_name, expiry_date]).toEqual(['By the crate', undefined])

  await letFail({ what: 'error', action: 'ITEM_CHANGE', message: 'Recalled' })
  enter('1', 'stock_info', 'B-13')
  await dialog.getByText('OK').click()
  await isIdle(editor)
  // A cell has no place for an error of its own, so the field that holds the table bears it.
  expect(editor.model.get('Detail2.1.batches').error).toBe('Recalled')
})

test('whoever moves on instead of waiting stays where he is, and nothing is sent of what he pressed', async () => {
  const editor = await openLine()
  await letFail({ what: 'late', action: 'ITEM_CHANGE', ms: 600 })
  enterValue(editor, 'Detail2.1.quantity', '40')
  pressButton(editor, { event: 'done' })
  // Not taken, because "done" is still waiting for the change; instead the user is shown what he
  // waits for.
  pressButton(editor, { event: 'finish' })
  await expect.element(page.getByText('Waiting for done activity to get complete')).toBeInTheDocument()
  // Gives up the waiting press but not the change: its answer still comes and brings 40 x 29.40 =
  // 1176.00.
  await page.getByText('Move On').click()
  await isIdle(editor)
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2 })
  expect(editor.model.get('Detail2.1.amount').value).toBe('1176.00')
})

test('what a new record begins with has its consequences once, and an old one stays as it was booked', async () => {
  const editor = await openNew()
  // The record was given just the customer's code, so the name shows that a first answer has been
  // applied.
  await vi.waitFor(() => expect(editor.model.get('Detail1.1.cust_name').value).toBe('Kőszegi Csemege Kft.'))
  await isIdle(editor)
  // How many there are does not matter, just that going to the next form and back adds none: a row
  // is marked once its fields have been asked about.
  const requests = sent.length
  await press(editor, { event: 'next' })
  await press(editor, { event: 'previous' })
  await isIdle(editor)
  expect(sent).toHaveLength(requests)
  // Opens a second editor on a booked order. Its values must not be sent merely because a row is
  // shown.
  await openLine()
  expect(sent).toHaveLength(requests)
})

test('a new line that was done keeps what was changed in it, however often it is looked at', async () => {
  const editor = await openNew()
  const look = async (leaveBy: Press['event']): Promise<string[]> => {
    // Each look counts for itself, so what was sent before is put aside.
    sent = []
    await press(editor, { event: 'open', form: 2, row: '1' })
    // Lets what the opening has set off get under way before the editor is asked whether it is
    // idle.
    await new Promise((shown) => setTimeout(shown))
    await isIdle(editor)
    await press(editor, { event: leaveBy })
    return sent
  }
  await press(editor, { event: 'next' })
  const asked = ['item_code', 'quantity']
  // The looks run in the order in which they are written. Cancelling puts the row back to before
  // it was asked about, so the second look sends both fields again; after "done" the mark stays.
  expect([await look('cancel'), await look('done')]).toEqual([asked, asked])
  expect([await look('cancel'), await look('cancel')]).toEqual([[], []])
})

test('what comes with a choice stays, whatever the server says of the choice before', async () => {
  const editor = await openLine()
  // The fields have to stand in the page, for here they are filled and chosen from as a user does
  // it.
  if (editor.place.kind === 'form') document.body.append(editor.place.element)
  const message = '<Root><Detail2 domID="1"><item_name>Rice</item_name><price>29.40</price></Detail2></Root>'
  const late = { action: 'ITEM_CHANGE', ms: 600 }
  // The answer about the quantity brings another name and the old price, late enough for the item
  // to be chosen first. The one about the item is refused, so it can't put right what the first
  // may have overwritten.
  await letFail([
    { what: 'late', ...late },
    { what: 'text', message, ...late },
    { what: 'refused', after: 1, ...late },
  ])
  enterValue(editor, 'Detail2.1.quantity', '40')
  await page.getByLabelText('Item', { exact: true }).fill('11037')
  await page.getByRole('option', { name: '11037' }).click()
  await isIdle(editor)
  expect(editor.model.buildRowMap(2, '1')).toMatchObject({ item_name: 'Coffee beans "La Brûlerie" No. 7', price: '13.75' })
})

// The last column lists the codes whose name is still unsure. An answer that leaves the name out
// settles nothing about it; one that has it makes the code sure.
test.each([
  ['only the discount', '<discount>5</discount>', ['Detail1.1.wine_code']],
  ['the name, too', '<discount>5</discount><wine_name>Tokaj</wine_name>', []],
])('where the list of a typed code can not be had, its name is sure once the server has said it: %s', async (_, said, unmatched) => {
  const editor = await openOld()
  const value = (name: string): string => editor.model.get(`Detail1.1.${name}`).value
  // Begins with a code and a name that belong together, so that typing another code leaves a name
  // that may be wrong.
  editor.model.take(Object.entries({ wine_code: 'W1', wine_name: 'Rioja' }).map(([name, value]) => [`Detail1.1.${name}`, { value }]))
  if (editor.place.kind === 'form') document.body.replaceChildren(editor.place.element)
  await letFail([
    { what: 'status 500', action: 'AUTO_SEARCH_POPHELP', times: 9 },
    { what: 'text', action: 'ITEM_CHANGE', message: `<Root><Detail1>${said}</Detail1></Root>` },
  ])
  await page.getByLabelText('Bottle to taste').fill('W2')
  // Leaves the field of the code, and with that its change is reported.
  await page.getByLabelText('Note for the driver').click()
  // Both answers have the discount, so once it is 5 the answer has been applied and the codes can
  // be asked about.
  await expect.poll(() => value('discount')).toBe('5')
  expect(editor.model.unmatched()).toEqual(unmatched)
  document.body.replaceChildren()
})

test('an error is marked also in the first row of a form that had none', async () => {
  const editor = await openOld()
  await press(editor, 'next')
  // Takes away the rows that came with the form, so that the error has to find a row the server
  // has not sent.
  editor.model.clear(2)
  showFreeFormPage(editor, 2)
  await letFail({ what: 'error', action: 'ITEM_CHANGE', message: 'Not for sale' })
  enterValue(editor, 'Detail2.1.quantity', '40')
  await dialog.getByText('OK').click()
  await isIdle(editor)
  expect(editor.model.get('Detail2.1.quantity').error).toBe('Not for sale')
})

test('what is entered while the list of a typed code is still on its way stays, whatever the server and the script say of that code', async () => {
  const editor = await openOld()
  if (editor.place.kind === 'form') document.body.append(editor.place.element)
  const message = '<Root><Detail1><terms>30 days</terms><delivery_note>-</delivery_note></Detail1></Root>'
  // The script says the same as the server. Either of them would replace the driver's note by "-"
  // if what was entered since were not spared.
  editor.script = { itemchangeData: ({ field }) => (field === 'cust_code' ? message : ''), postItemchangeData: () => '' }
  await letFail([
    { what: 'late', action: 'AUTO_SEARCH_POPHELP', ms: 500 },
    { what: 'text', action: 'ITEM_CHANGE', message },
  ])
  await page.getByLabelText('Customer', { exact: true }).fill('C1008')
  await page.getByLabelText('Note for the driver').fill('Gate 2')
  // Makes sure that the list was still on its way when the note was entered; otherwise the test
  // would show nothing.
  expect(editor.order.lookups).toBe(1)
  await expect.poll(() => editor.model.buildRowMap(1, '1')).toMatchObject({ terms: '30 days', delivery_note: 'Gate 2' })
})

test('a field that is closed or hidden by an answer has what the server says, for nobody could mend there what he has entered meanwhile', async () => {
  const editor = await openOld()
  const message = '<Root><Detail1><discount protect="1">5</discount><delivery_note visible="0"/><shipping>P</shipping></Detail1></Root>'
  await letFail([
    { what: 'late', action: 'ITEM_CHANGE', ms: 200 },
    { what: 'text', action: 'ITEM_CHANGE', message },
  ])
  enterValue(editor, 'Detail1.1.cust_code', 'C1008')
  // Typed while the answer is held back. Of the three, the discount gets closed and the note
  // hidden, so both take what the server says; the shipping stays open and keeps its L.
  for (const [name, value] of Object.entries({ discount: '9', delivery_note: 'Gate 2', shipping: 'L' }))
    editor.model.type(`Detail1.1.${name}`, value)
  await isIdle(editor)
  expect(editor.model.buildRowMap(1, '1')).toMatchObject({ discount: '5', delivery_note: '', shipping: 'L' })
})

test.each([
  ['could not hear of the item', { what: 'lost answer' }, 'item_code'],
  ['was busy with the quantity', { what: 'late', ms: 500 }, 'quantity'],
] as [string, Fault, string][])('a price that was entered while the server %s stays', async (_, fault, first) => {
  const editor = await openLine()
  await letFail({ ...fault, action: 'ITEM_CHANGE' })
  enterValue(editor, `Detail2.1.${first}`, first === 'quantity' ? '2' : '11037')
  // In one case the item waits behind the quantity, in the other it has left and its answer was
  // lost. Either way it is still to be sent when the price is entered.
  if (first === 'quantity') enterValue(editor, 'Detail2.1.item_code', '11037')
  else await dialog.getByText('OK').click()
  // Entered after the item, but before the request that brings the 12.50 leaves. What counts is
  // when the item was entered: reckoned from the leaving of that request, the 9 would be older and
  // would be overwritten.
  enterValue(editor, 'Detail2.1.price', '9')
  const message = '<Root><Detail2><price>12.50</price><amount>25.00</amount></Detail2></Root>'
  await letFail({ what: 'text', action: 'ITEM_CHANGE', message })
  // Waits for the changes that are still to be sent, so the answer about the item has been applied
  // when the price is read.
  await press(editor, 'add')
  expect([sent.slice(0, 2), editor.model.get('Detail2.1.price').value]).toEqual([[first, 'item_code'], '9'])
})
