/*
 * Drives a list and its scope panel in a real browser, from writing and removing filters to the
 * rows that a search brings. Each test gets a new start page and a server that was started afresh
 * and entered as the same user. The list under test is shared through one variable, which the
 * clean-up uses to leave it. Failures are ordered with `letFail` right before the click that
 * should meet them, and changes that take time are polled for.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { offerPageFunctions } from '../../../start/functions/pageFunctions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { addScreens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynLinkContainer } from '../list/ZynLinkContainer.ts'

offerPageFunctions()

/**
 * Exact, because a loose match also takes longer names: "Edit: Over" would find "Edit: Over ? EUR
 * from ?" as well.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
const dialog = page.getByRole('alertdialog')
/**
 * Reads the page anew at each call, so that it can be polled until the filters have changed.
 */
const names = () =>
  page
    .getByRole('checkbox')
    .elements()
    .map((box) => (box as HTMLInputElement).title)

/**
 * Left after each test, so a test that doesn't call `open` has to set it itself.
 */
let list: ZynLinkContainer
async function open(name = 'sales_order'): Promise<void> {
  list = new ZynLinkContainer(undefined, { name, type: 'T', title: name, id: '' })
  list.enter()
  await button('Scope').click()
  // The tests click within the panel right away, so it has to be in sight first.
  await expect.element(page.getByText('Custom Conditions')).toBeVisible()
}

beforeEach(async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await startAfresh()
  await enter('DEMO')
})
afterEach(() => list.leave())

test('scripts find what a filter asks for, and how it is compared', async () => {
  await open()
  // Both inputs belong to "Over ? EUR from ?", which has two prompts of one value each. The ends
  // of a range would carry other classes and not be found here.
  const asked = [...document.querySelectorAll('input.homePgFiltTxBxPmpt')]
  expect(asked.map((input) => input.getAttribute('operator'))).toEqual(['>', 'CONTAINS'])
})

test('who changes a filter in use for this page searches by what he has changed, not by both', async () => {
  await open()
  const isTicked = (name: string): boolean => (page.getByRole('checkbox', { name, exact: true }).element() as HTMLInputElement).checked
  // The name turns the tick on and off, so it is clicked only if the filter isn't in use yet.
  if (!isTicked('Still to deliver')) await page.getByText('Still to deliver', { exact: true }).click()
  await button('Edit: Still to deliver').click()
  await page.getByLabelText('Filter Name').fill('To pack')
  // The filter is kept at the server, so this switch starts on; the click makes the change one for
  // this page alone.
  await page.getByText('Add To Permanent Filter').click()
  await button('Done').click()
  // The kept filter stays as it was beside the new one, which comes first. Only the tick moves
  // over, or the search would use both.
  await expect.poll(names).toEqual(['To pack', 'Over ? EUR from ?', 'Still to deliver'])
  await expect.poll(() => ['To pack', 'Still to deliver'].map(isTicked)).toEqual([true, false])
})

test('a filter that the server refuses is not there, and what was written stays; by another name it takes the place of the old one', async () => {
  await open()
  await button('Edit: Still to deliver').click()
  await page.getByLabelText('Filter Name').fill('To deliver')
  await letFail({ what: 'error', action: 'SAVE_FILTER', message: 'No more filters for you' })
  await button('Done').click()
  await expect.element(dialog).toHaveTextContent('No more filters for you')
  await dialog.getByText('OK').click()
  // The name differs from what the editor began with, so leaving asks first, and "Keep editing"
  // has to bring back what was written.
  await userEvent.keyboard('{Escape}')
  await dialog.getByRole('button', { name: 'Keep editing' }).click()
  await expect.element(page.getByLabelText('Filter Name')).toHaveValue('To deliver')
  await button('Cancel').click()
  expect(names()).toEqual(['Over ? EUR from ?', 'Still to deliver'])

  await button('Edit: Still to deliver').click()
  await page.getByLabelText('Filter Name').fill('To deliver')
  await button('Done').click()
  // The old name is gone because the editor saves under the new one and then removes the old. The
  // filter saved last is listed first.
  await expect.poll(names).toEqual(['To deliver', 'Over ? EUR from ?'])

  // The new name is there, whatever becomes of the old one.
  await button('Edit: To deliver').click()
  await page.getByLabelText('Filter Name').fill('Later')
  // Saving succeeds here and only the removal of the old name fails, so both names remain.
  await letFail({ what: 'refused', action: 'DELETE_FILTER' })
  await button('Done').click()
  await expect.element(dialog).toHaveTextContent('The new filter is saved, the old one couldn’t be removed')
  await dialog.getByText('OK').click()
  await expect.poll(names).toEqual(['Later', 'To deliver', 'Over ? EUR from ?'])
  // One of this page goes alone, and what it has hidden shows again.
  await button('Edit: Later').click()
  await page.getByText('Add To Permanent Filter').click()
  await button('Done').click()
  // "Later" now exists twice, once for this page and once at the server, hidden by the first.
  // Round one removes that of the page, and the hidden one shows again, which leaves 3 names;
  // round two removes it at the server and leaves 2.
  for (const left of [3, 2]) {
    await page.getByTitle('Later').click({ force: true })
    await button('Remove selected').click()
    await dialog.getByText('Remove', { exact: true }).click()
    await expect.poll(names).toHaveLength(left)
  }

  await page.getByTitle('To deliver').click({ force: true })
  await letFail({ what: 'refused', action: 'DELETE_FILTER' })
  // The refusal is used up by the first round, which ends in an extra message and an unchanged
  // list. The filter is still ticked, so the second round removes it without another click on its
  // box.
  for (const left of [['To deliver', 'Over ? EUR from ?'], ['Over ? EUR from ?']]) {
    await button('Remove selected').click()
    await expect.element(dialog).toHaveTextContent('To deliver')
    await dialog.getByText('Remove', { exact: true }).click()
    if (left.length > 1) await dialog.getByText('OK').click()
    await expect.poll(names).toEqual(left)
  }
})

test('conditions are joined and taken out, at most five; a prompt marks its place in the name', async () => {
  await open()
  await button('Add').click()
  const name = page.getByLabelText('Filter Name')
  const groups = () => page.getByRole('group').elements()
  const choose = async (index: number, label: string, option: string) =>
    page.getByRole('group').nth(index).getByLabelText(label).selectOptions(option)
  // The first condition is still empty, so it can't be joined to another.
  await page.getByText('And', { exact: true }).click()
  await expect.element(dialog).toHaveTextContent('No Filter Expression Is Created !')
  await dialog.getByText('OK').click()
  await name.fill('Why? Over')
  // "Or" on each of the first four lines adds the next one. On the fifth it would add a sixth, and
  // is refused.
  for (const index of [0, 1, 2, 3, 4]) {
    await choose(index, 'Field', 'Amount')
    await choose(index, 'Operator', '>')
    await page.getByText('Or', { exact: true }).nth(index).click()
  }
  await expect.element(dialog).toHaveTextContent('Maximum 5 filter conditions are allowed')
  await dialog.getByText('OK').click()
  // The first line's button takes out the line after it, so the first condition is the one that is
  // left.
  for (const count of [4, 3, 2, 1]) {
    await button('Remove the next condition').first().click()
    expect(groups()).toHaveLength(count)
  }
  await choose(0, 'Compare with', 'Prompt')
  // The name has a question mark already, so the prompt adds none. "Over" has none, and gets one
  // below that goes again with the prompt.
  await expect.element(name).toHaveValue('Why? Over')
  await choose(0, 'Compare with', 'Value')
  await name.fill('Over')
  await choose(0, 'Compare with', 'Prompt')
  await expect.element(name).toHaveValue('Over?')
  await choose(0, 'Compare with', 'Value')
  await expect.element(name).toHaveValue('Over')
  await button('Done').click()
  // The condition compares with a value again, and that value is empty, so the form holds the
  // filter back.
  await expect.element(page.getByRole('alert')).toHaveTextContent('Please fill this in')

  // Looked for is any amount, whatever the fields of a record take.
  await page.getByLabelText('Value', { exact: true }).click()
  // Typed key by key, so that the field gets to judge the minus sign and each decimal as it comes.
  await userEvent.keyboard('-0.125')
  await button('Done').click()
  await button('Edit: Over').click()
  await expect.element(page.getByLabelText('Value', { exact: true })).toHaveValue('-0.125')
})

test('a list that needs a value asks for it before it loads', async () => {
  list = new ZynLinkContainer(undefined, { name: 'invoice', type: 'T', title: 'Invoices', id: '' })
  list.enter()
  await button('Search').click()
  await expect.element(dialog).toHaveTextContent('Search parameter is mandatory, Please specify search parameter !')
  await dialog.getByText('OK').click()
  const customer = page.getByRole('combobox', { name: 'Customer' })
  await expect.element(customer).toHaveFocus()
  // The search was stopped before anything was loaded.
  expect(list.feed.rows).toHaveLength(0)

  await customer.fill('C1022')
  await page.getByRole('combobox', { name: 'Period' }).selectOptions('Year')
  await page.getByRole('textbox', { name: 'Year' }).fill('2026')
  await button('Search').click()
  await expect.poll(() => list.feed.rows.length).toBeGreaterThan(3)
  const { rows } = list.feed
  // Each row is reduced to its customer and whether its status is P. A set with the single entry
  // "C1022,false" therefore proves both for all rows at once.
  expect(new Set(rows.map(({ data }) => [data.cust_code, data.status === 'P'].join()))).toEqual(new Set(['C1022,false']))
  await button('Take away: Not paid yet').click()
  await expect.poll(() => list.feed.rows.some(({ data }) => data.status === 'P')).toBe(true)
})

test('who may not add records is offered none, neither by the list nor by a link', async () => {
  // The test only looks at whether a new record is offered and never opens the editor, so its
  // loading may fail.
  addScreens({ editor: () => Promise.reject() })
  list = new ZynLinkContainer(undefined, { name: 'sales_order', type: 'T', title: 'Sales orders', id: '' })
  const { details } = list.feed
  list.enter()
  // Seen first with the rights as they came, so that its absence later is due to the changed
  // rights.
  await expect.element(button('New order')).toBeVisible()
  details.object = { ...details.object, rights: 'EV' }
  list.feed.refresh()
  expect(list.element.querySelector('.afloat')).toBeNull()
})

test('a long filter is saved; one in use that asks for a value from now on leaves no rows of the old question', async () => {
  await open()
  await button('Add').click()
  await page.getByLabelText('Filter Name').fill('Not there')
  await page.getByLabelText('Field').selectOptions('City')
  await page.getByLabelText('Operator').selectOptions('!=')
  // 20,000 characters. No city is called that, so != still lets rows through.
  await page.getByLabelText('Value', { exact: true }).fill('Lyon'.repeat(5000))
  await button('Done').click()
  await button('Search').click()
  await expect.poll(() => list.feed.rows.length).toBe(30)
  await button('Scope').click()
  await button('Edit: Not there').click()
  // The filter is in use and now asks for a value that nobody has entered.
  await page.getByLabelText('Compare with').selectOptions('Prompt')
  await button('Done').click()
  // The first "Close" is answered by a message, which "OK" dismisses; the second one closes the
  // panel.
  for (const press of ['Close', 'OK', 'Close']) await button(press).click()
  await expect.element(page.getByText('What are you looking for?')).toBeVisible()
  // The 30 rows answered the earlier question, and may not stay under one that is incomplete.
  expect(list.feed.rows).toHaveLength(0)
})
