import { filter, firstValueFrom } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { latestReplies } from '../../../kit/stores/latestReplies.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import type { FilterValues } from '../../../wire/figures/hosted/filterText.ts'
import { type Figures, getDashboardData } from './figures.ts'
import { preloadDashboardData } from './preload.ts'

const calls = { type: 'servlet', value: 'TodaysServlet' }
/**
 * The spy has no implementation of its own, so requests still go out and are only recorded.
 */
const requests = vi.spyOn(globalThis, 'fetch')
const asked = (): number => requests.mock.calls.filter(([address]) => String(address).includes(calls.value)).length

/**
 * The stream begins with "loading", so the first value of another kind is the answer.
 */
const get = async (filters: FilterValues = {}, manner = {}): Promise<Exclude<Figures, { kind: 'loading' }>> =>
  firstValueFrom(getDashboardData(calls, filters, manner).pipe(filter((figures) => figures.kind !== 'loading')))

beforeEach(async () => {
  localStorage.clear()
  localStorage.userName = 'DEMO'
  // Replies kept by one test would serve the next one without a request and spoil its count.
  await latestReplies.forget('DEMO')
  await startAfresh()
  await enter('DEMO')
  requests.mockClear()
})
afterEach(() => void vi.useRealTimers())

test('figures of today are asked for once for each choice of filters; newer ones when their user wants them', async () => {
  // The second get starts while the first is under way and joins it, so both cost one request.
  const [all] = await Promise.all([get(), get()])
  const danish = await get({ region: ['DK'] })
  expect(JSON.stringify(danish)).not.toBe(JSON.stringify(all))
  expect([await get(), await get({ region: ['DK'] })]).toEqual([all, danish])
  expect(asked()).toBe(2)
  // A moment later than now makes even the reply just kept too old.
  await get({}, { since: Date.now() + 1 })
  expect(asked()).toBe(3)
})

test('whoever asks later doesn’t wait for a server that has been silent for long, and those who do get his answer', async () => {
  await letFail({ what: 'no answer', path: calls.value })
  // Only Date is faked: the timers on which waitFor relies go on running.
  vi.useFakeTimers({ toFake: ['Date'] })
  const waiting = [get(), get()]
  await vi.waitFor(() => expect(asked()).toBe(1))
  // This puts the first request beyond the patience for it, so the next get starts a second one
  // instead of joining.
  vi.advanceTimersByTime(15_000)
  const later = await get()
  expect(later.kind).toBe('reply')
  // The first request was aborted, but its answer is replaced by that of its successor, so both
  // early callers get the later reply.
  expect(await Promise.all(waiting)).toEqual([later, later])
  expect(requests.mock.calls.map(([, manner]) => manner?.signal?.aborted)).toContain(true)
  expect(asked()).toBe(2)
})

test('those of yesterday serve only without a server, and say how old they are', async () => {
  const yesterday = await get()
  // A day of 86,400,000 ms later the kept reply is no longer of today, so the server is asked
  // first.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 86_400_000 })
  await letFail({ what: 'status 500', path: calls.value })
  // The failed request falls back on the old reply, whose time still says yesterday.
  expect(await get()).toEqual(yesterday)
  expect(await get()).toMatchObject({ kind: 'reply', at: Date.now() })
  await letFail({ what: 'error', message: 'Closed', path: calls.value })
  // Nothing is kept for this region, so there is no older reply to hide the failure.
  expect(await get({ region: ['SE'] })).toEqual({ kind: 'failed', message: 'Closed' })
})

test.each([
  { status: 'Failure', message: 'Database is busy' },
  { message: 'Please wait' },
  { result: { status: 'Success', message: 'Not counted yet' } },
])('what is said in place of figures, %o, is shown, and holds for this time alone', async (said) => {
  await letFail({ what: 'text', path: calls.value, message: JSON.stringify(said) })
  expect(await get()).toMatchObject({ kind: 'reply', reply: said })
  // Such an answer is shown but not kept, so the second get asks the server again.
  expect(await get()).not.toMatchObject({ reply: said })
})

test('after a sign-out the next user sees none of the figures that the last one has kept, and leaves none for others', async () => {
  await get()
  localStorage.signedOut = 'true'
  await get({}, { isDefault: true })
  // The second request shows that the reply kept before the sign-out was not served again.
  expect([asked(), localStorage.TodaysServlet_DEMO, localStorage.TodaysServlet_]).toEqual([2, undefined, undefined])
  await get()
  expect([asked(), await latestReplies.get('', 'TodaysServlet?')]).toEqual([2, undefined])
})

test('figures belong to the site for which they were asked, also when they come late', async () => {
  Object.assign(localStorage, { USER_PLACES: '{"demo":["","STE03"]}', siteCode: 'STE03' })
  await letFail({ what: 'late', ms: 200, path: calls.value })
  const late = get({}, { isDefault: true })
  // The site may change only once the request is out, for the store is bound to the place where
  // the request began.
  await vi.waitFor(() => expect(asked()).toBe(1))
  localStorage.siteCode = 'AAR02'
  await late
  // The user has moved on by the time the reply comes, so the tiles are not given it.
  expect(localStorage.TodaysServlet_DEMO).toBeUndefined()
  await get()
  localStorage.siteCode = 'STE03'
  await get()
  // One request for each site: back at STE03, the late reply is found where it was kept.
  expect(asked()).toBe(2)
})

test('tiles read what the dashboard shows at first, not what somebody has narrowed', async () => {
  await get({ region: ['DK'] })
  expect(localStorage.TodaysServlet_DEMO).toBeUndefined()
  const reply = await get({}, { isDefault: true })
  expect(reply.kind === 'reply' && reply.reply).toEqual(JSON.parse(localStorage.TodaysServlet_DEMO))
})

test('figures that a page has loaded early serve a dashboard whose filters leave everything, also when the page trips over them', async () => {
  // The callback runs after the reply is kept, so its error costs neither the figures nor the call
  // of done.
  vi.stubGlobal('callsCame', () => {
    throw new Error('This page expects others.')
  })
  const done = vi.fn()
  await preloadDashboardData({ ...calls, callBack: 'callsCame' }, done)
  expect(done).toHaveBeenCalledOnce()
  // An empty list and an empty range narrow nothing, so both are dropped from the name under which
  // the reply is sought.
  expect(await get({ region: [], site: { from: '', to: '' } })).toMatchObject({ kind: 'reply' })
  expect(asked()).toBe(1)
  vi.unstubAllGlobals()
})

test.each([
  ['comes', calls, 0],
  ['is refused', calls, 1],
  ['is of a kind that nobody knows', { type: 'cube', value: 'x' }, 0],
])('a page that loads figures early goes on when the reply %s', async (_, source, times) => {
  // The last number of a case is how many times the server refuses; the unknown kind returns
  // before it asks.
  await letFail({ what: 'error', path: calls.value, times })
  const done = vi.fn()
  await preloadDashboardData(source, done)
  expect(done).toHaveBeenCalledOnce()
})
