/*
 * Types scans into the box above the rows of a stocktaking form, and looks at which rows stay
 * drawn, which ones the form takes and where the focus goes. Each test opens its own editor, gives
 * form 2 a description with a single mapping step and presses next to reach the rows.
 * `choiceOf(2)` has the rows that can be chosen, `of(2)` those that have been taken.
 */
import { expect, test } from 'vitest'
import { cdp, page, userEvent } from 'vitest/browser'
import '../../../kit/parts.css'
import { openEditor, press, workInEachTest } from '../../../tools/openEditor.ts'
import { showForm } from '../place/showForm.ts'

const work = workInEachTest()

test('where a scan leaves several rows, they stand alone until the next one; a row with an error comes back', async () => {
  const editor = await openEditor({ left: work.left, name: 'stocktaking', preset: { shelf: 'A-01', counted_on: '05-Jan-2027' } })
  // Set before the rows are shown, because the description is read when the scan input is created.
  editor.details.getFormDetails(2)!.scanMetadata = '<SCAN><MAPPING_SCAN label="Unit">unit</MAPPING_SCAN></SCAN>'
  await press(editor, 'next')
  // Besides failing early, the throw narrows the type, so that `element`, `above` and `bringOut`
  // can be read below.
  if (editor.place.kind !== 'rows') throw new Error(`The editor shows "${editor.place.kind}".`)
  const { element, above, bringOut } = editor.place
  document.body.append(above!, element)
  const unitOf = (domID = '') => editor.rows.get(2, domID)?.fields.get('unit')?.value
  // Reads the units from the rows that are drawn, not from the store, so it shows what the filter
  // leaves. The set merges rows of the same unit.
  const units = () => [...new Set([...element.querySelectorAll<HTMLElement>('[data-row]')].map(({ dataset }) => unitOf(dataset.row)))]
  const all = units()

  await userEvent.type(page.getByLabelText('Unit', { exact: true }), 'JAR{Enter}')
  await expect.poll(units).toEqual(['jar'])
  // Several rows match "JAR", so the scan narrows the list but takes none of them.
  expect(editor.rows.of(2)).toEqual([])
  const other = editor.rows.choiceOf(2).find(({ fields }) => fields.get('unit')?.value === 'kg')!
  // The kg row was filtered out. Asking for its field, as is done for a row with an error, draws
  // it beside the jar rows, hence two units.
  expect(bringOut(`Detail2.${other.domID}.quantity`)!.checkVisibility()).toBe(true)
  expect(units()).toHaveLength(2)

  await expect.element(page.getByText('Tap the one that is meant')).toBeVisible()
  await page.getByRole('button', { name: 'Scan again' }).click()
  // Rows below the window may have been drawn meanwhile.
  expect(units().slice(0, all.length)).toEqual(all)
})

test('codes that differ only in their letters are two; a code that lands in a quantity is the next scan', async () => {
  const editor = await openEditor({ left: work.left, name: 'stocktaking', preset: { shelf: 'A-01', counted_on: '05-Jan-2027' } })
  editor.details.getFormDetails(2)!.scanMetadata = '<SCAN><MAPPING_SCAN label="Item">item_name</MAPPING_SCAN></SCAN>'
  await press(editor, 'next')
  const [first, second, third] = editor.rows.choiceOf(2)
  // The first two names differ only in case, so a comparison that ignores case could not tell them
  // apart. The form is shown again afterwards, so that it is drawn with these names.
  editor.model.take([
    [`Detail2.${first!.domID}.item_name`, { value: 'A1' }],
    [`Detail2.${second!.domID}.item_name`, { value: 'a1' }],
    [`Detail2.${third!.domID}.item_name`, { value: '5701234511037' }],
  ])
  showForm(editor, 2)
  if (editor.place.kind !== 'rows') throw new Error(`The editor shows "${editor.place.kind}".`)
  document.body.append(editor.place.above!, editor.place.element)
  const quantity = (domID: string) => editor.model.get(`Detail2.${domID}.quantity`).value
  // Polls, since the focus moves some time after the Enter. A field's element has the same id as
  // its key in the model.
  const isIn = (domID: string) => expect.poll(() => document.activeElement?.id).toBe(`Detail2.${domID}.quantity`)
  await userEvent.type(page.getByLabelText('Item', { exact: true }), 'a1{Enter}')
  await isIn(second!.domID)
  await userEvent.keyboard('4')
  // Sets the typed 4 apart in time from the code that follows, which arrives as one insertion into
  // the same quantity box.
  await new Promise((resolve) => setTimeout(resolve, 60))
  await cdp().send('Input.insertText', { text: '5701234511037' }) // at one go, however busy the machine is
  await userEvent.keyboard('{Enter}')
  await isIn(third!.domID)
  // The code has left no trace in either quantity: the second row keeps its 4, and the third is
  // empty and ready for typing.
  expect([quantity(second!.domID), quantity(third!.domID)]).toEqual(['4', ''])
  expect(editor.rows.of(2)).toEqual([second, third])
})

test('a row with several fields opens for them when it has been scanned', async () => {
  const editor = await openEditor({ left: work.left, name: 'stocktaking', preset: { shelf: 'A-01', counted_on: '05-Jan-2027' } })
  editor.details.getFormDetails(2)!.scanMetadata = '<SCAN><MAPPING_SCAN label="Item">item_code</MAPPING_SCAN></SCAN>'
  await press(editor, 'next')
  // Without its protection the unit is a second field to fill in beside the quantity. The layout
  // is changed before the form is shown again, so that the rows are drawn from it.
  editor.layouts!.layouts.get('2')!.ColumnObject!.find(({ name }) => name === 'unit')!.protect = ''
  showForm(editor, 2)
  if (editor.place.kind !== 'rows') throw new Error(`The editor shows "${editor.place.kind}".`)
  document.body.append(editor.place.above!, editor.place.element)
  // The last row is used, so that simply going to the first one would not pass.
  const row = editor.rows.choiceOf(2).at(-1)!
  await userEvent.type(page.getByLabelText('Item', { exact: true }), `${row.fields.get('item_code')!.value}{Enter}`)
  await expect.poll(() => document.activeElement?.id).toBe(`Detail2.${row.domID}.quantity`)
  expect(editor.rows.of(2)).toEqual([row])
})
