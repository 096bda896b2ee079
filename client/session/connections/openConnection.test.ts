/*
 * Checks by which way a user gets back into a stored connection, and what becomes of a page on
 * which he was entering something. The table sets up the device for wayIn and compares its answer:
 * at once, by unlocking, or by the password. The last case runs openConnection with real pages,
 * once for another connection and once for the one he left.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { phone } from '../../../standin/phone/phone.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { keepPages } from '../../core/frame/keptPage.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { addScreens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { forgetCredentials, keepPassword } from '../credentials/keptPassword.ts'
import { setPin } from '../credentials/pin.ts'
import { proceedToNextPanel } from '../landing.ts'
import { beginSignIn } from '../signIn.ts'
import { storeConnection } from './connections.ts'
import { openConnection, wayIn } from './openConnection.ts'

afterEach(() => {
  // Hosted mode lives in the shared session and would otherwise leak into the next case.
  session.hostedMode = false
  vi.restoreAllMocks()
})

/**
 * What differs from a plain start: online, on the phone, one connection, nothing kept and no
 * sign-out.
 */
interface Case {
  others?: true
  saved?: true
  pin?: true
  signedOut?: 'heard' | 'unheard'
  hosted?: true
  offline?: true
  updated?: true
}

// Pairs of rows show what one flag changes. A saved password opens the only connection at once,
// but with others beside it he must unlock. An update asks for the password despite a PIN, though
// not offline or in hosted mode.
test.each<[Case, string]>([
  [{ saved: true }, 'at once'],
  [{ saved: true, offline: true, signedOut: 'unheard' }, 'at once'],
  [{ saved: true, others: true }, 'unlock'],
  [{ pin: true }, 'unlock'],
  [{ pin: true, signedOut: 'heard' }, 'unlock'],
  [{ pin: true, signedOut: 'unheard' }, 'password'],
  [{ pin: true, signedOut: 'unheard', others: true }, 'unlock'],
  [{ pin: true, updated: true }, 'password'],
  [{ pin: true, updated: true, offline: true }, 'unlock'],
  [{ offline: true }, 'password'],
  [{ offline: true, others: true }, 'unlock'],
  [{ hosted: true }, 'password'],
  [{ hosted: true, pin: true, updated: true }, 'unlock'],
])('%o comes back by: %s', async ({ others, saved, pin, signedOut, hosted = false, offline, updated }, way) => {
  openStartPage()
  await forgetCredentials('DEMO')
  session.hostedMode = hosted
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(!offline)
  // The device remembers 3-2-1, which counts as the same version as v3.2.1; only v3.3.0 is an
  // update.
  phone.answers['AppVersion.getVersionNumber'] = updated ? 'v3.3.0' : 'v3.2.1'
  await ZynStorage.setItem('apkVersion', '3-2-1')
  // A PIN case has a kept password too. What sets the saved cases apart is the mark written below,
  // 1 instead of 0.
  if (saved || pin) await keepPassword('DEMO', '', 'left here')
  if (pin) await setPin('DEMO', '', '4711')
  ZynStorage.addGlobalKey('DEMO_isPasswordStore')
  await ZynStorage.setItem('DEMO_isPasswordStore', saved ? '1' : '0')
  beginSignIn({ left: signedOut })
  expect(await wayIn({ curUser: 'DEMO' }, !others)).toBe(way)
})

class Page extends WallToWallPanel {
  protected draw = (): string => this.title
}
/**
 * A page that reports an entry, so leaving it for another connection has to be confirmed.
 */
class Entry extends Page {
  override get hasEntry(): boolean {
    return true
  }
}

test('after a lost session a user comes back to what he was entering; another connection takes it from him only if he wants that', async () => {
  openStartPage()
  addScreens({ home: async () => ({ open: () => new Page('Home') }) })
  session.user.userID = 'E1042' // the server's name for him
  // SFA is stored last and is therefore the current connection, the one to which the entry below
  // belongs.
  for (const conApplNm of ['WMS', 'SFA']) {
    Object.assign(session.application, { conApplNm, siteCode: 'STE03' })
    beginSignIn({ userId: 'DEMO', record: { curUser: 'DEMO', selectedAppName: conApplNm, selectedSiteCode: 'STE03' } })
    await storeConnection()
  }
  await proceedToNextPanel()
  new Entry('Order', currentPage()).enter()
  // Stands for the lost session: the open pages are set aside before the tiles appear.
  keepPages()
  const tiles = new Page('Tiles')
  tiles.enter()

  // Not awaited yet, because it can't finish until the question in the dialog has been answered.
  const other = openConnection('h:WMS', tiles)
  await page.getByRole('alertdialog').getByRole('button', { name: 'Keep editing' }).click()
  await other
  expect(currentPage()).toBe(tiles)

  // The entry belongs to this connection, so the call ends without anybody answering a dialog.
  // Neither PIN nor password was kept in this case, so the password is asked for.
  await openConnection('h:SFA', tiles)
  await expect.element(page.getByText('Enter the password for DEMO')).toBeVisible()
})
