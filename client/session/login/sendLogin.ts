import { type LoginRequest, login, readDeviceCheck, readLoginReply } from '../../../wire/signIn/login.ts'
import { readVerifiedCode } from '../../../wire/signIn/oneTimeCode.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { signInAs } from '../../core/requests/sessionMark.ts'
import { session } from '../../core/session.ts'
import { loginOutcome } from './loginOutcome.ts'

/** Sends a request that may let a user in, and marks the session as his for the other pages of this device. */
export const sendLogin = (request: LoginRequest, manner: Manner): Promise<Answer<string>> =>
  signInAs(
    request.USER ?? '',
    manner.server ?? session.server.hostUrl,
    () => ask(login, request, { ...manner, sender: 'anybody' }),
    (reply) => acceptedUser(reply, request),
  )

function acceptedUser(reply: string, { action, USER = '' }: LoginRequest): string | undefined {
  try {
    const checked = action === 'VERIFY_USER_DEVICE' ? readDeviceCheck(reply) : undefined
    if (checked && !checked.login) return checked.isWrong ? undefined : USER
    const verified = action === 'VERIFY_OTP' ? readVerifiedCode(reply) : { login: reply, user: USER }
    if (!('login' in verified)) return undefined
    const answer = readLoginReply(verified.login)
    return loginOutcome(answer).kind === 'accepted' ? answer.USER_CODE || verified.user : undefined
  } catch {
    return undefined
  }
}
