import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { writeDashboardPages } from '../../../wire/figures/dashboardPages.ts'
import { heldRequests } from '../../core/requests/heldRequests.ts'
import { session } from '../../core/session.ts'
import { open } from './MZynDASHBOARD.ts'

beforeEach(async () => {
  openStartPage()
  localStorage.clear()
  forgetUser()
  // One test sets a platform, and the next must not inherit it.
  session.device.platform = undefined
  session.loginMode = 'MZ'
  session.user.userID = 'DEMO'
  heldRequests.release()
  await startAfresh()
  await enter('DEMO')
})

test('whoever had no pages finds them as soon as there are some', async () => {
  await letFail({ what: 'text', message: '<DASHBOARD/>', path: 'StaticDashboardServlet' })
  const first = open(undefined, {})
  first.enter()
  await expect.element(page.getByText('There are no dashboard pages for you.')).toBeVisible()
  first.leave()
  // The second board asks again and gets the usual pages. If the empty answer had been remembered,
  // page 4 would not be found.
  const next = open(undefined, { page: 4 })
  next.enter()
  await expect.element(page.getByRole('heading', { name: 'Open orders' })).toBeVisible()
  next.leave()
})

test('a page that shows by itself what lies behind a figure is told of the filters and of the touched row', async () => {
  const load = vi.fn()
  // The page is expected to call this global function, so a stub catches the name, the address and
  // the parent it is given.
  vi.stubGlobal('getModuleLoad', load)
  const board = open(undefined, { page: 1 })
  board.enter()
  await page.getByRole('button', { name: /Open orders/ }).click()
  vi.unstubAllGlobals()
  const [[name, address, parent]] = load.mock.calls as [[string, string, string]]
  // The address may be relative, which URL accepts only with a base.
  const { searchParams } = new URL(address, location.href)
  const count = searchParams.get('order_count')
  // The figure is compared with its own second mention under P1, so the test doesn't depend on its
  // amount. A missing one fails as well: Number(null) is 0.
  expect([name, Number(count) > 0, searchParams.get('P1')]).toEqual(['open_by_city', true, count])
  // Comparing lists checks the order too: the filters come before what belongs to the touched row.
  expect([...searchParams.keys()]).toEqual([
    'metadataname',
    'REGION',
    'PERIOD',
    'UNTIL',
    'CUSTOMER',
    'order_count',
    'P1',
    'CELL_VAL',
    'FLAG',
  ])
  // The third argument is the id of an element, which must be in the document for anything to be
  // loaded into it.
  expect(document.getElementById(parent)).not.toBeNull()
  board.leave()
})

// Each row has the text that is touched, then the account and the name expected in the request.
// Codes must stay text: read as a number, '007' would arrive as 7 and '0112' as 112. The names
// bring commas, ampersands and umlauts that have to survive the address.
test.each([
  ['007', '007', 'Berg, Sohn & Co'],
  ['Total Garden Supplies', '0112', 'Total Garden Supplies'],
  ['Großhandel Schönfelder GmbH & Co. KG', '044', 'Großhandel Schönfelder GmbH & Co. KG'],
])('the reports behind "%s" are asked for by what stands in its row', async (touched, account, name) => {
  const board = open(undefined, { page: 12 })
  board.enter()
  const requests = vi.spyOn(globalThis, 'fetch')
  await page.getByRole('region', { name: 'Accounts, EUR' }).getByText(touched, { exact: true }).click()
  const customer = page.getByRole('region', { name: 'Sales of the account, EUR' }).getByText(name, { exact: true })
  await expect.element(customer).toBeVisible()
  const asked = requests.mock.calls.map(([address]) => new URL(String(address), location.href).searchParams)
  requests.mockRestore()
  // Account and name must stand in the same request. Others may have been made as well, so it is
  // enough that one fits.
  expect(asked.map((one) => [one.get('account'), one.get('customer')])).toContainEqual([account, name])
  // These rows come from the phone, by the scope for which it has them.
  await customer.click()
  const onPhone = page.getByRole('region', { name: 'On this phone' })
  await expect.element(onPhone.getByText(name, { exact: true })).toBeVisible()
  // The name alone would also be visible in a full list; the number of rows shows that the scope
  // has narrowed it.
  expect(onPhone.getByRole('row').elements()).toHaveLength(2)
  board.leave()
})

test('a table is exported as its user has sorted it', async () => {
  // The spy lets the call through and only notes the Blob, from which the exported text is read
  // below.
  const saved = vi.spyOn(URL, 'createObjectURL')
  const board = open(undefined, { page: 12 })
  board.enter()
  const table = page.getByRole('region', { name: 'Accounts, EUR' })
  const names = (cells: Iterable<Element>): string[] => [...cells].map(({ textContent }) => textContent.trim())
  const column = table.getByRole('columnheader').last().getByRole('button')
  // Clicked twice, so that the export has to follow the latest sorting and not just the first.
  await column.click()
  await column.click()
  await page.getByRole('button', { name: 'Excel' }).first().click()
  await vi.waitFor(() => expect(saved).toHaveBeenCalled())
  // The exported sheet is HTML, so it can be parsed and its first column compared with the row
  // heads on the page, in order.
  const sheet = new DOMParser().parseFromString(await (saved.mock.calls[0]![0] as Blob).text(), 'text/html')
  expect(names(sheet.querySelectorAll('td:first-child'))).toEqual(names(table.element().querySelectorAll('tbody th')))
  saved.mockRestore()
  board.leave()
})

test('a total is that of the group in sight', async () => {
  const board = open(undefined, { page: 12 })
  board.enter()
  // The title has the exact figure and the text a short one that is cut, not rounded: 17,197 gives
  // 17K, and below 39,650 gives 39K, not 40K.
  await expect.element(page.getByTitle('17,197').first()).toHaveTextContent('17K')
  await page.getByRole('button', { name: 'Denmark' }).click()
  await expect.element(page.getByTitle('39,650').first()).toHaveTextContent('39K')
  board.leave()
})

test('the server’s page about a person is about the one whose row was touched, whichever of his figures it was', async () => {
  session.device.platform = 'ANDROID'
  const board = open(undefined, { page: 11 })
  board.enter()
  // A figure is touched and not the name, so the person has to be found from the row.
  await page.getByRole('cell', { name: '37' }).click()
  const dialog = page.getByRole('dialog', { name: 'Tomás Ó Súilleabháin' })
  await expect.element(dialog).toBeVisible()
  // The src property is always absolute, so no base is needed here.
  const { searchParams } = new URL(dialog.element().querySelector('iframe')!.src)
  expect([searchParams.get('metadataname'), searchParams.get('personName')]).toEqual(['compliancegrid', 'Tomás Ó Súilleabháin'])
  board.leave()
})

test('reports that begin with their filters ask for them by themselves, all in one sheet, and once', async () => {
  // The same report stands twice on the page, so the one sheet must offer its region filter twice.
  const component = { id: '', type: 'CLIENT', resource: 'open_orders', uri: '' }
  const pages = writeDashboardPages([{ id: 'P1', type: '', title: 'Orders', components: [component, component] }])
  await letFail({ what: 'text', message: pages, path: 'StaticDashboardServlet' })
  const board = open(undefined, { page: 1 })
  board.enter()
  const sheet = page.getByRole('dialog', { name: 'Analysis scope' })
  await expect.element(sheet.getByRole('button', { name: 'Choose Region' }).last()).toBeVisible()
  expect(sheet.getByRole('button', { name: 'Choose Region' }).elements()).toHaveLength(2)
  await sheet.getByRole('button', { name: 'Cancel' }).click()
  // Entering the same board again must not open the sheet a second time, even though nothing was
  // chosen.
  board.enter()
  // Waiting for this text first matters: the next check doesn't wait, and would pass too early on
  // a page that is still loading.
  await expect.element(page.getByText('Say first what you want to see.').last()).toBeVisible()
  expect(sheet.elements()).toEqual([])
  board.leave()
})

test('a value with a comma is still one when its list is opened again, and nothing else is chosen', async () => {
  // Cut at its comma, 'Berg, Sohn & Co' would become 'Berg' and 'Sohn & Co', which are both in the
  // list as well. CDATA lets the ampersand stand in the XML as it is.
  const values = ['Berg', 'Berg, Sohn & Co', 'Sohn & Co'].map((name) => `<value><![CDATA[${name}]]></value>`).join('')
  const metaData = `<Root><filters><filter field_name='CUSTOMER' label='Customer' type='6'>${values}</filter></filters><view/></Root>`
  await letFail({ what: 'text', message: JSON.stringify({ metaData }), path: 'ParentMetaDataServlet' })
  const board = open(undefined, { page: 5 })
  board.enter()
  await expect.element(page.getByText('No data found')).toBeVisible()
  await page.getByRole('button', { name: 'Analysis scope, views and pages' }).click()
  const choose = page.getByRole('button', { name: 'Choose Customer' })
  await choose.click()
  await page.getByText('Berg, Sohn & Co').first().click()
  await page.getByRole('button', { name: 'Done' }).click()
  await choose.click()
  // One value is counted. Had it been split when the list opened again, the button would say 2.
  await expect.element(page.getByRole('button', { name: 'Done (1)' })).toBeVisible()
  board.leave()
})

test('a region that is chosen is asked for by its code, in whichever order its list has code and name', async () => {
  const board = open(undefined, { page: 1 })
  board.enter()
  await page.getByRole('button', { name: 'Analysis scope, views and pages' }).click()
  // The name comes before the code here, so taking the first attribute would ask for "Denmark" and
  // not for "DK". It is prepared only now, just before the list is opened.
  await letFail({ what: 'text', message: '<Root><row name="Denmark" region="DK"/></Root>', path: 'DashboardFilterServlet' })
  await page.getByRole('button', { name: 'Choose Region' }).click()
  await page.getByText('Denmark').click()
  // The label goes on with a number once something is chosen, so only its beginning is compared.
  await page.getByRole('button', { name: /^Done/ }).click()
  await expect.element(page.getByRole('button', { name: 'Choose Region' })).toHaveAttribute('fieldvalue', 'DK')
  board.leave()
})

test('what couldn’t be had comes by itself once there is a network again', async () => {
  await letFail({ what: 'status 500', path: 'ParentMetaDataServlet' })
  const board = open(undefined, { page: 11 })
  board.enter()
  await expect.element(page.getByText('This couldn’t be loaded')).toBeVisible()
  // Only the event is sent, the browser was never offline. Nobody presses a button, so the report
  // has to try again by itself.
  dispatchEvent(new Event('online'))
  await expect.element(page.getByRole('heading', { name: 'Visits of the month' })).toBeVisible()
  board.leave()
})

test('a report in which nothing stands says so', async () => {
  await letFail({
    what: 'text',
    message: JSON.stringify({ metaData: '<Root><page_title>Later</page_title><view/></Root>' }),
    path: 'ParentMetaDataServlet',
  })
  const board = open(undefined, { page: 5 })
  board.enter()
  await expect.element(page.getByText('No data found')).toBeVisible()
  board.leave()
})

test('one place says how old the figures of a page are, and renews them all, also those of tiles', async () => {
  const board = open(undefined, { page: 5 })
  board.enter()
  const age = page.getByTitle('Refresh', { exact: true })
  await expect.element(age).toHaveTextContent(/^Today/)
  // Waits until the first figures are in. Otherwise their requests could be taken for those of the
  // refresh.
  await expect.element(age).toHaveAttribute('aria-busy', 'false')
  const requests = vi.spyOn(globalThis, 'fetch')
  await age.click()
  const asked = (): string[] => requests.mock.calls.map(([address]) => String(address))
  const tile = 'CurrentDaySummaryDetailServlet'
  // Tiles get their figures from an address of their own, so a request to it shows that they are
  // renewed too.
  await vi.waitFor(() => expect(asked().some((address) => address.includes(tile))).toBe(true))
  requests.mockRestore()
  board.leave()
})

test('whoever left his dashboard open over night finds the figures of the new day', async () => {
  // Only the date and intervals are faked. Timeouts stay real, as waiting for elements and answers
  // would stand still without them.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval'] })
  const board = open(undefined, { page: 6 })
  board.enter()
  await expect.element(page.getByText(/^Refreshed Today/)).toBeVisible()
  const requests = vi.spyOn(globalThis, 'fetch')
  // One day has 86,400,000 ms. Setting the clock runs no timers, so the interval is moved on
  // separately afterwards.
  vi.setSystemTime(Date.now() + 86_400_000)
  vi.advanceTimersByTime(60_000) // a tablet on the wall never sleeps
  await vi.waitFor(() => expect(requests.mock.calls.some(([address]) => String(address).includes('DashboardDataServlet'))).toBe(true))
  // The same words as before midnight, but they now have to be true of the new date.
  await expect.element(page.getByText(/^Refreshed Today/)).toBeVisible()
  vi.useRealTimers()
  requests.mockRestore()
  board.leave()
})
