import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import '../../../standin/phone/phone.ts'
import { page as screen } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { arrivals, enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { openPages, wayBack } from '../../core/frame/pages.ts'
import { addScreens, openScreen } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { changedInputs } from './changedInputs.ts'
import { fetchPending } from './pendingWorkflows.ts'
import * as workflow from './ZynWorkflowPanel.ts'

// Without this `openScreen('workflow', …)` would find no screen: it leads to the panel's `open`.
addScreens({ workflow: async () => workflow })

/**
 * Exact, so that a row whose longer name contains the word is not taken for the button; rows below
 * are found by a part of their name.
 */
const button = (name: string) => screen.getByRole('button', { name, exact: true })
const entry = (words: string) => screen.getByRole('button', { name: words })
/**
 * A locator looks the element up at each use, so this one serves for all alerts that come and go.
 */
const alert = screen.getByRole('alertdialog')
const answer = (name: string) => alert.getByRole('button', { name }).click()

beforeEach(async () => {
  await screen.viewport(390, 844)
  openStartPage()
  session.server.hostUrl = location.origin
  session.application.conApplNm = 'SFA'
  session.user.userID = `DEMO${Math.random()}` // nothing is kept for him yet
  await enter('DEMO')
})
afterEach(async () => {
  // First, so that what follows runs with the real `fetch` and `onLine`.
  vi.restoreAllMocks()
  // Leaving ends what the pages listen to; otherwise a page of one test would still react to the
  // 'online' event of the next.
  for (const page of openPages().flatMap(wayBack)) page.leave()
  forgetUser()
  await startAfresh()
})

// `getTree` opens the first entry with the id. Signing must take out that one entry, in the list
// that is kept for later as well.
test('of two entries with the same id one is signed, and the other stays, also without a network', async () => {
  await openScreen('workflow', { path: 'SO-09984' })
  await expect.element(screen.getByText('12,500.00')).toBeVisible()
  await button('Approve').click()
  await answer('Not now')
  await expect.element(entry('Comté AOP')).toBeVisible()

  // Both are needed: the pages ask `onLine` before they sign, and the list is fetched without a
  // network to find out what was kept.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('No network'))
  await button('Refresh').click()
  await expect.element(screen.getByText('This is the list as it last came')).toBeVisible()
  await expect.element(entry('Comté AOP')).toBeVisible()
  await expect.element(entry('Gourmet Ülikooli')).not.toBeInTheDocument()
  vi.restoreAllMocks()
  // Taking back the spies fires no event. This one makes the panel fetch again, because the list
  // in sight is a kept one.
  dispatchEvent(new Event('online'))
  await expect.element(screen.getByText('This is the list as it last came')).not.toBeInTheDocument()
})

// The refusal comes first and leaves page and remark as they were. Then the signature arrives but
// its answer is lost, and the list that could settle the matter fails too, so the doubt stays.
test('a signature whose answer is lost counts once; one that the server refuses leaves the user with what he has entered', async () => {
  await openScreen('workflow', { path: 'E-009' })
  await letFail([{ what: 'error', message: 'The period is closed.', path: 'WebWXPRSUpdateSign' }])
  await screen.getByLabelText('Remarks').fill('By ferry')
  await button('Approve').click()
  await expect.element(alert).toHaveTextContent('E-009 could not be approved. The period is closed.')
  await answer('OK')
  await expect.element(screen.getByLabelText('Remarks')).toHaveValue('By ferry')

  // The network goes with the answer.
  await letFail([
    { what: 'lost answer', path: 'WebWXPRSUpdateSign' },
    { what: 'status 500', action: 'TABLE' },
  ])
  await button('Approve').click()
  await expect.element(alert).toHaveTextContent('it is not known whether E-009 is signed')
  await answer('OK')
  await expect.element(screen.getByText('Not known yet if signed')).toBeVisible()
  // `query` looks once without waiting, which is enough since the line before has waited for the
  // new footer.
  expect(button('Approve').query()).toBeNull()
  await button('Back').click()
  // The remark is still there, so leaving the page asks first.
  await answer('Drop changes')
  await expect.element(entry('E-009')).toHaveTextContent('Not known yet if signed')
  await entry('E-009').click()
  // The record is open again while in doubt. The list that now comes lacks it, which proves the
  // signature and leads back to the list.
  dispatchEvent(new Event('online'))
  await expect.element(screen.getByText('to sign')).toHaveTextContent('24')
  // Approve was pressed twice, but the refused attempt doesn't count as a signature.
  expect((await arrivals()).signatures).toEqual([{ id: 'E-009', line: '0', status: 'S', remark: 'By ferry', reason: '' }])
})

test('what the server has warned of is signed once its user has confirmed it', async () => {
  await openScreen('workflow', { path: 'E-009' })
  // Two warnings, one for each press of Approve; what is sent again after 'Continue' gets through.
  await letFail({ what: 'warning', message: 'Above the budget', path: 'WebWXPRSUpdateSign', times: 2 })
  await button('Approve').click()
  // The user has stopped it himself, so no further alert may follow.
  await answer('Check')
  await expect.element(alert).not.toBeInTheDocument()
  await button('Approve').click()
  await expect.element(alert).toHaveTextContent('Above the budget')
  await answer('Continue')
  await answer('Not now')
  expect((await arrivals()).signatures).toMatchObject([{ id: 'E-009', status: 'S' }])
})

test('whoever signs changes nothing that he has only read', () => {
  const info = document.createElement('div')
  // No option is marked as selected, yet the browser shows 'High'. That must not pass for a choice
  // of the user.
  info.innerHTML = '<select name="priority"><option>High</option><option>Low</option></select><input name="note" value="Ring twice" />'
  expect(changedInputs(info)).toEqual({})
  info.querySelector('select')!.value = 'Low'
  // 'High' has lost its selection and 'Low' has gained it, so the select counts; the untouched
  // note stays out.
  expect(changedInputs(info)).toEqual({ priority: 'Low' })
})

test('a signature that the server confirms in other words counts as soon as its list has no such entry any more', async () => {
  await openScreen('workflow', { path: 'E-009' })
  // An answer without any words is a refusal without a reason, and the list fetched afterwards
  // still holds the record.
  await letFail([{ what: 'text', message: '<Root><Detail/></Root>', path: 'WebWXPRSUpdateSign' }])
  await button('Approve').click()
  await expect.element(alert).toHaveTextContent('E-009 could not be approved.')
  await answer('OK')
  // 'true' is a yes in other words, so the list has to confirm it. The first list fails and leaves
  // the doubt; the second, due to `after: 1`, is empty and settles it.
  await letFail([
    { what: 'text', message: 'true', path: 'WebWXPRSUpdateSign' },
    { what: 'status 500', action: 'TABLE' },
    { what: 'text', message: '', action: 'TABLE', after: 1 },
  ])
  await button('Approve').click()
  await expect.element(alert).toHaveTextContent('it is not known whether E-009 is signed')
  await answer('OK')
  dispatchEvent(new Event('online'))
  // Zero, for the list that confirms the signature has no entries at all.
  await expect.element(screen.getByText('to sign')).toHaveTextContent('0')
  expect(alert.query()).toBeNull()
})

test('what has just been signed does not come back with a list that was asked for before', async () => {
  await openScreen('workflow', { path: 'E-009' })
  await expect.element(button('Approve')).toBeVisible()
  await letFail({ what: 'late', ms: 1000, action: 'TABLE' })
  const list = fetchPending({ unasked: true })
  // Gives the request for the list time to be under way before the signature; its answer takes
  // 1000 ms and still names the record.
  await new Promise((leave) => setTimeout(leave, 200))
  await button('Approve').click()
  await answer('Not now')
  // The count proves something only after the late list has come in.
  await list
  await expect.element(screen.getByText('to sign')).toHaveTextContent('24')
})

// Three answers overlap: a late list from before the signature, the lost answer, and a failing
// list after it. The late one arrives while the alert is open and still names E-009, which must
// not clear the doubt.
test('a list that was asked for before a signature without an answer does not say that the record still waits', async () => {
  await openScreen('workflow', { path: 'E-009' })
  await expect.element(button('Approve')).toBeVisible()
  await letFail([
    { what: 'late', ms: 1000, action: 'TABLE' },
    { what: 'status 500', action: 'TABLE', after: 1 },
    { what: 'lost answer', path: 'WebWXPRSUpdateSign' },
  ])
  const list = fetchPending({ unasked: true })
  await new Promise((leave) => setTimeout(leave, 200))
  await button('Approve').click()
  await expect.element(alert).toHaveTextContent('it is not known whether E-009 is signed')
  await list
  await answer('OK')
  await expect.element(alert).not.toBeInTheDocument()
  await expect.element(screen.getByText('Not known yet if signed')).toBeVisible()
})

// The server answers with words of its own and the list no longer has the record. So the alert
// says that it doesn't wait any more, with the server's reason, instead of reporting a success or
// a failure.
test('nobody is told that he has signed what a colleague has signed before him', async () => {
  await openScreen('workflow', { path: 'E-009' })
  await expect.element(button('Approve')).toBeVisible()
  await letFail([
    { what: 'text', message: '<Root><Detail>Already approved by SINGLE</Detail></Root>', path: 'WebWXPRSUpdateSign' },
    { what: 'text', message: '', action: 'TABLE' },
  ])
  await button('Approve').click()
  await expect.element(alert).toHaveTextContent("E-009 doesn't wait for your signature any more. Already approved by SINGLE")
  await answer('OK')
  await expect.element(screen.getByText('to sign')).toHaveTextContent('0')
})

// The first list is empty and is kept, the second fails. A record missing from a kept list may
// simply be newer, so `path` is held back until 'Refresh' brings a fresh list.
test('what is newer than the list of last time is not said to be signed, and opens once the list has come', async () => {
  await letFail([
    { what: 'text', message: '', action: 'TABLE' },
    { what: 'status 500', action: 'TABLE', after: 1 },
  ])
  await openScreen('workflow', {})
  await expect.element(screen.getByText('to sign')).toHaveTextContent('0')
  await openScreen('workflow', { path: 'E-009' })
  await expect.element(screen.getByText('This is the list as it last came')).toBeVisible()
  // No word that the record doesn't wait any more, since an old list can't tell.
  expect(alert.query()).toBeNull()
  await button('Refresh').click()
  await expect.element(button('Approve')).toBeVisible()
})

test('records of one kind stand together in the filter, also those that name only their series; a long swipe signs nothing', async () => {
  await openScreen('workflow', {})
  await button('Filter Inbox').click()
  const filter = screen.getByRole('dialog')
  await expect.element(filter.getByText('Expense claims')).toBeVisible()
  // The series must not appear as a kind of its own beside the title.
  expect(filter.getByText('H-EXP').query()).toBeNull()
  await filter.getByText('Expense claims').click()

  const row = entry('Christmas baskets').element()
  const touch = (type: string, clientX: number): boolean =>
    row.dispatchEvent(new PointerEvent(`pointer${type}`, { isPrimary: true, pointerId: 1, clientX, clientY: 99, bubbles: true }))
  // 360 pixels to the left, almost the width of the screen. Even that may show the buttons but not
  // press one.
  touch('down', 380)
  touch('move', 20)
  touch('up', 20)
  await expect.element(button('Approve')).toBeVisible()
  expect([screen.getByRole('dialog').query(), (await arrivals()).signatures]).toEqual([null, []])
  await button('Reject').click()
  await screen.getByLabelText('Remarks').fill('Too many')
  await button('Cancel').click()
  // Cancelling with a remark asks first, and keeping it must bring back the same words.
  await answer('Keep editing')
  await expect.element(screen.getByLabelText('Remarks')).toHaveValue('Too many')
})

test('the server says which entry is meant; a section that does not come can be asked for again', async () => {
  await openScreen('workflow', { path: 'SO-1' })
  // Ids are compared whole. The list is a fresh one here, so a missing entry may be reported.
  await expect.element(alert).toHaveTextContent("SO-1 doesn't wait for your signature any more.")
  await answer('OK')
  await letFail([{ what: 'status 500', action: 'GETWORKFLOWDATA' }])
  await entry('Delikatessen').click()
  await button('Try again').click()
  await screen.getByLabelText('Note for the driver').fill('Ring <twice>')
  await button('13 lines').click()
  await expect.element(screen.getByRole('cell').first()).toBeVisible()
  await expect.element(button('13 lines')).toHaveAttribute('aria-expanded', 'true')
  await button('Who has signed already').click()
  await expect.element(screen.getByText('Søren Kjær-Nielsen')).toBeVisible()
  // Opening one section closes the other: one stands open at a time.
  await expect.element(button('13 lines')).toHaveAttribute('aria-expanded', 'false')
})
