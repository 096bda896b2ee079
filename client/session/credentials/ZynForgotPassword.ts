import { debug, errorText } from '../../../kit/log.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import * as wire from '../../../wire/signIn/forgottenPassword.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { findNetworkProblem, tellNetworkProblem } from '../../core/requests/gates.ts'
import { session } from '../../core/session.ts'
import { readOtpSMS } from '../../device/readOtpSMS.ts'
import { askForCode, type CodeCheck } from '../login/askForCode.ts'
import { appHash } from './appHash.ts'
import { NewPasswordPopup } from './NewPasswordPopup.ts'
import { text } from './texts.ts'

/** Gives a user who has forgotten his password another one, once a code has shown that it is he. */
export class ZynForgotPassword {
  constructor(
    private readonly userId: string,
    private readonly serverUrl: string,
  ) {}

  /** True when he has a new password. */
  async start(): Promise<boolean> {
    // Listens first: the message may come before the server's answer.
    const arriving = readOtpSMS().catch((error) => void debug(`readOtpSMS: ${errorText(error)}`))
    if (!(await this.requestCode())) return false
    const minPwdLen = await askForCode({
      message: text.passwordCodeSent,
      done: text.verify,
      check: (code) => this.verify(code),
      arriving,
    })
    return minPwdLen !== undefined && new NewPasswordPopup(this.userId, this.serverUrl, minPwdLen).ask()
  }

  private async requestCode(): Promise<boolean> {
    const args = { user: this.userId, appHash: await appHash() }
    const answer = await ask(wire.forgotPassword, args, { server: this.serverUrl, sender: 'anybody', busy: text.sendingCode })
    if (answer.kind === 'failed') await ZynAlert.showAlert(fillIn(text.codeNotRequested, answer.message))
    if (answer.kind === 'refused') await ZynAlert.showAlert(answer.message)
    return answer.kind === 'reply'
  }

  private async verify(code: string): Promise<CodeCheck<string>> {
    const args = { user: this.userId, code }
    const answer = await ask(wire.verifyForgottenPassword, args, { server: this.serverUrl, sender: 'anybody', busy: text.verifyingCode })
    if (answer.kind === 'reply') return { result: answer.reply.minPwdLen }
    if (answer.kind === 'refused' && !answer.errors.length) return { message: text.wrongCode }
    return 'message' in answer ? { message: answer.message } : {}
  }
}

/** The way in for those who can't sign in. True when the user has a new password. */
export async function forgotPassword(userId: string, serverUrl: string): Promise<boolean> {
  const problem = session.hostedMode ? undefined : await busy(text.sendingCode, findNetworkProblem)
  if (problem) await tellNetworkProblem(problem)
  return !problem && new ZynForgotPassword(userId, serverUrl).start()
}
