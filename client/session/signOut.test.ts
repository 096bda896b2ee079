import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { sha256Digest } from '../../kit/texts/digest.ts'
import { phone } from '../../standin/phone/phone.ts'
import { letFail, startAfresh } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { currentPage } from '../core/frame/pages.ts'
import { WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { hear } from '../core/news.ts'
import { sessionLost } from '../core/requests/sessionCheck.ts'
import { addScreens } from '../core/screens.ts'
import { session } from '../core/session.ts'
import { proceedToNextPanel } from './landing.ts'
import { authenticate } from './login/authenticate.ts'
import { beginSignIn, signIn } from './signIn.ts'
import { signOut } from './signOut.ts'

class Page extends WallToWallPanel {
  protected draw = (): string => session.user.userName
}
addScreens({ login: async () => ({ open: () => new Page('Login') }), home: async () => ({ open: () => new Page('Home') }) })

const dialog = page.getByRole('alertdialog')
const logouts = (): number => fetched.mock.calls.filter(([address]) => String(address).includes('ACTION=LOGOUT')).length
const fetched = vi.spyOn(globalThis, 'fetch')

beforeEach(async () => {
  openStartPage()
  session.page.userConnections = true
  session.loginMode = 'MZ'
  await startAfresh()
  beginSignIn({ userId: 'DEMO', digest: sha256Digest('demo') })
  session.application.conApplNm = 'SFA'
  expect(await authenticate()).toBeUndefined()
  await proceedToNextPanel()
  fetched.mockClear()
})
afterEach(() => {
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
})

test.each([
  ['Good', 1],
  ['POOR', 0],
])('on a network that is %s the server hears of it %i times, and the user has gone either way', async (network, times) => {
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = network
  const home = currentPage()
  const heard = vi.fn()
  const until = new AbortController()
  hear('signed out', heard, until.signal)
  expect(await signOut()).toBe(true)
  until.abort()
  expect([logouts(), heard.mock.calls.length, home?.left.aborted]).toEqual([times, 1, true])
  expect([session.user.userID, session.user.currPwd, signIn.digest, session.application.siteCode]).toEqual(['', '', '', ''])
  await expect.element(page.getByRole('heading')).toHaveTextContent('Login')
})

test('a server that fails keeps nobody, and a late reply to the former user says nothing of his session', async () => {
  const before = performance.now()
  await letFail({ what: 'status 500', action: 'LOGOUT' })
  expect(await signOut()).toBe(true)
  await expect.element(dialog).toHaveTextContent('RequestException')
  await dialog.getByRole('button').click()
  await sessionLost(before)
  await expect.element(dialog).not.toBeInTheDocument()
})
