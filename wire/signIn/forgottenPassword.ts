import { checkNull } from '../../kit/texts/checkNull.ts'
import { readXml, textOf } from '../../kit/texts/xml.ts'
import type { Change, Exchange } from '../exchange.ts'
import { readYes } from '../yesOrNo.ts'

const servlet = { method: 'POST', path: '/vetra/AuthenticateServlet', body: 'form' } as const

/** Has a code sent to the mobile number or mail address that the company has of the user. */
export const forgotPassword: Exchange<{ user: string; appHash: string }, string> = {
  needs: 'answer',
  changes: 'once',
  ...servlet,
  parameters: ({ user, appHash }) => ({ action: 'FORGOTPASSWORD', USER: user, EDITOR: 'MOBILE', APP_HASH: appHash || undefined }),
  read: (text) => text,
}

/** Checks that code, and answers with the length that a new password must have. A wrong code is refused with a bare "FALSE". */
export const verifyForgottenPassword: Exchange<{ user: string; code: string }, { minPwdLen: string }> = {
  needs: 'proof',
  ...servlet,
  parameters: ({ user, code }) => ({ action: 'VERIFY_FORGOTPASSWORD', USER: user, OTP: code }),
  read(text) {
    readYes(text)
    const root = readXml(text)
    return { minPwdLen: root ? textOf(root, 'minPwdLen').trim() : '' }
  },
}

/** How the server takes a new password; any other text is its own message. */
export type PasswordToken = 'UPDATED' | 'PWD_EXIST' | 'PWD_USES_EMP_DETAILS' | 'PWD_USES_USER_DETAILS'

/**
 * The server applies its rules to the password itself and keeps the digest. Both travel in the body only. Throws where it says nothing: nobody
 * knows then which password holds.
 */
export const changePassword: Change<{ user: string; password: string; digest: string }, string> = {
  needs: 'proof',
  changes: true,
  ...servlet,
  parameters: ({ user, password, digest }) => ({ action: 'CHANGE_PASSWD', USER: user, NEW_PASSWD: password, newPwdSHA256: digest }),
  read(text) {
    if (!/\p{L}/u.test(checkNull(text.trim()))) throw new Error('No word of a password.')
    return text
  },
}
