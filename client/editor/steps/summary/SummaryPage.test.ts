import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, type Fault, letFail, startAfresh } from '../../../../standin/server/instructions.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import type { ActionInfoBean } from '../../../../wire/details/ActionInfoBean.ts'
import { hear } from '../../../core/news.ts'
import { heldRequests } from '../../../core/requests/heldRequests.ts'
import { addScreens, type MenuEntry } from '../../../core/screens.ts'
import { session } from '../../../core/session.ts'
import { loadObjDetails } from '../../../objects/details/objectDetails.ts'
import { getStartForm } from '../../../objects/details/startForm.ts'
import { createEditor } from '../../createEditor.ts'
import type { Editor } from '../../Editor.ts'
import { ZynTransEditor } from '../../ZynTransEditor.ts'
import { getAllFormSummaryXsl } from './getAllFormSummaryXsl.ts'
import { setSummaryAction } from './setSummaryAction.ts'

const dialog = page.getByRole('alertdialog')
const button = (name: string) => page.getByRole('button', { name, exact: true })
const back = vi.fn()
let leave: AbortController

async function show(name: string, key: string): Promise<Editor> {
  await loadObjDetails(name)
  const redraw = () => editor.place.kind === 'summary' && document.body.append(editor.place.element)
  const object = { name, type: 'T', title: name, id: '' }
  const editor = createEditor({ object, mode: 'E', keys: `${key}:`, preset: {}, offline: false }, ZynTransEditor, {
    left: leave.signal,
    refresh: redraw,
    back,
  })
  const summary = `<Root><Detail1 domID="1"><cust_name>&lt;i&gt;Café&lt;/i&gt;</cust_name></Detail1></Root>`
  await getAllFormSummaryXsl({ editor, booked: { transaction: '7', key }, editorId: 'DEMO1', summary })
  return editor
}

beforeEach(async () => {
  localStorage.clear()
  openStartPage()
  session.user.userID = 'DEMO'
  leave = new AbortController()
  back.mockClear()
  await startAfresh()
  await enter('DEMO')
})
afterEach(() => leave.abort())

const noSheet: Fault = { what: 'status 500', action: 'OBJ_SUMMARY_XSL' }
const successPage = '<!doctype html><html><body>Welcome</body></html>'

test.each([
  ['sales_order', [], '<i>Café</i>'],
  ['sales_order', [noSheet], 'OrderName<i>Café</i>'], // made by the server
  ['sales_order', [noSheet, { what: 'status 500', path: 'SummaryServlet' }], "can't be shown now"],
  ['sales_order', [{ what: 'status 404', times: 9 }], 'There is no summary'],
  ['customer', [], 'There is no summary'],
  ['customer', [{ what: 'text', path: 'success_customer', message: successPage }], 'K1 Close'],
] as [string, Fault[], string][])('%s: after %o the user still knows that it is booked', async (name, faults, text) => {
  await letFail(faults)
  await show(name, 'K1')
  const summary = page.elementLocator(document.querySelector('#summary-maincontainer')!)
  await expect.element(summary).toHaveTextContent('Transaction Completed #ID K1')
  await expect.element(summary).toHaveTextContent(text)
  expect(document.querySelector('iframe[src*="success_customer"]') !== null).toBe(text === 'K1 Close')
  if (faults.length === 2) await dialog.getByRole('button').click()
})

test("while another user signs in nobody is shown the server's page", async () => {
  await show('customer', 'K1') // the phone keeps that there is no style sheet
  document.querySelector('#summary-maincontainer')?.remove()
  await letFail({ what: 'text', path: 'success_customer', message: successPage })
  heldRequests.hold()
  await show('customer', 'K1').finally(heldRequests.release)
  expect(document.querySelector('#summary-maincontainer')?.textContent).toContain('There is no summary')
})

test('what the server refuses leaves the summary there; what it does leads back', async () => {
  await show('sales_order', 'SO-10000')
  await button('Delete').click()
  await dialog.getByText('Go back').click()
  await button('Delete').click()
  await dialog.getByText('Yes, Delete').click()
  await expect.element(dialog).toHaveTextContent('Only drafts can be deleted.')
  await dialog.getByText('OK').click()
  expect(back).not.toHaveBeenCalled()

  document.querySelector('#summary-maincontainer')?.remove()
  await show('sales_order', 'SO-09998')
  const changed = vi.fn()
  hear('records changed', changed, leave.signal)
  performance.clearResourceTimings()
  await button('Confirm').click()
  await expect.poll(() => back.mock.calls.length).toBe(1)
  await dialog.getByText('OK').click()
  expect(changed).toHaveBeenCalledWith({ object: 'sales_order', keys: 'SO-09998:' })
  // The server knows the record by its transaction, and makes anew what phones keep of such records.
  const sent = (): URLSearchParams[] => performance.getEntriesByType('resource').map(({ name }) => new URL(name).searchParams)
  await expect.poll(() => sent().some((one) => one.get('ACTION') === 'UPDATE_DIRTY_DATAMODEL')).toBe(true)
  const call = sent().find((one) => one.has('SERVICE_CODE'))
  expect([call?.get('CORE_MDL_ID'), call?.get('CHG_STR')]).toEqual(['DEMO1', expect.stringContaining('SO-09998')])
})

test('five buttons at most, actions before links, and none that does nothing', async () => {
  const editor = await show('sales_order', 'SO-09998')
  const { details } = editor
  const [pattern] = details.getActionInfoBeans(4)
  const action = (title: string, more: Partial<ActionInfoBean>): ActionInfoBean => ({ ...pattern!, title, actionType: 'U', ...more })
  const of = (handler: string) => ({ serviceHandler: handler })
  details.createActionWrapper([
    ...[action('One', of('2')), action('Unknown', of('9')), action('Off', { ...of('2'), enabled: '0' })],
    ...[action('Two', of('3')), action('Three', of('1'))],
  ])
  const [link] = details.getLinkActionInfoBeans(1)
  details.createLinksDetail(['A', 'B', 'C'].map((title) => ({ ...link!, title, formNo: '4', linkType: '7', targetObject: 'item' })))
  const buttons = setSummaryAction({ editor, booked: { transaction: '7', key: 'SO-09998' }, editorId: '', summary: '' })
  expect(buttons.map(({ title }) => title)).toEqual(['One', 'Two', 'Three', 'A', 'B'])
})

test('after a save the object opens again where it wants to, and its next new record begins at another form', async () => {
  const opened: string[] = []
  const open = (_: unknown, { object }: { object: MenuEntry }) => void opened.push(object.name)
  addScreens({ object: async () => ({ open }) })
  const { details } = await show('customer', 'K1')
  Object.assign(details.object, { reopen: 'Y', redirectForm: '2' })
  await button('Close').click()
  await expect.poll(() => opened).toEqual(['customer'])
  expect(getStartForm(details, true)).toBe(2)
})
