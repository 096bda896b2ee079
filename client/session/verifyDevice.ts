import { logged } from '../../kit/log.ts'
import { type LoginRequest, login, readLoginReply } from '../../wire/signIn/login.ts'
import { type Answer, ask } from '../core/requests/ask.ts'
import { askForCode, type CodeCheck } from './askForCode.ts'
import { loginRequest } from './loginRequest.ts'
import { keepReply } from './offlineLogin.ts'
import { signIn } from './signIn.ts'
import { text } from './texts.ts'

const send = async (more: Partial<LoginRequest>): Promise<Answer<string>> =>
  ask(login, await loginRequest(signIn.road, more), { server: signIn.serverUrl, busy: text.authenticatingUser })

/** Asks for the code that the server has sent to the user. Gives the server's reply to the right one, or nothing when he gives up. */
export async function verifyDevice(): Promise<string | undefined> {
  const reply = await askForCode({ message: text.codeSent, done: text.done, check: checkCode })
  if (reply === undefined) void logged('MZLogin', 'cancel click', () => send({ action: 'CANCEL_DEVICE_VREFN' }))
  return reply
}

async function checkCode(code: string): Promise<CodeCheck<string>> {
  const answer = await send({ action: 'VERIFY_USER_DEVICE', DEVICE_VER_CODE: code })
  if (answer.kind !== 'reply') return 'message' in answer ? { message: answer.message } : {}
  // Nobody comes in without a network by the reply from before.
  await keepReply('')
  const isWrong = answer.reply.trim() !== '' && readLoginReply(answer.reply).DEVICE_STATUS.includes('INVALID_OTP')
  return isWrong ? { message: text.wrongCode } : { result: answer.reply }
}
