/*
 * Takes daily reports through storing, correcting, moving, deleting and sending, and checks the
 * figures that come out after each step. The helpers hand `withDailyReports` a made-up reply
 * together with the time it was given; once a report is marked as sent, that time decides whether
 * it still counts on top of the reply. Noted reports carry over from one step to the next within a
 * test, so the order of the calls matters.
 */
import { beforeEach, expect, test } from 'vitest'
import { forgetUser } from '../../../kit/ofUser.ts'
import { moveDate, writeDate } from '../../../kit/texts/dates.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { waitingVisit } from '../../../tools/waitingVisit.ts'
import { readFigures, writeFigures } from '../../../wire/figures/componentData.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { store } from '../../offline/queue/queue.ts'
import { loadFigures } from '../figures/loadFigures.ts'
import { noteDailyReport, noteSentReports, withDailyReports } from './dailyReports.ts'
import type { SummaryName } from './updateJsonFromXmlValues.ts'

beforeEach(() => {
  openStartPage()
  forgetUser()
  session.user.userID = 'DEMO'
})

/**
 * An offset of -40 lands in an earlier month whatever today is, as no month has more than 31 days.
 */
const dayOf = (days: number): string => writeDate(moveDate(new Date(), days, 'days'), 'dd-MMM-yyyy')
const today = dayOf(0)
/**
 * Each empty Detail4 stands for one call, so `withCalls(3)` comes out as a `tc` of '3'.
 */
const withCalls = (calls: number): string => `<Detail1><event_date>${today}</event_date></Detail1>${'<Detail4/>'.repeat(calls)}`
const monthShown = async (calls: string): Promise<number> =>
  (await withDailyReports('MTDWorkDetailServlet', [{ event_date: today, tc: calls }], { key: 'month', at: 0 })).length
const callsShown = async (serverSays: string, at: number): Promise<string | undefined> =>
  (await withDailyReports('CurrentDaySummaryServlet', [{ tc: serverSays }], { key: 'any', at }))[0]?.tc

test('a stored report changes the calls of the day, its deletion changes them back, and one that was sent counts until the next reply', async () => {
  // A second back, so that a report marked as sent during the test is later than this reply and
  // still counts on top of it.
  const before = Date.now() - 1000
  await noteDailyReport('A', withCalls(2))
  await noteDailyReport('A', withCalls(3)) // its user has corrected it
  expect(await callsShown('1', before)).toBe('3')
  await noteDailyReport('D', withCalls(3))
  expect(await callsShown('1', before)).toBe('1')

  await noteDailyReport('A', withCalls(2), 'report1')
  // The shared id removes the copy for today although the dates differ. The moved report is
  // outside this month, so the reply's '1' stands and the month keeps its single row.
  await noteDailyReport('A', withCalls(2).replace(today, dayOf(-40)), 'report1') // it was for another day
  expect([await callsShown('1', before), await monthShown('1')]).toEqual(['1', 1])

  await noteDailyReport('A', withCalls(4))
  const { finish } = waitingVisit('BEN')
  const colleagues = waitingVisit('BEN', { key: today, finish: { ...finish, object: 'strg_meet_dcr_realtime_wiz' } })
  await offlineStore.change(() => store([], colleagues))
  // DEMO is the user here and the queued entry is BEN's, so it doesn't hold the report back:
  // `sentAt` is set, and being later than `before` it still gives '4'.
  await noteSentReports() // nothing of his waits on the phone any more
  expect(await callsShown('1', before)).toBe('4')
  // This reply is later than `sentAt`, so its own '5' stands.
  expect(await callsShown('5', Date.now() + 1)).toBe('5')
  await offlineStore.change(() => [])
})

test('figures that were asked for with a filter, such as a colleague’s, stay as the server gave them', async () => {
  session.sessionCheckBypassed = true
  await startAfresh()
  await enter('DEMO')
  await noteDailyReport('A', withCalls(3))
  const callsOf = async (employee: string): Promise<unknown> => {
    const from = 'CurrentDaySummaryServlet'
    await letFail({ what: 'text', path: from, message: writeFigures([{ tc: '9' }]) })
    const query = { from, name: '', report: '', view: '', filters: [['EMP_CODE', employee]] as const }
    const answer = await loadFigures(query, true, true, new AbortController().signal)
    return answer.kind === 'reply' && answer.reply[0]?.tc
  }
  expect([await callsOf('E2000'), await callsOf('')]).toEqual(['9', '3'])
})

test('page scripts find the figures with the report as soon as it is stored, and a new month begins at 0', async () => {
  const keep = async (name: SummaryName, row: object): Promise<unknown> => {
    // The reply lies under a key of its own. `noteDailyReport` has no rows at hand and finds them
    // again through the key that `withDailyReports` remembers.
    await ZynStorage.setItem(`kept ${name}`, writeFigures([row]))
    return withDailyReports(name, [], { key: `kept ${name}`, at: 1 })
  }
  // The old row drops out of the month but still lends its other columns, hence 'EUR' below, while
  // the running counts start again from 0.
  await keep('MTDWorkDetailServlet', { event_date: dayOf(-40), tc: '9', ordval: '9,500.00', day_tlsd: '30', day_count: '10', unit: 'EUR' })
  await keep('MTDWorkParentServlet', { tc: '9', ordval: '9,500.00', display: '4' })
  const line = '<Detail5><item_descr>Tea</item_descr><quantity>1</quantity><value>1250.5</value><strg_code>C1</strg_code></Detail5>'
  await noteDailyReport('A', withCalls(2) + line)
  const found = async (name: SummaryName) => readFigures(await ZynStorage.getItem(name))
  expect(await found('MTDWorkDetailServlet')).toMatchObject([{ unit: 'EUR', tc: '2', day_tlsd: '1', day_count: '1', tlsd: '1' }])
  // The amount follows the style of '9,500.00', so 1250.5 becomes '1,250.50'.
  expect(await found('MTDWorkParentServlet')).toMatchObject([{ tc: '2', ordval: '1,250.50', display: '0', eco: '1' }])
  await noteDailyReport('D', withCalls(2))
  expect(await found('MTDWorkParentServlet')).toMatchObject([{ tc: '9', ordval: '9,500.00' }])
})
