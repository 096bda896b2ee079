/*
 * Opens orders, customers and claims in a browser and checks the buttons at each place: their ids,
 * what hides them, and what a user's rights leave of them. `press` moves the editor from place to
 * place, and `show` draws the place into one shared `main`, so it must run again after a move
 * before elements are looked up. Each test has its own abort controller, passed as `left` and
 * aborted at the end.
 */
import { render } from 'lit'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { offerStores } from '../../../bridges/pages/window.ts'
import { onPage } from '../../../kit/window.ts'
import { beginWork, openEditor, press } from '../../../tools/openEditor.ts'
import { photoCell } from '../../collab/documents/mainEdition/photoCell.ts'
import { addKinds } from '../../fields/kinds.ts'
import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { drawButtons } from './drawButtons.ts'
import { offeredButtons } from './offeredButtons.ts'

addKinds([photoCell])

let leave: AbortController
const main = document.createElement('main')
const find = (id: string) => document.getElementById(id)
const show = (editor: Editor): void => {
  const { place } = editor
  // A place without an element draws nothing, and `main` keeps what it showed before.
  if ('element' in place) render([place.element, drawButtons(editor)], main)
}

beforeEach(async () => {
  leave = new AbortController()
  await beginWork()
  document.body.append(main)
})
afterEach(() => {
  leave.abort()
  render(null, main)
})

const line = { event: 'open', form: 2, row: '1' } as const
// A button's id is made of event, object and form: `next` on form 1 of sales_order gives
// next_sales_order_1. A line opened from its list has fixed ids instead, such as zynDataTbl-save
// for Done.
test.each<[place: string, name: string, keys: string, presses: (Press | Press['event'])[], ids: string[]]>([
  ['a form', 'sales_order', 'SO-09998:', [], ['next_sales_order_1', 'cancel_sales_order_1', 'attachmentPlugin_sales_order_1']],
  ['lines', 'sales_order', 'SO-09998:', ['next'], ['previous_sales_order_2', 'finish_sales_order_2', 'add_sales_order_2']],
  ['a line', 'sales_order', 'SO-09998:', ['next', line], ['zynDataTbl-save', 'zynDataTbl-cancel']],
  ['a customer', 'customer', 'C1008:', [], ['Detail1.1.delivery_days.hidden']],
  ['a claim', 'expense', 'E-002:', [], ['finish_expense_1', 'Detail1.1.receipts']],
])('scripts find what stands in %s by its ids', async (_, name, keys, presses, ids) => {
  const editor = await openEditor({ left: leave.signal, name, keys })
  for (const one of presses) await press(editor, one)
  show(editor)
  // What remains are the missing ids, so a failure names them.
  expect(ids.filter((id) => !find(id))).toEqual([])
})

test('what a rule has hidden stays hidden when its user comes back, also in the menu', async () => {
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  const options = async (): Promise<string[]> => {
    await page.getByRole('button', { name: 'More actions' }).click()
    const names = page
      .getByRole('dialog')
      .getByRole('button')
      .elements()
      .map(({ textContent }) => textContent.trim())
    await userEvent.keyboard('{Escape}')
    return names
  }
  // A form that leads both on and out has the others in its menu.
  editor.details.buttons = [...editor.details.buttons, { formNo: '2', name: 'Next', title: 'Next' }]
  await press(editor, 'next')
  show(editor)
  expect(await options()).toEqual(['Add', 'Finish'])
  // One button is hidden by its style, the other by its `hidden` property, and `barOn` accepts
  // either. Elements are kept by name and form number, so "Finish 2" and "Next 2" are the same
  // ones after the way back, while "Next 1" stays untouched.
  find('finish_sales_order_2')!.style.display = 'none'
  find('next_sales_order_2')!.hidden = true
  await press(editor, 'previous')
  show(editor)
  expect(find('next_sales_order_1')).toBeVisible()
  await press(editor, 'next')
  show(editor)
  expect(await options()).toEqual(['Add'])
  expect(find('next_sales_order_2')).not.toBeVisible()
})

test('a claim can be finished once its receipts come to its amount, and its user reads why he can’t', async () => {
  offerStores()
  const editor = await openEditor({ left: leave.signal, name: 'expense' })
  show(editor)
  const enter = async (id: string, value: string): Promise<void> => {
    await userEvent.fill(find(id)!, value)
    find(id)!.blur()
  }
  const finish = page.getByRole('button', { name: 'Finish' })
  // The amount has a decimal comma and one decimal, the cost below a point and two: 1240,5 and
  // 1240.50 must count as equal for Finish to appear.
  await enter('Detail1.1.amount', '1240,5')
  await expect.element(page.getByText('Your receipts come to 0.00')).toBeVisible()
  await expect.element(finish).not.toBeInTheDocument()
  await enter('Detail1.1.1.cost', '1240.50')
  await expect.element(finish).toBeVisible()
  expect(onPage<(id: string) => string>('getValueById')!('Detail1.1.receipts')).toContain('"|1240.50"')
})

test.each([
  ['AEV', 'a new order', 'Done Cancel Delete'],
  ['IV', 'a new order', 'Done Cancel Delete'],
  ['EV', 'a new order', 'Done'],
  ['EV', 'an old order', 'Done Cancel Delete'],
  ['IV', 'an old order', 'Done'],
  ['IV', 'an old order that waits here', 'Done Cancel Delete'],
])('who has the rights "%s" does with a line of %s: %s', async (rights, order, buttons) => {
  const isNew = order === 'a new order'
  const editor = await openEditor({ left: leave.signal, ...(isNew ? { preset: { cust_code: 'C1176' } } : { keys: 'SO-09998:' }) })
  await press(editor, 'next')
  await press(editor, line)
  // Set only once the line is open, so the rights decide about its buttons and not about the way
  // there. "EV" on a new order lacks the right to add, which leaves Done alone.
  editor.details.object.rights = rights
  // Not every server lists it.
  editor.details.buttons = editor.details.buttons.filter(({ name }) => name !== 'Delete')
  // `mayEnter` looks at this before any rights, so "IV" gets all three buttons on an old order
  // that waits.
  editor.isOffline = order.includes('waits')
  expect(offeredButtons(editor).map(({ name }) => name)).toEqual(buttons.split(' '))
})
