/*
 * Works the table of rows in a real browser page, once by keyboard across two pages of rows and
 * once through a function on the window. The session is shared state, so it is switched to the
 * browser interface before each test and back to mobile afterwards. Each test opens a record with
 * a preset customer and date and presses next to reach the rows.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { isIdle, openEditor, press, workInEachTest } from '../../../tools/openEditor.ts'
import { session } from '../../core/session.ts'
import { needLayout } from '../requests/loadLayouts.ts'

const work = workInEachTest()

beforeEach(() => {
  session.page.callerInterface = 'BROWSER'
})
afterEach(() => {
  document.body.replaceChildren()
  session.page.callerInterface = 'MOBILE'
})

test('in a browser rows are chosen and filled in by keyboard, page by page', async () => {
  const editor = await openEditor({ left: work.left, name: 'tasting', preset: { cust_code: 'C1008', event_date: '05-Jan-2027' } })
  await press(editor, 'next')
  if (editor.place.kind !== 'rows') throw new Error(`The editor shows "${editor.place.kind}".`)
  document.body.append(editor.place.element)
  const quantity = (row: string) => page.getByRole('row', { name: row }).getByLabelText('Quantity')
  const message = document.querySelector('.cellMessage')!
  // Reads the record and not the inputs, so a row that was only passed through doesn't count.
  const chosen = () => editor.rows.of(2).map(({ fields }) => fields.get('quantity')?.value)

  await quantity('Comté').click()
  await userEvent.keyboard('3{ArrowDown}')
  await expect.element(quantity('No. 7')).toHaveFocus()
  // Nobody has chosen this row yet.
  await userEvent.keyboard('{ArrowDown}{ArrowUp}4{Enter}5{Escape}')
  // The 5 that Escape took back is gone, and the third row, entered and left empty, added nothing.
  expect(chosen()).toEqual(['3', '4'])
  await userEvent.keyboard('{Delete}{ArrowUp}')
  await expect.element(quantity('No. 7')).toHaveFocus()
  expect(message.textContent).toBe('*Please fill this in')
  await userEvent.keyboard('{Escape}{ArrowUp}')
  await expect.element(quantity('Comté')).toHaveFocus()
  // Who changes his mind about a row hasn't chosen it, and can go on.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}5{Escape}{ArrowUp}')
  // The check marks have to agree with the record: two quantities, two checked boxes, and the 5
  // that was given up in neither.
  expect([chosen(), document.querySelectorAll('tbody :checked').length]).toEqual([['3', '4'], 2])
  await expect.element(quantity('No. 7')).toHaveFocus()

  await page.getByTitle('Next Page').click()
  await expect.element(page.getByText('Displaying records 26-50')).toBeVisible()
  // What is wrong on another page is brought before the user.
  editor.model.type(`Detail2.${editor.rows.of(2)[1]!.domID}.quantity`, '')
  await press(editor, 'finish')
  // The emptied row belongs to the first page while records 26-50 are shown, so it can take the
  // focus only once its own page is drawn again.
  await vi.waitFor(() => expect(document.activeElement?.closest('tr')?.textContent).toContain('No. 7'))
  await isIdle(editor)
})

test('a page function reckons also with what has no column', async () => {
  const editor = await openEditor({ left: work.left, name: 'tasting', preset: { cust_code: 'C1008', event_date: '05-Jan-2027' } })
  // The layout must be loaded before next is pressed, because its columns are changed here before
  // the rows are drawn from it.
  await needLayout(editor, 2)
  const changed = { quantity: { editStyle: 'calc' }, stock: { visible: '0' } }
  for (const column of editor.layouts!.layouts.get('2')!.ColumnObject) Object.assign(column, changed[column.name as keyof typeof changed])
  const stockBeside = (id: string) => document.querySelector<HTMLInputElement>(`[id="${id.replace('quantity', 'stock')}"]`)?.value
  const evalQuantity = vi.fn(stockBeside)
  Object.assign(window, { evalQuantity })
  await press(editor, 'next')
  if ('element' in editor.place) document.body.append(editor.place.element)
  await userEvent.fill(page.getByLabelText('Quantity').first(), '3')
  await userEvent.tab()
  // A digit proves that the stock of the same row can be read from the document although it has no
  // visible column.
  expect(evalQuantity.mock.results[0]?.value).toMatch(/\d/)
})
