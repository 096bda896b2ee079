import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { enter, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { deleteFilters } from '../../../wire/search/savedFilters.ts'
import { session } from '../session.ts'
import { type Changed, change } from './change.ts'

const unsure = 'Look before you repeat it.'
const send = (): Promise<Changed<string>> => change(deleteFilters, { object: 'sales_order', names: ['Mine'] }, { unsure })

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
  [{ what: 'text', message: 'something else' }, 'unknown', unsure],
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
