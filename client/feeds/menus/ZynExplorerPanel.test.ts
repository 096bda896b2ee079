/*
 * Drives the start page, the explorer and the favourites in a browser, against a simulated phone
 * and server. `letFail` tells that server beforehand how to answer an action. Objects open as
 * simple pages that note their names in `opened`, until the last test registers the real list.
 * Session, storage and open pages are shared by the tests, so each begins with a new user and ends
 * by leaving its pages.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import '../../../standin/phone/phone.ts'
import { page as screen } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { writeXml } from '../../../kit/texts/xml.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { waitingVisit } from '../../../tools/waitingVisit.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { currentPage, openPages, wayBack } from '../../core/frame/pages.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { addScreens, openScreen, type Screens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { store } from '../../offline/queue/queue.ts'
import * as feed from '../list/ZynLinkContainer.ts'
import * as favourites from './FavouritePanel.ts'
import * as explorer from './ZynExplorerPanel.ts'
import * as home from './ZynOptionsPanel.ts'

/**
 * Takes the place of an object's page; its text shows that the way to the object was found.
 */
class Orders extends WallToWallPanel {
  protected draw(): string {
    return 'All orders'
  }
}

const opened: string[] = []
const openOrders = async () => ({
  open(from: WallToWallPanel | undefined, { object }: Screens['object']) {
    opened.push(object.name)
    return new Orders(object.title, from)
  },
})
// Object and editor open the same page, so the tests needn't care which of them an entry leads to.
addScreens({
  object: openOrders,
  editor: openOrders,
  home: async () => home,
  explorer: async () => explorer,
  favourites: async () => favourites,
})

/**
 * Finds anything with the role of a button, so it also serves for "Back", "Try again" and "Show
 * all entries".
 */
const entry = (name: string) => screen.getByRole('button', { name })
const alert = screen.getByRole('alertdialog')
/**
 * A reply of the server with these entries; a test gives only the fields that matter to it.
 */
const menu = (entries: Partial<ExplorerMenuEntry>[]): string =>
  writeXml('Menu', entries.map((one) => writeXml('entry', { ...one })).join(''))

function setOnline(isOnline: boolean): void {
  // Both steps are needed: a changed property sends no event by itself, and an event alone would
  // leave `onLine` as it was.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  dispatchEvent(new Event(isOnline ? 'online' : 'offline'))
}

beforeEach(async () => {
  await screen.viewport(390, 844)
  openStartPage()
  session.server.hostUrl = location.origin
  session.application.conApplNm = 'SFA'
  // Menus are kept under the user's id, so a new id makes the first request go to the server.
  session.user.userID = `DEMO${Math.random()}` // nothing is kept for him yet
  opened.length = 0
  await enter('DEMO')
})
afterEach(async () => {
  vi.restoreAllMocks()
  // Only some tests set these two, and the others must not inherit them.
  delete session.connectionMode
  delete session.device.deviceType
  // A menu follows the network until it is left, so one that stayed open could act in the next
  // test.
  for (const page of openPages().flatMap(wayBack)) page.leave()
  forgetUser()
  await startAfresh()
})

test('from the first page to an object and back to where the user was; menus that came once are there without the server', async () => {
  // A low screen, so that the menu is long enough to be scrolled by 90.
  await screen.viewport(390, 400)
  await openScreen('home', {})
  await entry('Explorer').click()
  await entry('Sales').click()
  const page = document.scrollingElement!
  await expect.poll(() => document.querySelector('.just-changed')).toBeNull() // else the click below scrolls the page until it can be tapped
  page.scrollTop = 90
  await entry('Promotions').click()
  // The submenu begins at its top, and the way back restores the 90 of the menu above it.
  expect(page.scrollTop).toBe(0)
  await screen.getByRole('link', { name: 'Back' }).click()
  expect(page.scrollTop).toBe(90)
  await entry('Sales orders').click()
  await expect.element(screen.getByText('All orders')).toBeVisible()
  await entry('Back').click()
  await expect.element(screen.getByRole('navigation', { name: 'Path' })).toHaveTextContent('Sales')
  // The row that was tapped has the focus again, so the keyboard goes on from there.
  expect(document.activeElement?.textContent).toContain('Sales orders')

  // The next day the server is away, and a notification leads on.
  const { userID } = session.user
  // Read while the objects of this visit are still known, before the user is forgotten.
  const { id } = session.objects.find(({ name }) => name === 'customer')!
  forgetUser()
  // The same id finds the menus kept from the first visit, which must do now that the server gives
  // no answer.
  session.user.userID = userID
  await letFail({ what: 'no answer', action: 'EXPLORER' })
  // The redirect names the menu "SFA.1.0.0.0.0" and, after "~", the id of the customer entry.
  await openScreen('home', { redirect: `MEN.SFA.1.0.0.0.0~${id}` })
  await expect.element(entry('Customers')).toBeVisible()
})

test('what needs a network says so before it is tapped, and so does what is frozen', async () => {
  await openScreen('explorer', { menu: 'SFA.1.0.0.0.0' })
  await entry('Price lists').click()
  await expect.element(alert).toHaveTextContent('The price lists of 2026 are closed')
  await alert.getByRole('button').click()

  ZynStorage.addGlobalKey(`OFFLINE-OBJ-${session.user.userID}`)
  // The object sales_order is not in this list, though the name sales_order_line begins with the
  // same words: only whole names may count.
  await ZynStorage.setItem(`OFFLINE-OBJ-${session.user.userID}`, "'sales_order_line','customer'")
  session.connectionMode = 'AUTO'
  setOnline(false)
  // Customers are in the list above, so their row stays free of the warning while the one of the
  // sales orders gets it.
  await expect.element(entry('Customers')).not.toHaveTextContent('Needs a network')
  await expect.element(entry('Sales orders')).toHaveTextContent('Needs a network')
  await entry('Sales orders').click()
  await expect.element(alert).toHaveTextContent('This transaction requires network connection.')
  await alert.getByRole('button').click()
  // Neither the frozen entry nor the one without a network got as far as opening a page.
  expect(opened).toEqual([])

  setOnline(true)
  await entry('Sales orders').click()
  expect(opened).toEqual(['sales_order'])
})

test('a menu that is refused is asked for again, and its texts are no markup', async () => {
  await letFail({ what: 'error', action: 'EXPLORER', message: 'No rights yet' })
  await openScreen('explorer', {})
  await expect.element(alert).toHaveTextContent('No rights yet')
  await alert.getByRole('button').click()
  // One entry for each case: a transaction with signs of markup in its title, an object of another
  // type, and an entry without a title, which stays pending.
  const entries = [
    { id: 'A.1.0.0.0.0', title: '<b>Orders</b> & more', objName: 'order', objType: 'm' },
    { id: 'A.2.0.0.0.0', title: 'Closing', objName: 'closing', objType: 'P' },
    { id: 'A.3.0.0.0.0' },
  ]
  await letFail({ what: 'text', action: 'EXPLORER', message: menu(entries) })
  await entry('Try again').click()
  await expect.element(entry('<b>Orders</b> & more')).toBeVisible()
  await expect.element(screen.getByText('Loading Explorer Menu...')).toBeVisible()
  // Each object can be spoken about, but only a transaction can be added to by a swipe.
  vi.spyOn(Element.prototype, 'setPointerCapture').mockReturnValue()
  // Pulls each row 50 pixels to the right and reads the buttons that this brings out. No real
  // pointer stands behind these events, and for such a one the browser's own `setPointerCapture`
  // would throw.
  const buttons = ['A.1.0.0.0.0', 'A.2.0.0.0.0', 'A.3.0.0.0.0'].map((id) => {
    const row = document.getElementById(id)!
    const pull = (type: string, clientX: number) => new PointerEvent(type, { isPrimary: true, clientX, bubbles: true })
    for (const one of [pull('pointerdown', 100), pull('pointermove', 150)]) row.dispatchEvent(one)
    return [...row.querySelectorAll('.actionBtn')].map(({ textContent }) => textContent!.trim())
  })
  // The pending row is built without swipe actions, so its list is empty.
  expect(buttons).toEqual([['Voice command', 'Add'], ['Voice command'], []])
})

test('who has no favourites finds all entries; without a network there is nothing to show', async () => {
  // Set before the page opens, so that its first request already finds no network.
  setOnline(false)
  await openScreen('favourites', {})
  await expect.element(alert).toHaveTextContent('Configuration is not available')
  await alert.getByRole('button').click()
  setOnline(false) // once more: there is nothing new to be told
  await expect.element(entry('Try again')).toBeVisible()
  expect(alert.query()).toBeNull()
  // An empty menu is a valid answer: it has to lead to the invitation and not to the failure.
  await letFail({ what: 'text', action: 'FAVOURITE', message: menu([]) })
  // The panel asks again by itself when the network comes, as it is in sight and has no menu yet.
  setOnline(true)
  await entry('Show all entries').click()
  await expect.element(entry('Visits')).toBeVisible()
})

test('on a tablet the menu stays beside the work, and a record that was being entered is found again', async () => {
  session.device.deviceType = 'Tablet'
  await screen.viewport(1024, 768)
  // From here on objects open in the real list, since the test is about how its pages lie beside
  // the menu.
  addScreens({ object: async () => feed, offlineList: () => import('../../offline/list/OfflineListPage.ts') })
  const waiting = waitingVisit(session.user.userID, { owner: currentOwner() })
  await offlineStore.change((all) => store(all, waiting)) // so that there is something to lead to
  await openScreen('explorer', { menu: 'SFA.1.0.0.0.0' })
  // Polls, because the mark moves only when the menu has drawn its rows again.
  const isMarked = (name: string) => expect.poll(() => document.querySelector('[aria-current].row')?.textContent).toContain(name)
  // Waits for the mark before it reads the current page, which would otherwise still be the one
  // before.
  const open = async (name: string) => {
    await entry(name).click()
    await isMarked(name)
    return currentPage()
  }
  const orders = await open('Sales orders')
  // A second tap on the entry that is shown keeps its page instead of making another.
  expect(await open('Sales orders')).toBe(orders)

  // Lies over the list of orders, as a record does that the user is entering.
  const record = new Orders('Order 17', orders)
  record.enter()
  await open('Customers')
  const items = await open('Items')
  items?.back()
  // Back from the items leads past the customers, which were only looked at, to the record.
  expect(currentPage()).toBe(record)
  // The record has no row of its own in the menu, so the mark is on the list that it was opened
  // from.
  await isMarked('Sales orders')

  await screen.getByRole('link', { name: 'on this phone' }).click()
  await expect.element(screen.getByRole('heading', { name: 'Waiting entries' })).toBeVisible()
  currentPage()?.back()
  // The page of waiting entries, too, gives way to the record when the user goes back.
  expect(currentPage()).toBe(record)
})
