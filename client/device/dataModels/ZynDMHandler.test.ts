/*
 * Runs the data model handler against a simulated server and phone to pin down when kept rows
 * serve, when they are fetched anew and what must not be stored. Each test first prepares the
 * server's answers, then calls the handler and compares the rows, the stored names or the refresh
 * list. A download takes two requests, one for the file list and one for the file itself, so most
 * tests prepare both. Site, user, clock and network state are shared globals, which is why the
 * setup sets the user and date patterns anew before each test.
 */
import { addDays, format } from 'date-fns'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { forgetUser } from '../../../kit/ofUser.ts'
import '../../../standin/phone/phone.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { type DataModelRecord, writeDataModelLog, writeOffered, writeScopeFiles } from '../../../wire/lookups/dataModels.ts'
import { session } from '../../core/session.ts'
import { notePlace, noteServers } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { checkValidity } from './records.ts'
import { addAnnouncement, scopesInUse } from './refreshList.ts'
import { ZynDMHandler } from './ZynDMHandler.ts'

/**
 * Counts from the current clock: once a test has moved the date three days on, dayFrom(9) lies
 * twelve days after its start.
 */
const dayFrom = (days: number): string => format(addDays(new Date(), days), 'dd-MMM-yyyy')
const model = (dataModelName: string, expiraryDate = ''): DataModelRecord => ({
  dataModelName,
  expiraryDate,
  lastDownload: '',
  scopeValue: '',
  format: 'json',
  validDays: '1',
  isCritical: 'N',
})
const answerWith = (message: string): Promise<void> => letFail({ what: 'text', message })

beforeEach(async () => {
  openStartPage()
  // The patterns match what dayFrom writes and the entry with a time in the first test; with
  // others the expiry days here wouldn't be read as meant.
  Object.assign(session.server, { applDateTime: 'dd-MMM-yyyy', applDateTimeFormat: 'dd-MMM-yyyy HH:mm:ss' })
  forgetUser()
  session.user.userID = 'DEMO'
  await enter('DEMO')
})
afterEach(() => startAfresh())

test('the log says what may be used until when, and which objects work without a network', async () => {
  const log = writeDataModelLog([
    model('items', dayFrom(1)),
    model('prices'),
    model('sites', dayFrom(1)),
    model('items  ', `${dayFrom(0)} 00:00:00`),
  ])
  await answerWith(writeOffered({ log, objects: "'visit','sales_order'" }))
  await ZynDMHandler.getDataModelLog()
  // The padded "items  " counts as items, and its day began at midnight, so items drops out
  // although its other entry runs until tomorrow. No expiry day, or no entry at all, leaves a
  // model usable.
  expect(['items', 'prices', 'sites', 'unknown'].filter(checkValidity)).toEqual(['prices', 'sites', 'unknown'])
  // None of these replies is a log, so the object names kept from the good answer must survive
  // each of them.
  for (const reply of ['', 'false', '<html>Welcome to our guest network</html>']) {
    await answerWith(reply)
    await ZynDMHandler.getDataModelLog()
  }
  expect(localStorage['OFFLINE-OBJ-DEMO']).toBe("'visit','sales_order'")
})

test('rows are kept for each scope and site until the day with which they came, whatever the server says of newer ones', async () => {
  const at = async (site: string): Promise<void> => {
    session.application.siteCode = site
    await ZynStorage.setItem('siteCode', site)
  }
  /** What the server has, for whoever has nothing himself any more. */
  const get = async (rows: string, expiry: string, scope = ''): Promise<string> => {
    const log = writeDataModelLog([model('items', expiry)])
    await letFail([
      { what: 'text', message: writeScopeFiles({ files: [`/vetra/resource/items${scope}.json`], log }), action: 'DOWNLOAD_DATAMODELS' },
      { what: 'text', message: rows, path: 'resource' },
    ])
    const found = await ZynDMHandler.getDataModel('items', scope)
    // Where a kept copy has served, the prepared answers were not asked for; the server starts
    // anew so that the next call meets only its own.
    await startAfresh()
    await enter('DEMO')
    return found
  }
  await at('AAR02')
  expect(await get('[1]', dayFrom(5))).toBe('[1]')
  expect(await get('[2]', dayFrom(2), 'north')).toBe('[2]')
  await at('CPH01')
  expect(await get('[3]', dayFrom(5))).toBe('[3]')
  await at('AAR02')
  // The server offers [4], but both copies of AAR02 are still within their days, and the [3]
  // fetched at CPH01 has not replaced [1].
  expect([await get('[4]', ''), await get('[4]', '', 'north')]).toEqual(['[1]', '[2]'])

  // Only the date is faked, so real timers still run. Three days on, the copy with five days still
  // serves, while the one for north had two and is fetched again as [4], although the new log
  // allows items for nine more days.
  vi.useFakeTimers({ toFake: ['Date'], now: addDays(new Date(), 3) })
  await answerWith(writeOffered({ log: writeDataModelLog([model('items', dayFrom(9))]), objects: '' }))
  await ZynDMHandler.getDataModelLog()
  expect([await get('[4]', dayFrom(9)), await get('[4]', dayFrom(9), 'north')]).toEqual(['[1]', '[4]'])

  // By such a day the server has newer ones fetched.
  await answerWith(writeOffered({ log: writeDataModelLog([model('items', dayFrom(0))]), objects: '' }))
  await ZynDMHandler.getDataModelLog()
  // The log now rules items out, so getKeptModel gives nothing and the download fails offline;
  // getDataModel then falls back on [1], whose own five days aren't over.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  expect(await ZynDMHandler.getDataModel('items')).toBe('[1]')
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('a list that is renewed by hand for a part of the work leaves the whole list as it was, whatever its file is called', async () => {
  const answer = async (rows: string): Promise<void> => {
    const files = writeScopeFiles({ files: ['/vetra/resource/customers.json'], log: '' })
    await letFail([
      { what: 'text', message: files, action: 'DOWNLOAD_DATAMODELS' },
      { what: 'text', message: rows, path: 'resource' },
    ])
  }
  await answer('[1]')
  await ZynDMHandler.getDataModel('customers')
  await answer('[2]')
  await ZynDMHandler.getDataModel('customers', 'N', 'region=N')
  await answer('[3]')
  // refreshScope gets only the scope parameters and has to find the key "N" under which they were
  // used, or [3] would land in another copy. This second download also raises the count to 2.
  expect(await ZynDMHandler.refreshScope('customers', 'region=N')).toBe(true)
  expect([await ZynDMHandler.getDataModel('customers'), await ZynDMHandler.getDataModel('customers', 'N')]).toEqual(['[1]', '[3]'])
  expect(await scopesInUse()).toContainEqual({ name: 'customers', scope: 'region=N', count: 2 })
})

test('a file that is missing or broken keeps no other away', async () => {
  const files = writeScopeFiles({ files: ['gone', 'broken', 'whole'].map((name) => `/vetra/resource/${name}.json`), log: '' })
  await letFail([
    { what: 'text', message: files, action: 'DOWNLOAD_DATAMODELS' },
    { what: 'status 500', path: 'gone' },
    { what: 'text', message: '[1', path: 'broken' },
    { what: 'text', message: '[1]', path: 'whole' },
  ])
  // A status 500 and cut-off JSON are both answers, so the loop goes on to the third file; only
  // silence would end it.
  await ZynDMHandler.downloadDataModels()
  expect(await ZynDMHandler.getKeptModel('whole')).toBe('[1]')
})

test('what comes when its user works elsewhere is kept at neither place', async () => {
  const work = (site: string): Promise<boolean> => ZynStorage.setItem('siteCode', site)
  await ZynStorage.setItem('userName', 'DEMO')
  noteServers([['DEMO', '']])
  notePlace(['DEMO'], '', 'AAR02')
  await work('AAR02')
  const late = { what: 'late', ms: 1000 } as const
  const files = writeScopeFiles({ files: ['/vetra/resource/stock.json'], log: '' })
  await letFail([
    { what: 'text', message: files, action: 'DOWNLOAD_DATAMODELS' },
    { ...late, path: 'resource' },
    { what: 'text', message: '["of AAR02"]', path: 'resource' },
    { ...late, action: 'DATAMODEL_LOG' },
    { what: 'text', message: writeOffered({ log: '<Root/>', objects: 'object_of_AAR02' }), action: 'DATAMODEL_LOG' },
  ])
  const asked = vi.spyOn(globalThis, 'fetch')
  const coming = [ZynDMHandler.getDataModelLog(), ZynDMHandler.getDataModel('stock')]
  // The site may change only once the file itself is on its way; earlier, the handler would stop
  // after the file list and the late rows would go untested.
  await vi.waitFor(() => expect(String(asked.mock.lastCall)).toContain('resource'))
  await work('CPH01')
  await Promise.all(coming)
  const there = await ZynDMHandler.getKeptModel('stock')
  await work('AAR02')
  expect([there, await ZynDMHandler.getKeptModel('stock'), localStorage['OFFLINE-OBJ-DEMO']]).not.toContainEqual(
    expect.stringContaining('AAR02'),
  )
  vi.restoreAllMocks()
})

/**
 * In the third case the name matches whatever its case: ITEMS with count 2 becomes items with
 * count 3, and the new scope replaces the old one.
 */
const entry = (name: string, count: number, scope = 's'): string => `[datamodel=${name}$$scopeparameter=${scope}$$count=${count}]`
test.each([
  ['', `${entry('items', 1)}~~~`],
  [`${entry('items', 1)}~~~`, `${entry('items', 2)}~~~`],
  [`${entry('prices', 4)}~~~${entry('ITEMS', 2, 'old')}`, `${entry('prices', 4)}~~~${entry('items', 3)}`],
])('a data model stands once in the list of those to refresh: %s', (stored, list) => {
  expect(addAnnouncement('[datamodel=items$$scopeparameter=s]', stored)).toBe(list)
})

test('copies that come at the same time are there without a network, each of them', async () => {
  session.page.callerInterface = 'BROWSER' // where the indexed store answers
  const files = writeScopeFiles({ files: ['/vetra/resource/items.json'], log: '' })
  // A new Response for each call, since a body can be read only once and three downloads run at
  // the same time.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (url) => new Response(String(url).includes('/resource/') ? '[1]' : files))
  const ask = (scope: string): Promise<string> => ZynDMHandler.getDataModel('items', scope)
  const scopes = ['south', 'east', 'west']
  await Promise.all(scopes.map(ask))
  // Offline nothing can be fetched, so a scope whose note was overwritten by a simultaneous one
  // would come back empty.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  expect(await Promise.all(scopes.map(ask))).toEqual(['[1]', '[1]', '[1]'])
  vi.restoreAllMocks()
})

test('a file in which an older version has kept a list and then a part of it serves neither', async () => {
  session.page.callerInterface = 'BROWSER'
  // Two entries name clients.json, so nobody can tell whether it holds the whole list or the part,
  // and both give nothing. The zones entry, a bare file name with a single owner, still serves.
  const copies = { clients: { file: 'clients.json' }, 'clients?zone=N': { file: 'clients.json' }, zones: 'zones.json' }
  await ZynStorage.setItem('DATA_MODEL_FILES', JSON.stringify(copies))
  for (const name of ['clients', 'zones']) await ZynStorage.setItem(`DATA_MODEL_STR-${name}.json`, '["north"]')
  const kept = [ZynDMHandler.getKeptModel('clients'), ZynDMHandler.getKeptModel('clients', 'zone=N'), ZynDMHandler.getKeptModel('zones')]
  expect(await Promise.all(kept)).toEqual(['', '', '["north"]'])
})
