import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, isIdle, openEditor, press } from '../../../tools/openEditor.ts'
import { session } from '../../core/session.ts'
import { listenToKeys, listenToWords } from '../order/commands.ts'
import { enterValue } from '../order/enterValue.ts'
import { offeredButtons } from '../place/offeredButtons.ts'

let leave: AbortController
const dialog = page.getByRole('alertdialog')

beforeEach(async () => {
  session.loginMode = 'MZ'
  leave = new AbortController()
  await beginWork()
})
afterEach(async () => {
  // Aborted first, so that the editor has been left by the time the server starts afresh.
  leave.abort()
  await startAfresh()
})

// Each case gives the type of the message, the button that answers it and the kind of place that
// follows. Only for a warning does the button decide: "Continue" leads on to the list, "Check"
// stays in the row.
test.each([
  ['E', 'OK', 'form'],
  ['X', 'OK', 'form'],
  ['W', 'Continue', 'rows'],
  ['W', 'Check', 'form'],
  // Whatever else the server says is only news.
  ['I', 'OK', 'rows'],
])('a message of type %j, answered by %j, leaves the user of a row at his %s', async (type, answer, kind) => {
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  await press(editor, 'next')
  await press(editor, { event: 'open', form: 2, row: '1' })
  // The row has to differ from its state before, else confirmRows returns without asking the
  // server and the message never comes.
  enterValue(editor, 'Detail2.1.remark', 'Fair')
  const message = `<Root><Message type="${type}">Look at this</Message></Root>`
  await letFail({ what: 'text', message, action: 'ADD_DETAIL_DOM', times: 1 })
  // Not awaited yet: the press ends only once the dialog has been answered, so waiting here would
  // block the test.
  const done = press(editor, 'done')
  await expect.element(dialog).toHaveTextContent('Look at this')
  await dialog.getByText(answer, { exact: true }).click()
  await done
  expect([editor.place.kind, editor.model.get('Detail2.1.remark').value]).toEqual([kind, 'Fair'])
})

test('a row that was chosen can be given up where it is open', async () => {
  const editor = await openEditor({ left: leave.signal, name: 'tasting', preset: { cust_code: 'C1008', event_date: '05-Jan-2027' } })
  await press(editor, 'next')
  await press(editor, 'next')
  const names = (): string[] => offeredButtons(editor).map(({ name }) => name)
  // The row is taken from those on offer, as none needs to be chosen yet.
  const [{ domID: row } = { domID: '' }] = editor.rows.choiceOf(3)
  await press(editor, { event: 'open', form: 3, row })
  // Opening a row doesn't choose it, so there is nothing to deselect so far.
  expect(names()).toEqual(['Done', 'Cancel'])
  await press(editor, 'done')
  // "Done" has chosen the row: one is counted now, and none after "deselect".
  expect(editor.rows.of(3)).toHaveLength(1)
  await press(editor, { event: 'open', form: 3, row })
  expect(names()).toContain('Deselect')
  await press(editor, 'deselect')
  expect([editor.place.kind, editor.rows.of(3).length]).toEqual(['rows', 0])
})

test('the key for "Done" closes a row, however long it is held, and never loads the page anew', async () => {
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  listenToKeys(editor, document.body)
  // 116 is the key code of F5, with which a browser loads the page anew.
  session.page.hotkeys.done = '116'
  await press(editor, 'next')
  await press(editor, { event: 'open', form: 2, row: '1' })
  // Form 3 is opened on top of the row, so that there are two levels to close.
  await press(editor, { event: 'open', form: 3 })
  // dispatchEvent returns false when a listener has prevented the default, which here means that
  // the page isn't reloaded.
  const pressKey = (repeat: boolean): boolean =>
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'F5', keyCode: 116, repeat, bubbles: true, cancelable: true }))
  expect(pressKey(false)).toBe(false)
  await isIdle(editor)
  expect(pressKey(true)).toBe(false)
  await isIdle(editor)
  // The first press closed form 3. Had the repeated one counted as well, the row of form 2 would
  // be closed, too.
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2 })
  await press(editor, 'done')
  // In the list the key is still held back from the browser, though no row is open.
  expect([editor.place.kind, pressKey(false)]).toEqual(['rows', false])
})

test('a word of the start page that is scanned into a quantity, or onto a button, presses the button that it names', async () => {
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  Object.assign(session.page.commands, { done: 'DONE', cancel: 'CANCEL' })
  const other = Object.assign(document.createElement('button'), { textContent: 'Other' })
  const pressed = vi.fn()
  other.onclick = pressed
  const record = document.body.appendChild(document.createElement('div'))
  // The listener sits on `record`, so the fields and the other button must be inside it for their
  // keys to reach it.
  listenToWords(editor, record)
  const openLine = async (): Promise<void> => {
    await press(editor, { event: 'open', form: 2, row: '1' })
    if ('over' in editor.place) record.replaceChildren(editor.place.element, other)
  }
  await press(editor, 'next')
  const { quantity } = editor.model.buildRowMap(2, '1')
  await openLine()
  await page.getByLabelText('Quantity').click()
  await userEvent.keyboard('DONE{Enter}')
  await isIdle(editor)
  // The letters went into the quantity first. It must hold its old value again when "done" closes
  // the row.
  expect([editor.place.kind, editor.model.buildRowMap(2, '1').quantity]).toEqual(['rows', quantity])

  await openLine()
  // Gives "cancel" something to undo: 99 has to turn back into the quantity read at the start.
  await userEvent.fill(page.getByLabelText('Quantity'), '99')
  // Enter on a focused button would click it. The word has to be caught before that, so `pressed`
  // must stay uncalled.
  other.focus()
  await userEvent.keyboard('CANCEL{Enter}')
  await isIdle(editor)
  expect([editor.place.kind, editor.model.buildRowMap(2, '1').quantity]).toEqual(['rows', quantity])
  expect(pressed).not.toHaveBeenCalled()
  record.remove()
})

test('a row whose mandatory page is empty is left neither by "Done" nor for its neighbour', async () => {
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  const { details } = editor
  details.getFormDetails(2)!.formType = '2:MP:6'
  // Forms 4 and 5 are copies of the first form under new numbers, and 5 is made mandatory while
  // nothing has been entered in it.
  details.forms = [...details.forms, ...['4', '5'].map((no) => ({ ...details.getFormDetails(1)!, no }))]
  details.object.mandatoryForms = '5'
  await press(editor, 'next')
  await press(editor, { event: 'open', form: 2, row: '1' })
  for (const way of ['done', { event: 'open', form: 2, row: '2' }] as const) {
    const pressed = press(editor, way)
    await expect.element(dialog).toHaveTextContent('this is mandatory to complete transaction')
    await dialog.getByRole('button').click()
    await pressed
    // Also after the attempt to open row 2, row 1 is the one that stands open.
    expect(editor.place).toMatchObject({ kind: 'form', domID: '1' })
  }
})

test('a new row that comes with a warning is there once that is confirmed', async () => {
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  await press(editor, 'next')
  // The warning and the new row come in one reply, so the row must be kept while the user is
  // deciding.
  const message = '<Root><Message type="W">The last one</Message><Detail2><item_code>11343</item_code></Detail2></Root>'
  await letFail({ what: 'text', message, action: 'XML_DATA_DETAIL', times: 1 })
  const added = press(editor, 'add')
  await expect.element(dialog).toHaveTextContent('The last one')
  await dialog.getByText('Continue', { exact: true }).click()
  await added
  expect([editor.place.kind, editor.model.get('Detail2.6.item_code').value]).toEqual(['form', '11343'])
})

test.each([
  ['is not asked', true],
  ['says nothing of it', false],
])('a code that is scanned into a row has its name beside it, also where the server %s', async (_, isOffline) => {
  const editor = await openEditor({ left: leave.signal, name: 'goods_receipt' })
  editor.details.getFormDetails(2)!.scanMetadata = '<SCAN><INPUT_SCAN label="Scan an item">item_code</INPUT_SCAN></SCAN>'
  enterValue(editor, 'Detail1.1.supplier', 'Käserei')
  await press(editor, 'next')
  await press(editor, 'add')
  // Set only now, so that the steps up to the new row run online in both cases.
  editor.isOffline = isOffline
  // Matters for the case that is online: the server answers the change of the item, but its reply
  // carries no name.
  await letFail({ what: 'text', message: 'true', action: 'ITEM_CHANGE', times: 9 })
  // The locators search the document, so both parts of the place are put there.
  if (editor.place.kind === 'form') document.body.replaceChildren(editor.place.above!, editor.place.element)
  await page.getByLabelText('Scan an item').fill('11632')
  await userEvent.keyboard('{Enter}')
  // Polled, since the name may arrive after the key has been handled. In neither case does a reply
  // to the item change supply it.
  await expect.poll(() => editor.model.buildRowMap(2, '1').item_name).toContain('Lakrids')
})
