import { logged } from '../../../kit/log.ts'
import { login, readLoginReply } from '../../../wire/signIn/login.ts'
import { ask } from '../../core/requests/ask.ts'
import { signIn } from '../signIn.ts'
import { text } from '../texts.ts'
import { askForCode, type CodeCheck } from './askForCode.ts'
import { loginRequest } from './loginRequest.ts'
import { keepReply } from './offlineLogin.ts'
import { sendLogin } from './sendLogin.ts'

const manner = () => ({ server: signIn.serverUrl, busy: text.authenticatingUser })

/** Asks for the code that the server has sent to the user. Gives the server's reply to the right one, or nothing when he gives up. */
export async function verifyDevice(): Promise<string | undefined> {
  const reply = await askForCode({ message: text.codeSent, done: text.done, check: checkCode })
  if (reply === undefined) void logged('MZLogin', 'cancel click', cancel)
  return reply
}

async function cancel(): Promise<void> {
  await ask(login, await loginRequest(signIn.road, { action: 'CANCEL_DEVICE_VREFN' }), { ...manner(), sender: 'anybody' })
}

async function checkCode(code: string): Promise<CodeCheck<string>> {
  const request = await loginRequest(signIn.road, { action: 'VERIFY_USER_DEVICE', DEVICE_VER_CODE: code })
  const answer = await sendLogin(request, manner())
  if (answer.kind !== 'reply') return 'message' in answer ? { message: answer.message } : {}
  // Nobody comes in without a network by the reply from before.
  await keepReply('')
  const isWrong = answer.reply.trim() !== '' && readLoginReply(answer.reply).DEVICE_STATUS.includes('INVALID_OTP')
  return isWrong ? { message: text.wrongCode } : { result: answer.reply }
}
