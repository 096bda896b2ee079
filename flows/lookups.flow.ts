import { expect, type Locator, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { button, enterInto, field, message, openOrders, order, startWork } from './goToWork.ts'

/**
 * A name given as text matches any option that contains it, whatever the case, so several can fit.
 * Where that may happen the caller adds first().
 */
const suggestion = (page: Page, name: string): Locator => page.getByRole('listbox').getByRole('option', { name })
/** The open list of a field. */
const list = (page: Page, title: string): Locator => page.getByRole('dialog', { name: title })

/**
 * The button has the same name at each field, so it is looked for inside the box that holds the
 * field in question. The dialog that opens may have another title than the field: 'Bottle to
 * taste' opens the list 'Wines'.
 */
async function openList(page: Page, of: string): Promise<void> {
  await page
    .locator('.field', { has: field(page, of) })
    .getByRole('button', { name: 'Choose from the list' })
    .tap()
}
/**
 * Also exchanges a customer that is already there: pressSequentially adds to what a field holds,
 * so it is emptied first. The keys come one by one, as from a keyboard. The wait for 'Name' at the
 * end makes sure that the choice has reached the form before the caller goes on.
 */
async function chooseCustomer(page: Page, typed: string, name: string): Promise<void> {
  await field(page, 'Customer').fill('')
  await field(page, 'Customer').pressSequentially(typed)
  await suggestion(page, name).tap()
  await expect(field(page, 'Name')).toHaveValue(name)
}

test.beforeEach(async ({ page }) => {
  await startWork(page)
  await openOrders(page)
  await button(page, 'New order').tap()
})

test('an order is put together with the thumb, and comes back as it was entered', async ({ page }) => {
  // A scanned address is no customer. Whoever reads that still has a page as wide as his phone.
  await field(page, 'Customer').fill(`https://tornholm.example/${'orders'.repeat(20)}`)
  await expect(page.getByText('Nothing found for')).toBeVisible()
  // The address has 145 characters and no space. If it did not break, it could widen the page
  // beyond the viewport. The width is measured once, without retries, so the message has to be
  // visible before.
  expect(await page.evaluate(() => innerWidth)).toBe(page.viewportSize()!.width)
  await chooseCustomer(page, 'epi', 'Épicerie Bélanger-Côté & Fils')
  await page.getByText('Delivery', { exact: true }).tap()
  await enterInto(page, 'Not before', '7:30')
  await enterInto(page, 'From', '24-Dec-2027')
  await enterInto(page, 'To', '02-Jan-2028')
  await page.locator('.switch', { has: page.getByLabel('Call first') }).tap()
  // What is half typed begins the search and becomes no contact.
  await field(page, 'Contacts').pressSequentially('he')
  await openList(page, 'Contacts')
  await expect(list(page, 'Contacts').getByRole('combobox')).toHaveValue('he')
  // One search has to offer both, so 'he' must also find the 'Hé' in Hébert. The list stays open
  // after a choice, and 'Done' closes it.
  for (const name of ['Cécile Hébert', 'Hervé Boucher']) await list(page, 'Contacts').getByRole('option', { name }).tap()
  await list(page, 'Contacts').getByRole('button', { name: 'Done' }).tap()
  // Each contact brings a button to remove it. Two of them mean that 'he' was not taken as a third
  // contact.
  await expect(page.getByRole('button', { name: /^Remove/ })).toHaveCount(2)

  await page.getByText('Service', { exact: true }).tap()
  await openList(page, 'Bottle to taste')
  await list(page, 'Wines').getByRole('combobox').fill('riesling 2019')
  await list(page, 'Wines').getByRole('option').first().tap()
  await expect(field(page, 'Wine')).toHaveValue(/Riesling 2019/)
  await enterInto(page, 'Discount in %', '10')
  await page.locator('label', { has: page.getByLabel('4/5') }).tap()
  const entered = ['Not before', 'From', 'To', 'Bottle to taste', 'Wine', 'Discount in %']
  // Read back from the form and not copied from what was typed, because a field may write '7:30'
  // in its own way. Promise.all keeps the order, so values[place] belongs to entered[place], also
  // in the loop after reopening.
  const values = await Promise.all(entered.map((name) => field(page, name).inputValue()))

  await button(page, 'Next').tap()
  await page.getByText('Delivery in cooled boxes').tap()
  await enterInto(page, 'Quantity', '2')
  await button(page, 'Done').tap()
  await button(page, 'Finish').tap()
  await expect(page.getByText('Transaction Completed #ID SO-10001')).toBeVisible()
  // The same amount is expected again in the order's row once the receipt is closed.
  await expect(page.getByRole('row', { name: 'Total EUR 22.50' })).toBeVisible()
  await button(page, 'Close').tap()
  await expect(order(page, '10001')).toContainText('22.50')

  await order(page, '10001').tap()
  await button(page, 'More actions').tap()
  await page.getByText('Edit', { exact: true }).tap()
  await page.getByText('Delivery', { exact: true }).tap()
  await page.getByText('Service', { exact: true }).tap()
  // The expectation repeats until the reopened form has been filled, which a single reading would
  // not wait for.
  for (const [place, name] of entered.entries()) await expect(field(page, name)).toHaveValue(values[place]!)
  await expect(page.getByLabel('Call first')).toBeChecked()
  await expect(page.getByLabel('4/5')).toBeChecked()
  await expect(page.getByText('Hervé Boucher')).toBeVisible()
})

test('what a customer could choose goes when another customer takes his place', async ({ page }) => {
  await page.getByText('Service', { exact: true }).tap()
  await page.getByText('Delivery', { exact: true }).tap()
  await chooseCustomer(page, 'epi', 'Épicerie Bélanger-Côté & Fils')
  const prices = page.getByLabel('Price list')
  // Only remembered to be compared: the second customer must bring another price list, whichever
  // that is.
  const before = await prices.inputValue()
  await openList(page, 'Contacts')
  await list(page, 'Contacts').getByRole('option', { name: 'Cécile Hébert' }).tap()
  await list(page, 'Contacts').getByRole('button', { name: 'Done' }).tap()
  await field(page, 'Bottle to taste').pressSequentially('neb 2015')
  // More than one bottle may fit the name and the year, so the first is taken.
  await suggestion(page, 'Nebbiolo 2015').first().tap()
  await expect(field(page, 'Wine')).toHaveValue(/Nebbiolo 2015/)

  // Everything below was chosen under the first customer. The price list has to change, while
  // bottle, wine and contact have to go without anybody emptying them.
  await chooseCustomer(page, 'bjørn', 'Bjørnstad Dagligvare AS')
  await expect(prices).not.toHaveValue(before)
  await expect(field(page, 'Bottle to taste')).toHaveValue('')
  await expect(field(page, 'Wine')).toHaveValue('')
  await expect(page.getByText('Cécile Hébert')).toBeHidden()
})

test('a server that answers late never brings back what was typed before', async ({ page }) => {
  await letFail({ what: 'late', ms: 2000, action: 'AUTO_SEARCH_POPHELP' }, page.request)
  await field(page, 'Customer').pressSequentially('gr')
  await expect(page.getByText('The values are on their way')).toBeVisible()
  // Typed while the answer to 'gr' is still outstanding, as the line before has made sure. That
  // answer comes later than the new search and must not replace its result.
  await field(page, 'Customer').fill('bjør')
  await expect(suggestion(page, 'Bjørnstad Dagligvare AS')).toBeVisible()
  // Suggestions for 'gr' that were mixed in would raise the count.
  await expect(page.getByRole('listbox').getByRole('option')).toHaveCount(1)
  await suggestion(page, 'Bjørnstad Dagligvare AS').tap()

  // Who has gone on is not called back.
  await letFail({ what: 'late', ms: 2000, action: 'OBJ_POPHELP' }, page.request)
  await page.getByText('Service', { exact: true }).tap()
  // Listening begins before the list is opened, since a response that came earlier would be
  // missed, and it is awaited only after the list is closed. The & at the end keeps out actions
  // whose names merely begin like this one. A request without a body has null as its data and
  // counts as no match.
  const answered = page.waitForResponse((answer) => answer.request().postData()?.includes('ACTION=OBJ_POPHELP&') ?? false)
  await openList(page, 'Bottle to taste')
  await list(page, 'Wines').getByRole('button', { name: 'Close' }).tap()
  // Before the late answer is there, the two checks below would pass without proving anything.
  // With it, the closed list must not open again, and no message may appear.
  await answered
  await expect(list(page, 'Wines')).toBeHidden()
  await expect(message(page)).toBeHidden()
})

test('without a network the lists that were here before serve, and others say what they need', async ({ page, context }) => {
  await chooseCustomer(page, 'epi', 'Épicerie Bélanger-Côté & Fils')
  await page.getByText('Service', { exact: true }).tap()
  await context.setOffline(true)
  await field(page, 'Customer').fill('')
  // 'bjørn' has not been typed in this test while there was a network, so the suggestion cannot be
  // the kept answer to the same search.
  await chooseCustomer(page, 'bjørn', 'Bjørnstad Dagligvare AS')
  // The wines were not opened before the network went, so here the list has to say what it lacks
  // instead of standing empty.
  await openList(page, 'Bottle to taste')
  await expect(list(page, 'Wines').getByRole('alert')).toContainText('These values are not on this device yet.')
  await context.setOffline(false)
  // The list that failed stays open and can be filled in place, without being opened again.
  await list(page, 'Wines').getByRole('button', { name: 'Ask the server again' }).tap()
  await expect(list(page, 'Wines').getByRole('option').first()).toBeVisible()
})
