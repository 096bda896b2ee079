import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { latestReplies } from '../../../kit/stores/latestReplies.ts'
import { writeDate } from '../../../kit/texts/dates.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { contents } from '../../contents.ts'
import { addEntries } from '../../host/mounting/entries.ts'
import { HostDashboard } from '../../host/mounting/HostDashboard.ts'
import { offerTrialFunctions } from '../../trial/pageFunctions.ts'
import { FilterParametersService } from '../filters/FilterParametersService.ts'

addEntries(contents)
// Data models come from the client.
offerTrialFunctions()

const heard: unknown[] = []
/**
 * The id in the markup and `target-id` have to agree, and tests find a dashboard again by it, as
 * with `#place_my_day`. Nothing is awaited here, so a test has to wait for something visible
 * before it reads the page.
 */
function place(name: string, data: object = {}): void {
  document.body.insertAdjacentHTML('beforeend', `<div id="place_${name}"></div>`)
  const config = new HostDashboard.pluginConfig()
  for (const [key, value] of Object.entries({ compData: data, 'target-id': `place_${name}`, cacheComp: false, metadataname: name }))
    config.put(key, value)
  // Subscribed before loading, so that events sent during the load are heard as well.
  const emitter = new HostDashboard.pluginEvtEmitter()
  emitter.subscribe((event) => heard.push(event))
  HostDashboard.loadDashboard('dashboard', config, {}, emitter)
}

const button = (name: string | RegExp) => page.getByRole('button', { name })
/**
 * Waits for the words, then closes the dialog, so that a later check can't meet this one again.
 */
const alert = async (words: string): Promise<void> => {
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent(words)
  await page.getByRole('alertdialog').getByRole('button').click()
}
/**
 * Row headings of every dashboard on the page, in document order.
 */
const names = (): string[] => [...document.querySelectorAll('dashboard-entry tbody th')].map(({ textContent }) => textContent.trim())

beforeEach(async () => {
  document.body.replaceChildren()
  localStorage.clear()
  // Has to follow the clearing, which would wipe both. The user name also ends the storage keys
  // that tests write, as in `todayDEMO`.
  Object.assign(localStorage, { userName: 'DEMO', APPL_DATE_FORMAT: 'dd-MMM-yyyy' })
  await latestReplies.forget('DEMO')
  // Emptied in place, since the emitters push into this very array.
  heard.length = 0
  await startAfresh()
  await enter('DEMO')
})
afterEach(() => {
  forgetUser()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a region that is chosen changes this dashboard alone, and stands in the filter when that is opened again', async () => {
  place('sales_explorer')
  place('my_day')
  await expect.element(page.getByText('Denmark').first()).toBeVisible()
  await vi.waitFor(() => expect(heard).toContainEqual({ id: 'subtitle', value: expect.stringMatching(/^\w+ \d{4}/) }))
  await vi.waitFor(() => expect(document.querySelector('#place_my_day .timeline')).not.toBeNull())
  // Kept from before the region changes; the same text at the end shows that the other dashboard
  // was left alone.
  const calls = document.querySelector('#place_my_day .timeline')!.textContent
  const scope = page.elementLocator(document.querySelector('#place_sales_explorer #OPTtrialbalance')!)
  const chooseItaly = async (): Promise<void> => {
    await scope.click()
    await button('Choose Region').click()
    await page.getByRole('listbox').getByText('Italy').click()
    await button('Done').click()
  }
  await chooseItaly()
  // Closing without Apply must drop the choice: more than two names remain, where an applied one
  // leaves just Italy.
  await button('Close').click()
  expect(names().length).toBeGreaterThan(2)
  await chooseItaly()
  await button('Apply').click()
  await vi.waitFor(() => expect(names()).toEqual(['Italy']))
  await vi.waitFor(() => expect(heard).toContainEqual({ id: 'subtitle', value: 'Region Italy' }))
  expect(document.querySelector('#place_my_day .timeline')!.textContent).toBe(calls)
  await scope.click()
  await expect.element(button('Take out Italy')).toBeVisible()
})

test('what lies behind a figure is narrowed by it and by the filters around, and ends when it is closed', async () => {
  FilterParametersService.setFilterParameters('all_widgets', { region: ['DE'] })
  // The server has described it anew since.
  localStorage.customers_inDEMO = JSON.stringify({ view: [{ name: 'Old' }] })
  place('all_widgets')
  await button(/^Charts/).click()
  await page.getByText('Tables').click()
  await page.getByTitle('Refresh').click()
  await button('Germany').click()
  // Gives an empty string when nothing is open, which is how the last step knows that it has
  // closed.
  const behind = (): string => document.querySelector('.drilled')?.textContent ?? ''
  await vi.waitFor(() => expect(behind()).toContain('Schönfelder'))
  // The request still means Germany while the dashboard around it now means Norway. Both narrow
  // the rows, so none is left.
  FilterParametersService.setFilterParameters('all_widgets', { region: ['NO'] })
  await vi.waitFor(() => expect(behind()).toContain('No Data'))
  await page.elementLocator(document.querySelector('.drilled .closeButtonStyle')!).click()
  await vi.waitFor(() => expect(behind()).toBe(''))
})

test('a link starts from a row, or says that one is missing; one that leads nowhere says so, too', async () => {
  const opened = vi.fn()
  vi.stubGlobal('invokeDashboardLink', opened)
  place('all_widgets')
  await button(/^Charts/).click()
  await page.getByText('Tables').click()
  const follow = async (): Promise<void> => {
    await button('Links').click()
    await page.getByRole('dialog').getByText('Customer').click()
  }
  await expect.element(page.getByText('Café Grünwald').first()).toBeVisible()
  await follow()
  await alert('Please select a record.')
  await page.getByText('Café Grünwald').first().click()
  await follow()
  expect(opened).toHaveBeenCalledWith(
    expect.objectContaining({ pkFieldValue: 'C1015:', objName: 'customer', row: expect.objectContaining({ city: 'München' }) }),
  )
  // The row is still chosen, so the only thing lacking now is the page's function.
  vi.stubGlobal('invokeDashboardLink', undefined)
  await follow()
  await alert('“Customer” can’t be opened here.')
  // New figures drop the chosen row. The page's function is still undefined, so the alert that
  // follows also shows that a missing row is reported before a missing function.
  FilterParametersService.setFilterParameters('all_widgets', { region: ['XX'] })
  // Without this wait the link could still start from the old row.
  await expect.element(page.getByText('München')).not.toBeInTheDocument()
  await follow()
  await alert('Please select a record.')
})

test('the card of a record gets the key of the chosen row; an option that was chosen leaves the person who is linked', async () => {
  const load = vi.fn()
  vi.stubGlobal('loadComponent', load)
  place('markets')
  const card = button('Customer card')
  await card.click()
  await alert('Please select a record.')
  await page.getByText('Delikatessen Weißmüller').last().click()
  await card.click()
  expect(load).toHaveBeenCalledWith('customer-details', expect.stringContaining('"fieldValue":"C1071"'), undefined)
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()

  const opened = vi.fn()
  vi.stubGlobal('invokeDashboardLink', opened)
  place('all_widgets')
  await button(/^Charts/).click()
  await page.getByText('People').click()
  await page.getByLabelText('Options').selectOptions('On leave')
  await button('Deactivate this phone').click()
  // One row has to carry both: the option as `value`, and the key of the person it was chosen for.
  expect(opened).toHaveBeenCalledWith(
    expect.objectContaining({ pkFieldValue: 'E1042:', row: expect.objectContaining({ value: 'On leave' }) }),
  )
})

test('without a server a refresh keeps the figures, and says so once', async () => {
  vi.stubGlobal('checkNetwork', (tell: (isGood: boolean) => void) => tell(false))
  place('all_widgets')
  await expect.element(page.getByText('Key figures')).toBeVisible()
  await expect.element(page.getByText('of the plan')).toBeVisible()
  // Ordered only after figures are in sight, or there would be nothing to keep. Thirty times
  // leaves room for many requests of one refresh.
  await letFail({ what: 'status 500', times: 30 })
  await button(/^Today, /).click()
  await alert('It seems there is no network. Unable to refresh dashboard.')
  await expect.element(page.getByText('of the plan')).toBeVisible()
  // The figures kept are older than the time of the refresh, which is what puts “Not refreshed.”
  // before their age.
  await expect.element(page.getByText(/^Not refreshed\. As of Today/).first()).toBeVisible()
  // The one alert was closed above, so a second one would show here.
  expect(document.querySelector('[role=alertdialog]')).toBeNull()
})

test('newer figures don’t wait for a slow server to say what the dashboard shows, and come once however often they are asked for', async () => {
  place('my_day')
  await expect.element(page.getByText('Timeline')).toBeVisible()
  const requests = vi.spyOn(globalThis, 'fetch')
  await letFail({ what: 'late', ms: 3000, path: 'metadata' })
  // The delay keeps the first request under way while the second click of the double click
  // arrives; still just one may be sent.
  await letFail({ what: 'late', ms: 300, path: 'TodaysServlet' })
  const refresh = page.getByTitle('Refresh')
  await refresh.dblClick()
  await expect.element(refresh).toHaveAttribute('aria-busy', 'false')
  expect(requests.mock.calls.filter(([address]) => String(address).includes('TodaysServlet'))).toHaveLength(1)
  // Undone by hand, because `vi.unstubAllGlobals` doesn't restore spies.
  requests.mockRestore()

  document.body.replaceChildren()
  await letFail({ what: 'late', ms: 3000, path: 'metadata' })
  place('my_day', { refresh: 'true' })
  await expect.element(page.getByText('Timeline')).toBeVisible()
})

test('a dashboard that was left open over night asks for the figures of the new day, and says of which day they are', async () => {
  const filter = { col_name: 'DAY', col_descr: 'Day', type: '4', default_value: 'CURRENT_DATE', show_ontitle: '1' }
  // Puts a description with a day filter into storage before the dashboard is placed, so that its
  // subtitle names a date.
  localStorage.todayDEMO = JSON.stringify({ view: [{}], filters: { filter: [filter] } })
  place('today')
  place('my_day')
  await expect.element(button(/^Today, /)).toBeVisible()
  const requests = vi.spyOn(globalThis, 'fetch')
  heard.length = 0
  // 24 × 60 × 60 × 1000 ms is one day. Only `Date` is faked: timers run on, and waiting still
  // works.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 86_400_000 })
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.waitFor(() => expect(requests.mock.calls.some(([address]) => String(address).includes('TodaysServlet'))).toBe(true))
  await expect.element(button(/^Today, /)).toBeVisible()
  // `new Date()` is already the faked next day here, so a subtitle of the day before doesn't
  // match.
  const value = `Day ${writeDate(new Date(), 'dd-MMM-yyyy')}`
  await vi.waitFor(() => expect(heard).toContainEqual({ id: 'subtitle', value }))
  requests.mockRestore()
})

test('after a lost session a dashboard and its figures come by themselves, once the login has let their user back', async () => {
  const signedOut = vi.fn()
  vi.stubGlobal('componentSignedOut', signedOut)
  await letFail({ what: 'session over', path: 'metadata' })
  place('my_day')
  const comeBack = async (): Promise<void> => {
    await expect.element(page.getByText('Session timeout')).toBeVisible()
    expect(signedOut).toHaveBeenCalled()
    const board = document.querySelector('dashboard-entry')!
    // Read before the removal, after which the element has no parent. The same element goes back
    // in, not a new one, so it has to resume by itself.
    const around = board.parentElement!
    board.remove()
    await enter('DEMO')
    around.append(board)
  }
  // Ordered before the first return: the description then comes, and its figures meet a lost
  // session in turn. Hence two returns.
  await letFail({ what: 'session over', path: 'TodaysServlet' })
  await comeBack()
  await comeBack()
  await expect.element(page.getByText('Timeline')).toBeVisible()
})

test.each([
  ['when its user tries again', () => button('Try again').click()],
  ['once there is a network', () => dispatchEvent(new Event('online'))],
])('a dashboard that can’t be had comes %s', async (_, ask) => {
  await letFail({ what: 'error', message: 'The server is being mended.', path: 'metadata' })
  place('team')
  await expect.element(page.getByText('The server is being mended.')).toBeVisible()
  // Either a click to wait for or a plain event; awaiting suits both.
  await ask()
  await expect.element(page.getByText('Sessions and batteries')).toBeVisible()
})
