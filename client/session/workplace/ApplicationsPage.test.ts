import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { keepPages } from '../../core/frame/keptPage.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { addScreens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { ownConnections } from '../connections/resumeConnection.ts'
import { authenticate } from '../login/authenticate.ts'
import { beginSignIn, type signIn } from '../signIn.ts'
import { launchAllApps } from './ApplicationsPage.ts'
import { setNewApplicationInfo } from './switchApplication.ts'
import { text } from './texts.ts'

class Page extends WallToWallPanel {
  protected draw = (): string => this.title
}
addScreens({
  login: async () => ({ open: () => new Page('Login') }),
  // The title is read when the page opens, so the heading tells which application the session held
  // on landing.
  home: async () => ({ open: () => new Page(`Home of ${session.application.title}`) }),
})

async function signInAs(userId: string, more: Partial<typeof signIn> = {}): Promise<WallToWallPanel> {
  const start = new Page('Login')
  start.enter()
  // The login itself is for SFA. A test that ends without entering an application finds this code
  // unchanged.
  session.application.conApplNm = 'SFA'
  // The extra values are spread last and so win over the defaults, as with offline or connection.
  beginSignIn({ userId, digest: sha256Digest('demo'), ...more })
  expect(await authenticate()).toBeUndefined()
  return start
}
/**
 * Ends as soon as the tiles stand if there is something to choose. With one application it ends
 * only after that has been opened, or after a dialog on the way has been answered.
 */
const enter = async (userId: string, more?: Partial<typeof signIn>): Promise<void> => launchAllApps(await signInAs(userId, more))
const title = page.getByRole('heading')
const dialog = page.getByRole('alertdialog')
const tap = (name: string): Promise<void> => page.getByRole('button', { name }).click()

beforeEach(async () => {
  openStartPage()
  session.page.userConnections = true
  session.device.deviceType = 'Mobile'
  // Set before each test because some of them turn it to POOR and leave it so.
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  localStorage.clear()
  await startAfresh()
})
afterEach(forgetUser)

test('a double tap chooses once, and the first page is that of the chosen application', async () => {
  await enter('DEMO')
  // Only watches, the requests still go out. It starts after the sign-in, whose own login must not
  // be counted.
  const fetched = vi.spyOn(globalThis, 'fetch')
  await page.getByRole('button', { name: 'Warehouse' }).dblClick()
  await tap('Les Halles')
  await expect.element(title).toHaveTextContent('Home of Warehouse Management: Saint-Étienne & Århus')
  expect(session.application).toMatchObject({ conApplNm: 'WMS', siteCode: 'STE03' })
  // The second tap falls into the time in which the page follows the first, so the server sees one
  // login for the application and not two.
  expect(fetched.mock.calls.filter(([address]) => String(address).includes('/vetra/AuthenticateServlet'))).toHaveLength(1)
  fetched.mockRestore()
})

test('a server that wants a code for the chosen application, too, gets it', async () => {
  await enter('DEMO')
  const message = '<Reply><STATUS_CODE>ACCEPTED</STATUS_CODE><DEVICE_STATUS>VERIFY</DEVICE_STATUS></Reply>'
  // Set after the sign-in, so that it meets the login for the chosen application and not the first
  // one.
  await letFail({ what: 'text', action: 'MZLOGIN', message })
  await tap('Warehouse')
  await page.getByRole('textbox').fill('48213')
  await tap('Done')
  await tap('Les Halles')
  await expect.element(title).toHaveTextContent('Home of Warehouse Management: Saint-Étienne & Århus')
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'POOR'
  // The check is inside signInAs: on a poor network, too, authenticate must end without a
  // complaint.
  await signInAs('DEMO')
})

test('two applications with one description are told apart by their codes', async () => {
  // Each entry is a code with its description in brackets. SFA and SFB share theirs, WMS has its
  // own.
  await letFail({ what: 'text', path: 'WebWXPAuthenticateServlet', message: 'SFA[Sales],SFB[Sales],WMS[Goods]' })
  await enter('DEMO')
  await expect.element(page.getByRole('button', { name: 'SFB' })).toBeVisible()
  // With the g flag match gives the hits themselves and no groups: a tile that reads Sales and
  // then SFA becomes Sales, SFA.
  expect([...document.querySelectorAll('.tile')].map((tile) => tile.textContent?.match(/(Sales|Goods)|SF./g))).toEqual([
    ['Sales', 'SFA'],
    ['Sales', 'SFB'],
    ['Goods'],
  ])
})

// Each fault meets another request on the way in, from the list of applications to the selection
// of the site, so every step must be repeatable by itself.
test.each<Fault>([
  { what: 'status 500', path: 'WebWXPAuthenticateServlet' },
  { what: 'error page', action: 'MZLOGIN' },
  { what: 'lost answer', action: 'GETDISPLAYDETAILS' },
  { what: 'text', action: 'GET_SITES', message: 'no sites' },
  { what: 'error', action: 'SET_SELECTED_SITE_CODE' },
])('after %o the user tries again, and needs no new sign-in', async (fault) => {
  const start = await signInAs('SINGLE')
  await letFail(fault)
  // Not awaited yet: it can't end before the user has answered the dialog with which it stops.
  const entered = launchAllApps(start)
  await tap(frame.tryAgain)
  await entered
  await expect.element(title).toHaveTextContent('Home of Manufacturing')
})

test('an application that the server refuses to the user is not entered', async () => {
  const start = await signInAs('SINGLE')
  await letFail({ what: 'text', action: 'MZLOGIN', message: '<STATUS_CODE>FAILED</STATUS_CODE>' })
  const ended = launchAllApps(start)
  await tap('OK')
  await ended
  // The user is still on the page from which he started, and the session keeps the SFA of his
  // login instead of the refused application.
  expect(currentPage()).toBe(start)
  expect(session.application.conApplNm).toBe('SFA')
})

test('a server without a list of applications has one', async () => {
  const start = await signInAs('SINGLE')
  // A refusal counts as an answer here: findApplications turns it into a list with SFA alone,
  // which opens without a choice.
  await letFail({ what: 'refused', path: 'WebWXPAuthenticateServlet' })
  await launchAllApps(start)
  await expect.element(title).toHaveTextContent('Home of Sales Force Automation')
})

test('on a poor network, which the phone still shows, its user turns to another application that he has opened here before', async () => {
  await enter('DEMO')
  await tap('Warehouse')
  await tap('Les Halles')
  await expect.element(title).toHaveTextContent('Home of Warehouse')
  const turnTo = async (code: string): Promise<void> => {
    // Undefined if he has never opened this application here; the move then has no stored
    // connection to go by.
    const stored = [...(await ownConnections())].find(([one]) => one.code === code)?.[1]
    const turned = setNewApplicationInfo({ code, description: '' }, stored)
    // Kept as a promise, since the move waits for an answer to its question and would never end if
    // it were awaited before the tap.
    await tap('No')
    await turned
  }
  await turnTo('SFA')
  await expect.element(title).toHaveTextContent('Home of Sales')
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'POOR'
  // Names neither path nor action, so that no particular request is singled out. Warehouse must
  // then come from what its first opening has stored.
  await letFail({ what: 'status 500', times: 20 })
  await turnTo('WMS')
  await expect.element(title).toHaveTextContent('Home of Warehouse')
})

test('a connection that the user has already is not made twice', async () => {
  await enter('SINGLE')
  // The first entry has stored the connection, so the second, which asks for a new one, finds it
  // there and leaves him on the login page.
  const ended = enter('SINGLE', { connection: 'new' })
  await expect.element(dialog).toHaveTextContent(text.connectionExists)
  await tap('OK')
  await ended
  await expect.element(title).toHaveTextContent('Login')
})

test('after a lost session the user is back on his page, unless it belongs to somebody else', async () => {
  await enter('DEMO')
  await tap('Warehouse')
  await tap('Les Halles')
  await expect.element(title).toHaveTextContent('Home')
  const open = currentPage()
  const lookup = Object.assign(document.createElement('div'), { textContent: 'Customers' })
  // The popup is bound to the signal of its page, which ends when that page is left for good.
  openPopup(lookup, { until: open?.left })
  keepPages()
  new Page('Login').enter()
  // Kept pages are out of sight together with their popups, but not yet ended.
  expect(lookup.isConnected).toBe(false)
  await enter('DEMO')
  // The very same page object comes back, not a new one for the same application, and its popup
  // with it. Nothing has to be tapped.
  expect(currentPage()).toBe(open)
  expect(lookup.isConnected).toBe(true)
  keepPages()
  await enter('SINGLE')
  await expect.element(title).toHaveTextContent('Home of Manufacturing')
  // For another user the kept page is given up: its signal is aborted, which takes the popup away
  // too.
  expect([open?.left.aborted, lookup.isConnected]).toEqual([true, false])
})

test('a page of the way in is not where a user comes back to', async () => {
  await enter('DEMO')
  // At this moment the tiles are showing. Had they been kept as a page to return to, the second
  // entry would end on the old ones.
  keepPages()
  await enter('DEMO')
  await tap('Sales')
  await tap('Les Halles')
  await expect.element(title).toHaveTextContent('Home of Sales')
})

test('without a network application and site are those of the last time', async () => {
  await enter('SINGLE')
  forgetUser()
  // Session and user values are emptied while storage stays, so what is found afterwards can only
  // have been read from the device.
  Object.assign(session.application, { conApplNm: '', siteCode: '', title: '' })
  const fetched = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  await enter('SINGLE', { offline: true })
  await expect.element(title).toHaveTextContent('Home of Manufacturing')
  expect(session.application).toMatchObject({ conApplNm: 'MFG', siteCode: 'STE03' })
  fetched.mockRestore()
})

test('who never chose an application here is told that he needs a network', async () => {
  // Signs in but opens nothing, so that no connection is stored for this user.
  await signInAs('SINGLE')
  const ended = enter('SINGLE', { offline: true })
  await expect.element(dialog).toHaveTextContent(text.networkNeeded)
  await tap('OK')
  await ended
})
