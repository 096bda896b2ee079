/*
 * Follows a change of password from the popup to what it leaves on the device: the kept digest and
 * the kept login replies that let a user in without a network. DEMO and DEMO2 start with the same
 * old password and with replies for two applications each, so a change that reaches the wrong user
 * or misses an application shows. `letFail` sets the server's next answer and has to come before
 * `type`, which submits the form.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { keepReply, keptReply } from '../login/offlineLogin.ts'
import { beginSignIn } from '../signIn.ts'
import { forgetCredentials, keepPassword, keptPassword } from './keptPassword.ts'
import { NewPasswordPopup } from './NewPasswordPopup.ts'

/**
 * Made with the same function as in the popup, so they can be compared with what it keeps.
 */
const oldDigest = sha256Digest('demo')
const newDigest = sha256Digest('Anker2027')

/** What opens the door of a user without a network. */
async function doorOf(userId: string, digest: string, application: string): Promise<string> {
  // `keptReply` takes no arguments: user, digest and application must be in place before it is
  // asked.
  beginSignIn({ userId, digest })
  session.application.conApplNm = application
  return (await keptReply()).kind
}

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  for (const userId of ['DEMO', 'DEMO2']) {
    // Clears what an earlier test has left before the old password is kept again.
    await forgetCredentials(userId)
    await keepPassword(userId, '', oldDigest)
    for (const application of ['SFA', 'WMS']) {
      // `keepReply` stores for the current user and application, so both are set anew for each of
      // the four replies.
      beginSignIn({ userId, digest: oldDigest })
      session.application.conApplNm = application
      await keepReply('<LoginReply/>')
    }
  }
})

/**
 * Enter in the second box submits the form, as no button is clicked.
 */
async function type(password: string, repeated: string): Promise<void> {
  await page.getByLabelText('New Password').fill(password)
  await page.getByLabelText('Confirm Password').fill(repeated)
  await userEvent.keyboard('{Enter}')
}

test('a new password opens what the old one did, for its user only, and the old one opens nothing', async () => {
  // The name is given in lower case, while the password was kept for `DEMO`. The checks below find
  // the new one there all the same.
  const changed = new NewPasswordPopup('demo', '', '6').ask()
  // A reply in lower case also counts as success, since the popup compares it in upper case.
  await letFail({ what: 'text', action: 'CHANGE_PASSWD', message: 'updated' })
  await type('Anker2027', 'Anker2027')
  // Resolves while the message of success is still open: the popup finishes first and shows the
  // alert afterwards.
  expect(await changed).toBe(true)
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Password Updated Successfully')
  await userEvent.keyboard('{Enter}')
  // Both had the same digest before, so only the user name can have kept DEMO2's apart.
  expect([await keptPassword('DEMO'), await keptPassword('DEMO2')]).toEqual([newDigest, oldDigest])
  for (const application of ['SFA', 'WMS']) {
    expect(await doorOf('DEMO', newDigest, application)).toBe('reply')
    expect(await doorOf('DEMO', oldDigest, application)).toBe('other password')
    expect(await doorOf('DEMO2', oldDigest, application)).toBe('reply')
  }
})

// The first four are refused on the device, before anything is sent; the last two by the server. A
// space at the end makes the two entries differ. `Ank27` with three spaces has eight characters
// and is still too short for 6, so those spaces don't count. `pwd_exist` has a message of its own,
// while `Too easy` is shown as it came.
test.each([
  ['Anker2027', 'Anker2027 ', '', 'New Password and Confirm Password do not match'],
  ['myPASSWORD1', 'myPASSWORD1', '', 'The word password cannot be used as password, select another password'],
  ['Ank27   ', 'Ank27   ', '', 'Minimum password length is 6 characters !'],
  ['anker2027', 'anker2027', '', 'Password must contains atleast one Uppercase character, Lowercase character and a Digit !'],
  ['Anker2027', 'Anker2027', 'pwd_exist', 'Password already used, Please! Choose a different password'],
  ['Anker2027', 'Anker2027', 'Too easy', 'Server response [Too easy]'],
])('"%s", repeated as "%s", which the server answers with "%s", is refused: %s', async (password, repeated, message, told) => {
  const popup = new NewPasswordPopup('DEMO', '', '6')
  const changed = popup.ask()
  await letFail({ what: 'text', action: 'CHANGE_PASSWD', message })
  await type(password, repeated)
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent(told)
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('New Password')).toHaveValue('')
  // A refusal leaves the popup open with empty boxes, and only dismissing it settles the promise,
  // with false.
  popup.dismiss?.()
  expect(await changed).toBe(false)
  expect(await keptPassword('DEMO')).toBe(oldDigest)
})

test('whose answer is lost hears that the new password may hold: the old one no longer lets him in', async () => {
  // Not awaited: the popup stays open after this message, so the promise doesn't settle here.
  void new NewPasswordPopup('DEMO', '', '6').ask()
  await letFail({ what: 'lost answer', action: 'CHANGE_PASSWD' })
  await type('Anker2027', 'Anker2027')
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('The new password may hold already')
})
