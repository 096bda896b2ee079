import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { letFail } from '../../../../standin/server/instructions.ts'
import { isIdle, openEditor, press, workInEachTest } from '../../../../tools/openEditor.ts'
import { readDetails } from '../../../../wire/records/detailXml.ts'
import type { Editor } from '../../Editor.ts'
import { enterValue } from '../../order/enterValue.ts'
import type { ScriptCall } from '../../order/objectScript.ts'
import { idle } from '../../order/order.ts'
import { startAnew } from '../../place/openRecord.ts'
import { showForm } from '../../place/showForm.ts'
import { needLayout } from '../../requests/loadLayouts.ts'
import { openInList } from '../inPlace.ts'
import { chooseRow } from './chooseRow.ts'
import { confirmAtOnce } from './confirmAtOnce.ts'
import { tick } from './drawBox.ts'

const work = workInEachTest()
const cheese = '11020'

/**
 * Without keys the editor begins a new record whose customer and day are filled in, so that "next"
 * leads straight on to the list of form 2. With keys, such as "T-0040:", it opens a record that
 * exists.
 */
async function open(keys?: string): Promise<Editor> {
  const editor = await openEditor({
    left: work.left,
    name: 'tasting',
    keys,
    preset: { cust_code: 'C1008', event_date: '05-Jan-2027' },
  })
  // All rows can be seen at once.
  editor.details.getFormDetails(2)!.formViewOpts = ''
  return editor
}
/**
 * Searches the rows on offer, so it also finds one that nobody has chosen yet. An item that isn't
 * offered gives undefined in spite of the "!", and the test then breaks where it reads domID.
 */
const rowOf = ({ rows }: Editor, item: string) => rows.choiceOf(2).find(({ fields }) => fields.get('item_code')?.value === item)!
/** What would be booked: "item quantity flag". */
const sent = ({ rows }: Editor): string[] =>
  readDetails(`<Root>${rows.allDetails()}</Root>`, 2).map(
    ({ fields }) =>
      `${fields.get('item_code')?.value} ${fields.get('quantity')?.value} ${fields.get('ATTRIBUTE_NODE')?.attributes.updateFlag}`,
  )

test('of the rows that a form offers only those count that are chosen: by a tick, or by filling them in', async () => {
  const editor = await open()
  await press(editor, 'next')
  // Four views of the same rule: rows on offer are neither counted by the store nor by the model,
  // don't make the record changed, and are not booked.
  expect([editor.rows.of(2).length, editor.model.getDetailCount(2), editor.model.isChanged, sent(editor)]).toEqual([0, 0, false, []])
  expect(editor.model.getEditorXMLFromMap('tasting', 2)).toBe('')

  const { domID } = rowOf(editor, cheese)
  // Typing a quantity is enough to choose a row; there is no chooseRow for this one. The other row
  // is ticked and left empty, hence the two blanks in "11037  A", with nothing between item and
  // flag.
  editor.model.type(`Detail2.${domID}.quantity`, '3')
  chooseRow(editor, 2, rowOf(editor, '11037').domID, true)
  await isIdle(editor)
  expect([editor.model.isChanged, sent(editor)]).toEqual([true, [`${cheese} 3 A`, '11037  A']])

  // The second has no quantity, and is given up.
  await press(editor, 'finish')
  // The finish stops at the list, because a chosen row lacks its quantity.
  expect(editor.place.kind).toBe('rows')
  chooseRow(editor, 2, rowOf(editor, '11037').domID, false)
  chooseRow(editor, 2, domID, false)
  // Giving up a new row also empties what was typed into it: the "3" is gone. With no chosen row
  // left, the record counts as unchanged again.
  expect([editor.model.get(`Detail2.${domID}.quantity`).value, editor.model.isChanged, sent(editor)]).toEqual(['', false, []])
})

test.each([
  ['its item', 'item_code'],
  ['a number that it gets when it is booked', 'tran_id~line_no'],
])('another customer is offered what there is for him, and what was chosen before stays, where a row is known by %s', async (_, key) => {
  const editor = await open()
  await needLayout(editor, 2)
  // The layouts have to be there before a key can be set, and the key has to be set before the
  // list is first shown, so that the first offer is already handled by it.
  editor.layouts!.keyFields.set('2', key)
  await press(editor, 'next')
  const { length } = editor.rows.choiceOf(2)
  chooseRow(editor, 2, rowOf(editor, cheese).domID, true)
  // Goes back to the first form, types the new customer into the named fields, and returns how
  // many rows are on offer afterwards. Without fields the customer stays the same.
  const again = async (...fields: string[]): Promise<number> => {
    const message =
      '<Root><Detail2 domID="90" dbID="11037"><attribute pkNames="item:"/><item_code>11037</item_code><selectbox>false</selectbox></Detail2></Root>'
    await letFail({ what: 'text', action: 'XML_DATA_DETAIL', message })
    await press(editor, 'previous')
    for (const field of fields) editor.model.type(`Detail1.1.${field}`, 'C1176')
    await press(editor, 'next')
    return editor.rows.choiceOf(2).length
  }
  // With the same customer the list keeps its length, although an answer with a single row lies
  // ready. With another one there are 2: the row of the new answer, and the cheese that was chosen
  // from the old list.
  expect([await again(), await again('cust_code')]).toEqual([length, 2])
  // The id "90" shows that row 11037 is the one from the new answer and not the one offered
  // before.
  expect([rowOf(editor, '11037').domID, sent(editor)]).toEqual(['90', [`${cheese}  A`]])
})

test('what the server has chosen for one customer makes way for what it chooses for another, unless its user has touched it', async () => {
  const editor = await open()
  // Prepares an answer in which each row is already ticked by the server, all with the same
  // quantity.
  const offer = (quantity: number, ...items: string[]): Promise<void> => {
    const rows = items.map(
      (item) => `<Detail2><item_code>${item}</item_code><quantity>${quantity}</quantity><selectbox>true</selectbox></Detail2>`,
    )
    return letFail({ what: 'text', action: 'XML_DATA_DETAIL', message: `<Root>${rows.join('')}</Root>` })
  }
  await offer(5, cheese, '11037', '11343')
  await press(editor, 'next')
  // By typing here the user makes this row his own; the other two remain the server's choice.
  editor.model.type(`Detail2.${rowOf(editor, '11343').domID}.quantity`, '1')
  await press(editor, 'previous')
  editor.model.type('Detail1.1.cust_code', 'C1176')
  await offer(4, cheese)
  await press(editor, 'next')
  // Of the three rows with quantity 5, only 11343 was touched: it stays, with the 1 that was
  // typed. The cheese and 11037 go, and the cheese comes back with the new quantity 4, behind the
  // row that was kept.
  expect(sent(editor)).toEqual(['11343 1 A', `${cheese} 4 A`])
})

test('a list from which something was chosen has nothing twice, and new prices also after a mere look at a row', async () => {
  const editor = await open()
  await needLayout(editor, 2)
  // With the unit open for editing a row has several fields, so that it can be opened and looked
  // at by itself.
  editor.layouts!.layouts.get('2')!.ColumnObject.find(({ name }) => name === 'unit')!.protect = '0'
  editor.layouts!.keyFields.set('2', 'tran_id~line_no')
  // Ids are given by position, so both answers use "0" and "1". In the first one row 0 costs 5 and
  // row 1 costs 6; in the second one row 0 costs 9. The rows carry no item, and nothing for the
  // key fields either.
  const offer = (...prices: number[]): Promise<void> => {
    const rows = prices.map((price, index) => `<Detail2 domID="${index}"><price>${price}</price><selectbox>false</selectbox></Detail2>`)
    return letFail({ what: 'text', action: 'XML_DATA_DETAIL', message: `<Root>${rows.join('')}</Root>` })
  }
  const prices = (): (string | undefined)[] => editor.rows.choiceOf(2).map(({ fields }) => fields.get('price')?.value)
  await offer(5, 6)
  await press(editor, 'next')
  // Opened and cancelled, row 0 must still count as untouched. If the look alone kept it, its old
  // price 5 would survive the change of customer.
  await press(editor, { event: 'open', form: 2, row: '0' })
  await press(editor, { event: 'cancel', row: '0' })
  chooseRow(editor, 2, '1', true)
  await press(editor, 'previous')
  editor.model.type('Detail1.1.cust_code', 'C1176')
  await offer(9, 6)
  await press(editor, 'next')
  // The chosen row with 6 stays and comes first. The 6 of the new answer is the same row and is
  // left out, the 5 makes way, and the 9 is new.
  expect(prices()).toEqual(['6', '9'])

  // Now both rows are chosen. Going back and forth for the same customer must neither double them
  // nor change their order.
  for (const { domID } of editor.rows.choiceOf(2)) chooseRow(editor, 2, domID, true)
  await press(editor, 'previous')
  await press(editor, 'next')
  expect(prices()).toEqual(['6', '9'])
})

test('a new record after another one has all its rows in sight, whatever was looked for among those before', async () => {
  const editor = await open()
  // Writes into the search box above the list and returns what stood there before, so the same
  // helper serves for searching and for reading. The event is needed because setting a value from
  // code fires none.
  const lookFor = (words: string): string => {
    if (editor.place.kind !== 'rows') throw new Error(`The editor shows "${editor.place.kind}".`)
    const box = editor.place.above!.querySelector('input')!
    const before = box.value
    box.value = words
    box.dispatchEvent(new Event('input', { bubbles: true }))
    return before
  }
  await press(editor, 'next')
  lookFor('Brie')
  await startAnew(editor)
  await press(editor, 'next')
  // The box is empty although "Brie" was written there, in the same editor, for the record before.
  expect(lookFor('')).toBe('')
})

test('a booked row that is given up stays in the list, and goes from the record; what is there already is not offered again', async () => {
  const editor = await open('T-0040:')
  const [booked] = editor.rows.of(2)
  // The quantity has to be read before the row is given up, as that empties its fields; it is
  // typed in again at the end.
  const { item_code: item, quantity } = editor.model.buildRowMap(2, booked!.domID)
  await press(editor, 'next')
  // The row of the record stands in the list itself, as the same row and only once, even if its
  // item is among those on offer.
  expect(editor.rows.choiceOf(2).filter(({ fields }) => fields.get('item_code')?.value === item)).toEqual([booked])
  const before = sent(editor)
  chooseRow(editor, 2, booked!.domID, false)
  // Unlike a new row, which simply vanishes, a booked one is still sent, with the flag D, so that
  // the server learns that it goes. That is why the record counts as changed while rows.of is
  // empty.
  expect([editor.rows.of(2), sent(editor), editor.model.isChanged]).toEqual([[], [`${item}  D`], true])
  expect(editor.rows.generateAllFormXML()).not.toContain('<Detail2')
  // The server tells how it still has the row.
  const message = `<Root><Detail2 domID="${booked!.domID}"><attribute selected="N" updateFlag="E" status="O"/></Detail2></Root>`
  await letFail({ what: 'text', action: 'DESELECT', message })
  editor.details.getFormDetails(2)!.selectionMode = 'S'
  // The answer to this carries the flag E and might bring the row back to life. It must remain
  // given up, with its D.
  confirmAtOnce(editor, 2, booked!.domID)
  await isIdle(editor)
  expect(sent(editor)).toEqual([`${item}  D`])
  chooseRow(editor, 2, booked!.domID, true)
  editor.model.type(`Detail2.${booked!.domID}.quantity`, quantity!)
  // Taken again and filled in as before, the row is booked exactly as at the start, flag included:
  // the D leaves no trace.
  expect(sent(editor)).toEqual(before)
})

test('a booked row that is given up looks so, and the next tap would take it again, also where it came without an "attribute" element', async () => {
  const message = '<Root><Detail1 domID="1" dbID="T-1"/><Detail2 domID="1" dbID="1"><item_name>Oil</item_name></Detail2></Root>'
  await letFail({ what: 'text', action: 'XML_DATA_DETAIL', message })
  const editor = await open('T-1:')
  editor.details.getFormDetails(2)!.selectionMode = 'S'
  showForm(editor, 2)
  if (editor.place.kind !== 'rows') throw new Error(`The editor shows "${editor.place.kind}".`)
  // The locators of page only find what is in the document, so the list has to be attached first.
  document.body.append(editor.place.element)
  // The row begins as chosen, so false comes first; true then shows that the button follows in
  // both directions.
  for (const isWanted of [false, true]) {
    chooseRow(editor, 2, '1', isWanted)
    await expect.element(page.getByRole('button', { name: 'Oil' })).toHaveAttribute('aria-pressed', String(isWanted))
  }
})

test('without an answer the rows of the last time are offered, with nothing chosen; where there are none, the user is told', async () => {
  const first = await open()
  await press(first, 'next')
  const { length } = first.rows.choiceOf(2)
  chooseRow(first, 2, rowOf(first, cheese).domID, true)
  // They are kept once they have been shown. A row that its user adds himself doesn't take their place.
  await new Promise((kept) => setTimeout(kept, 700))
  await press(first, 'add')
  const second = await open()
  // Only one request loses its answer. The list then comes from what the first editor had kept:
  // just as long, but without the tick on the cheese.
  await letFail({ what: 'lost answer', action: 'XML_DATA_DETAIL', times: 1 })
  await press(second, 'next')
  expect([second.rows.choiceOf(2).length, second.rows.of(2).length]).toEqual([length, 0])

  // With no storage key and the rows cleared there is nothing to fall back on, so the failed
  // request has to be shown to the user.
  second.details.getFormDetails(2)!.storageKeyMetadata = ''
  await press(second, 'previous')
  second.model.clear(2)
  // It fails a single time, so that the button "Ask the server again" gets a proper answer and the
  // full list appears in the same place.
  await letFail({ what: 'status 500', action: 'XML_DATA_DETAIL', times: 1 })
  await press(second, 'next')
  if (second.place.kind !== 'rows') throw new Error(`The editor shows "${second.place.kind}".`)
  document.body.append(second.place.element)
  await expect.element(page.getByText('The connection to the server failed')).toBeVisible()
  await page.getByRole('button', { name: 'Ask the server again' }).click()
  await isIdle(second)
  expect(second.rows.choiceOf(2)).toHaveLength(length)
  expect(second.place).toMatchObject({ kind: 'rows', formNo: 2 })
})

test('the server looks at a list when its user is done, and only then; cancelled, it is as it was when he came', async () => {
  const editor = await open()
  // Named as a sub-form, form 2 is opened from form 1 and left by "done" or "cancel", and no
  // longer reached by "next".
  editor.details.object.subForms = '2'
  const quantityOf = (item: string) => `Detail2.${rowOf(editor, item).domID}.quantity` as const
  const openList = (): Promise<void> => press(editor, { event: 'open', form: 2 })
  await openList()
  editor.model.type(quantityOf('11037'), '2')
  editor.model.type(quantityOf(cheese), '0')
  // Not awaited here: the dialog has to be answered while this is still under way. The promise is
  // awaited once the button has been clicked.
  const done = press(editor, 'done')
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('At least 1')
  await page.getByRole('alertdialog').getByRole('button').click()
  await done
  expect([editor.place.kind, editor.model.get(quantityOf(cheese)).error]).toEqual(['rows', 'At least 1'])

  // Nobody is held up by a server that says nothing: the finish looks at everything again.
  await letFail({ what: 'status 500', action: 'VALIDATE', times: 1 })
  await press(editor, 'done')
  // The quantity 0 is still wrong, yet the list closes, since the server's failure gives no ground
  // to keep the user there.
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 1 })

  await openList()
  chooseRow(editor, 2, rowOf(editor, '11037').domID, false)
  editor.model.type(quantityOf(cheese), '5')
  await press(editor, 'cancel')
  // Both changes since the list was opened are undone: 11037 is chosen again with its 2, and the
  // cheese has 0 and not 5. What was there before this visit stays.
  expect([editor.place.kind, sent(editor)]).toEqual(['form', [`${cheese} 0 A`, '11037 2 A']])
  editor.details.object.subForms = ''
})

test.each([
  ['where it stands', 2],
  ['in a form of its own', 3],
])('a list that is cancelled is as its user found it, also when he has opened a row of it %s', async (_, form) => {
  const editor = await open()
  editor.details.object.subForms = '2,3'
  await press(editor, { event: 'open', form })
  const [first, second] = editor.rows.choiceOf(form).map(({ domID }) => domID)
  chooseRow(editor, form, first!, true)
  await press(editor, { event: 'open', form, row: second! })
  // Form 2 opens the row within the list, form 3 as a form of its own, and each has its own way to
  // cancel. Only the row is cancelled here, so the first one stays chosen.
  await press(editor, editor.place.kind === 'form' ? 'cancel' : { event: 'cancel', form, row: second! })
  expect(editor.rows.of(form)).toHaveLength(1)
  // This second cancel leaves the list itself, and takes back the choice that was made in it.
  await press(editor, 'cancel')
  expect([editor.place.kind, editor.formNo, editor.rows.of(form)]).toEqual(['form', 1, []])
  editor.details.object.subForms = ''
})

test('what is chosen by a tap is confirmed row by row, and the next tap gives it up, also while the server is still busy', async () => {
  const editor = await open()
  // Nothing follows. Some scripts say it as the server does.
  const itemchangeData = vi.fn(() => 'true')
  Object.assign(editor, { script: { itemchangeData, postItemchangeData() {} } })
  editor.details.getFormDetails(2)!.selectionMode = 'S'
  await press(editor, 'next')
  if (editor.place.kind !== 'rows') throw new Error(`The editor shows "${editor.place.kind}".`)
  document.body.append(editor.place.element)
  const words = page.getByRole('button', { name: 'Comté' })
  const quantity = page.getByRole('group', { name: 'Comté' }).getByLabelText('Quantity')

  await words.click()
  const listed = { parentForm: 2, parent: '1', before: '', item: cheese }
  expect(itemchangeData).toHaveBeenLastCalledWith(expect.objectContaining({ field: 'select', listed }))
  // The order is idle again right after the tap: the script's "true" sets off nothing further.
  expect([sent(editor), editor.order]).toEqual([[`${cheese}  A`], { ...idle, moments: expect.any(Object) }])
  await userEvent.fill(quantity, '0')
  await userEvent.tab()
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('At least 1')
  await page.getByRole('alertdialog').getByRole('button').click()
  await expect.element(quantity).toHaveFocus()

  // The answer takes 300 ms, so the tap on the words comes while the row is still being looked at.
  // The row must be given up all the same, and not return with the answer.
  await letFail({ what: 'late', action: 'VALIDATE', ms: 300 })
  await userEvent.fill(quantity, '3')
  await userEvent.tab()
  await words.click()
  await isIdle(editor)
  expect([editor.rows.of(2), editor.model.isChanged]).toEqual([[], false])
  await expect.element(words).toHaveAttribute('aria-pressed', 'false')
})

test('what the server has against a row stands there, also where it only names the field', async () => {
  const editor = await open()
  editor.details.getFormDetails(2)!.selectionMode = 'S'
  await press(editor, 'next')
  const ids = editor.rows.choiceOf(2).map(({ domID }) => `Detail2.${domID}.quantity` as const)
  // The error names a field but no row. It has to land on the row that was asked about, the third,
  // and not on the first one that has a quantity.
  const error = '<error type="E" field="quantity"><message>Stock</message><description>Only 1 is left</description></error>'
  await letFail({ what: 'text', action: 'VALIDATE', message: `<Errors>${error}</Errors>` })
  enterValue(editor, ids[2]!, '3')
  tick(editor, 2, editor.rows.choiceOf(2)[2]!.domID, true)
  await page.getByRole('alertdialog').getByRole('button').click()
  await isIdle(editor)
  expect(ids.slice(0, 3).map((id) => editor.model.get(id).error)).toEqual(['', '', 'Only 1 is left'])
})

test('a quantity that changes while the server looks at the row is looked at, too, and keeps what the rules say of it', async () => {
  const editor = await open()
  const itemchangeData = ({ domID, value }: ScriptCall): string =>
    `<Root><Detail2 domID="${domID}"><stock>${Number(value) * 10}</stock></Detail2></Root>`
  Object.assign(editor, { script: { itemchangeData, postItemchangeData() {} } })
  editor.details.getFormDetails(2)!.selectionMode = 'S'
  await press(editor, 'next')
  const { domID } = rowOf(editor, cheese)
  const enter = (quantity: string): void => {
    enterValue(editor, `Detail2.${domID}.quantity`, quantity)
    confirmAtOnce(editor, 2, domID)
  }
  chooseRow(editor, 2, domID, true)
  await letFail([
    { what: 'late', action: 'VALIDATE', ms: 300 },
    { what: 'status 500', action: 'VALIDATE', after: 1 },
  ])
  const sent = vi.spyOn(globalThis, 'fetch')
  enter('3')
  // Waits until the first request is out. Only then does the 4 arrive in the middle of it, rather
  // than replace the 3 beforehand.
  await expect.poll(() => sent.mock.calls.length).toBe(1)
  enter('4')
  await isIdle(editor)
  const quantities = sent.mock.calls.map(([, request]) => /<quantity.*?CDATA\[(\d+)/.exec(decodeURIComponent(String(request?.body)))?.[1])
  // Both quantities went to the server in turn, and the stock is 40: neither the late answer to
  // the 3 nor the failure of the second request has undone it.
  expect([quantities, editor.model.get(`Detail2.${domID}.stock`).value]).toEqual([['3', '4'], '40'])
})

test.each([
  ['ITEM_CHANGE', 'by itself'],
  ['VALIDATE', 'by itself'],
  ['DESELECT', 'by itself'],
  ['VALIDATE', 'with its list'],
])('a row that is given up during %s, %s, stays out of the record whatever is answered about it', async (action, how) => {
  const editor = await open()
  Object.assign(editor.details.getFormDetails(2)!, { selectionMode: 'S' })
  editor.details.object.subForms = '2'
  // Only in the case of ITEM_CHANGE does the quantity ask the server for what follows from it.
  editor.itemChangeFields = new Map([[2, action === 'ITEM_CHANGE' ? ['quantity'] : []]])
  await press(editor, { event: 'open', form: 2 })
  if ('element' in editor.place) document.body.append(editor.place.element)
  const { domID } = rowOf(editor, cheese)
  // In an answer to VALIDATE the row even comes back ticked, which would choose it again if it
  // were taken over.
  const box = action === 'VALIDATE' ? '<selectbox>true</selectbox>' : ''
  const message = `<Root><Detail2 domID="${domID}"><quantity>3.00</quantity>${box}</Detail2></Root>`
  await letFail([
    { what: 'text', action, message },
    { what: 'late', action, ms: 300 },
  ])
  enterValue(editor, `Detail2.${domID}.quantity`, '3')
  confirmAtOnce(editor, 2, domID)
  if (how === 'by itself') tick(editor, 2, domID, false)
  else await press(editor, 'cancel')
  // Longer than the 300 ms of the late answer, so that it has arrived by the time the rows are
  // read.
  await new Promise((come) => setTimeout(come, 600))
  await isIdle(editor)
  expect(sent(editor)).toEqual([])
  editor.details.object.subForms = ''
})

test('a row with several fields opens at a tap; who has only looked at it has not chosen it', async () => {
  const editor = await open()
  await needLayout(editor, 2)
  editor.layouts!.layouts.get('2')!.ColumnObject.find(({ name }) => name === 'unit')!.protect = '0'
  await press(editor, 'next')
  const [first, second] = [cheese, '11037'].map((item) => rowOf(editor, item).domID)
  await press(editor, { event: 'open', form: 2, row: first })
  // Opens the second row while the first is still open. Neither counts as chosen by that.
  await press(editor, { event: 'open', form: 2, row: second })
  expect(sent(editor)).toEqual([])
  await press(editor, { event: 'done', form: 2, row: second })
  // "Done" does choose the row, so now its empty quantity is an error. With a 2 in it the same
  // step succeeds, and no row stands open any more.
  expect(editor.model.get(`Detail2.${second!}.quantity`).error).toBe('Please fill this in')
  editor.model.type(`Detail2.${second!}.quantity`, '2')
  await press(editor, { event: 'done', form: 2, row: second })
  expect([sent(editor), openInList(editor.place)]).toEqual([['11037 2 A'], undefined])
})

test('a value that the page works out itself is no matter of the server', async () => {
  const editor = await open()
  await needLayout(editor, 2)
  const columns = editor.layouts!.layouts.get('2')!.ColumnObject
  const quantity = columns.find(({ name }) => name === 'quantity')!
  quantity.editStyle = 'calc'
  // A copy of the quantity's column under another name gives the row a second field to work out
  // from.
  columns.push({ ...quantity, name: 'landing_rate' })
  const evalQuantity = vi.fn()
  Object.assign(window, { evalQuantity })
  await press(editor, 'next')
  const { domID } = rowOf(editor, cheese)
  await press(editor, { event: 'open', form: 2, row: domID })
  if ('element' in editor.place) document.body.append(editor.place.element)
  // The quantity is listed among the fields that ask the server, so an idle order below shows that
  // a calculated field is left out of this.
  editor.itemChangeFields = new Map([[2, ['quantity']]])
  await userEvent.fill(page.getByLabelText('Quantity'), '3')
  await userEvent.tab()
  expect([evalQuantity.mock.calls, editor.order]).toEqual([[[`Detail2.${domID}.quantity`]], { ...idle, moments: expect.any(Object) }])
  // Its price has come only now.
  editor.model.take([[`Detail2.${domID}.landing_rate`, { value: '2' }]])
  // One call came from typing the quantity; the new price adds two more, which makes three.
  await expect.poll(() => evalQuantity.mock.calls).toEqual(Array(3).fill([`Detail2.${domID}.quantity`]))
  // An amount that the server says with it stays, and nothing follows from a price that is merely closed.
  editor.model.take([
    [`Detail2.${domID}.landing_rate`, { value: '3' }],
    [`Detail2.${domID}.value`, { value: '8.95' }],
  ])
  editor.model.take([[`Detail2.${domID}.landing_rate`, { protect: true }]])
  // Lets work that is still queued run first. Counted at once, a further call could be missed.
  await new Promise((settled) => setTimeout(settled))
  expect(evalQuantity).toHaveBeenCalledTimes(3)
})
