/*
 * Checks the services that components call, in a real browser with a simulated phone and server.
 * Before each test the start page is opened and DEMO signs in; after it, spies are removed and the
 * server starts afresh. Many services answer by callback or alert only, so the tests turn
 * callbacks into promises, poll, or tap OK before they go on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { session } from '../../client/core/session.ts'
import { getFileURL, readFile } from '../../client/device/files/files.ts'
import { forgetUser } from '../../kit/ofUser.ts'
import { offer } from '../../kit/window.ts'
import { phone } from '../../standin/phone/phone.ts'
import { enter, startAfresh } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { componentServices } from './componentServices.ts'
import { offerNamespace } from './window.ts'

openStartPage()
session.server.hostUrl = location.origin
offerNamespace()
offer(componentServices)
localStorage.userName = 'DEMO'
const folder = 'orel/cache/downloads/files'
/**
 * Copies of documents lie in a folder of the signed-in user.
 */
const own = `${folder}/DEMO`

beforeEach(async () => {
  openStartPage()
  forgetUser()
  session.user.userID = 'DEMO'
  await enter('DEMO')
})
afterEach(async () => {
  vi.restoreAllMocks()
  await startAfresh()
})

const { callDataModel, getScopeKey } = componentServices
/**
 * Turns the two callbacks into one promise: rows from the phone come as [key, rows], and the call
 * that sends the component to the server comes as ['none'].
 */
const rowsOf = (dataModelName: string, more = {}): Promise<unknown[]> =>
  new Promise((done) =>
    callDataModel(
      { dataModelName, datasourceKey: 'mine', ...more },
      (...reply) => done(reply),
      () => done(['none']),
    ),
  )

// In the first case B is not among the names and is dropped, and the slash in 1/2 becomes "~". In
// the second, "A" has no value and "=4" has no name, so neither counts.
test.each([
  ['A&C', 'A=1/2&B=3&C=4', 'A=1~2&C=4'],
  ['A', 'A&B=3&=4', ''],
  ['', 'A=1', ''],
])('of the scope %j in %j a copy is known by %j', (names, parameters, key) => {
  expect(getScopeKey(names, parameters)).toBe(key)
})

test('a component has the rows of a data model, also where there is no network any more, and hears when there are none', async () => {
  const scope = { scopeParams: 'zone=A/1', scopeKey: 'zone' }
  const [key, rows] = await rowsOf('customer', scope)
  expect([key, JSON.parse(String(rows)).DETAILS[0]]).toEqual(['mine', expect.objectContaining({ cust_code: expect.any(String) })])
  // From here on only copies can answer. The copy for zone A is given even when a refresh is asked
  // for, while zone B was never fetched and so yields nothing.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  expect(await rowsOf('customer', { ...scope, isRefresh: true })).toEqual([key, rows])
  expect(await rowsOf('customer', { ...scope, scopeParams: 'zone=B' })).toEqual(['none'])
})

const item = (DOC_ID: string, FILE_NAME: string) => ({ DOC_ID, FILE_NAME, DOC_TYPE: 'pdf' })
test('batches come one after another, each from its end; what fails or lies there already holds up nothing', async () => {
  const asked = vi.spyOn(globalThis, 'fetch')
  const first = [item('CARTON', 'one.jpg'), item('NONE', 'missing.pdf'), item('PRICES', 'prices.pdf')]
  // The last one is another document, although its name is the same.
  const second = [item('PALLET', 'one.jpg'), item('CARTON', 'one.jpg')]
  const ended: unknown[] = []
  // Both batches are started without waiting for the first, so it is the queue inside
  // downloadInBatch that keeps them in order.
  const batches = [first, second].map((batch) => componentServices.downloadInBatch(batch, () => ended.push(batch)))
  await Promise.all(batches)
  // Each list is emptied from its end while it is worked through, so the lists that the callbacks
  // recorded are empty by now; only identity can tell which batch ended first.
  expect(ended).toEqual([[], []])
  expect(ended[0]).toBe(first)
  // Five items make four requests: the first batch runs PRICES, NONE, CARTON, and the second finds
  // its CARTON already on the phone and asks only for PALLET.
  expect(asked.mock.calls.map(([url]) => new URL(String(url)).searchParams.get('DOC_ID'))).toEqual(['PRICES', 'NONE', 'CARTON', 'PALLET'])
  const copy = componentServices.copyPath('PALLET', 'one.jpg')
  // The id in front of the name keeps two documents called one.jpg apart.
  expect(copy).toBe(`/${own}/PALLET_one.jpg`)
  expect((await readFile(own, copy.split('/').at(-1)!)).size).toBeGreaterThan(0)
  await expect(getFileURL(own, 'NONE_missing.pdf')).rejects.toThrow()
})

// The order matters: the last case finds the file that the case before it has saved.
test.each([
  { what: 'a document that is not there', id: 'NONE', name: 'a.pdf', says: 'Download Failed' },
  { what: 'a path in its name', name: '../../a.pdf', says: 'Downloaded file "../../a.pdf"' },
  { what: 'a full answer', name: 'b.pdf', says: 'Downloaded file "b.pdf"' },
  { what: 'the same again', name: 'b.pdf', says: 'File already exists' },
])('the user hears how a download went: $what', async ({ id = 'PRICES', name, says }) => {
  const done = vi.fn()
  const download = componentServices.downloadFile(id, name, 'pdf', false, done)
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent(says)
  await page.getByText('OK').click()
  await download
  // The callback gets false after a failure, else the address of the copy. Slashes in a name
  // become underscores, so "../../a.pdf" is kept as "PRICES_.._.._a.pdf" inside the user's folder.
  expect(done.mock.calls).toEqual([[says.endsWith('Failed') ? false : await getFileURL(own, `PRICES_${name.replaceAll('/', '_')}`)]])
})

test('the presentation player has the index of the brands, and the phone their pictures', async () => {
  componentServices.callPresDataModel(true)
  // callPresDataModel returns nothing to wait for, so the index and the picture are both polled
  // for.
  await expect.poll(() => phone.calls.find(({ service }) => service === 'PresentationPlayer')?.args).toHaveLength(1)
  // A file that isn't there yet rejects, and the empty text in its place lets the poll try again.
  await expect.poll(() => getFileURL(`${folder}/brands`, 'Reserve.png').catch(() => '')).toContain('Reserve.png')
})

const xml = (latitude: string): string => `<POSITION><LATITUDE>${latitude}</LATITUDE><LONGITUDE>10.2</LONGITUDE></POSITION>`
// An empty latitude is heard as 0, while a reply that is no position reaches no component.
test.each([
  [xml('56.15'), [[{ latitude: 56.15, longitude: 10.2 }]]],
  [xml(''), [[{ latitude: 0, longitude: 10.2 }]]],
  ['GPS is off', []],
])('for the position %s components hear %o', async (reply, heard) => {
  phone.answers['GpsTracking.getCurrentLatLong'] = reply
  const [hear, log] = [vi.fn(), vi.spyOn(console, 'error').mockReturnValue()]
  componentServices.getCurrentLatLongPosition(hear)
  // A reply ends either in the callback or in the error log, so a sum of one means it has been
  // dealt with in both kinds of case.
  await expect.poll(() => hear.mock.calls.length + log.mock.calls.length).toBe(1)
  expect(hear.mock.calls).toEqual(heard)
})

test.each([
  ['GOOD', true],
  ['POOR', false],
  [() => Promise.reject('broken'), false],
])('a plugin that says %s means a usable network: %s', async (answer, isGood) => {
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = answer
  // checkNetwork takes a callback, here the promise's own resolve. A plugin that rejects must
  // still lead to an answer, namely false.
  expect(await new Promise(componentServices.checkNetwork)).toBe(isGood)
})

test('a grid is saved where the user finds it, whatever its title', async () => {
  const exported = componentServices.exportToFile({ data: 'rows', fileName: 'Sales: 01/2027.xlsx' })
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Sales- 01-2027.xlsx exported successfully.')
  // exportToFile awaits its alert, so OK is tapped before the export itself is awaited.
  await page.getByText('OK').click()
  await exported
  expect(await (await readFile('Download', 'Sales- 01-2027.xlsx')).text()).toBe('rows')
})
