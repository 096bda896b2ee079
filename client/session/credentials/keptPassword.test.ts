import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { globalKey } from '../globalKey.ts'
import { beginSignIn } from '../signIn.ts'
import { forgetCredentials, keepPassword, keptPassword, offerToKeepPassword, savedPassword } from './keptPassword.ts'
import { setPin } from './pin.ts'

/** An accepted sign-in. */
async function signInWith(digest: string, answer?: 'Save' | "Don't save", connection?: 'new'): Promise<void> {
  beginSignIn({ userId: 'DEMO', digest, connection })
  const kept = offerToKeepPassword()
  if (answer) await userEvent.click(page.getByRole('button', { name: answer, exact: true }))
  await kept
}

test('a password is kept for who wants no question, and for a PIN, which then asks', async () => {
  openStartPage()
  await forgetCredentials('DEMO')
  await signInWith('first', "Don't save")
  expect(await keptPassword('DEMO')).toBeUndefined()
  await setPin('DEMO', '', '4711')
  await keepPassword('DEMO', '', 'first')
  await ZynStorage.setItem(globalKey('DEMO_isPasswordStore'), '1') // as "Save" used to leave it
  expect(await savedPassword('DEMO')).toBeUndefined()
  await signInWith('second', undefined, 'new')
  expect([await keptPassword('DEMO'), await savedPassword('DEMO')]).toEqual(['second', undefined])
  await forgetCredentials('DEMO')
  await signInWith('third', 'Save')
  await signInWith('fourth')
  expect(await savedPassword('DEMO')).toBe('fourth')
})
