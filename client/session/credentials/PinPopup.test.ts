import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { beginSignIn } from '../signIn.ts'
import { forgetCredentials, keptPassword } from './keptPassword.ts'
import { PinPopup } from './PinPopup.ts'
import { isPin, storedPin } from './pin.ts'

beforeEach(async () => {
  openStartPage()
  session.user.currPwd = 'his password'
  beginSignIn({ userId: 'DEMO' })
  await forgetCredentials('DEMO')
})

test.each([
  ['a first PIN', '', '4711 4711', '4711', ''],
  ['a first PIN that was mistyped', '', '4711 4712 4711', '4711', ''],
  ['another PIN', '1234', '1234 4711 4711', '4711', ''],
  ['a wrong present PIN', '1234', '9999', '', 'Incorrect PIN.'],
  ['the same PIN again', '1234', '1234 1234', '', 'PIN Already Used.'],
])('%s', async (_, present, typed, kept, told) => {
  const popup = new PinPopup(present && sha256Digest(present).toUpperCase())
  popup.show()
  await userEvent.keyboard(typed.replaceAll(' ', ''))
  expect(popup.element.querySelector('[role=alert]')?.textContent).toBe(told)
  if (kept) {
    await userEvent.keyboard('{Enter}')
    await expect.element(page.getByRole('alertdialog')).toHaveTextContent('New PIN Generated Successfully.')
    await userEvent.keyboard('{Enter}')
  }
  popup.hide()
  const stored = await storedPin('DEMO')
  expect(kept ? isPin(kept, stored) : stored).toBe(kept ? true : '')
  expect(await keptPassword('DEMO')).toBe(kept ? 'his password' : undefined) // what the PIN opens
})

test('a row that is changed after both were equal is noticed, and nothing is stored', async () => {
  const popup = new PinPopup('')
  popup.show()
  await userEvent.keyboard('47114711')
  await page.getByLabelText('New PIN 4/4').fill('9')
  await expect.element(page.getByRole('alert')).toHaveTextContent('PIN not matched.')
  await page.getByRole('button', { name: 'Submit' }).click()
  expect(await storedPin('DEMO')).toBe('')
  popup.hide()
})
