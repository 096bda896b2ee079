/*
 * Runs the downloader, the page of brands and the player in a browser against a simulated phone
 * and server, and checks what reached each of them. The phone notes its calls and gives the
 * answers set for it, while the server tells what has arrived and can be made to fail. Usage is
 * first noted in the storage and goes out with sendUsage(), so several tests switch the network or
 * the user between those steps. Session, storage and phone are shared by all tests, which is why
 * each starts by setting them and ends by clearing up.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { phone } from '../../../standin/phone/phone.ts'
import { arrivals, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork } from '../../../tools/openEditor.ts'
import { makeDocument } from '../../../wire/documents/documentXml.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { deleteFile } from '../../device/files/files.ts'
import { downloadCollabFiles, requestContentsList } from './ContentsDownloader.ts'
import { open } from './DetailingBrandSearch.ts'
import { playVideo } from './MediaPlayer.ts'
import { usageKey } from './storageKeys.ts'
import { sendUsage } from './tellUsage.ts'

/**
 * Stands for leaving the page: aborting it ends the waiting and the dialogs that a test has left
 * open.
 */
let leave: AbortController
let isOnline = true
const dialog = page.getByRole('alertdialog')
const notice = page.getByRole('status')
const film = { id: 'ROAST', type: 'mp4', name: 'Oliveto' }
/**
 * The phone's player gets the path first and the name second; here the name counts, such as
 * Oliveto.
 */
const played = (): string[] => phone.calls.filter(({ action }) => action === 'playfile').map(({ args }) => String(args[1]))
const told = async () => (await arrivals()).viewings.map(({ DOC_ID, FEEDBACK }) => [DOC_ID, FEEDBACK])

beforeEach(async () => {
  leave = new AbortController()
  isOnline = true
  // The variable is read at each look, so a test can lose the network halfway through.
  vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => isOnline)
  await beginWork()
  localStorage.userName = 'DEMO'
  session.device.platform = 'ANDROID'
  // Emptied in place, since this same array is the one the phone goes on filling.
  phone.calls.length = 0
  // Gives back the number under which the log was asked for, as the start of the presentation.
  phone.answers['ManageAttachementsLog.getLog'] = (name: string) => JSON.stringify({ 1: { start: Number(name) } })
  phone.answers['GpsTracking.getCurrentLatLong'] = ''
  phone.answers['VideoPlayer.playfile'] = 'played'
})
afterEach(async () => {
  // First of all, so that nothing still open runs on into the cleared state below.
  leave.abort()
  vi.restoreAllMocks()
  session.hostedMode = false
  session.device.platform = undefined
  await startAfresh()
})

test('new contents come one after another, once their user wants them; one that fails holds up no other, and is offered again', async () => {
  await requestContentsList()
  await expect.element(notice).toHaveTextContent('New contents available')
  expect(await ZynStorage.getItem('DownloadFiles')).toBe('')
  const asked = vi.spyOn(window, 'fetch')
  const parametersOf = (what: string) =>
    asked.mock.calls
      .map(([url]) => new URL(String(url), location.origin))
      .flatMap(({ href, searchParams }) => (href.includes(what) ? searchParams : []))
  // The second call finds isRunning set already, as the first sets it before it waits for
  // anything. Without that, both would take from the same queue.
  await Promise.all([downloadCollabFiles(), downloadCollabFiles()])
  // Two entries for two archives: neither was asked for twice.
  expect(parametersOf('DOC_TYPE=zip').map((all) => all.get('NO_EXTRACT'))).toEqual(['true', 'true'])
  await expect.element(notice).toHaveTextContent('Contents download completed. Not fetched: 1.')
  // Eight contents have come, each id followed by a colon. The one that failed isn't among them
  // and so will be offered again.
  expect(await ZynStorage.getItem('DownloadFiles')).toBe('ROAST:TOUR:ROAST-2:PRICES:RETURNS:TOUR-2:ROAST-3:TERMS:')
  expect(phone.calls.flatMap(({ service, args }) => (service === 'UnzipPlugin' ? args : []))).toEqual([
    expect.stringMatching(/TOUR\.zip$/),
    expect.stringMatching(/TOUR-2\.zip$/),
  ])

  // An update of the app takes files away.
  await deleteFile('orel/cache/downloads/files/DEMO', 'PRICES_PRICES.pdf')
  await requestContentsList()
  // PRICES is gone from the list though it was noted above: what the server is told follows the
  // files that are really there. The spy was set after the first request, so the first match is
  // this one.
  expect(parametersOf('GET_COLLAB_CONTENTS_LIST')[0]?.get('COLLAB_EXISTS')).toBe('ROAST:TOUR:ROAST-2:RETURNS:TOUR-2:ROAST-3:TERMS:')
  await expect.element(notice).toHaveTextContent('New contents available')
  // Some servers tell of all that there are, each time.
  const message = '<DOC_INFO_LIST><DOC_INFO DOC_ID="ROAST" DOC_TYPE="mp4"/></DOC_INFO_LIST>'
  // The phone has ROAST already. Once that is filtered out the queue is empty, and the notice has
  // to go.
  await letFail({ what: 'text', action: 'GET_COLLAB_CONTENTS_LIST', message })
  await requestContentsList()
  expect(notice.query()).toBeNull()
})

test('a film is shown underground, and what its user thinks of it reaches the server once, however much he did there', async () => {
  // The last of the 500 entries has the time 1800000000499, which is looked for below to see that
  // the log was stored to its end.
  const log = Object.fromEntries(Array.from({ length: 500 }, (_, index) => [index + 1, { pause: 1_800_000_000_000 + index }]))
  phone.answers['ManageAttachementsLog.getLog'] = JSON.stringify(log)
  await requestContentsList()
  await downloadCollabFiles()
  isOnline = false
  const shown = await playVideo(film, leave.signal)
  await page.getByLabelText('Please enter feedback:').fill('Too long')
  // Whoever puts his phone away now has shown it all the same.
  expect(ZynStorage.getUserItem(usageKey)).toContain('1800000000499')
  isOnline = true
  // The question is still open, so the note has to stay on the phone: sent now, it would go
  // without the feedback.
  await sendUsage()
  isOnline = false
  expect(await told()).toEqual([])
  await page.getByRole('button', { name: 'Submit' }).click()
  expect(await shown?.log).toEqual(log)
  isOnline = true
  // The log is given back without waiting for the usage to be noted, so the first tries may find
  // nothing to send.
  await expect
    .poll(async () => {
      // Two at once must not send the same note twice.
      await Promise.all([sendUsage(), sendUsage()])
      return told()
    })
    .toEqual([['ROAST', 'Too long']])
  await sendUsage()
  expect([played(), await told()]).toEqual([['Oliveto'], [['ROAST', 'Too long']]])
})

test('what a colleague thinks of a film reaches the server, too, though he came in while another one’s answer was on its way', async () => {
  const note = (userId: string): boolean => {
    const usage = { userId, document: makeDocument({ id: 'ROAST' }), position: {}, log: {}, feedback: userId }
    // The last argument chooses whose storage is written to, whoever is working at the moment.
    return ZynStorage.setUserItem(usageKey, JSON.stringify([usage]), userId)
  }
  for (const user of ['SINGLE', 'DEMO']) note(user)
  await letFail({ what: 'late', action: 'SAVE_DOC_USAGE_DATA', ms: 300 })
  const asked = vi.spyOn(window, 'fetch')
  const sending = sendUsage()
  // The user may change only after the request of the first has gone out; earlier, this would test
  // an ordinary change of users.
  await vi.waitUntil(() => asked.mock.calls.length)
  localStorage.userName = 'SINGLE'
  await sending
  await sendUsage()
  localStorage.userName = 'DEMO'
  // A second round for DEMO: had his note survived the change of users, it would arrive twice.
  await sendUsage()
  expect((await told()).map(([, feedback]) => feedback)).toEqual(['DEMO', 'SINGLE'])
})

test('a film counts for who has shown it, though a colleague has the phone before he has said what he thinks of it', async () => {
  await requestContentsList()
  await downloadCollabFiles()
  const shown = await playVideo(film, leave.signal)
  await expect.element(page.getByLabelText('Please enter feedback:')).toBeVisible()
  // User and owner of the storage were read when the film was opened, so this change must not
  // touch them.
  session.user.userID = localStorage.userName = 'SINGLE'
  // Closes the question without an answer; the usage is told all the same, without feedback.
  leave.abort()
  await shown?.log
  // SINGLE is at work now, and what waits belongs to DEMO: nothing may go out.
  await sendUsage()
  expect(await told()).toEqual([])
  session.user.userID = localStorage.userName = 'DEMO'
  await expect
    .poll(async () => {
      await sendUsage()
      return (await arrivals()).viewings.map(({ USER_ID }) => USER_ID)
    })
    .toEqual(['DEMO'])
})

test('one to which the server has only an error page holds up no others, and is told again a little later', async () => {
  const shown = ['ROAST', 'TOUR'].map((id) => ({ userId: 'DEMO', document: makeDocument({ id }), position: {}, log: {}, feedback: id }))
  ZynStorage.setUserItem(usageKey, JSON.stringify(shown))
  await letFail({ what: 'error page', action: 'SAVE_DOC_USAGE_DATA' })
  await sendUsage()
  // ROAST met the error page and stays noted, while TOUR behind it still got through. The next
  // round brings ROAST, hence the order below.
  expect((await told()).map(([id]) => id)).toEqual(['TOUR'])
  await sendUsage()
  expect((await told()).map(([id]) => id)).toEqual(['TOUR', 'ROAST'])
})

test('packed pages are unpacked, and shown from the first one on; an iPhone has a window of their own for them', async () => {
  phone.answers['ManageAttachementsLog.getLog'] = ''
  const opened: unknown[] = []
  vi.stubGlobal('inAppBrow', (address: string) => opened.push(address))
  for (const platform of ['IOS', 'ANDROID'] as const) {
    session.device.platform = platform
    await playVideo({ id: 'TOUR', type: 'zip', name: 'La Brûlerie' }, leave.signal)
  }
  const [archive] = phone.calls.flatMap(({ service, args }) => (service === 'UnzipPlugin' ? args.map(String) : []))
  // An archive is unpacked into a folder of its own name beside it: a path ending in TOUR.zip
  // gives one ending in TOUR/index.html.
  const start = archive!.replace('.zip', '/index.html')
  const [given] = phone.calls.flatMap(({ action, args }) => (action === 'playfile' ? [args[0]] : []))
  // The iPhone's window gets the first page as a parameter of its address, the Android player gets
  // the path itself.
  expect([opened, given]).toEqual([[`dcdetPresentation.html?productName=${start}`], start])
  // restoreAllMocks() in afterEach takes back spies, not stubbed globals.
  vi.unstubAllGlobals()
})

test('a brand that is tapped while it is coming is fetched once', async () => {
  phone.answers['ManageAttachementsLog.getLog'] = ''
  // An earlier test may have left the film or not; a missing file is no failure here.
  await deleteFile('orel/cache/downloads/files/DEMO', 'ROAST_ROAST.mp4').catch(() => {})
  await requestContentsList()
  const asked = vi.spyOn(window, 'fetch')
  const [, shown] = await Promise.all([downloadCollabFiles(), playVideo(film, leave.signal)])
  // The & at the end keeps ROAST-2 and ROAST-3 out of the count.
  expect(asked.mock.calls.filter(([url]) => String(url).includes('DOC_ID=ROAST&'))).toHaveLength(1)
  expect(shown).toBeDefined()
})

test('the page of the brands says why nobody knows of new contents, until they can be asked for', async () => {
  await letFail({ what: 'status 500', action: 'GET_COLLAB_CONTENTS_LIST' })
  const brands = open(undefined)
  brands.enter()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Exception while getting collab servlet response')
  // Only one request was made to fail, so the second try gets its list and the reason disappears.
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  brands.leave()
})

test.each([
  ['has no content', { ...film, id: '', type: '' }, 'No presentation for selected Brand : Oliveto.'],
  ['has content of another kind', { ...film, id: 'TERMS', type: 'docx' }, 'The format of the file is wrong: docx'],
  ['has content that the server has lost', { ...film, id: 'LOST' }, 'There is no document "LOST"'],
])('a brand that %s says so', async (_, brand, says) => {
  // Awaited only after the message has been answered, so it doesn't matter whether playVideo waits
  // for that.
  const shown = playVideo(brand, leave.signal)
  await expect.element(dialog).toHaveTextContent(says)
  await dialog.getByRole('button').click()
  // Nothing was given back and the phone's player was never called.
  expect([await shown, played()]).toEqual([undefined, []])
})

test('a browser shows a film over the page, and its user says afterwards what he thinks of it', async () => {
  // From here on playVideo takes the way of the browser, where closing the viewer ends the
  // presentation.
  session.hostedMode = true
  const shown = await playVideo(film, leave.signal)
  await expect.element(page.getByRole('dialog', { name: 'Video' })).toBeVisible()
  expect(document.querySelector('video')).not.toBeNull()
  await page.getByRole('button', { name: 'Back' }).click()
  await page.getByLabelText('Please enter feedback:').fill('Shorter')
  await page.getByRole('button', { name: 'Submit' }).click()
  await shown?.log
  // No comment
  await expect.poll(told).toEqual([['ROAST', 'Shorter']])

  // Of a film that couldn't be played he is asked nothing.
  const lost = await playVideo({ ...film, id: 'LOST' }, leave.signal)
  await expect.poll(() => document.querySelector('video')?.error).toBeTruthy()
  await page.getByRole('button', { name: 'Back' }).click()
  expect([await lost?.log, document.querySelector('[role="dialog"]')]).toEqual([undefined, null])
})
