import { beforeEach, expect, test } from 'vitest'
import { forgetUser } from '../../../kit/ofUser.ts'
import { writeDate } from '../../../kit/texts/dates.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { noteDailyReport, noteSentReports, withDailyReports } from './dailyReports.ts'

beforeEach(() => {
  openStartPage()
  forgetUser()
  session.user.userID = 'DEMO'
})

const today = writeDate(new Date(), 'dd-MMM-yyyy')
const withCalls = (calls: number): string => `<Detail1><event_date>${today}</event_date></Detail1>${'<Detail4/>'.repeat(calls)}`
const callsShown = async (serverSays: string, at: number): Promise<string | undefined> =>
  (await withDailyReports('CurrentDaySummaryServlet', [{ tc: serverSays }], { key: 'any', at }))[0]?.tc

test('a stored report changes the calls of the day, its deletion changes them back, and one that was sent counts until the next reply', async () => {
  const before = Date.now() - 1000
  await noteDailyReport('A', withCalls(2))
  await noteDailyReport('A', withCalls(3)) // its user has corrected it
  expect(await callsShown('1', before)).toBe('3')
  await noteDailyReport('D', withCalls(3))
  expect(await callsShown('1', before)).toBe('1')

  await noteDailyReport('A', withCalls(4))
  await noteSentReports() // nothing waits on the phone any more
  expect(await callsShown('1', before)).toBe('4')
  expect(await callsShown('5', Date.now() + 1)).toBe('5')
})
