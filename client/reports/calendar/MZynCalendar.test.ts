import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { formatKinds } from '../../../formats/kinds.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { enter, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { offerPageFunctions } from '../../../start/functions/pageFunctions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { tell } from '../../core/news.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { addKinds } from '../../fields/kinds.ts'
import { dateString, monthAndYear } from './grid/dateWords.ts'
import { open } from './MZynCalendar.ts'

// Done once for the whole file; what has to be fresh for each test is in beforeEach.
offerPageFunctions()
addKinds(formatKinds)

/**
 * A string has to be the whole name, as otherwise 'Show' would also find "What is shown". A
 * pattern may match a part of it.
 */
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: typeof name === 'string' })
/**
 * A locator searches anew whenever it is used, so one constant serves for every dialog that comes
 * and goes.
 */
const dialog = page.getByRole('alertdialog')
const next = button('Next: Month')
const check = 'Loading check, ramp 3'

/**
 * Kept outside the tests so that afterEach can leave it even when a test has failed halfway.
 */
let calendar: ReturnType<typeof open> | undefined
function show(name = 'my_plan', type = 'C'): void {
  calendar = open(undefined, { object: { name, type, title: 'My plan', id: '' } })
  calendar.enter()
}

/** How often the server was asked for something. */
const asked = (action: string): number =>
  performance.getEntriesByType('resource').filter(({ name }) => new URL(name).searchParams.get('ACTION') === action).length

beforeEach(async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  session.sessionCheckBypassed = true // no login screen here
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  await startAfresh()
  await enter('DEMO')
  // Signing in makes requests, too; `asked` is to count those of the test alone.
  performance.clearResourceTimings()
})
afterEach(async () => {
  // The calendar is left before the storage is emptied. What one test stores, such as the list of
  // allowed actions, would otherwise still be there for the next.
  calendar?.leave()
  for (const key of await ZynStorage.getKeys()) await ZynStorage.removeStoredItem(key)
})

test('whoever presses "next" five times sees the fifth month alone, in whatever order the replies come', async () => {
  show()
  await expect.element(button(check)).toBeVisible()
  // `after` is how many such requests pass first. The first press thus gets its reply after 1200
  // ms and the fifth at once, so that they come in reverse order.
  await letFail([1200, 900, 600, 300, 0].map((ms, after): Fault => ({ what: 'late', action: 'GET_DATA', ms, after })))
  for (const _ of [1, 2, 3, 4, 5]) await next.click()
  const now = new Date()
  // The first of the month, since a 31st could spill over into the month behind. Date carries the
  // year by itself: October is 9, and 9 + 5 = 14 gives March of the next year.
  const month = new Date(now.getFullYear(), now.getMonth() + 5, 1)
  // The matcher turns the non-breaking space of the page into a plain one, but not that of the
  // expected words.
  await expect.element(page.getByTitle('Select Date')).toHaveTextContent(monthAndYear(month).replace('\u00a0', ' '))
  // Every month has a 15th, and its button begins with the weekday and the date.
  await expect.element(page.getByRole('button', { name: /^\w+ 15-/ })).toHaveAccessibleName(/no entries$/)
  // Longer than the slowest reply of 1200 ms: only now could an outdated answer have replaced the
  // fifth month.
  await new Promise((done) => setTimeout(done, 1300))
  await expect.element(page.getByRole('button', { name: /^\w+ 15-/ })).toHaveAccessibleName(/no entries$/)
  expect(page.getByText(check).query()).toBeNull()
})

test('the week that opens is that of the day whose entries were listed', async () => {
  show()
  // Going on and back clears the chosen day, so that today is listed again in the present month.
  // The week has to open around that listed day, wherever in the month the two moves have led.
  await next.click()
  await button('Previous: Month').click()
  await page.getByRole('tab', { name: 'Week' }).click()
  await expect.element(page.getByTitle('Select Date')).toHaveTextContent(dateString('WEEKLY', new Date()))
})

test('whoever presses "Today" gets there, whatever date he has typed', async () => {
  show()
  await page.getByTitle('Select Date').click()
  // The date is typed but not applied; "Today" must neither use it nor leave the dialog open.
  await page.getByRole('textbox', { name: 'Day' }).fill('15-Mar-2031')
  await button('Today').click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(page.getByTitle('Select Date')).toHaveTextContent(monthAndYear(new Date()).replace('\u00a0', ' '))
})

test('what was changed among the arguments, and never applied, is not said to be shown', async () => {
  show()
  const whose = page.getByRole('combobox', { name: 'Whose plan' })
  await button('What is shown').click()
  await whose.fill('E1077')
  // Closed without "Show", so the typed E1077 must be gone when the dialog opens again, and E1042
  // stands there as before.
  await button('Close').click()
  await button('What is shown').click()
  await expect.element(whose).toHaveValue('E1042')
})

// Each row holds the fault, what the dialog says of it, and whether the entry is still there
// afterwards. A lost answer leaves open whether the server has deleted it, so only asking for the
// month again can tell. An empty answer brings no message, and the entry is gone.
test.each([
  ['lost answer', 'it may have been done all the same', false],
  ['empty', '', false],
  ['session over', '', true],
  ['error', 'Closed for today', true],
] as const)('deleting, %s: the server is asked once, and then what has become of it', async (what, told, isThere) => {
  show()
  await button(`Delete ${check}`).click()
  await letFail({ what, action: 'DEL_TRAN', message: 'Closed for today' })
  await dialog.getByRole('button', { name: 'Delete' }).click()
  if (told) {
    await expect.element(dialog).toHaveTextContent(told)
    await dialog.getByRole('button').click()
  }
  // The calendar can ask again only after a new login; entering it once more is what makes it do
  // so.
  if (what === 'session over') {
    await enter('DEMO')
    calendar!.enter()
  }
  if (isThere) await expect.element(button(check)).toBeVisible()
  else await expect.poll(() => button(check).query()).toBeNull()
  // Even after a lost answer the deletion itself is not sent a second time.
  expect(asked('DEL_TRAN')).toBe(1)
})

test('a month of which the server says nothing is free, unless the phone has kept it', async () => {
  const saysNothing: Fault = { what: 'empty', action: 'GET_DATA' }
  // The storage holds no month yet, so silence leaves a free month in which entries can be added.
  await letFail(saysNothing)
  show()
  await expect.element(button('New entry').first()).toBeEnabled()
  expect(button(check).query()).toBeNull()
  calendar!.leave()
  // This time the server answers, and the phone keeps the month. Opened once more with an empty
  // answer, the calendar shows the kept entries.
  show()
  await expect.element(button(check)).toBeVisible()
  calendar!.leave()
  await letFail(saysNothing)
  show()
  await expect.element(button(check)).toBeVisible()
  // The next month was never kept, so the same silence shows it without entries.
  await letFail(saysNothing)
  await next.click()
  await expect.element(page.getByRole('button', { name: /^\w+ 15-/ })).toHaveAccessibleName(/no entries$/)
})

test('what is told of a change, by however many, has the calendar ask once', async () => {
  show()
  await expect.element(button(check)).toBeVisible()
  const before = asked('GET_DATA')
  // Both are told in one go. The first sets a flag that is cleared only in a microtask, so the
  // second finds it set and starts nothing.
  tell('records changed', { object: 'visit', keys: 'V-1:' })
  tell('transaction finished', { object: 'visit', key: 'V-1', summary: '' })
  await expect.poll(() => asked('GET_DATA')).toBe(before + 1)
  // A second request could still come late; the poll above would have been content with the first.
  await new Promise((done) => setTimeout(done, 300))
  expect(asked('GET_DATA')).toBe(before + 1)
})

test('the phone has its month until a newer one has come, or the server says that nothing stands there any more', async () => {
  show()
  await expect.element(button(check)).toBeVisible()
  // The news has the month asked for again, and that fails: the kept one is shown, with its age
  // beside the date.
  await letFail({ what: 'status 500', action: 'GET_DATA' })
  tell('transaction finished', { object: 'sales_order', key: 'S-1', summary: '' })
  await expect.element(page.getByTitle('Select Date')).toHaveTextContent(/Last update: Today/)
  await expect.element(button(check)).toBeVisible()
  // The news outdates what the phone has before asking. An empty answer now means an empty month,
  // other than on a plain opening, where the kept entries stay.
  await letFail({ what: 'empty', action: 'GET_DATA' })
  tell('records changed', { object: 'appointment', keys: '' })
  await expect.element(button(check)).not.toBeInTheDocument()
})

test('what is dropped without a network takes no month with it', async () => {
  show()
  await expect.element(button(check)).toBeVisible()
  // Without a network the news is passed over: the month is neither outdated nor asked for.
  const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  await letFail({ what: 'status 500', action: 'GET_DATA' })
  tell('records changed', { object: 'appointment', keys: '' })
  // That nothing happens gives no sign to wait for, hence a fixed time.
  await new Promise((done) => setTimeout(done, 300))
  await expect.element(button(check)).toBeVisible()
  network.mockRestore()
})

test.each([
  [{ what: 'refused', action: 'GET_ACTIONS' }, 'The server has refused this.'],
  [{ what: 'empty', action: 'GET_ACTIONS' }, 'You may not open this page.'],
  [{ what: 'status 500', action: 'DATA_PROVIDER_DOC' }, 'Exception: The connection to the server failed'],
] as [Fault, string][])(
  '%o: the page says why it is empty, and tries again, also by itself once its user comes back',
  async (fault, message) => {
    // What was allowed before is no longer, when the server says so.
    if (fault.action === 'GET_ACTIONS') await ZynStorage.setItem('my_plan_actionList', "<ROOT><action id='E'/></ROOT>")
    await letFail(fault)
    show()
    await expect.element(page.getByRole('alert')).toHaveTextContent(message)
    // The same fault once more, for the attempt that the calendar makes by itself when it is
    // entered again.
    await letFail(fault)
    calendar!.enter()
    // The button goes while that attempt runs and returns when it has failed. Without this line
    // the click could hit the button of the first failure.
    await expect.element(button('Try again')).not.toBeInTheDocument()
    await button('Try again').click()
    await expect.element(button(check)).toBeVisible()
  },
)

test('a bare set-up without lookups is enough for a calendar; the rows of a list can stand in one, too', async () => {
  const lookups = ['OBJ_POPHELPINFO_ALL_X', 'OBJ_POPHELPINFO_ALL'].map((action): Fault => ({ what: 'refused', action }))
  // A set-up without any content still gives three tabs, but no button for new entries. The
  // refused lookups must not keep the calendar from opening.
  await letFail([{ what: 'text', action: 'DATA_PROVIDER_DOC', message: '<CALENDAR/>' }, ...lookups])
  show()
  await expect.element(button(check)).toBeVisible()
  await expect.element(page.getByRole('tab')).toHaveLength(3)
  expect(button('New entry').query()).toBeNull()
  calendar!.leave()

  // The braces are filled by the stylesheet with the fields of each row; EDITABLE="N" is fixed for
  // all of them.
  const entry = `<ENTRY KEY="{closing_no}~closing_day~SEP~" PK="{closing_no}:" TITLE="{place}" START="{closing_date}" EDITABLE="N"/>`
  // Makes one ENTRY of every Detail1 element, which is how rows of a list become entries.
  const sheet = `<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform"><xsl:template match="/"><xsl:for-each select="//Detail1">${entry}</xsl:for-each></xsl:template></xsl:stylesheet>`
  await letFail([
    { what: 'text', action: 'GET_ACTIONS', message: "<ROOT><action id='V'/></ROOT>" },
    { what: 'text', action: 'GET_BROW_DATA_DEF', message: ' ' },
    {
      what: 'text',
      action: 'DATA_PROVIDER_DOC',
      message: `<CALENDAR TABBAR_CONFIG="W" SOURCE="LIST"><SHEET><![CDATA[${sheet}]]></SHEET></CALENDAR>`,
    },
  ])
  show('closing_day')
  const soon = new Date()
  // setDate carries over into the next month: the 28th of a month with 30 days becomes the 4th.
  soon.setDate(soon.getDate() + 6)
  // The query further down looks only once and does not wait, so the days have to be drawn before
  // it.
  await expect.element(button(/^\w+ \d+-\w+-\d+, /).first()).toBeInTheDocument()
  const label = new RegExp(`${String(soon.getDate()).padStart(2, '0')}-\\w+-${soon.getFullYear()}, 1 entry`)
  // Weeks begin on Monday. Opened on a Monday, six days on is the Sunday of the same week; from
  // any other day it lies in the next one.
  if (!button(label).query()) await button('Next: Week').click()
  await expect.element(button(label)).toBeInTheDocument()
})

test('a calendar opens also where its server has never heard of a set-up, nor of arguments', async () => {
  // Nine times, so that repeated requests for the set-up or the arguments fail as well.
  await letFail(['DATA_PROVIDER_DOC', 'GET_BROW_DATA_DEF'].map((action) => ({ what: 'status 404', action, times: 9 })))
  show()
  await expect.element(button(check)).toBeVisible()
})

test('a calendar that is made from a list has plans for some months only, and elsewhere nothing that needs one', async () => {
  show('fair')
  await expect.element(button('Delete Coffee & tea, Köln')).toBeEnabled()
  await expect.element(button(/^Confirm /)).toBeEnabled()
  expect(button('Sync').query()).toBeNull()
  // The next month has no plan, so there is nothing to confirm in it.
  await next.click()
  await expect.element(button(/^Confirm /)).not.toBeInTheDocument()
})

test('figures of the month that can’t be had are no page above its days', async () => {
  const figures = page.getByTitle(/ in figures$/)
  show()
  await expect.element(figures).toBeVisible()
  // This request is told by its path, not by an action. When it fails, the figures of the month
  // before must not stay above the new one.
  await letFail({ what: 'status 500', path: 'PeriodReport' })
  await next.click()
  await expect.element(figures).not.toBeInTheDocument()
})

test('the phone’s own calendar is filled once all is known, each event once; else it stays as it was', async () => {
  phone.answers['Calendar.renew'] = () => 'renewed'
  phone.calls.length = 0
  const calls = (action: string) => phone.calls.filter((call) => call.service === 'Calendar' && call.action === action)
  // Without its entries nobody knows what belongs there: it would be emptied.
  await letFail({ what: 'late', action: 'GET_DATA', ms: 500 })
  show()
  // The late reply keeps the month loading for half a second, long enough to see that nothing can
  // be synchronised yet.
  await expect.element(button('Sync')).toBeDisabled()
  await expect.element(button(check)).toBeVisible()
  const events = '<EVENTS><EVENT ID="1" TITLE="9:00 tea" START="05-Jan-2027" END="05-Jan-2027"/></EVENTS>'
  // Two files are fetched for one synchronisation. The first is good and the second fails, so the
  // phone's calendar must not be touched at all.
  await letFail([
    { what: 'text', path: 'Synchronize', message: events },
    { what: 'error', path: 'Synchronize', message: 'The file is being written', after: 1 },
  ])
  await button('Sync').click()
  await expect.element(dialog).toHaveTextContent('left as it was: The file is being written')
  await dialog.getByRole('button').click()
  expect([calls('renew'), calls('addEvent')]).toEqual([[], []])

  // Each file numbers its events itself.
  const more = ['TITLE="Leave"', 'TITLE="9:00 tea" PLACE="Bremen"'].map(
    (own) => `<EVENT ID="1" ${own} START="05-Jan-2027" END="05-Jan-2027"/>`,
  )
  // Together with the first file these are four events, all with ID 1. The tea without a place is
  // in both files and counts once, the tea in Bremen is another event, and so 3 remain.
  const others = events.replace('</EVENTS>', `${more.join('')}</EVENTS>`)
  await letFail([
    { what: 'text', path: 'Synchronize', message: events },
    { what: 'text', path: 'Synchronize', message: others, after: 1 },
  ])
  phone.answers['Calendar.addEvent'] = () => 'added'
  await button('Sync').click()
  await expect.element(dialog).toHaveTextContent('3 entries')
  await dialog.getByRole('button').click()
  expect(calls('renew').map(({ args }) => args)).toEqual([['Orel Zyn']])
  expect(calls('addEvent').map(({ args }) => args)).toEqual(
    [
      ['9:00 tea', ''],
      ['Leave', ''],
      ['9:00 tea', 'Bremen'],
    ].map((own) => ['Orel Zyn', ...own, 'Orel Zyn', '05-Jan-2027', '05-Jan-2027']),
  )

  // Where there is no leave its file may be empty; of a server that says nothing nobody knows what belongs there.
  for (const [times, says] of [
    [1, '1 entries are'],
    [2, 'left as it was'],
  ] as const) {
    // With 1 only the first file is empty and the second brings one event. With 2 both are empty,
    // and the phone's calendar is left alone.
    await letFail([
      { what: 'empty', path: 'Synchronize', times },
      { what: 'text', path: 'Synchronize', message: events, after: times },
    ])
    await button('Sync').click()
    await expect.element(dialog).toHaveTextContent(says)
    await dialog.getByRole('button').click()
  }

  // One that the phone refuses costs no other.
  phone.answers['Calendar.addEvent'] = (_: string, title: string) => {
    // Refuses both teas, with and without a place, so that of the three events only "Leave" gets
    // in.
    if (title === '9:00 tea') throw 'No such day.'
    return 'added'
  }
  await letFail([
    { what: 'text', path: 'Synchronize', message: events },
    { what: 'text', path: 'Synchronize', message: others, after: 1 },
  ])
  await button('Sync').click()
  await expect.element(dialog).toHaveTextContent('Only 1 of 3 entries')
  await dialog.getByRole('button').click()

  // Of a month without a plan there are no files.
  for (const _ of [1, 2]) await next.click()
  await button('Sync').click()
  await expect.element(dialog).toHaveTextContent('nothing to synchronise')
  await dialog.getByRole('button').click()
  // Three runs have written: the one with 3 entries, the one with 1, and the one where two were
  // refused. Those left as they were and the month without a plan add none.
  expect(calls('renew')).toHaveLength(3)
})

test('a colleague’s plan takes the place of one’s own in the phone’s calendar only if that is wanted', async () => {
  phone.calls.length = 0
  show()
  await button('What is shown').click()
  await page.getByRole('combobox', { name: 'Whose plan' }).fill('E1051')
  await button('Show').click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await button('Sync').click()
  await expect.element(dialog).toHaveTextContent('would take the place of yours')
  await dialog.getByRole('button', { name: 'Keep' }).click()
  // Keeping one's own plan means that the phone's calendar gets no call whatever, not even one
  // that empties it.
  expect(phone.calls.filter(({ service }) => service === 'Calendar')).toEqual([])
})

test('each export has files of its own on the phone; a browser saves no refusal as a plan', async () => {
  show()
  const names = new Set<string>()
  for (const _ of ['before', 'after']) {
    await button('Export').click()
    await expect.element(dialog).toHaveTextContent('Now on this phone')
    // The set holds equal texts once, so a size of 2 shows that the second export told of other
    // files than the first.
    names.add(dialog.element().textContent)
    await dialog.getByRole('button').click()
    await new Promise((done) => setTimeout(done, 1000))
  }
  expect(names.size).toBe(2)

  // Without the bridge the page counts as a plain browser, which saves files through links.
  vi.stubGlobal('phoneBridge', undefined)
  // Nothing is really downloaded; the mock records on which links a click was made.
  const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
  await letFail({ what: 'error', path: 'CalendarExport', message: 'The file is being written' })
  await button('Export').click()
  await expect.element(dialog).toHaveTextContent('could not be fetched: Fail to download file : The file is being written')
  await dialog.getByRole('button').click()
  // The fault hits the first file only. The second is still saved, and no link was pressed for the
  // refused one.
  await expect.poll(() => saved.mock.contexts.map((link) => (link as HTMLAnchorElement).download)).toEqual(['Leave.xls'])
  saved.mockRestore()
  vi.unstubAllGlobals()
})

test('the suggestions of a map are those for its other values, and no others', async () => {
  show('visits_on_map', 'M')
  const since = page.getByLabelText('Since')
  const employee = page.getByLabelText('Employee')
  // The third date is the first one again.
  for (const day of ['02-Nov-2026', '03-Nov-2026', '02-Nov-2026']) {
    await since.fill(day)
    await employee.fill('a')
    // Waits for the suggestions of this date, so that its request is made before the next date is
    // filled in.
    await expect.element(page.getByRole('option').first()).toBeVisible()
  }
  const requests = performance.getEntriesByType('resource').map(({ name }) => new URL(name).searchParams)
  const days = requests.filter((one) => one.get('ACTION') === 'AUTO_SEARCH_POPHELP').map((one) => one.get('VISIT_DATE'))
  // Each request carries the date, so another date needs new suggestions. Those for the 2nd are
  // known already when it returns, which leaves two requests for three rounds.
  expect(days).toEqual(['02-Nov-2026', '03-Nov-2026'])
})
