/*
 * Drives the smart filter and the tags of a list in a real browser page, against a test server
 * whose replies can be made to fail. Before each test a list of sales orders is opened with its
 * first 30 rows and the filter screen on top; tests that need another start leave that list and
 * open their own. Most steps tap what a user would tap, then compare the rows in `list.feed` with
 * what the filters should let through.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { send } from '../../../standin/server/send.ts'
import { offerPageFunctions } from '../../../start/functions/pageFunctions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { addQuickFilter } from '../../../wire/search/tagging.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { ZynLinkContainer } from '../list/ZynLinkContainer.ts'

offerPageFunctions()

/**
 * Exact, since a name would otherwise match as part of a longer one, such as "Remove" within
 * another label.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
const sheet = page.getByRole('dialog')
const alert = page.getByRole('alertdialog')
const chip = (name: string) => sheet.getByText(name, { exact: true })
let list: ZynLinkContainer
/**
 * The different values of a field among the rows in view, sorted, so that a test can compare them
 * whatever the order of the rows. A missing value counts as an empty one.
 */
const shown = (field: string): string[] => [...new Set(list.feed.shown.map(({ data }) => data[field] ?? ''))].sort()

function open(name = 'sales_order'): void {
  list = new ZynLinkContainer(undefined, { name, type: 'T', title: 'Sales orders', id: '' })
  list.enter()
}

beforeEach(async () => {
  openStartPage()
  // Part of the key under which the reply about tags is kept on the device; a test below removes
  // that entry by its full name.
  session.user.userID = 'DEMO'
  await startAfresh()
  await enter('DEMO')
  open()
  // The rows must be there before the tap: with none, "Smart Filter" answers with an alert instead
  // of its screen.
  await expect.poll(() => list.feed.rows.length).toBe(30)
  await page.getByTitle('Smart Filter').click()
})
afterEach(async () => {
  // Gives back the real `fetch` after the test that replaces it.
  vi.restoreAllMocks()
  list.leave()
  await startAfresh()
})

test('rows follow each tap; "Find" holds beside it, and so do both for rows that come later', async () => {
  await chip('Draft').click()
  await chip('Confirmed').click()
  // Two values of one column widen the choice: either status will do. Different filters narrow it,
  // as the city and the amount do next.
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
  // Brings the second 30 rows. Both the chosen status and the words in "Find" have to be applied
  // to them without another tap.
  await list.feed.viewNextIterationalData()
  expect([list.feed.rows.length, shown('status'), shown('cust_name').every((name) => /dubh/i.test(name))]).toEqual([60, ['C'], true])
  await button('Take away: Status: Confirmed').click()
  // With the status taken away "Find" still holds, so more than one status among the rows shows
  // that just the one filter went.
  expect(shown('status').length).toBeGreaterThan(1)
})

test('"Cancel" gives back the rows as they were', async () => {
  await chip('Draft').click()
  await button('Cancel').click()
  expect([list.feed.shown.length, sheet.elements().length]).toEqual([30, 0])
})

test('a filter that the server will not remove stays; one that it has removed lets go of its rows', async () => {
  await chip('Draft').click()
  await button('Done').click()
  await page.getByTitle('Smart Filter').click()
  const remove = async (): Promise<void> => {
    await button('More for Status').click()
    await button('Remove').click()
    await alert.getByRole('button', { name: 'Remove' }).click()
  }
  // Holds for one request: the same steps succeed the second time with nothing reset in between.
  await letFail({ what: 'refused', action: 'REMOVE_QUICK_FLTR_DTL' })
  await remove()
  await alert.getByRole('button').click()
  // The refused removal must leave both the filter and its selection alone.
  expect(shown('status')).toEqual(['D'])
  await remove()
  await expect.poll(() => list.feed.shown.length).toBe(30)
  expect(chip('Draft').query()).toBeNull()
  // The selection from before the screen was opened had it.
  await button('Cancel').click()
  expect(button('Take away: Draft').query()).toBeNull()
})

test('"All" of a column leaves it without a filter: what comes later is there, too', async () => {
  await chip('Draft').click()
  await sheet.getByRole('group', { name: 'Status' }).getByText('All').click()
  expect([list.feed.shown.length, button('Take away: Draft').query()]).toEqual([30, null])
})

test('a new condition keeps its signs, and is known at the next opening', async () => {
  await button('Add New').click()
  await page.getByText('Filter by expression').click()
  await button('Next').click()
  await button('Finish').click()
  await expect.element(alert).toHaveTextContent('FilterName Is Empty !')
  await alert.getByRole('button').click()
  // Differs from the existing "Over 10,000" in its first letter's case alone, and is still turned
  // down as a duplicate below.
  await sheet.getByLabelText('Filter Name').fill('over 10,000')
  await sheet.getByLabelText('Field').selectOptions('Name')
  await sheet.getByLabelText('Operator').selectOptions('CONTAINS')
  // The double quotes enclose the text and aren't searched for; the apostrophe and the accents
  // within them have to survive the way to the server and back.
  await sheet.getByLabelText('Value').fill('"Chez l\'Aîné"')
  // Something has been entered, so Escape has to ask before it drops the form.
  await userEvent.keyboard('{Escape}')
  await alert.getByRole('button', { name: 'Keep editing' }).click()
  await button('Finish').click()
  await expect.element(alert).toHaveTextContent('Filter Already Exits')
  await alert.getByRole('button').click()
  await sheet.getByLabelText('Filter Name').fill('Chez')
  await button('Finish').click()
  await chip('Chez').click()
  expect(shown('cust_name').every((name) => name.includes("Chez l'Aîné"))).toBe(true)
  // `every` is true of an empty list, so the check above proves something only if rows are left.
  expect(list.feed.shown.length).toBeGreaterThan(0)
})

test('in a browser the values of a filter are kept: they hold from the start the next time', async () => {
  session.page.callerInterface = 'BROWSER'
  await button('Add New').click()
  await button('Next').click()
  await sheet.getByLabelText('Filter Name').fill('Terms')
  await sheet.getByLabelText('Column').selectOptions('Payment terms')
  await page.getByText('One at a time').click()
  await page.getByText('Enable By Default').click()
  await button('Finish').click()
  // Taken from a loaded row, so at least one row is sure to match.
  const terms = list.feed.rows[0]!.data.terms!
  await chip(terms).click()
  expect(shown('terms')).toEqual([terms])
  await button('More for Terms').click()
  await button('Save Values').click()
  // Waits for the menu to go before the list is left and opened anew.
  await expect.element(button('Save Values')).not.toBeInTheDocument()
  list.leave()
  open()
  // Nothing was tapped in the new list: the saved value came with the filter, which is enabled by
  // default.
  await expect.element(button(`Take away: Payment terms: ${terms}`)).toBeVisible()
  await expect.poll(() => shown('terms')).toEqual([terms])
})

test('while the server has not said which tags and filters there are, "Tag" asks again; what holds from the start does so then, and only once', async () => {
  const more = { form: '1', gui: 'C', type: 'E', column: '', values: [], isDefault: true } as const
  // Sent past the screen, so the condition is at the server before the next list asks for its
  // filters.
  await send(addQuickFilter, { object: 'sales_order', filter: { ...more, name: 'Drafts', title: 'Drafts', expression: "status = 'D'" } })
  list.leave()
  await ZynStorage.removeItem('GET_TAG_DTL_sales_order_DEMO') // the phone would have the last reply
  await letFail({ what: 'status 500', action: 'GET_TAG_DTL' })
  open()
  await expect.poll(() => list.feed.rows.length).toBe(30)
  // The request for the filters failed, so the default condition is still unknown and can't narrow
  // the rows.
  expect(shown('status').length).toBeGreaterThan(1)
  await page.getByRole('gridcell', { name: 'Draft' }).first().click()
  await button('More actions').click()
  // The option is offered although no tags are known, and tapping it repeats the request. That
  // first successful reply also brings the default into force.
  await button('Tag').click()
  await expect.element(sheet.getByText('Call back')).toBeVisible()
  expect(shown('status')).toEqual(['D'])
  // Who has taken it away doesn't get it back when they are asked for once more.
  await button('Close').click()
  await button('Take away: Drafts').click()
  await page.getByTitle('Smart Filter').click()
  await button('More for Status').click()
  await button('Remove').click()
  // The server may have acted although no answer came. Asking again then isn't the first reply any
  // more, so "Drafts" must not be chosen anew.
  await letFail({ what: 'lost answer', action: 'REMOVE_QUICK_FLTR_DTL' })
  await alert.getByRole('button', { name: 'Remove' }).click()
  await expect.element(alert).toHaveTextContent('it may have been done all the same')
  await alert.getByRole('button').click()
  expect(shown('status').length).toBeGreaterThan(1)
})

test('a filter whose field is gone says so, at the opening and when it is chosen, and hides nothing', async () => {
  const more = { form: '1', gui: 'C', type: 'E', column: '', values: [], isDefault: true } as const
  // The condition asks for a field that the object doesn't have, so no test for rows can be made
  // of it.
  await send(addQuickFilter, { object: 'sales_order', filter: { ...more, name: 'Old', title: 'Old', expression: "gone = '1'" } })
  list.leave()
  open()
  const told = async (): Promise<void> => {
    await expect.element(alert).toHaveTextContent('“Old” can’t be used')
    await alert.getByRole('button').click()
  }
  await told()
  await page.getByTitle('Smart Filter').click()
  await chip('Old').click()
  await told()
  // An unusable condition is left out of the selection, so all 30 rows stay in view and its box
  // springs back to unticked.
  expect([list.feed.shown.length, page.getByRole('checkbox', { name: 'Old' }).query()?.matches(':checked')]).toEqual([30, false])
})

test('words that come late take the place of their codes, in the open filter and in what is chosen', async () => {
  list.leave()
  // Kept before the spy takes its place; calling `globalThis.fetch` inside the spy would call the
  // spy again without end.
  const { fetch } = globalThis
  let bringWords = (): void => {}
  const wanted = new Promise<void>((resolve) => {
    bringWords = resolve
  })
  // Holds back just the requests for price lists until `bringWords` is called; the others pass
  // straight through.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, request) => {
    if (String(address).includes('price_lists')) await wanted
    return fetch(address, request)
  })
  open('customer')
  await expect.poll(() => list.feed.rows.length).toBe(30)
  await page.getByTitle('Smart Filter').click()
  // Until the words arrive, the value is offered under its bare code.
  await chip('R').click()
  bringWords()
  // Nothing is chosen again: the choice made as "R" has to appear under its words in both places.
  await expect.element(chip('Retail 2027')).toBeVisible()
  await expect.element(button('Take away: Price list: Retail 2027')).toBeInTheDocument()
})
