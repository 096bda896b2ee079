import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import '../../../standin/phone/phone.ts'
import { enter, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { deleteFilters } from '../../../wire/search/savedFilters.ts'
import { session } from '../session.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import { type Changed, change } from './change.ts'
import { enterServerBy } from './serverSession.ts'

const unsure = 'Look before you repeat it.'
const send = (gates = false): Promise<Changed<unknown>> =>
  change(deleteFilters, { object: 'sales_order', names: ['Mine'] }, { unsure, gates })

beforeEach(async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await enter('DEMO')
})
afterEach(() => startAfresh())

test.each<[Fault, string, string | RegExp]>([
  [{ what: 'error', message: 'Not yours' }, 'refused', 'Not yours'],
  [{ what: 'refused' }, 'refused', 'The server has refused this.'],
  [{ what: 'status 500' }, 'not done', /connection/],
  [{ what: 'lost answer' }, 'unknown', unsure],
  [{ what: 'error page' }, 'unknown', unsure],
  [{ what: 'text', message: '<Root>Do' }, 'unknown', unsure],
])('%o leaves a change %s', async (fault, kind, message) => {
  await letFail(fault)
  expect(await send()).toMatchObject({ kind, message: expect.stringMatching(message) })
})

test('what has left before the network goes may be done, what never left is not', async () => {
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  await letFail({ what: 'lost answer', times: 2 })
  expect(await send()).toMatchObject({ kind: 'not done', message: expect.stringContaining('needs a network') })
  online.mockReturnValueOnce(true)
  expect(await send()).toMatchObject({ kind: 'unknown', message: unsure })
  online.mockRestore()
})

const never = (): Promise<never> => new Promise(() => {})
const loseItself = async (): Promise<void> => {
  await ZynStorage.setItem('GEO_POS_OPTION', '1')
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockReturnValue()
}
test.each<[string, string, string | RegExp, () => unknown]>([
  ['at a silent server', 'unknown', unsure, () => letFail({ what: 'no answer' })],
  ['before its user is signed in', 'not done', /^No answer came/, () => enterServerBy(never)],
  ['before its place is known', 'not done', /^No answer came/, loseItself],
])('a change for which nobody waits any more %s is %s', async (_, kind, message, hold) => {
  await hold()
  const sent = vi.spyOn(window, 'fetch')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const changed = send(true)
  const goOn = page.getByRole('button', { name: "Don't wait" })
  for (let second = 0; second < 20 && !goOn.query(); second++) await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  await goOn.click()
  expect(await changed).toMatchObject({ kind, message: expect.stringMatching(message) })
  expect(sent).toHaveBeenCalledTimes(kind === 'unknown' ? 1 : 0)
  vi.restoreAllMocks()
  enterServerBy(async () => 'known')
})
