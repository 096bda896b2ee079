import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { phone } from '../../../standin/phone/phone.ts'
import { enter, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { writeMetadata } from '../../../wire/details/formMetadata.ts'
import { session } from '../../core/session.ts'
import { createNewWizardObjDetails, followLayouts, needLayout } from './objectForms.ts'

const popup = '<PopHelp><POPUP FIELD_NAME="ITEM_CODE"/></PopHelp>'
const forms = `<ObjDetails><object><taxForms>2</taxForms></object><forms><form no="1"><scrFlag>F</scrFlag></form>
  <form no="2"><scrFlag>T</scrFlag><tranIdCol>tran_id,line_no</tranIdCol></form></forms></ObjDetails>`
/**
 * Form 1 names no tranIdCol, so its key field comes from the column marked YES here; form 2 brings
 * its own, "tran_id,line_no", which ends up as "tran_id~line_no".
 */
const layout = writeMetadata({
  ColumnObject: [{ name: 'status' }],
  table_column: [{ name: 'status', key: 'YES' }],
})
const replies = { OBJ_POPHELPINFO_ALL_X: popup, OBJ_POPHELPINFO_ALL: popup, OBJ_FORMS_DET_N_BUTTON_INFO: forms, OBJ_METADATA: layout }

/** Each test opens an object of its own: nothing is on the device yet. */
let object = { name: '', type: 'W' }
let visit = new AbortController()
const opening = () => ({ object, editor: 'wizard', until: visit.signal }) as const
const open = () => createNewWizardObjDetails(opening())
/**
 * Faults given by a test stand before the ordinary replies, so they are met first and the good
 * reply follows once they are used up.
 */
const serve = (...first: Fault[]): Promise<void> =>
  letFail([...first, ...Object.entries(replies).map(([action, message]) => ({ what: 'text', action, message, times: 9 }) as const)])
const dialog = page.getByRole('alertdialog')
const waits = page.getByRole('status')

beforeEach(async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  session.sessionCheckBypassed = true // the summary's style sheet may still be asked for when the server knows nobody any more
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  object = { name: `order_${Math.random()}`, type: 'W' }
  visit = new AbortController()
  await startAfresh()
  await enter('DEMO')
})
afterEach(async () => {
  visit.abort() // what is still asked for would meet a server that knows nobody
  await startAfresh()
})

test('what an object needs is fetched once, and without the server it opens from the device', async () => {
  await serve()
  const fresh = (await open())!
  // The descriptor is written as ITEM_CODE in the reply: the lookup by name must not depend on
  // case.
  expect(fresh.details.getPophelpDescriptor('item_code')).toBeDefined()
  expect([await needLayout(fresh, '1', opening()), fresh.layouts.size]).toEqual([true, 1])
  // Goes on with form 2 and comes back to form 1. It has to be awaited, since the server fails
  // from the next step on and both layouts must be on the device by then.
  await followLayouts(fresh, '1', opening())

  await letFail({ what: 'status 500', times: 99 })
  // A second opening starts with an empty set of layouts, so what it shows was read from the
  // device.
  const kept = (await open())!
  for (const { no } of kept.details.forms) await needLayout(kept, no, opening())
  expect(Object.fromEntries(kept.keyFields)).toEqual({ '1': 'status', '2': 'tran_id~line_no' })
  expect(kept.layouts.get('2')?.ColumnObject[0]?.name).toBe('status')
})

test.each([
  [{ what: 'refused', action: 'OBJ_POPHELPINFO_ALL' }, 'The server has refused this.'],
  [{ what: 'error', action: 'OBJ_FORMS_DET_N_BUTTON_INFO', message: 'No rights for orders' }, 'No rights for orders'],
  [{ what: 'text', action: 'OBJ_FORMS_DET_N_BUTTON_INFO', message: '<Root><object/></Root>' }, 'A data or application error'],
] as [Fault, string][])('an object that can not be opened says so and leaves nothing busy: %o', async (fault, reason) => {
  await serve(fault)
  // Not awaited here: the promise settles only after the alert is closed, which happens below.
  const opened = open()
  await expect.element(dialog).toHaveTextContent('This object could not be opened.')
  await expect.element(dialog).toHaveTextContent(reason)
  await dialog.getByText('OK').click()
  expect(await opened).toBeUndefined()
  expect(waits.elements()).toEqual([])
})

test('a layout that is none is asked for again, until it comes or the user gives up', async () => {
  // Three broken replies are just enough: the first request and its repeat use two before CANCEL
  // gives false, the second call meets the third, and its repeat after OK gets the whole layout.
  const broken = { what: 'text', action: 'OBJ_METADATA', message: layout.split('~ELEMSEP~')[0]! } as const
  await serve({ ...broken, times: 3 })
  const layouts = (await open())!
  const needed = needLayout(layouts, '2', opening())
  await dialog.getByText('OK').click()
  await dialog.getByText('CANCEL').click()
  expect(await needed).toBe(false)
  const again = needLayout(layouts, '2', opening())
  await dialog.getByText('OK').click()
  expect([await again, layouts.layouts.has('2')]).toEqual([true, true])
})
