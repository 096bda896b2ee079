/*
 * Runs the cards in a real browser page against a fake phone. The fake notes each request and
 * answers with the current rows, or fails while there are none. Each test sets the rows first,
 * then places a card by its element name and polls the page, since replies are drawn
 * asynchronously. The noted requests show what was asked for, and that nothing was asked without a
 * key.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { offer } from '../../../kit/window.ts'
import { HostPlugin } from '../../host/mounting/HostPlugin.ts'
import '../../main.ts'

const asked: string[] = []
let rows: object[] | undefined
offer({
  callDataModel(
    { dataModelName, scopeParams, scopeKey }: Record<string, string>,
    done: (_: string, rows: object) => void,
    failed: () => void,
  ) {
    // Model, parameters and key column in one string, so that a single comparison checks the whole
    // request.
    asked.push(`${dataModelName} ${scopeParams} ${scopeKey}`)
    if (rows) done('', { DETAILS: rows })
    else failed()
  },
})

function place(name: string, compData: object, cacheComp = false): void {
  document.body.innerHTML = '<div id="here"></div>'
  HostPlugin.loadPlugin(name, { 'target-id': 'here', compData: compData as Record<string, unknown>, cacheComp }, HostPlugin.pluginMI)
}
const words = (): string => document.querySelector('.record-card')?.textContent?.replace(/\s+/g, ' ').trim() ?? ''

afterEach(() => {
  // Emptied in place: the fake phone keeps pushing to this same array.
  asked.length = 0
  forgetUser()
})

// Markup in a value must come out as plain text. Phone numbers count in order: with the first and
// third but no second, only the first is told.
test.each([
  [
    'customer-details',
    { BLACK_LISTED: 'y', CUST_NAME: '<b>1 < 2</b>', DUE_AMOUNT_TILL_DATE: '9' },
    'BLACK LISTED <b>1 < 2</b> RANK # --- - Due till date9',
  ],
  ['customer-details', { BLACK_LISTED: 'N', RANK: 3, PAY_AMOUNT: '5', CURR_CODE: 'EUR', SP_NAME: 'Ida' }, 'RANK # 3 Paid5 EUR SalesIda'],
  ['supplier-details', { TELE1: '1', TELE3: '3' }, 'Phone1'],
  ['supplier-details', { TELE1: '1', TELE2: '2', TELE3: '3' }, 'Phone1,2,3'],
  ['supplier-details', { TELE2: '2', CITY: 'Esbjerg' }, 'Esbjerg'],
  ['account-details', { KEY: 'A&B=1 ', ACCT_TYPE: 'R', SUNDRY_TYPE: '?' }, 'Account A&B=1 Description Type Receivables Sundry Type ?'],
])('%s of %j says "%s"', async (name, record, said) => {
  // The first row names another key and must be filtered out. The record passes because it has no
  // key column, or, for the account, because its trailing blank is trimmed.
  rows = [{ KEY: 'C1', CUST_NAME: 'Somebody else' }, record]
  place(name, { fieldValue: 'A&B=1' })
  await expect.poll(words).toBe(said)
  expect(asked).toEqual([`card_${name.replace('-details', '')} KEY=A%26B%3D1& KEY`])
})

test('a business partner has the card of what he is; without a key nothing is asked for', async () => {
  rows = [{ EMP_NAME: 'Zoë' }]
  place('sundry-details', { sunCode: 'E7', sunType: 'e' })
  await expect.poll(words).toBe('Employee Name Zoë Designation')
  place('sundry-details', { fieldValue: 'S7', sunType: 'S' })
  await expect.poll(() => asked).toEqual(['card_employee KEY=E7& KEY', 'card_supplier KEY=S7& KEY'])
  place('sundry-details', { fieldValue: 'E7', sunType: 'X' })
  await expect.poll(words).toBe('')
  place('employee-details', {})
  await expect.element(page.getByText('No details found')).toBeVisible()
  // Still the two from before: neither the unknown letter X nor the card without a key has sent a
  // request.
  expect(asked).toHaveLength(2)
})

test('a card that fails can be asked for again', async () => {
  rows = undefined
  place('site-details', { fieldValue: 'S1' })
  await expect.element(page.getByRole('alert')).toHaveTextContent('The details could not be loaded')
  rows = [{ KEY: 'S1', DESCR: 'Århus' }]
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(words).toBe('Site S1 Description Århus')
})

test('a card that its page has kept tells of the record for which it is shown again', async () => {
  // Both rows come back for either key, so the card itself has to pick the right one.
  rows = [
    { KEY: 'S1', DESCR: 'Århus' },
    { KEY: 'S2', DESCR: 'Køge' },
  ]
  place('site-details', { fieldValue: 'S1' }, true)
  await expect.poll(words).toBe('Site S1 Description Århus')
  place('site-details', { fieldValue: 'S2' }, true)
  await expect.poll(words).toBe('Site S2 Description Køge')
})
