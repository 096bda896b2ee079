import { expect, type FrameLocator, type Locator, type Page } from 'playwright/test'

export const message = (page: Page): Locator => page.getByRole('alertdialog')
export const login = (page: Page): Locator => page.getByRole('button', { name: 'Login' })

/** Fills in the form as the user finds it at the bare address. */
export async function signIn(page: Page, user = 'DEMO', password = 'demo'): Promise<void> {
  await page.getByLabel('User Id').fill(user)
  await page.getByRole('textbox', { name: 'Password' }).fill(password)
  await login(page).tap()
}

/** From the accepted password to the first page, as whoever has saved it. */
export async function chooseWork(page: Page): Promise<void> {
  await page.getByText('Sales Force Automation').tap()
  await page.getByText('Århus cold store').tap()
  await expect(page.getByRole('heading', { name: 'Sales Force Automation' })).toBeVisible()
}

/** To a question or message of the client. */
export const answer = (page: Page, name: string): Promise<void> => message(page).getByRole('button', { name, exact: true }).tap()
export const savePassword = (page: Page): Promise<void> => answer(page, 'Save')

export async function goToWork(page: Page): Promise<void> {
  await savePassword(page)
  await chooseWork(page)
}

/** From a phone on which nobody has been to the first page of its user. */
export async function startWork(page: Page, address = '/'): Promise<void> {
  await page.goto(address)
  await signIn(page)
  await goToWork(page)
}

/** Its list of suggestions is called like the field itself. */
export const field = (page: Page, name: string): Locator => page.getByLabel(name, { exact: true }).and(page.locator('input, textarea'))

/** As a user types: the field is left when he taps something else. */
export async function enterInto(page: Page, name: string, value: string): Promise<void> {
  await field(page, name).fill(value)
  await field(page, name).blur()
}

export async function signOut(page: Page): Promise<void> {
  await button(page, 'Your details').tap()
  await button(page, 'Logout').tap()
}

/** To a connection of before, where there are others: the phone wants to feel its user's finger. */
export async function comeBack(page: Page, connection: string): Promise<void> {
  await page.getByText(connection).tap()
  await button(page, 'Touch the sensor').tap()
}

/** From the connections on this phone: another user sets up his own. */
export async function addUser(page: Page, user: string): Promise<void> {
  await button(page, 'Add New').tap()
  await signIn(page, user)
}

export const button = (page: Page | FrameLocator, name: string): Locator => page.getByRole('button', { name, exact: true })
/** A sales order in the list, by its number. */
export const order = (page: Page, number: string): Locator => page.locator('.row', { hasText: `SO-${number}` })

/** Through the menus, one entry after another. */
export async function followMenus(page: Page, ...entries: string[]): Promise<void> {
  for (const entry of entries) await page.getByText(entry, { exact: true }).first().tap()
}

export async function openOrders(page: Page): Promise<void> {
  await page.getByText('Explorer', { exact: true }).tap()
  await page.locator('.row').getByText('Sales', { exact: true }).tap()
  await page.getByText('Sales orders').tap()
}

/** The documents of an order of the list that is open. */
export async function openAttachments(page: Page, number: string): Promise<void> {
  if ((await order(page, number).getAttribute('aria-selected')) !== 'true') await order(page, number).tap()
  await button(page, 'More actions').tap()
  await button(page, 'Attachments').tap()
  await expect(page.getByRole('dialog', { name: /^Attachments : / })).toBeVisible()
}

/** What belongs together with an order of the list that is open. */
export async function openLinked(page: Page, number: string): Promise<void> {
  await order(page, number).tap()
  await button(page, 'More actions').tap()
  await button(page, 'Linked transactions').tap()
}
