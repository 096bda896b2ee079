/*
 * Checks what tiles say from stored JSON, how visits are noted for the daily report, and how rows
 * become a tree. Tiles read `localStorage` at the time of the call, so a test stores its data
 * first and then asks. Storage and what is remembered of the user are cleared after each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { session } from '../../client/core/session.ts'
import { forgetUser } from '../../kit/ofUser.ts'
import { groupArrayMain } from './rows.ts'
import { tiles } from './tiles.ts'

// Name and code differ on purpose: data is looked for under the code E1042 first, then under the
// name DEMO.
beforeEach(() => {
  localStorage.userName = 'DEMO'
  session.user.userID = 'E1042'
})
afterEach(() => {
  localStorage.clear()
  forgetUser()
})

const customer = (CUST_CODE: string, CUST_TYPE: string, LISTED = 'Y') => ({ CUST_CODE, CUST_TYPE, LISTED })
/**
 * The second place has no customers at all, which must count as none.
 */
const day = { EVENT_DATE: '05-Jan-2027', PLACES: [{ CUSTOMERS: [customer('C7', 'D'), customer('C9', 'C', 'N')] }, {}] }
/**
 * Three visits in two entries of the same date: C7 as type D, C9 unlisted as type C, and C7 again
 * as type C. That makes two listed and one unlisted, one doctor and two retailers; a customer
 * counts once for each visit.
 */
const calls = { TodaysServlet_DEMO: { CALL_DETAILS: [day, { ...day, PLACES: [{ CUSTOMERS: [customer('C7', 'C')] }] }] } }
/**
 * One count is a number and the other a text: "0" must be read as none, though a text that isn't
 * empty is truthy.
 */
const acts = { UserActSummary_DEMO: { userActSummary: { NO_OF_CONTENTS: 12, NO_OF_JOBS: '0' } } }
const { getAutoSyncStatus: synced, getTodaysDashboardStatus: today, getUserActSummary: summary } = tiles

// The status "constructor_MSG" names something that every object inherits; it must give an empty
// text, not a property of the prototype.
test.each([
  [{ offlineDataIDList: 'a@1, b@2, c@3' }, synced, 'PENDING', '3 Transaction(s) Pending'],
  [{}, synced, 'PENDING', 'No Pending Transaction'],
  [{ offlineDataIDResultList: 'a_result' }, synced, 'FAILED', '1 Transaction Failed'],
  [{}, synced, 'FAILED', 'No Failed Transaction'],
  [calls, today, 'LISTED', ' Listed : 2 Unlisted : 1'],
  [calls, today, 'CUST_TYPE', ' Doctors : 1,  Retailers : 2, '],
  [{ TodaysServlet_E1042: calls.TodaysServlet_DEMO }, today, 'CUST_TYPE', ' Doctors : 1,  Retailers : 2, '],
  [{}, today, 'CUST_TYPE', 'Not visited yet'],
  [{}, today, 'LISTED', ''],
  [acts, summary, 'CLM_COUNT', '12'],
  [acts, summary, 'CLM_MSG', 'content(s)'],
  [acts, summary, 'JOBS_COUNT', ''],
  [acts, summary, 'JOBS_MSG', 'No Background Job'],
  [acts, summary, 'constructor_MSG', ''],
  [{}, summary, 'CLM_MSG', ''],
])('with %j stored, a tile says %3$j', (stored, say, status, words) => {
  for (const [key, value] of Object.entries(stored)) localStorage[key] = typeof value === 'string' ? value : JSON.stringify(value)
  expect(say(status)).toBe(words)
})

test('who was called today is noted for the daily report, once; a day without calls leaves nothing of earlier ones', () => {
  const [note, visited] = [(value: unknown) => (localStorage.TodaysServlet_DEMO = JSON.stringify(value)), '05-Jan-2027_StrgCode']
  // Noted earlier with a space after the comma. C9 is visited again and must not be doubled, and
  // C7, met in both entries, is added once at the end.
  localStorage[visited] = 'C1, C9'
  note(calls.TodaysServlet_DEMO)
  tiles.updateCacheDCRData()
  expect(localStorage[visited]).toBe('C1,C9,C7')
  // Text that can't be parsed must neither throw out of the call nor touch what is noted.
  localStorage.TodaysServlet_DEMO = '{broken'
  tiles.updateCacheDCRData()
  expect(localStorage[visited]).toBe('C1,C9,C7')
  // An empty list of calls clears the notes of any day, while a key that belongs to no day, such
  // as HOST_URL, stays.
  Object.assign(localStorage, { HOST_URL: 'x', '04-Jan-2027_LocalityCode': 'x' })
  note({ CALL_DETAILS: [] })
  tiles.updateCacheDCRData()
  expect(['HOST_URL', visited, '04-Jan-2027_LocalityCode'].map((key) => localStorage[key])).toEqual(['x', undefined, undefined])
})

// Region 1 comes as a number and as a text and still makes one group, which keeps the value of its
// first row. The first key is skipped, so regions have id 0 and dates id 1. Rows of the same date
// keep their order, 3 before 6.
test('rows become a tree by region and date, the earliest date first', () => {
  const row = (REGION: string | number, CALL_DATE: number, calls: number) => ({ REGION, REGION_NAME: 'North', CALL_DATE, calls })
  const group = (CALL_DATE: number, ...all: number[]) => ({
    CALL_DATE,
    id: 1,
    collapsed: true,
    children: all.map((one) => ({ calls: one, collapsed: true })),
  })
  expect(
    groupArrayMain(
      [row(1, 20270110, 3), row('1', 20270105, 4), row(2, 20270105, 5), row(1, 20270110, 6)],
      ['', 'REGION', 'CALL_DATE'],
      true,
    ),
  ).toEqual([
    { REGION: 1, REGION_NAME: 'North', id: 0, collapsed: true, children: [group(20270105, 4), group(20270110, 3, 6)] },
    { REGION: 2, REGION_NAME: 'North', id: 0, collapsed: true, children: [group(20270105, 5)] },
  ])
})
