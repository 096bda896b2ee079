import { logged } from '../../../kit/log.ts'
import { type LoginRequest, login, readDeviceCheck, readLoginReply } from '../../../wire/signIn/login.ts'
import { ask } from '../../core/requests/ask.ts'
import { signIn } from '../signIn.ts'
import { text } from '../texts.ts'
import { askForCode, type CodeCheck } from './askForCode.ts'
import { loginOutcome } from './loginOutcome.ts'
import { loginRequest } from './loginRequest.ts'
import { keepReply } from './offlineLogin.ts'
import { sendLogin } from './sendLogin.ts'

const manner = () => ({ server: signIn.serverUrl, busy: text.authenticatingUser })

/**
 * Asks for the code that the server has sent to the user. Gives the login reply to the right one, which may be empty, or nothing when he gives
 * up. `isKnown`: the server has said before who he is. `more`: what the request said that has led here.
 */
export async function verifyDevice(isKnown: boolean, more: Partial<LoginRequest> = {}): Promise<string | undefined> {
  const reply = await askForCode({ message: text.codeSent, done: text.done, check: (code) => checkCode(code, more) })
  if (reply === undefined) void logged('MZLogin', 'cancel click', cancel)
  return reply === '' && !isKnown ? signInOnceMore() : reply
}

/** A device may be accepted without a word of its user. Where the server then wants another code, he goes on without what it knows of him. */
async function signInOnceMore(): Promise<string> {
  const answer = await sendLogin(await loginRequest(signIn.road), manner())
  const reply = answer.kind === 'reply' ? answer.reply : ''
  const outcome = reply && logged('MZLogin', 'signInOnceMore', () => loginOutcome(readLoginReply(reply)))
  return outcome && outcome.kind === 'accepted' ? reply : ''
}

async function cancel(): Promise<void> {
  await ask(login, await loginRequest(signIn.road, { action: 'CANCEL_DEVICE_VREFN' }), { ...manner(), sender: 'anybody' })
}

async function checkCode(code: string, more: Partial<LoginRequest>): Promise<CodeCheck<string>> {
  const request = await loginRequest(signIn.road, { ...more, action: 'VERIFY_USER_DEVICE', DEVICE_VER_CODE: code })
  const answer = await sendLogin(request, manner())
  if (answer.kind !== 'reply') return 'message' in answer ? { message: answer.message } : {}
  const checked = logged('MZLogin', 'checkCode', () => readDeviceCheck(answer.reply))
  if (!checked) return { message: text.checkServer }
  // Nobody comes in without a network by the reply from before. Where the code is for an application, the sign-in itself stands.
  if (!more.conApplNm) await keepReply('')
  return checked.isWrong ? { message: text.wrongCode } : { result: checked.login }
}
