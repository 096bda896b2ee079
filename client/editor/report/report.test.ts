import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import '../../../formats/window.ts'
import { onPage } from '../../../kit/window.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, openEditor, press } from '../../../tools/openEditor.ts'
import { addScreens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { lookupRows } from '../../objects/lookup/lookupRows.ts'
import type { Editor } from '../Editor.ts'
import { fieldContext } from '../place/fieldContext.ts'
import { criteriaOf } from './entered.ts'

let leave: AbortController
addScreens({ login: async () => ({ open: () => undefined }) })
const dialog = page.getByRole('alertdialog')

beforeEach(async () => {
  session.loginMode = 'MZ'
  leave = new AbortController()
  await beginWork()
  session.application.siteCode = 'AAR02'
  phone.answers['PdfViewer.showPdf'] = ''
  phone.calls.length = 0
})
afterEach(async () => {
  leave.abort()
  await startAfresh()
})

const openReport = (name: string, preset = {}): Promise<Editor> => openEditor({ left: leave.signal, type: 'R', name, preset })
const entryIn = ({ model }: Editor, name: string): string => model.get(`Detail1.1.${name}`).value
/** What the phone was given to show. */
const shown = (): unknown[] => phone.calls.filter(({ service }) => service === 'PdfViewer').map(({ args }) => args[2])

test('a report begins with what is known of its user and of the record from which he comes', async () => {
  const editor = await openReport('sales_by_customer', { cust_code: 'C1008', printed_by: 'SINGLE', credit_limit: '500' })
  expect(['site_code', 'cust_code', 'cust_name', 'printed_by', 'credit_limit'].map((name) => entryIn(editor, name))).toEqual([
    ...['AAR02', 'C1008', 'Épicerie Bélanger-Côté & Fils', 'SINGLE', ''],
  ])
  const { lookupList, writeEntry } = fieldContext(editor, 1, '1', leave.signal).record!
  const descriptor = editor.details.getPophelpDescriptor('contact_name')!
  const field = { object: 'sales_by_customer', form: 1, field: 'contact_name', descriptor, editorId: '1' }
  const contacts = await lookupRows({ ...field, lookupList, entry: writeEntry!('contact_name') })
  expect(contacts).toMatchObject({ reply: ['Cécile Hébert', 'Océane Boucher', 'Hervé Boucher'].map((name) => ({ contact_name: name })) })
})

test.each(['', 'true'])(
  'a script of the page fills in a criterion by its name, as its user would, also where the server says "%s"',
  async (message) => {
    const editor = await openReport('sales_by_customer')
    if (message) await letFail({ what: 'text', message, action: 'post_item_change', times: 9 })
    if ('over' in editor.place) document.body.append(editor.place.element)
    onPage<(name: string, value: string) => void>('setFldDataForReport')!('cust_code', 'C1015')
    await expect.poll(() => entryIn(editor, 'cust_name')).toBe('Café Grünwald')
    document.body.replaceChildren()
  },
)

test.each([
  ['CPH01', '', ['Delivery notes.pdf']],
  ['AAR02', 'already printed', ['Delivery notes.pdf']],
  ['STE03', 'not authorised to reprint', []],
  ['HAM04', 'not access for selected site', []],
  ['OSL05', 'Incorrect definition', []],
  ['BER06', 'Nothing was printed', []],
])('for %s the server says whether it prints: "%s"', async (site, says, printed) => {
  const editor = await openReport('delivery_notes')
  editor.model.type('Detail1.1.site_code', site)
  const done = press(editor, 'finish')
  if (says) {
    await expect.element(dialog).toHaveTextContent(says.replace('already printed', 'already printed. Would you like to re-print ?'))
    await dialog.getByRole('button').last().click()
  }
  await done
  expect(shown()).toEqual(printed)
})

test('a criterion is refused or warned of before anything is printed, and stays; no sign in it reaches beyond it', async () => {
  const editor = await openReport('sales_by_customer')
  editor.model.type('Detail1.1.to_date', '01-Jan-2026')
  editor.model.type('Detail1.1.remark', 'Rest & more ~ ]]> &ACTION=PRINT_REPORT')
  const refused = press(editor, 'finish')
  await expect.element(dialog).toHaveTextContent('Must not be before the first day')
  await dialog.getByRole('button').click()
  await refused
  editor.model.type('Detail1.1.to_date', '31-Dec-2026')
  editor.model.type('Detail1.1.sales_from', '2000000')
  const warned = press(editor, 'finish')
  await expect.element(dialog).toHaveTextContent('Hardly any customer')
  await dialog.getByRole('button', { name: 'Continue' }).click()
  await warned
  expect(shown()).toEqual(['Sales by customer.pdf'])
  expect(entryIn(editor, 'remark')).toBe('Rest & more ~ ]]> &ACTION=PRINT_REPORT')
})

test('sites from nowhere to nowhere are none: the report asks for them', async () => {
  const editor = await openReport('sales_by_customer')
  editor.model.type('Detail1.1.site_code', '..')
  await press(editor, 'finish')
  expect([shown(), entryIn(editor, 'site_code'), criteriaOf(editor).site_code]).toEqual([[], '..', ''])
})

test('a server that has neither lookups nor dependent fields for a report says no, and the form comes all the same', async () => {
  for (const key of await ZynStorage.getKeys()) await ZynStorage.removeStoredItem(key)
  await letFail([
    { what: 'refused', action: 'OBJ_POPHELPINFO_ALL' },
    { what: 'empty', action: 'OBJ_ITEMCHANGE_DET' },
  ])
  expect((await openReport('delivery_notes')).place.kind).toBe('form')
})
