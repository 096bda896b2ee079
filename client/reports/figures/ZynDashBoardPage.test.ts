import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { writeFigures } from '../../../wire/figures/componentData.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { heldRequests } from '../../core/requests/heldRequests.ts'
import { beginSession } from '../../core/requests/sessionCheck.ts'
import { addScreens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynDMHandler } from '../../device/dataModels/ZynDMHandler.ts'
import { ReportPanel } from './ReportPanel.ts'
import { plainValue } from './ReportValues.ts'
import { ZynDashBoardPage } from './ZynDashBoardPage.ts'

/**
 * Draws nothing; it is there so that `login` has a screen to open.
 */
class Page extends WallToWallPanel {
  protected draw = (): string => ''
}
addScreens({ login: async () => ({ open: () => new Page('Login') }) })

/**
 * Ends the reports of one test. An aborted controller can't be used again, so each test gets a new
 * one.
 */
let life = new AbortController()
beforeEach(async () => {
  openStartPage()
  forgetUser()
  localStorage.clear()
  session.loginMode = 'MZ'
  session.user.userID = 'DEMO'
  heldRequests.release()
  life = new AbortController()
  await enter('DEMO')
})
// Reports end before the server is reset, and the real clock comes back even when a test has
// failed halfway with a faked one.
afterEach(async () => {
  life.abort()
  vi.useRealTimers()
  await startAfresh()
})

const make = (name: string): ZynDashBoardPage => new ZynDashBoardPage(name, {}, { changed: () => {}, until: life.signal })
const statesOf = (report: ZynDashBoardPage): string[] => report.components.map((one) => report.figures.of(one).kind)
/**
 * Waits until no component is loading any more; failed ones count as settled too. A report without
 * components passes at once, so `open` has to be awaited before.
 */
const settled = (report: ZynDashBoardPage): Promise<void> =>
  vi.waitFor(() => expect(statesOf(report)).toEqual(report.components.map(() => expect.stringMatching(/figures|failed/))), {
    timeout: 5000,
  })
/**
 * The number of orders in the first row of the second component, or undefined while it has no
 * figures.
 */
const ordersIn = (report: ZynDashBoardPage): string | undefined => {
  const state = report.figures.of(report.components[1]!)
  return 'figures' in state ? state.figures?.rows[0]?.order_count : undefined
}

test('of filters that change while figures are on their way the last ones count', async () => {
  await letFail({ what: 'late', ms: 300, path: 'DashboardDataServlet', times: 3 })
  const report = make('sales')
  await report.open()
  // Two changes without a wait between them, while answers take 300 ms: the answer for DE may
  // still come after LV has been chosen.
  report.applyFilters({ REGION: plainValue('DE') })
  report.applyFilters({ REGION: plainValue('LV') })
  await settled(report)
  const latvia = ordersIn(report)
  report.applyFilters({ REGION: plainValue('DE') })
  await settled(report)
  // DE must have more orders than LV. Had the figures of DE been taken for those of LV above, both
  // numbers would be equal and this would fail.
  expect(Number(ordersIn(report))).toBeGreaterThan(Number(latvia))
  report.applyFilters({ REGION: plainValue('LV') })
  await settled(report)
  expect(ordersIn(report)).toBe(latvia)
})

test('figures of the filters before are gone as soon as there are others', async () => {
  const nothing = (): void => {}
  const manner = { changed: nothing, aged: nothing, openLinked: nothing, changeScope: nothing, asksFirst: nothing, until: life.signal }
  const panel = new ReportPanel('sales', {}, manner)
  const tilesWithFigures = (): number => panel.elements.filter((element) => element.querySelector('.half .figure')).length
  await vi.waitFor(() => expect(tilesWithFigures()).toBe(4), { timeout: 5000 })
  panel.report.applyFilters({ REGION: plainValue('DE') })
  // Checked without an await: `applyFilters` has to empty the tiles in the same turn, and a pause
  // could let the new figures in.
  expect(tilesWithFigures()).toBe(0)
})

test('a source that isn’t answered holds up the others for a while only, and is asked once more by "Refresh"', async () => {
  await letFail({ what: 'no answer', path: 'DashboardDataServlet' })
  const requests = vi.spyOn(globalThis, 'fetch')
  const asked = (): number => requests.mock.calls.filter(([address]) => String(address).includes('DashboardDataServlet')).length
  const report = make('sales')
  // Faking `setTimeout` lets the test skip the wait of 15 seconds below.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await report.open()
  // One request is out and the other components wait behind it.
  await vi.waitFor(() => expect(asked()).toBe(1))
  vi.advanceTimersByTime(15_000)
  vi.useRealTimers()
  // The first component is still loading, yet the others have been let through and have their
  // figures.
  await vi.waitFor(() => expect(statesOf(report)).toEqual(['loading', ...Array(report.components.length - 1).fill('figures')]), 5000)
  report.figures.refreshComponent(report.components[0]!)
  await settled(report)
  requests.mockRestore()
})

test('a lost session ends the wait; figures that were there stay, and the others come once their user is back', async () => {
  const report = make('sales')
  // The order matters: the components must settle while the session is still lost, which shows
  // that the wait has ended. Only then does the user sign in, and the held requests are released.
  const signInAnew = async (): Promise<void> => {
    await page.getByRole('alertdialog').getByText('OK').click()
    await settled(report)
    await enter('DEMO')
    beginSession()
    heldRequests.release()
  }
  // Two answers get through before the session ends, hence two components with figures and the
  // rest failed.
  await letFail({ what: 'session over', path: 'DashboardDataServlet', after: 2 })
  await report.open()
  await signInAnew()
  expect(statesOf(report)).toEqual(['figures', 'figures', ...Array(report.components.length - 2).fill('failed')])
  report.figures.catchUp()
  await settled(report)
  expect(statesOf(report)).not.toContain('failed')

  const last = report.components[5]!
  await letFail({ what: 'session over', path: 'DashboardDataServlet' })
  report.figures.refreshComponent(last)
  await signInAnew()
  // A component that had figures keeps them when its refresh fails, marked as old; it does not
  // turn to "failed" like those that never had any.
  expect(report.figures.of(last)).toMatchObject({ isOld: true })
  report.figures.catchUp()
  await settled(report)
  expect(report.figures.of(last)).toMatchObject({ isOld: false })
})

test('figures of yesterday are shown with their age, and asked for anew as soon as there is a server', async () => {
  const first = make('visits')
  await first.open()
  await settled(first)
  // One day on, in milliseconds. Timers stay real, so requests and waits go on as usual.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 86_400_000 })
  await letFail({ what: 'status 500', path: 'DashboardDataServlet' })
  // The one failure meets `later`, which falls back on the figures kept by `first`; `last` opens
  // after it and gets an answer.
  const [later, last] = [make('visits'), make('visits')]
  await later.open()
  await settled(later)
  const state = later.figures.of(later.components[0]!)
  expect(state).toMatchObject({ kind: 'figures', isOld: true })
  // The kept figures are 86,400,000 ms old by the faked clock; the lower bound leaves room for the
  // time that the test itself takes.
  expect('figures' in state && state.figures?.at).toBeLessThan(Date.now() - 80_000_000)
  await last.open()
  await settled(last)
  expect(last.figures.of(last.components[0]!)).toMatchObject({ kind: 'figures', isOld: false })
})

test('a report that was left open has the phone’s rows of the new day, and begins with last month again when the month turns', async () => {
  // Months count from 0, so this is 31 January 2027 and last month is December 2026.
  const noon = new Date(2027, 0, 31, 12)
  vi.useFakeTimers({ toFake: ['Date'], now: noon })
  const metaData = `<Root><filters><filter field_name="PRD_SALESDASH"/></filters>
    <view id="1" name="All"><component source="phoneSales"/></view></Root>`
  await letFail({ what: 'text', path: 'ParentMetaDataServlet', message: JSON.stringify({ metaData }), times: 2 })
  // The phone's rows carry the day on which they were read, so an outdated read shows in the
  // figures.
  const kept = vi.spyOn(ZynDMHandler, 'getKeptModel').mockImplementation(async () => writeFigures([{ day: new Date().toDateString() }]))
  const [report, chosen] = [make('left'), make('chosen')]
  for (const one of [report, chosen]) await one.open()
  const shown = (): object => [report, chosen].map((one) => [one.value('PRD_SALESDASH')[0]?.words, one.figures.of(one.components[0]!)])
  // What `shown` should give: for each report the words of its period, and rows read on the given
  // day.
  const said = (date: Date, ...periods: string[]): object =>
    periods.map((words) => [
      words,
      expect.objectContaining({ kind: 'figures', figures: expect.objectContaining({ rows: [{ day: date.toDateString() }] }) }),
    ])
  await vi.waitFor(() => expect(shown()).toEqual(said(noon, '2026 - Dec', '2026 - Dec')))
  chosen.applyFilters({ PRD_SALESDASH: [{ code: '202610', words: '2026 - Oct' }] })
  await vi.waitFor(() => expect(shown()).toEqual(said(noon, '2026 - Dec', '2026 - Oct')))
  const next = new Date(2027, 1, 1, 9)
  vi.setSystemTime(next)
  // `report` still has the month it began with, so it moves on to January. `chosen` was set to
  // October, which is not last month as it was before, so its period stays and just its rows are
  // renewed.
  for (const one of [report, chosen]) one.catchUp()
  await vi.waitFor(() => expect(shown()).toEqual(said(next, '2027 - Jan', '2026 - Oct')))
  kept.mockRestore()
})

test('rows of the phone that can’t be renewed say so, until newer ones have come', async () => {
  const report = make('assortment')
  await report.open()
  await settled(report)
  // A component whose rows come from the phone and not from a servlet.
  const onPhone = report.components.find(({ source }) => !source.isServlet)!
  const refresh = async (): Promise<unknown> => {
    report.figures.refreshComponent(onPhone)
    await settled(report)
    return report.figures.of(onPhone)
  }
  await letFail({ what: 'status 500', path: 'RIADataSyncServlet' })
  // The sync fails once: the first refresh leaves the earlier rows, marked as old, and the second
  // brings new ones.
  expect(await refresh()).toMatchObject({ kind: 'figures', isOld: true })
  expect(await refresh()).toMatchObject({ kind: 'figures', isOld: false })
})
