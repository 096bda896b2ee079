import { html } from 'lit'
import messageSquareLock from 'lucide-static/icons/message-square-lock.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { DigitRow } from '../../../kit/inputs/DigitRow.ts'
import { logged } from '../../../kit/log.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text as frame } from '../../core/texts.ts'
import { tellError } from '../login/insist.ts'
import { WayInPage } from '../WayInPage.ts'
import type { OTPLogin } from './OTPLogin.ts'
import { text } from './texts.ts'

const length = 5

/** Takes the code that was sent to a mobile number, from its message where the phone can read that. */
export class OneTimeCodePage extends WayInPage {
  private readonly row = new DigitRow({ label: text.enterFiveDigits, length })
  private isDetecting = false
  private isUnderWay = false

  constructor(
    private readonly login: OTPLogin,
    private readonly mobile: string,
  ) {
    super(text.codeVerification, login)
    this.setHeaderAt(html`<button class="button" @click=${() => login.startAgain()}>${frame.abort}</button>`, 2)
    void this.detect()
  }

  override enter(): void {
    super.enter()
    this.row.focus()
  }

  protected draw(): Content {
    this.setFooter(html`<div class="three-columns">
      <span></span>
      <button class="button primary" id="verifyOTP" form="oneTimeCode" aria-busy=${this.isUnderWay}>${text.verify}</button>
      <span></span>
    </div>`)
    return html`<form id="oneTimeCode" class="unlock" novalidate @submit=${this.submitted}>
      <span class="mark">${icon(messageSquareLock)}</span>
      <strong>${this.mobile}</strong>
      <p>${text.verifyAccount}</p>
      <p class="pinLabel" aria-hidden="true">${text.enterFiveDigits}</p>
      ${this.row.element}
      <p role="status">${this.isDetecting ? html`<span class="newLoadingPnl"></span> ${text.detectingCode}` : null}</p>
      <p>${text.noCode} <button type="button" class="button" @click=${this.resend}>${text.resend}</button></p>
    </form>`
  }

  /** A code that was typed waits for its user: he may have hit a wrong key, and a wrong code takes him back to the start. */
  private async detect(): Promise<void> {
    this.isDetecting = true
    const code = await this.login.detection
    this.isDetecting = false
    if (this.left.aborted) return
    this.refresh()
    if (code?.length !== length) return
    this.row.value = code
    await this.verify()
  }

  private readonly submitted = (event: Event): void => {
    event.preventDefault()
    void this.verify()
  }

  private async verify(): Promise<void> {
    if (this.isUnderWay) return
    const { value } = this.row
    this.isUnderWay = value.length === length
    this.refresh()
    if (this.isUnderWay) await logged('OTPLogin', 'verifyOTP', () => this.login.verifyOTP(value), tellError(text.codeException))
    else await ZynAlert.showAlert(text.enterCode)
    this.isUnderWay = false
    this.refresh()
    this.row.focus()
  }

  private readonly resend = async (): Promise<void> => {
    this.row.value = ''
    if ((await this.login.sendCode()) && !this.isDetecting) await this.detect()
  }
}
