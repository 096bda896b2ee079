import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { enter, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { tagDetails } from '../../../wire/records/tagDetails.ts'
import { weighingData } from '../../../wire/records/weighing.ts'
import { sites } from '../../../wire/signIn/sites.ts'
import { takeKeptPages } from '../frame/keptPage.ts'
import { currentPage } from '../frame/pages.ts'
import { WallToWallPanel } from '../frame/WallToWallPanel.ts'
import { addScreens } from '../screens.ts'
import { session } from '../session.ts'
import { noteServers } from '../storage/userServers.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import { type Answer, ask, type Manner } from './ask.ts'
import { heldRequests } from './heldRequests.ts'
import { answerRecords } from './records.ts'

class Page extends WallToWallPanel {
  protected draw = (): string => this.title
}
const openLogin = vi.fn(() => new Page('Login'))
addScreens({ login: async () => ({ open: openLogin }) })

const askSites = (manner?: Manner): Promise<Answer<unknown>> => ask(sites, { user: 'DEMO', level: '1' }, manner)
const dialog = page.getByRole('alertdialog')

beforeEach(async () => {
  openStartPage()
  session.loginMode = 'MZ'
  session.user.userID = 'DEMO'
  session.server.hostUrl = ''
  openLogin.mockClear()
  heldRequests.release()
  await enter('DEMO')
})
afterEach(() => startAfresh())

test.each<[Fault, object]>([
  [
    { what: 'error', message: 'Blocked customer <A & B>' },
    { kind: 'refused', message: 'Blocked customer <A & B>', warning: false },
  ],
  [
    { what: 'warning', message: 'Open order' },
    { kind: 'refused', message: 'Open order', warning: true },
  ],
  [{ what: 'refused' }, { kind: 'refused', message: 'The server has refused this.' }],
  [{ what: 'status 500' }, { kind: 'failed', status: 500 }],
  [{ what: 'lost answer' }, { kind: 'failed', status: 0 }],
  [{ what: 'error page' }, { kind: 'failed', status: 200 }],
  [
    { what: 'text', message: 'something else' },
    { kind: 'failed', status: 200 },
  ],
])('%o is an answer with words for the user', async (fault, answer) => {
  await letFail(fault)
  expect(await askSites()).toMatchObject({ message: expect.stringMatching(/\w{4}/), ...answer })
})

test('whoever is still on his way in learns after half a minute that the server says nothing', async () => {
  await letFail({ what: 'no answer' })
  const fetched = vi.spyOn(globalThis, 'fetch')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const answer = askSites({ sender: 'newcomer', busy: false })
  await vi.waitUntil(() => fetched.mock.calls.length)
  await vi.advanceTimersByTimeAsync(30_000)
  vi.useRealTimers()
  fetched.mockRestore()
  expect(await answer).toMatchObject({ kind: 'failed', status: 0 })
})

test('without a network no server is to blame for a missing answer', async () => {
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  await letFail({ what: 'lost answer' })
  const message = 'This needs a network. Please connect and try again.'
  expect(await askSites()).toEqual({ kind: 'failed', status: 0, message, isUnsent: true })
  online.mockRestore()
})

test('only an accepted reply is kept, and it answers when the server is away', async () => {
  const keep = 'DEMO_sites'
  await ZynStorage.removeItem(keep)
  for (const what of ['refused', 'error', 'error page'] as const) {
    await letFail({ what })
    await askSites({ keep })
  }
  expect(await ZynStorage.getItem(keep)).toBe('')
  const dated = { keep, dated: true, fresh: true }
  const fresh = await askSites(dated)
  expect(fresh).toMatchObject({ kind: 'reply', stored: false, at: expect.any(Number) })
  await letFail({ what: 'status 500' })
  // However late that is, the user sees when the server gave it.
  expect(await askSites(dated)).toEqual({ ...fresh, stored: true })
})

test('a list that has become empty is kept as one: what it held before doesn’t come back without a network', async () => {
  const keep = 'DEMO_tagged'
  await ZynStorage.setItem(keep, '<Reply><row key="SO-1:"><tag>1</tag></row></Reply>')
  const askTagged = () => ask(tagDetails, { refSeries: 'S-ORD' }, { keep, fresh: true })
  expect(await askTagged()).toEqual({ kind: 'reply', reply: new Map(), stored: false })
  await letFail({ what: 'lost answer' })
  expect(await askTagged()).toEqual({ kind: 'reply', reply: new Map(), stored: true })
})

test('a reply that is on its way to the device is waited for, and neither asked for nor read twice', async () => {
  const keep = 'sites ahead'
  await letFail({ what: 'late', ms: 300 })
  const [sent, read] = [vi.spyOn(window, 'fetch'), vi.spyOn(sites, 'read')]
  void askSites({ keep, busy: false, unattended: true })
  expect(await askSites({ keep })).toMatchObject({ kind: 'reply', stored: true })
  expect([sent.mock.calls.length, read.mock.calls.length]).toEqual([1, 1])
  read.mockRestore()
  sent.mockRestore()
})

test.each([
  ['SINGLE', ''],
  ['DEMO', 'https://namesake.example'],
])('a reply that comes when %s has signed in at server "%s" is not kept for him', async (user, server) => {
  localStorage.userName = 'DEMO'
  noteServers([['DEMO', '']])
  await letFail({ what: 'late', ms: 300 })
  const asked = askSites({ keep: 'sites', server: location.origin })
  forgetUser()
  session.user.userID = user
  localStorage.userName = user
  session.server.hostUrl = server
  expect(await asked).toMatchObject({ kind: 'reply' })
  expect(await ZynStorage.getItem('sites')).toBe('')
})

test('a lost session leads to the login once, and the open page waits for its user', async () => {
  const order = new Page('Order')
  order.enter()
  await letFail({ what: 'session over' })
  const asked = Promise.all([askSites(), askSites(), askSites()])
  await dialog.getByText('OK').click()
  expect(await asked).toEqual([{ kind: 'signed out' }, { kind: 'signed out' }, { kind: 'signed out' }])
  // A page that is covered may go on asking: nothing leaves while somebody signs in, who may be another user.
  await enter('SINGLE')
  expect(await askSites()).toEqual({ kind: 'not sent', why: 'signed out' })
  expect(openLogin).toHaveBeenCalledOnce()
  expect(dialog.elements()).toEqual([])
  expect(currentPage()).not.toBe(order)
  expect(takeKeptPages()).toEqual([order])
  expect(order.left.aborted).toBe(false)
  order.leave()
})

test('who no longer wants an answer is not bothered with one', async () => {
  const left = new AbortController()
  await letFail({ what: 'no answer' })
  const asked = askSites({ signal: left.signal })
  setTimeout(() => left.abort(), 50)
  expect(await asked).toEqual({ kind: 'not sent', why: 'aborted' })
})

test('where the network is dead without a sign, the user needs no patience', async () => {
  await letFail({ what: 'no answer' })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const answer = askSites()
  await vi.advanceTimersByTimeAsync(15_000)
  vi.useRealTimers()
  await page.getByRole('button', { name: "Don't wait" }).click()
  expect(await answer).toMatchObject({ kind: 'failed', status: 0, message: expect.stringMatching(/^No answer came/) })
})

test('the record on the phone answers for its objects, and leaves the others to the server', async () => {
  answerRecords(async ({ object }) => (object === 'order' ? { kind: 'reply', text: '<Sites/>' } : undefined))
  await letFail({ what: 'status 500', times: 2 })
  const record = { object: 'order', form: 1, step: 'next' } as const
  expect(await askSites({ record })).toEqual({ kind: 'reply', reply: [], stored: true })
  expect(await askSites({ record: { ...record, object: 'visit' } })).toMatchObject({ kind: 'failed' })
  expect(await askSites({ record, online: true })).toMatchObject({ kind: 'failed' })
})

test('another machine is told neither who asks nor from where', async () => {
  const sent = vi.spyOn(window, 'fetch').mockResolvedValue(new Response('<Root><weight>12.5</weight></Root>'))
  const address = 'https://scales.example/read'
  const weigh = (manner: Manner): Promise<Answer<unknown>> => ask(weighingData, { address, machine: 'RAMP-1', more: {} }, manner)
  await weigh({ foreign: true })
  expect(sent.mock.lastCall).toEqual([`${address}?MC_CODE=RAMP-1`, expect.objectContaining({ credentials: 'omit' })])
  await weigh({})
  expect(sent.mock.lastCall![0]).toContain('DEVICEUUID')
  sent.mockRestore()
})
