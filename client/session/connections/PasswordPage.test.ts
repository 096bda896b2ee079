/*
 * Keeps a password for one user and server, opens the page for that connection and reads what the
 * password field shows. Only the row that offers kept passwords and has no PIN expects text there;
 * the other two expect an empty field.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { forgetCredentials, keepPassword } from '../credentials/keptPassword.ts'
import { setPin } from '../credentials/pin.ts'
import { PasswordPage } from './PasswordPage.ts'
import { ZynApplicationsPanel } from './ZynApplicationsPanel.ts'

const currhostUrl = 'https://orders.tornholm.example'

test.each([
  ['nobody was asked for anything', true, false, /./],
  ['his finger was refused', false, false, /^$/],
  ['a PIN guards it', true, true, /^$/],
])('a password that was left here stands in the form, unless refused or guarded: %s', async (_, offersKept, hasPin, shown) => {
  openStartPage()
  await forgetCredentials('DEMO')
  await keepPassword('DEMO', currhostUrl, 'left here')
  if (hasPin) await setPin('DEMO', '', '4711')
  ZynStorage.addGlobalKey('DEMO_isPasswordStore')
  await ZynStorage.setItem('DEMO_isPasswordStore', '1')
  new PasswordPage({ curUser: 'DEMO', currhostUrl }, new ZynApplicationsPanel([]), offersKept).enter()
  // An empty field would match /^$/ at once, before a late password could appear, so the poll
  // alone would prove nothing in those rows.
  await new Promise((resolve) => setTimeout(resolve, 100)) // the store answers late
  await expect.poll(() => (page.getByRole('textbox', { name: 'Password' }).element() as HTMLInputElement).value).toMatch(shown)
})
