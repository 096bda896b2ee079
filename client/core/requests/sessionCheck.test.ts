import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { WallToWallPanel } from '../frame/WallToWallPanel.ts'
import { addScreens } from '../screens.ts'
import { session } from '../session.ts'
import { isValidResponse, ZynSessionCheck } from './sessionCheck.ts'

class Login extends WallToWallPanel {
  protected draw = (): string => 'Login'
}
const open = vi.fn(() => new Login('Login'))
addScreens({ login: async () => ({ open }) })

const dialog = page.getByRole('alertdialog')
const list = '<Errors><error id="1" type="X"><message>Credit</message><description>Limit exceeded</description></error></Errors>'

beforeEach(() => {
  openStartPage()
  session.loginMode = 'MZ'
  session.sessionCheckBypassed = false
})

test.each([
  [{ status: 200, text: '<Root><Detail1/></Root>' }, true, undefined],
  [{ status: 200, text: 'false' }, true, undefined],
  [{ status: 500, text: '' }, false, 'check your server URL'],
  [{ status: 200, text: `<Root>${list}</Root>` }, false, 'Limit exceeded'],
  [{ status: 200, text: '<Root><Errors><Error id="1"/></Errors></Root>' }, false, 'data or application error'],
])('%o may be processed: %s', async (reply, valid, message) => {
  expect(isValidResponse(reply)).toBe(valid)
  if (message) {
    await expect.element(dialog).toHaveTextContent(message)
    await dialog.getByText('OK').click()
  }
  expect(dialog.elements()).toEqual([])
})

test('an exception shows the errors that are meant for the user', async () => {
  expect(ZynSessionCheck.check(`<Root><Exception>SQL</Exception>${list}</Root>`)).toBe(false)
  await expect.element(dialog).toHaveTextContent('Message : Credit Description : Limit exceeded')
  await dialog.getByText('OK').click()
})

test('an expired session leaves the page alone while the check is bypassed, else it leads to the login', async () => {
  expect(isValidResponse({ status: 200, text: 'Session Expired' }, true)).toBe(false)
  expect(open).not.toHaveBeenCalled()
  expect(isValidResponse({ status: 200, text: 'Session Expired' }, false)).toBe(false)
  await dialog.getByText('OK').click()
  await vi.waitUntil(() => open.mock.calls.length)
})
