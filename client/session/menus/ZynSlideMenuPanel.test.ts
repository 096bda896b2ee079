import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { forgetUser } from '../../../kit/ofUser.ts'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { currentPage, menuContainer, openPages } from '../../core/frame/pages.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { addScreens, openScreen } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { storedConnections } from '../connections/connections.ts'
import { authenticate } from '../login/authenticate.ts'
import { beginSignIn } from '../signIn.ts'
import { launchAllApps } from '../workplace/ApplicationsPage.ts'
import * as menu from './ZynSlideMenuPanel.ts'

class Page extends WallToWallPanel {
  protected draw = (): string => this.title
}
/**
 * The home page lives in the container of the menu, as a first page does.
 */
class First extends Page {
  protected override parentContainer = menuContainer
}
/**
 * Stands for a page with unsaved input: `hasEntry` is what makes a change of application ask for
 * consent.
 */
class Entry extends Page {
  override get hasEntry(): boolean {
    return true
  }
}
const section = async () => ({ open: () => undefined })
addScreens({
  login: section,
  workflow: section,
  dashboard: section,
  social: section,
  // The module itself serves as the screen, since it exports `open`.
  menu: async () => menu,
  // The title is read at the moment of opening, so the heading tells which application was in
  // force then.
  home: async () => ({ open: () => new First(`Home of ${session.application.title}`) }),
})

/**
 * Locators look for their element at each use, so these can be made before anything is drawn.
 */
const dialog = page.getByRole('dialog', { name: 'Menu' })
const alert = page.getByRole('alertdialog')
const title = page.getByRole('heading', { name: /Home/ })
const openMenu = (): Promise<void> => openScreen('menu', {}, currentPage())
/**
 * The questions have the role "alertdialog", which keeps them apart from the menu, a "dialog".
 */
const answer = (name: string): Promise<void> => alert.getByRole('button', { name }).click()

async function signInToSales(): Promise<void> {
  const start = new Page('Login')
  start.enter()
  session.application.conApplNm = 'SFA'
  beginSignIn({ userId: 'DEMO', digest: sha256Digest('demo') })
  // `undefined` means that the sign-in had nothing to complain of.
  expect(await authenticate()).toBeUndefined()
  await launchAllApps(start)
}

beforeEach(async () => {
  await page.viewport(1024, 768)
  openStartPage()
  session.page.userConnections = true
  session.device.deviceType = 'Tablet'
  localStorage.clear()
  await startAfresh()
})
afterEach(() => {
  vi.restoreAllMocks()
  // Pages, spies and what is kept for the user outlive a test. If they stayed, the next one would
  // begin with the pages and the menu of this one.
  for (const one of openPages()) one.leave()
  forgetUser()
})

/**
 * Ends on the home page of Sales Force at the site "Les Halles", the starting point of the tests
 * below.
 */
async function goToWork(): Promise<void> {
  await signInToSales()
  await page.getByRole('button', { name: 'Sales Force' }).click()
  await page.getByRole('button', { name: 'Les Halles' }).click()
  await expect.element(title).toHaveTextContent('Home of Sales Force Automation')
}

test('another application takes the place of everything that belongs to the one before, with the consent of whoever is entering something', async () => {
  await goToWork()
  const before = currentPage()
  const entry = new Entry('Order', before)
  entry.enter()
  // Something that belongs to the old application, to be found gone after the change.
  session.objects.push({ name: 'sales_order', type: 'T', title: 'Sales orders', id: '' })
  const choose = async (): Promise<void> => {
    // The home page comes to the front again, so the menu opens over it while the entry page stays
    // open behind.
    before?.enter()
    await openMenu()
    await dialog.getByRole('button', { name: 'Warehouse' }).click()
  }
  await choose()
  await answer('Keep editing')
  // Refusing keeps the entry page; the same choice is then made again and accepted.
  expect(openPages()).toContain(entry)

  await choose()
  await answer('Drop changes')
  // This "Yes" makes the new application his default, which the end of the test relies on.
  await answer('Yes')
  await expect.element(title).toHaveTextContent('Home of Warehouse Management')
  // Both old pages have been left, the one page that remains is the new home, and the old objects
  // are gone.
  expect([before?.left.aborted, entry.left.aborted, openPages().length, session.objects]).toEqual([true, true, 1, []])
  expect(session).toMatchObject({ user: { userID: 'DEMO' }, application: { conApplNm: 'WMS', siteCode: 'STE03' } })
  const stored = (await storedConnections()).get('h:WMS')
  expect(stored).toMatchObject({ selectedSiteCode: 'STE03', curDescrLable: 'WMS [Warehouse Management: Saint-Étienne & Århus]' })

  // It is his default now.
  forgetUser()
  // Not awaited, because the site has to be chosen while it runs. It asks for "SFA" again, yet no
  // application is clicked and Warehouse opens: the stored default wins.
  void signInToSales()
  await page.getByRole('button', { name: 'Les Halles' }).click()
  await expect.element(title).toHaveTextContent('Home of Warehouse Management')
})

test('an application of which the server says nothing leaves the user where he is, with what he has entered', async () => {
  await goToWork()
  const before = currentPage()
  const entry = new Entry('Order', before)
  // The spy still calls the real method; it is there to count.
  const abort = vi.spyOn(entry, 'abort')
  entry.enter()
  before?.enter()
  await openMenu()
  // Set after signing in and opening the menu, so that it is the change of application that fails.
  await letFail({ what: 'status 500', path: 'WebWXPAuthenticateServlet', action: '' })
  await dialog.getByRole('button', { name: 'Warehouse' }).click()
  // Consent comes before the server has failed, so consent alone must not yet drop the entry.
  await answer('Drop changes')
  await answer('No')
  await answer('Cancel')
  await expect.element(title).toHaveTextContent('Home of Sales Force Automation')
  // Neither the session nor the stored connections may know anything of the application that
  // failed.
  expect([session.application.conApplNm, ...(await storedConnections()).keys()]).toEqual(['SFA', 'h:SFA'])
  expect([openPages().includes(entry), abort.mock.calls.length]).toEqual([true, 0])
})

test('without a network other applications and sites say that they need one', async () => {
  await goToWork()
  await openMenu()
  // "Hamburg" is not to be seen yet; it appears when the list of sites is opened below.
  const [finance, site] = [dialog.getByRole('button', { name: 'Finance' }), dialog.getByRole('button', { name: 'Hamburg' })]
  await dialog.getByRole('button', { name: 'One of 4 sites' }).click()
  await expect.element(site).toBeEnabled()
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  // Faking `onLine` fires no event, and the open menu learns of the change by one.
  dispatchEvent(new Event('offline'))
  for (const place of [finance, site]) {
    await expect.element(place).toHaveTextContent('Needs a network')
    await expect.element(place).toBeDisabled()
  }
})

test('without a network the menu leads back to an application of which this phone has no list yet', async () => {
  await goToWork()
  await openMenu()
  // Leaves Sales Force while there is a network, so that the way back can be tried without one.
  await dialog.getByRole('button', { name: 'Warehouse' }).click()
  await answer('No')
  await expect.element(title).toHaveTextContent('Home of Warehouse Management')
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  // Both are needed: `onLine` answers whoever asks about the network, and `fetch` fails for
  // whoever tries it all the same.
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  await openMenu()
  await dialog.getByRole('button', { name: 'Sales Force' }).click()
  await answer('No')
  await expect.element(title).toHaveTextContent('Home of Sales Force Automation')
})

test('on a poor network the menu opens with what the phone has, and says so once', async () => {
  await goToWork()
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'POOR'
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  const told = vi.spyOn(ZynAlert, 'showAlert')
  await openMenu()
  await expect.element(alert).toHaveTextContent('Poor Network')
  await answer('OK')
  await expect.element(dialog.getByRole('button', { name: 'Sales Force' })).toBeVisible()
  // Compares all calls, so a second alert, for instance about the failed requests, would break the
  // test.
  expect(told.mock.calls).toEqual([['Poor Network']])
  // Put back by hand: `restoreAllMocks` undoes spies, not a value written into a plain object.
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
})

// With no words both sections stay. "w:no" counts as "W:NO", so case does not matter, and the
// unknown word "X" takes nothing away. Dashboard is missing even without "D:NO", so the list of
// sections does not offer it here.
test.each([
  ['', ['Workflow', 'Social']],
  ['w:no~S:NO', []],
  ['X~S:NO', ['Workflow']],
])('of a user with the features "%s" the menu of a tablet has %j at its foot', (features, names) => {
  expect(menu.createFooterOptions(features).map(({ name }) => name)).toEqual(names)
})
