/*
 * Puts the steps of an offline editor through `answerStep` and checks the texts it answers with,
 * along with what is left in the queue, the key-value store and the record. `ask` and `finish`
 * build the requests. Unless a state was pushed to `OfflineKeyHelper`, each request gets a new,
 * empty record, so that only what was stored lasts from one to the next. The clean-up empties the
 * queue, because a report left there would count as the existing one of its day in a later test.
 * The last two groups go straight to `MZynOffline` and `getScopeData`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { readObjectDetails } from '../../../wire/details/objectDetails.ts'
import { type Finish, finishTransaction } from '../../../wire/records/finishTransaction.ts'
import type { RecordStep } from '../../core/requests/records.ts'
import { addScreens, type Screens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { addAttachCachingId, removeAttachCachingId } from '../files/entryFiles.ts'
import { beginEditing } from '../opened/editing.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { answerStep } from './answerStep.ts'
import { keepBlankForm } from './blankForm.ts'
import { getScopeData } from './getScopeData.ts'
import { MZynOffline } from './MZynOffline.ts'
import { OfflineKeyHelper } from './OfflineKeyHelper.ts'

const object = 'strg_meet_dcr_realtime_wiz'
const form = (no: number, inside: string): string => `<form no="${no}">${inside}</form>`
/**
 * Form 3 is the sub-form: its row ids end in the value of `call`. "4:MP:6" gives form 4 one
 * further page, as 6 - 4 - 1 = 1, and that is form 5.
 */
const forms =
  form(1, '<scrFlag>F</scrFlag>') +
  form(2, '<scrFlag>T</scrFlag>') +
  form(3, '<scrFlag>T</scrFlag><parentKeyCol>call</parentKeyCol>') +
  form(4, '<scrFlag>F</scrFlag><formType>4:MP:6</formType>') +
  form(5, '<scrFlag>T</scrFlag>')
const header = (date: string, remark: string): string =>
  `<Detail1 domID="1"><event_date>${date}</event_date><remark>${remark}</remark></Detail1>`

const ask = async (editorId: string, step: Omit<RecordStep, 'object'> & { object?: string }): Promise<string> => {
  // The step is spread last, so that a test can replace the defaults, such as mode "A" by "E", or
  // the object by another.
  const answer = await answerStep({ object, editorId, mode: 'A', keys: '', ...step })
  return answer?.kind === 'reply' ? answer.text : 'declined'
}
const finish = (editorId: string, details: string, of = object): Promise<string> => {
  const request: Finish = { object: of, form: 1, formType: '', editorId, mode: 'A', keys: '', details, forced: false }
  return ask(editorId, { object: of, step: 'finish', form: 1, finish: request })
}

let left: AbortController
beforeEach(() => {
  left = new AbortController()
  openStartPage()
  session.user.userID = 'ANN'
  keyValueStore.set('OFFLINE-OBJ-ANN', `[${object}]`)
  ObjDetails.getObjDetails(object).take(
    readObjectDetails(`<ObjDetails><object><subForms>3</subForms><dayCount>3</dayCount></object><forms>${forms}</forms></ObjDetails>`),
  )
})
afterEach(async () => {
  // Pops the editor states that were pushed with this signal; otherwise `recordOf` would hand
  // their rows to the next test.
  left.abort()
  vi.useRealTimers()
  vi.restoreAllMocks()
  await offlineStore.change(() => [])
  // Dates gather under this key, so those of an earlier test would turn up in the list that is
  // compared below.
  keyValueStore.remove(`${object}_SAVED_DCR_DATE`)
  keyValueStore.remove(`${object}_LAST_DCR_DATE`)
})

test('A new record begins as the server last had it begin, with the date of today', async () => {
  // Only `Date` is faked. Timers keep running, so that nothing awaited here hangs on a clock that
  // stands still.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 4) })
  await keepBlankForm(object, 1, `<Root>${header('04-Jan-2027', 'Prices of 04-Jan-2027')}</Root>`)
  vi.setSystemTime(new Date(2027, 0, 6))
  const blank = await ask('ANN1', { step: 'open', form: 1 })
  // `renewDay` changes a text only where it begins with the day: `event_date` does, while the
  // remark begins with "Prices" and keeps its date.
  expect(blank).toContain('06-Jan-2027')
  expect(blank).toContain('Prices of 04-Jan-2027')
  expect(await ask('ANN1', { step: 'add', form: 1, row: '7' })).toContain('domID="7"')
  // In the place of a record that isn't on the phone it would be sent as its new values.
  expect(await ask('ANN1', { step: 'open', form: 1, mode: 'E', keys: 'R1:' })).toBe('')
})

// The reply is kept on 04-Jan, so `renewDay` looks for texts that begin with 04-Jan or, failing
// that, 03-Jan. "03-Jan-2027 22:10" gets today's date before its " 22:10"; 05-Jan is neither and
// stays.
test.each([
  ['the server is a day behind the phone', '03-Jan-2027 22:10', '06-Jan-2027 22:10'],
  ['tomorrow is no day of the server', '05-Jan-2027', '05-Jan-2027'],
])('Two days later a new record has the date of its day, or keeps it: %s', async (_, then, now) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 4, 7) })
  await keepBlankForm(object, 1, `<Root>${header(then, '')}</Root>`)
  vi.setSystemTime(new Date(2027, 0, 6))
  expect(await ask('ANN1', { step: 'open', form: 1 })).toContain(now)
})

test('What is finished waits on the phone, once, and is there again with all its rows', async () => {
  // The files are noted under the id of the transaction, which is the object followed by the
  // editor id.
  keyValueStore.set(`${object}ANN1_ATTACH_CACHING_IDS`, 'a, b')
  const call = '<Detail2 domID="1"><shop>Mill</shop></Detail2>'
  expect(finishTransaction.read(await finish('ANN1', header('05-Jan-2027', 'Rain') + call))).toEqual({ kind: 'kept' })
  expect(offlineStore.queue).toMatchObject([{ key: '05-Jan-2027', attachments: ['a', 'b'] }])
  beginEditing(`${object}ANN1`, left.signal)
  await addAttachCachingId(`${object}ANN1`, 'c')
  removeAttachCachingId(`${object}ANN1`, 'a')
  // The same id takes the place of the first entry, although the day has changed, so the queue
  // still holds one.
  expect(await finish('ANN1', header('06-Jan-2027', 'Sun') + call)).not.toBe('declined')
  expect(offlineStore.queue).toMatchObject([{ key: '06-Jan-2027', attachments: ['b', 'c'], owner: { user: 'ANN' } }])
  // No state was pushed, so the record is empty and `open` fills it from the stored details.
  expect(await ask('ANN1', { step: 'open', form: 1 })).toBe(`<Root>${header('06-Jan-2027', 'Sun')}${call}</Root>`)
  const days = ['SAVED_DCR_DATE', 'LAST_DCR_DATE', 'MAX_DCR_DATE'].map((name) => keyValueStore.get(`${object}_${name}`))
  expect(days).toEqual(['05-Jan-2027;06-Jan-2027', '06-Jan-2027', '07-Jan-2027'])
})

test('Without room on the phone the user is told, and what was stored before stays as it was', async () => {
  await finish('ANN1', header('05-Jan-2027', 'Rain'))
  // Aborting the transaction makes the write fail as a whole. It takes a `function`, since an
  // arrow function would not get the store as its `this`.
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore) {
    this.transaction.abort()
    return undefined as never
  })
  // Awaited only after the click: an answer that waits for the alert to be closed would never come
  // if it were awaited here.
  const answer = finish('ANN1', header('06-Jan-2027', 'Sun'))
  await page.getByRole('alertdialog').getByRole('button').click()
  expect(await answer).toBe('declined')
  full.mockRestore()
  expect(offlineStore.queue).toMatchObject([{ key: '05-Jan-2027' }])
})

test('For a day that has a report already, that one is opened; the new one gets nowhere', async () => {
  const opened: Screens['editor'][] = []
  // Notes what the editor screen is asked to open, so that the id in `stored` can be checked.
  addScreens({ editor: async () => ({ open: (_, what) => void opened.push(what) }) })
  await finish('ANN1', header('05-Jan-2027', 'Rain'))
  const next = { step: 'next', form: 1, next: 2 } as const
  const answer = ask('ANN2', { ...next, detail: header('05-Jan-2027', '') })
  await page.getByRole('button', { name: 'Edit' }).click()
  expect(await answer).toBe('declined')
  expect(opened).toMatchObject([{ object: { name: object }, mode: 'A', stored: `${object}ANN1` }])
  expect(offlineStore.find(`${object}ANN1`)?.finish.details).toContain('Rain')
  // Its own date is in nobody's way.
  expect(await ask('ANN1', { ...next, detail: header('05-Jan-2027', 'Snow') })).toBe('<Root></Root>')
  // Of tastings there may be several on a day.
  await finish('ANN3', header('05-Jan-2027', 'Cheese'), 'tasting')
  expect(await ask('ANN4', { ...next, object: 'tasting', detail: header('05-Jan-2027', 'Olives') })).not.toBe('declined')
})

test('Each form that is left is kept, and comes back with the pages that belong to it', async () => {
  // With the state pushed, `recordOf` gives both requests this same record; without it the rows
  // put in by hand would not reach `answerStep`.
  const { record } = OfflineKeyHelper.push(object, left.signal)
  record.insertRowDataOffline('<Detail4 domID="1"><a>1</a></Detail4><Detail5 domid="1"><b>2</b></Detail5>')
  const answer = await ask('ANN1', { step: 'next', form: 2, next: 4, detail: '<Detail2 domID="1"/><Detail2 domID="2"/>' })
  expect(answer).toBe('<Root><Detail4 domID="1"><a>1</a></Detail4><Detail5 domid="1"><b>2</b></Detail5></Root>')
  // A row that the user has taken out since then.
  await ask('ANN1', { step: 'next', form: 2, next: 4, detail: '<Detail2 domID="2"/>' })
  // `goOn` drops the rows of the form before it puts in the new ones. Inserting only adds or
  // replaces, so row "2.1" would otherwise remain.
  expect(record.xml(2)).toBe('<Detail2 domID="2"/>')
})

test('The next page has a row, also a blank one: switches that are off are an answer, and lines may belong to it', async () => {
  await keepBlankForm(object, 4, '<Root><Detail4 domID="1"><cooled/></Detail4></Root>')
  // The record has no row of form 4, so the kept one is used, with the id 1 that `newRow` takes
  // when a step names no row.
  expect(await ask('ANN1', { step: 'next', form: 2, next: 4 })).toContain('<Detail4 domID="1">')
})

test('Rows of different parents stand side by side under the same id', () => {
  const record = new MZynOffline(object)
  const row = (call: string, text: string): string => `<Detail3 domID="1"><call>${call}</call><text>${text}</text></Detail3>`
  // The row ids become "3.1.A" and "3.1.B.2". A parent key may contain a dot, which is why `xml`
  // joins all that follows the second part before it compares.
  record.insertRowDataOffline(`<?xml version='1.0'?><Root><Header/>${row('A', 'one')}${row('B.2', 'two')}</Root>`)
  // This is "3.1.A" again. A Map leaves a key that is set anew in its place, so 'three' still
  // comes before 'two'.
  record.insertRowDataOffline(row('A', 'three'))
  record.insertRowDataOffline('<Root><other/></Root>')
  expect(record.xml(3)).toBe(row('A', 'three') + row('B.2', 'two'))
  expect(record.xml(3, 'B.2')).toBe(row('B.2', 'two'))
})

// The object `shops` is kept under its own name, the list `towns` under the name of the scope, as
// `plan_plan`, and the number is left out. A reply that can't be used leaves the map empty.
test.each([
  ['{"shops": {"id": 1}, "towns": [{"id": 2}], "version": 3}', true, { plan_shops: '{"id":1}', plan_plan: '[{"id":2}]' }],
  ['', false, {}],
  ['<html/>', false, {}],
  ['{"shops": ', false, {}],
])('Scope data is there or the user is told: %s', async (reply, isThere, entries) => {
  const record = new MZynOffline(object)
  const answer = getScopeData(record, 'plan', reply)
  if (!isThere) await page.getByRole('alertdialog').getByRole('button').click()
  expect([await answer, Object.fromEntries(record.scopeData)]).toEqual([isThere, entries])
})
