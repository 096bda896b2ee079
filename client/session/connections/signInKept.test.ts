/*
 * Runs `signInKept` from a tile page to whatever page the user ends on, with a kept password that
 * fails and with one that works. The calls are left pending while a dialog is open, since they go
 * on only after it is closed. Network answer and signed-in user are shared by all tests, so they
 * are put back after each.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { addScreens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { keepPassword, keptPassword } from '../credentials/keptPassword.ts'
import { storedConnections } from './connections.ts'
import { signInKept } from './signInKept.ts'

/**
 * The smallest panel that can be entered: it draws nothing but its title.
 */
class Page extends WallToWallPanel {
  protected draw = (): string => this.title
}
// The title is made when the screen opens, so it shows the application and site with which the
// sign-in ended.
addScreens({ home: async () => ({ open: () => new Page(`Home of ${session.application.conApplNm} at ${session.application.siteCode}`) }) })

const dialog = page.getByRole('alertdialog')
/**
 * Where the user was last: WMS at STE03. Tests that need another site spread it into a copy.
 */
const record = {
  curUser: 'DEMO',
  currhostUrl: '',
  selectedAppName: 'WMS',
  curDescrLable: 'Warehouse',
  selectedSiteCode: 'STE03',
  selectedDeviceType: 'Mobile',
}
let tiles: Page

beforeEach(async () => {
  openStartPage()
  session.page.userConnections = true
  await startAfresh()
  tiles = new Page('Tiles')
  tiles.enter()
})
afterEach(() => {
  // The POOR row changes this answer, which would otherwise hold for the tests after it.
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  forgetUser()
})

// The same wrong password, judged in two ways. On a good network the server refuses it, so the
// user hears of a change and the kept one is forgotten. On a poor one no server was asked, so the
// message is the usual one and the password stays.
test.each([
  ['Good', 'Your password has changed. Enter the new one.', undefined],
  ['POOR', 'Invalid username or password.', 'replaced'],
])('on a network that is %s a password that opens nothing leads to: %s', async (network, told, kept) => {
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = network
  await keepPassword('DEMO', '', 'replaced')
  const end = signInKept(record, tiles)
  await expect.element(dialog).toHaveTextContent(told)
  await dialog.getByRole('button').click()
  await end
  await expect.element(page.getByText('Enter the password for DEMO')).toBeVisible()
  // Only the server knows that he has another one.
  expect(await keptPassword('DEMO')).toBe(kept)
})

test('the user is back where he was; once that site is closed to him he chooses another, and comes back there the next time', async () => {
  // This time the digest is that of the right password, so no dialog comes up.
  await keepPassword('DEMO', '', sha256Digest('demo'))
  await signInKept(record, tiles)
  await expect.element(page.getByRole('heading')).toHaveTextContent('Home of WMS at STE03')
  expect(await ZynStorage.getItem('/h:WMS./BUILD_NO')).toBe(session.user.buildNo) // by it a newer server is noticed
  // Lets the second sign-in start without a user, from a new tile page.
  forgetUser()
  tiles = new Page('Tiles')
  tiles.enter()
  // Only the copy names OLD01. The sign-in itself works, but the site is refused, and the user is
  // left to choose.
  const end = signInKept({ ...record, selectedSiteCode: 'OLD01' }, tiles)
  await expect.element(dialog).toHaveTextContent('This site is not open to you.')
  await dialog.getByRole('button').click()
  await end
  await page.getByRole('button', { name: 'Århus' }).click()
  await expect.element(page.getByRole('heading')).toHaveTextContent('Home of WMS at AAR02')
  // The chosen site has replaced the old one in the stored connection, while user and label are
  // unchanged.
  expect((await storedConnections()).get('h:WMS')).toMatchObject({ curUser: 'DEMO', curDescrLable: 'Warehouse', selectedSiteCode: 'AAR02' })
})
