/*
 * Checks where a sign-in ends and what it leaves behind. The choice of the screen is tested as a
 * plain function; the rest goes through `proceedToNextPanel` with screens made up here, whose
 * pages show nothing but their title, so that the text of the open pages tells which ones came up.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import '../../standin/phone/phone.ts'
import { ofUser } from '../../kit/ofUser.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import type { LoginReply } from '../../wire/signIn/login.ts'
import { menuContainer, openPages } from '../core/frame/pages.ts'
import { WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { addScreens, type Screens } from '../core/screens.ts'
import { session } from '../core/session.ts'
import { landingFor, proceedToNextPanel } from './landing.ts'
import { takeUser } from './login/takeUser.ts'
import { beginSignIn } from './signIn.ts'

// Keys are compared in lower case, and a screen that the client lacks gives way to home.
// 'constructor' would be found on a plain object; the `Map` doesn't know it.
test.each([
  ['m_FLOW', 'workflow'],
  ['M_Favourite', 'home'], // not in this client
  ['M_ZynExplorer', 'explorer'],
  ['', 'home'],
  ['constructor', 'home'],
])('the start names "%s", the sign-in ends on: %s', (key, screen) => {
  expect(landingFor(key, (name) => name !== 'favourites')).toBe(screen)
})

class Work extends WallToWallPanel {
  protected draw = (): string => this.title
}
class Menu extends Work {
  protected override parentContainer(): HTMLElement {
    return menuContainer()
  }
}

test('on a tablet a menu stands beside the page that the start names, also when the dashboard fails', async () => {
  const work = (name: keyof Screens) => async () => ({ open: () => new Work(name) })
  addScreens({
    home: async () => ({ open: () => new Menu('home') }),
    workflow: work('workflow'),
    // `openBothPanels` reports this failure and goes on to enter the menu, after which the named
    // screen opens: home first, then workflow.
    dashboard: async () => ({ open: () => Promise.reject(new Error('No charts')) }),
  })
  openStartPage()
  session.device.deviceType = 'Tablet'
  beginSignIn({ landing: 'M_flow' })
  await proceedToNextPanel()
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Error while creating dashboard: No charts')
  expect(openPages().map(({ element }) => element.textContent)).toEqual([
    expect.stringContaining('home'),
    expect.stringContaining('workflow'),
  ])
})

test('who moves to another site, and signs in at another server by the same code, finds nothing of the first one there', async () => {
  openStartPage()
  addScreens({ home: async () => ({ open: () => new Work('home') }) })
  const orders = ofUser((): string[] => [])
  const land = (siteCode: string): Promise<void> => {
    Object.assign(session.application, { conApplNm: 'SFA', siteCode })
    return proceedToNextPanel()
  }
  // The first round moves from CPH01 to AAR02, which goes through `leaveWorkplace`. The second
  // lands at AAR02 straight away, with the same user code and application. `land` compares only
  // application and site, so the first server's orders have to be forgotten before it, when the
  // user is taken over.
  for (const serverUrl of ['https://orders.tornholm.example', 'https://test.tornholm.example']) {
    beginSignIn({ userId: 'DEMO', serverUrl })
    session.server.hostUrl = serverUrl
    await takeUser({ USER_CODE: 'DEMO' } as LoginReply)
    if (serverUrl.includes('orders')) await land('CPH01')
    await land('AAR02')
    expect(orders()).toEqual([])
    orders().push(`at ${serverUrl}`)
  }
})
