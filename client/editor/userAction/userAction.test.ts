/*
 * Runs the actions that a sales order offers beside its lines, from the choice of the option to
 * the changed rows. Every test opens the same order, goes on from the header with 'next', and
 * mostly uses `letFail` to decide beforehand what the server will answer. One action asks its user
 * in a popup before it changes anything, the other goes to the server at once. Within a test the
 * steps build on each other: later answers meet the rows that earlier ones have left.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { letFail } from '../../../standin/server/instructions.ts'
import { isIdle, openEditor, press, workInEachTest } from '../../../tools/openEditor.ts'
import { writeMetadata } from '../../../wire/details/formMetadata.ts'
import { readDetails } from '../../../wire/records/detailXml.ts'
import { writeAskedForm } from '../../../wire/records/userAction.ts'
import type { Editor } from '../Editor.ts'
import { enterValue } from '../order/enterValue.ts'
import { editorOptions } from '../place/editorOptions.ts'
import { enterRows } from '../rows/store/enterRows.ts'

const work = workInEachTest()
const popup = page.getByRole('dialog', { name: 'Change quantities' })
const dialog = page.getByRole('alertdialog')
/**
 * In the order of the rows. A row without that field gives undefined, so the length is still the
 * number of rows.
 */
const quantities = ({ rows }: Editor): (string | undefined)[] => rows.of(2).map(({ fields }) => fields.get('quantity')?.value)
/**
 * Looked up anew for each use, because what is offered depends on the page and the mode: it is
 * undefined on the header and in mode 'V'.
 */
const find = (editor: Editor, name = 'Change quantities') => editorOptions(editor).find(({ title }) => title === name)

async function confirm(warning: string): Promise<void> {
  await expect.element(dialog).toHaveTextContent(warning)
  await dialog.getByText('Continue', { exact: true }).click()
}

test('"Done" waits until the list knows the code that was typed last', async () => {
  const editor = await openEditor({ left: work.left, keys: 'SO-09998:' })
  await press(editor, 'next')
  find(editor)!.run()
  await popup.getByLabelText('Reason').fill('Fair')
  // Has to be arranged before the code is typed. The search then takes half a second, and "Done"
  // is clicked while it is still under way.
  await letFail({ what: 'late', action: 'AUTO_SEARCH_POPHELP', ms: 500 })
  await popup.getByLabelText('Agreed with').fill('e1042')
  await popup.getByText('Done').click()
  await isIdle(editor)
  // The reason arrives as the remark of the first line, which shows that the click was carried out
  // after the wait and not dropped.
  expect(editor.model.get('Detail2.1.remark').value).toBe('Fair')
})

test('an action asks its user something and changes the lines; what the server refuses stays where it was entered', async () => {
  const editor = await openEditor({ left: work.left, keys: 'SO-09998:' })
  expect(find(editor)).toBeUndefined()
  await press(editor, 'next')
  const before = quantities(editor)
  find(editor)!.run()
  await popup.getByText('Cancel').click()
  await isIdle(editor)
  // Cancelling must neither touch a quantity nor mark the order as changed.
  expect([quantities(editor), editor.model.isChanged]).toEqual([before, false])

  // This warning comes before the question itself, so the popup opens only after it is confirmed.
  await letFail({ what: 'warned', action: 'USER_ACTION', message: 'Prices are old.' })
  find(editor)!.run()
  await confirm('Prices are old.')
  await popup.getByLabelText('More or less by %').fill('500')
  await popup.getByLabelText('Reason').fill('Fair')
  await popup.getByLabelText('Choose from the list').click()
  await page.getByRole('dialog', { name: 'Employees' }).getByRole('option').first().click()
  // The choice fills in the code. "Done" has to wait for that, or the field could still be empty.
  await expect.element(popup.getByLabelText('Agreed with')).not.toHaveValue('')
  await popup.getByText('Done').click()
  await expect.element(dialog).toHaveTextContent('At most 100')
  await dialog.getByRole('button').click()
  await expect.element(popup).toHaveTextContent('At most 100')
  // Only the percentage is typed again. The reason and the chosen employee must have outlasted the
  // refusal, which the remark 'Fair' confirms at the end.
  await popup.getByLabelText('More or less by %').fill('100')
  // Here even the confirmed attempt fails. The popup has to stay open with its values, so that the
  // next "Done" can simply send them again.
  await letFail({ what: 'warning', action: 'USER_ACTION_SET_DATA', message: 'Nobody has time.' })
  await popup.getByText('Done').click()
  await confirm('Nobody has time.')
  await expect.element(dialog).toHaveTextContent('could not be done')
  await dialog.getByRole('button').click()
  await popup.getByText('Done').click()
  await confirm('more than half as much again')
  // 100 % more doubles each line: 3 would become 6. It is also above half as much again, hence the
  // last confirmation.
  await expect.poll(() => quantities(editor)).toEqual(before.map((quantity) => String(2 * Number(quantity))))
  await isIdle(editor)
  expect([editor.model.get('Detail2.1.remark').value, editor.model.isChanged]).toEqual(['Fair', true])

  editor.mode = 'V'
  expect(find(editor)).toBeUndefined()
})

test('an action that needs no answer works on what has been entered, as soon as that is worked out', async () => {
  const editor = await openEditor({ left: work.left, keys: 'SO-09998:' })
  await press(editor, 'next')
  // Where a single line stands open, the others stay as they are.
  await press(editor, { event: 'open', form: 2, row: '2' })
  find(editor, 'Wrap as gifts')!.run()
  await expect.poll(() => editor.rows.of(2).map(({ fields }) => fields.get('remark')?.value)).toEqual(['', 'Wrapped as a gift', '', '', ''])
  // Leaves the single line, so that the next run is about all lines again.
  await press(editor, 'cancel')

  // The amount is still being worked out when the action is run. It must wait for that, or it
  // would send the old amount along with the new quantity.
  await letFail({ what: 'late', action: 'ITEM_CHANGE', ms: 200 })
  enterValue(editor, 'Detail2.1.quantity', '40')
  find(editor, 'Wrap as gifts')!.run()
  await isIdle(editor)
  const { quantity, remark, amount, price } = editor.model.buildRowMap(2, '1')
  // With a price of 12.5 the amount would be 40 × 12.5, written as 500.00.
  expect([quantity, remark, amount]).toEqual(['40', 'Wrapped as a gift', (40 * Number(price)).toFixed(2)])
  expect(editor.rows.allDetails().match(/Wrapped as a gift/g)).toHaveLength(quantities(editor).length)

  // A row without a number, beside those that have one, is new, though the answer leaves out another one.
  const all = quantities(editor)
  // The first row is left out on purpose: it must keep its 40 and must not be taken for the row
  // without a number.
  const known = editor.rows
    .of(2)
    .slice(1)
    .map(({ domID }) => `<Detail2 domID="${domID}"><remark>Gift</remark></Detail2>`)
  const more = `<Root>${known.join('')}<Detail2><line_no/><quantity>9</quantity></Detail2></Root>`
  await letFail({ what: 'text', path: 'WebWXPServiceHandlerServlet3', message: more })
  find(editor, 'Wrap as gifts')!.run()
  await expect.poll(() => quantities(editor)).toEqual([...all, '9'])
  // Numbering goes on after the last line: with five lines the new one gets 6.
  expect(editor.rows.of(2).at(-1)!.fields.get('line_no')!.value).toBe(String(all.length + 1))

  // One that the server knows is none, whoever is meant.
  const booked = '<Root><Detail2 dbID="SO-09998:2"><line_no>2</line_no><quantity>9</quantity></Detail2></Root>'
  await letFail({ what: 'text', path: 'WebWXPServiceHandlerServlet3', message: booked })
  // Nothing is expected to change, so polling would succeed before the answer is there. The run is
  // awaited instead.
  await find(editor, 'Wrap as gifts')!.run()
  await isIdle(editor)
  expect(quantities(editor)).toEqual([...all, '9'])

  // An answer that names no row is about the one that stands open.
  await press(editor, { event: 'open', form: 2, row: '2' })
  const message = '<Root><Detail2><quantity>7</quantity></Detail2></Root>'
  await letFail({ what: 'text', path: 'WebWXPServiceHandlerServlet3', message })
  find(editor, 'Wrap as gifts')!.run()
  await expect.poll(() => quantities(editor).slice(0, 2)).toEqual(['40', '7'])
  await isIdle(editor)

  // One that has all of them has that row in its place.
  const every = quantities(editor).map((_, index) => `<Detail2><quantity>${index + 1}</quantity></Detail2>`)
  // Six rows without numbers answer for six lines, so they are matched by position: the open
  // second line gets 2, while the first keeps 40 instead of taking 1.
  await letFail({ what: 'text', path: 'WebWXPServiceHandlerServlet3', message: `<Root>${every.join('')}</Root>` })
  find(editor, 'Wrap as gifts')!.run()
  await expect.poll(() => quantities(editor).slice(0, 2)).toEqual(['40', '2'])
  await isIdle(editor)

  // A new one beside it doesn't take its place.
  const added = '<Root><Detail2 domID="2"><quantity>8</quantity></Detail2><Detail2><quantity>1</quantity></Detail2></Root>'
  await letFail({ what: 'text', path: 'WebWXPServiceHandlerServlet3', message: added })
  find(editor, 'Wrap as gifts')!.run()
  // The 8 goes to the row with that domID, and the unnumbered row is appended with its 1.
  await expect.poll(() => quantities(editor)).toEqual(['40', '8', ...all.slice(2), '9', '1'])
  await isIdle(editor)

  // Nor where neither of them says which it is.
  const both = '<Root><Detail2><quantity>6</quantity></Detail2><Detail2><quantity>2</quantity></Detail2></Root>'
  await letFail({ what: 'text', path: 'WebWXPServiceHandlerServlet3', message: both })
  find(editor, 'Wrap as gifts')!.run()
  // Two rows can't stand for all seven lines, so position says nothing here. The first goes to the
  // open line and the second is added at the end.
  await expect.poll(() => quantities(editor)).toEqual(['40', '6', ...all.slice(2), '9', '1', '2'])
})

test.each([
  ['numbers', (id: string) => ` domID="${id}"`],
  ['none', () => ''],
])(
  'rows out of sight stay as they are, whether the answer has %s: those of another line, and those that are to be deleted',
  async (_, write) => {
    const editor = await openEditor({ left: work.left, keys: 'SO-09998:' })
    // Writes one row for each character of `ids`, with 10 before it as the value: '12' gives rows
    // with 101 and 102.
    const answer = (form: number, field: string, ids: string): string =>
      `<Root>${[...ids].map((id) => `<Detail${form}${write(id)}><${field}>10${id}</${field}></Detail${form}>`).join('')}</Root>`
    const run = async (message: string): Promise<void> => {
      await letFail({ what: 'text', path: 'WebWXPServiceHandlerServlet3', message })
      await press(editor, { event: 'action', action })
    }
    const values = (form: number, field: string): (string | undefined)[] =>
      editor.rows.of(form).map(({ fields }) => fields.get(field)?.value)
    await press(editor, 'next')
    const action = editor.details.getActionInfoBeans('2').find(({ title }) => title === 'Wrap as gifts')
    editor.rows.remove(2, '2')
    await run(answer(2, 'quantity', '12345'))
    // The removed second line still takes up its place in the answer. Without numbers, 103 must
    // therefore go to the third line, and 102 must not show up anywhere.
    expect(values(2, 'quantity')).toEqual(['101', '103', '104', '105'])

    for (const line of ['1', '3']) {
      const row = `<Detail3><line_no>${line}</line_no><delivered>${line}</delivered></Detail3>`
      enterRows(editor, readDetails(row, 3, editor.rows.of(3).length))
    }
    await press(editor, { event: 'open', form: 2, row: '3' })
    await press(editor, { event: 'open', form: 3 })
    await run(answer(3, 'delivered', '12'))
    expect(values(3, 'delivered')).toEqual(['1', '102'])
  },
)

test('what the server has closed in its question, nobody has to fill in', async () => {
  const editor = await openEditor({ left: work.left, keys: 'SO-09998:' })
  await press(editor, 'next')
  // The layout demands a reason, while the record in the question protects the same field. The
  // protection has to win, or "Done" would stop at an empty field that nobody can fill in.
  const layout = writeMetadata({ ColumnObject: [{ name: 'reason', required: '1' }], TextObject: [{ name: 'reason_t', text: 'Reason' }] })
  const question = writeAskedForm(layout, '<Detail1 domID="1"><reason protect="1"/></Detail1>')
  await letFail([
    { what: 'text', action: 'USER_ACTION', message: question },
    { what: 'text', action: 'USER_ACTION_SET_DATA', message: '<Root><Detail2 domID="1"><quantity>7</quantity></Detail2></Root>' },
  ])
  find(editor)!.run()
  await popup.getByText('Done').click()
  await expect.poll(() => quantities(editor)[0]).toBe('7')
})

test('who is chosen brings his name along, also where the server has sent none of the fields that its question has', async () => {
  const editor = await openEditor({ left: work.left, keys: 'SO-09998:' })
  await press(editor, 'next')
  const names = ['agreed_with', 'emp_name']
  const layout = writeMetadata({
    ColumnObject: names.map((name) => ({ name })),
    TextObject: names.map((name) => ({ name: `${name}_t`, text: name })),
  })
  // The record comes without a single field, so choosing a person has to create `emp_name` and not
  // just change it.
  await letFail([
    { what: 'text', action: 'USER_ACTION', message: writeAskedForm(layout, '<Detail1 domID="1"/>') },
    { what: 'text', action: 'OBJ_POPHELP', message: '<Root><row agreed_with="E1" emp_name="Ann"/></Root>' },
  ])
  find(editor)!.run()
  await popup.getByLabelText('Choose from the list').click()
  await page.getByRole('option', { name: 'Ann' }).click()
  await expect.element(popup.getByLabelText('emp_name')).toHaveValue('Ann')
})
