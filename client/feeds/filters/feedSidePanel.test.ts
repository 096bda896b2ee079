import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { session } from '../../core/session.ts'
import { ZynLinkContainer } from '../list/ZynLinkContainer.ts'

const button = (name: string) => page.getByRole('button', { name, exact: true })
const sheet = page.getByRole('dialog')
const alert = page.getByRole('alertdialog')
const chip = (name: string) => sheet.getByText(name, { exact: true })
let list: ZynLinkContainer
const shown = (field: string): string[] => [...new Set(list.feed.shown.map(({ data }) => data[field] ?? ''))].sort()

beforeEach(async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await startAfresh()
  await enter('DEMO')
  list = new ZynLinkContainer(undefined, { name: 'sales_order', type: 'T', title: 'Sales orders', id: '' })
  list.enter()
  await expect.poll(() => list.feed.rows.length).toBe(30)
  await page.getByTitle('Smart Filter').click()
})
afterEach(async () => {
  list.leave()
  await startAfresh()
})

test('rows follow each tap; "Find" holds beside it, and so do both for rows that come later', async () => {
  await chip('Draft').click()
  await chip('Confirmed').click()
  expect(shown('status')).toEqual(['C', 'D'])
  await sheet.getByRole('textbox', { name: 'City' }).fill('a')
  await chip('Over 10,000').click()
  expect(list.feed.shown.every(({ data }) => Number(data.amount) > 10_000 && /a/i.test(data.city!))).toBe(true)
  await button('Clear All').click()
  expect(list.feed.shown).toHaveLength(30)
  await chip('Confirmed').click()
  await button('Done').click()
  await button('Find').click()
  await page.getByRole('textbox', { name: 'Find in this list' }).fill('dubh')
  await list.feed.viewNextIterationalData()
  expect([list.feed.rows.length, shown('status'), shown('cust_name').every((name) => /dubh/i.test(name))]).toEqual([60, ['C'], true])
  await button('Take away: Confirmed').click()
  expect(shown('status').length).toBeGreaterThan(1)
})

test('"Cancel" gives back the rows as they were', async () => {
  await chip('Draft').click()
  await button('Cancel').click()
  expect([list.feed.shown.length, sheet.elements().length]).toEqual([30, 0])
})

test('a filter that the server will not remove stays; one that it has removed lets go of its rows', async () => {
  await chip('Draft').click()
  const remove = async (): Promise<void> => {
    await button('More for Status').click()
    await button('Remove').click()
    await alert.getByRole('button', { name: 'Remove' }).click()
  }
  await letFail({ what: 'refused', action: 'REMOVE_QUICK_FLTR_DTL' })
  await remove()
  await alert.getByRole('button').click()
  expect(shown('status')).toEqual(['D'])
  await remove()
  await expect.poll(() => list.feed.shown.length).toBe(30)
  expect(chip('Draft').query()).toBeNull()
})

test('a new condition keeps its signs, and is known at the next opening', async () => {
  await button('Add New').click()
  await page.getByText('Filter by expression').click()
  await button('Next').click()
  await button('Finish').click()
  await expect.element(alert).toHaveTextContent('FilterName Is Empty !')
  await alert.getByRole('button').click()
  await sheet.getByLabelText('Filter Name').fill('over 10,000')
  await sheet.getByLabelText('Field').selectOptions('Name')
  await sheet.getByLabelText('Operator').selectOptions('CONTAINS')
  await sheet.getByLabelText('Value').fill('"Chez l\'Aîné"')
  await button('Finish').click()
  await expect.element(alert).toHaveTextContent('Filter Already Exits')
  await alert.getByRole('button').click()
  await sheet.getByLabelText('Filter Name').fill('Chez')
  await button('Finish').click()
  await chip('Chez').click()
  expect(shown('cust_name').every((name) => name.includes("Chez l'Aîné"))).toBe(true)
  expect(list.feed.shown.length).toBeGreaterThan(0)
})
