import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { phone } from '../../../standin/phone/phone.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import type { LoginMethod } from '../../core/settings.ts'
import { forgetCredentials, keepPassword, keptPassword } from './keptPassword.ts'
import { setPin } from './pin.ts'
import { unlock } from './unlock.ts'

class Tiles extends WallToWallPanel {
  protected draw = (): string => 'Tiles'
}
let tiles: Tiles

beforeEach(async () => {
  openStartPage()
  await forgetCredentials('DEMO')
  // `unlock` asks only whether a password is kept, so this text need not be a digest. Without it
  // the rows below would end in `otherWay` before finger or PIN counts.
  await keepPassword('DEMO', '', 'left here')
  tiles = new Tiles('Tiles')
  tiles.enter()
})

/**
 * With `undefined` the support check says 'false', and `readFinger` returns nothing without
 * calling `authenticate`.
 */
const finger = (result: unknown): void => {
  phone.answers['TouchID.availability'] = result === undefined ? 'false' : 'true'
  phone.answers['TouchID.authenticate'] = (message: string) => {
    expect(message).toBe('Authenticate for DEMO')
    return result
  }
}

// Only "cancel" is compared without regard to case: 'ShowPassword' refuses, while 'showpassword'
// falls through to the PIN, as 'USEPIN' does. 'UsePin' without a PIN is refused even under OTP,
// because the sensor has answered; the login method decides only where it hasn't.
test.each<[finger: unknown, hasPin: boolean, method: LoginMethod, next: string]>([
  ['true', true, 'PASSWORD', 'unlocked'],
  ['ShowPassword', true, 'PASSWORD', 'refused'],
  ['Cancel', true, 'PASSWORD', 'refused'],
  ['USEPIN', true, 'PASSWORD', 'PIN'],
  ['UsePin', false, 'OTP', 'refused'],
  ['showpassword', true, 'PASSWORD', 'PIN'],
  [undefined, true, 'OTP', 'PIN'],
  [undefined, false, 'OTP', 'one-time code'],
  [undefined, false, 'PASSWORD', 'password'],
])('finger: %s, PIN: %s, %s leads to: %s', async (result, hasPin, loginMethod, next) => {
  finger(result)
  session.page.loginMethod = loginMethod
  if (hasPin) await setPin('DEMO', '', '4711')
  const way = unlock({ curUser: 'DEMO' }, tiles)
  if (next === 'PIN') {
    await expect.element(page.getByRole('heading')).toHaveTextContent('Enter PIN')
    currentPage()?.back()
  }
  expect(await way).toBe(next === 'PIN' ? 'left' : next)
  expect(currentPage()).toBe(tiles)
})

test('a wrong PIN may be entered anew at once, and the right one leaves the user where the sign-in goes on', async () => {
  finger(undefined)
  await setPin('DEMO', '', '4711')
  const way = unlock({ curUser: 'DEMO' }, tiles)
  await expect.element(page.getByRole('heading')).toHaveTextContent('Enter PIN')
  await userEvent.keyboard('4712')
  await expect.element(page.getByRole('alert')).toHaveTextContent('Incorrect PIN')
  // Typed without deleting 4712 first: the page has to have emptied its entry by itself.
  await userEvent.keyboard('4711')
  expect(await way).toBe('unlocked')
  expect(currentPage()).toBe(tiles)
})

test('who has forgotten his PIN needs his password: the one that the PIN has guarded is gone', async () => {
  finger(undefined)
  session.page.loginMethod = 'PASSWORD'
  await setPin('DEMO', '', '4711')
  const way = unlock({ curUser: 'DEMO' }, tiles)
  await page.getByRole('button', { name: 'Forgot PIN?' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).click()
  expect([await way, await keptPassword('DEMO')]).toEqual(['password', undefined])
})

test('neither finger nor PIN is asked for while the password that they stand for is missing', async () => {
  finger('true')
  await forgetCredentials('DEMO')
  await setPin('DEMO', '', '4711')
  expect(await unlock({ curUser: 'DEMO' }, tiles)).toBe('password')
})
