import { html, type TemplateResult } from 'lit'
import { debug, errorText } from '../../../kit/log.ts'
import { readVerifiedCode, sendOneTimeCode } from '../../../wire/signIn/oneTimeCode.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import type { Screens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { text as frame } from '../../core/texts.ts'
import { fetchDeviceId } from '../../device/deviceId.ts'
import { readOtpSMS } from '../../device/readOtpSMS.ts'
import { mayEndEntries } from '../endEntries.ts'
import { endVisit } from '../enterServer.ts'
import { globalKey } from '../globalKey.ts'
import { findServer, rememberAddress } from '../login/authenticate.ts'
import { loginRequest } from '../login/loginRequest.ts'
import { processLoginReply } from '../login/processLoginReply.ts'
import { sendLogin } from '../login/sendLogin.ts'
import { SignInPage } from '../SignInPage.ts'
import { beginSignIn, type Stop, signIn } from '../signIn.ts'
import { launchAllApps } from '../workplace/ApplicationsPage.ts'
import { isBack } from '../workplace/formerWorkplace.ts'
import { appHash } from './appHash.ts'
import { keepPassword } from './keptPassword.ts'
import { OneTimeCodePage } from './OneTimeCodePage.ts'
import { storedPin } from './pin.ts'
import { text } from './texts.ts'

/** The sign-in for those who have a mobile number instead of a password: the code that is sent there lets them in. */
export class OTPLogin extends SignInPage {
  /** The code, once the phone has received it; nothing when the user must type it. */
  detection: Promise<string | undefined> = Promise.resolve(undefined)
  private mobile: string
  private readonly isFixed: boolean

  constructor(from: WallToWallPanel | undefined, { mobile = '', isFixed = false }: Screens['oneTimeCode']) {
    super(text.login, from)
    this.mobile = mobile.trim()
    this.isFixed = isFixed
    this.showHeader(false)
  }

  protected override draw(): Content {
    this.drawFooter(this.from ? html`<button class="button" @click=${() => this.back()}>${text.cancel}</button>` : null, null, text.proceed)
    return super.draw()
  }

  protected drawForm(): TemplateResult {
    return html`<div class="fields">
        <div class="field required ${this.form.fault ? 'error' : ''}">
          <input id="mobile" type="tel" inputmode="numeric" autocomplete="tel" enterkeyhint="send" aria-required="true" aria-describedby="mobileHint"
            ?readonly=${this.isFixed} .value=${this.mobile} @input=${this.typed}>
          <label for="mobile">${text.mobileNumber}</label>
          <p id="mobileHint">${text.mobileNumberHint}</p>
        </div>
      </div>
      <p class="terms">${text.terms}</p>`
  }

  private readonly typed = ({ target }: Event): void => {
    this.mobile = (target as HTMLInputElement).value
    this.form.fault = undefined
    this.refresh()
  }

  override enter(): void {
    super.enter()
    this.box('mobile')?.focus()
  }

  /** For another number, or another try. */
  startAgain(): void {
    if (!this.isFixed) this.mobile = ''
    this.refresh()
    this.enter()
  }

  protected async logIn(): Promise<Stop | undefined> {
    if (!this.mobile.trim()) return { field: 'mobile' }
    const serverUrl = session.page.otpHostUrl
    await endVisit()
    session.sessionCheckBypassed = false
    session.server.hostUrl = serverUrl
    session.application.conApplNm = session.page.application
    beginSignIn({ road: 'one-time code', serverUrl, hosted: session.hostedMode, deviceId: await fetchDeviceId() })
    return (await findServer()) ?? ((await this.sendCode()) ? undefined : {})
  }

  protected async goOn(): Promise<void> {
    new OneTimeCodePage(this, this.mobile).enter()
  }

  /** False when there is none to wait for; the user knows why. */
  async sendCode(): Promise<boolean> {
    const mobile = this.mobile.trim()
    const args = { mobile, appHash: await appHash() }
    this.startOTPDetection() // first: the message may come before the server's answer
    const answer = await ask(sendOneTimeCode, args, { server: signIn.serverUrl, sender: 'anybody', busy: text.sendingCode })
    if (answer.kind === 'reply' && answer.reply.kind === 'sent') {
      await ZynStorage.setItem(globalKey('OTP_MOBILE_NUMBER'), mobile)
      return true
    }
    const message = answer.kind === 'reply' && answer.reply.kind === 'refused' && answer.reply.message
    if (message) return (await ZynAlert.confirm(`${message}\n${text.sendAgain}`, frame.tryAgain, text.cancel)) && this.sendCode()
    await ZynAlert.showAlert(answer.kind === 'failed' && answer.status !== 200 ? answer.message : text.codeNotSent)
    return false
  }

  private startOTPDetection(): void {
    this.detection = readOtpSMS().catch((error) => void debug(`readOtpSMS: ${errorText(error)}`))
  }

  async verifyOTP(OTP: string): Promise<void> {
    const request = await loginRequest(signIn.road, { action: 'VERIFY_OTP', OTP })
    const answer = await sendLogin(request, { server: signIn.serverUrl, busy: text.authenticatingUser })
    if (answer.kind !== 'reply') return 'message' in answer ? ZynAlert.showAlert(answer.message) : undefined
    const verified = readVerifiedCode(answer.reply)
    if (verified.kind === 'accepted')
      return this.onVerifyResponseReceived(verified.login, { USER: verified.user, PASSWORD: verified.digest })
    await ZynAlert.showAlert(verified.message || text.authenticationFailed)
    this.startAgain()
  }

  /** From here on it is a sign-in like any other. */
  private async onVerifyResponseReceived(reply: string, { USER, PASSWORD }: { USER: string; PASSWORD: string }): Promise<void> {
    if (!isBack(USER, signIn.serverUrl) && !(await mayEndEntries())) return this.startAgain()
    Object.assign(signIn, { userId: USER, digest: PASSWORD })
    rememberAddress(await loginRequest(signIn.road))
    await ZynStorage.setItem('hostUrl', signIn.serverUrl)
    const stop = await processLoginReply(reply)
    if (stop) {
      if (stop.message) await ZynAlert.showAlert(stop.message)
      this.startAgain()
      return
    }
    if (await storedPin(signIn.userId, signIn.serverUrl)) await keepPassword(signIn.userId, signIn.serverUrl, PASSWORD)
    await launchAllApps(this)
  }
}
