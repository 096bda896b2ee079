import { html, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import qrCode from 'lucide-static/icons/qr-code.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { onPage } from '../../../kit/window.ts'
import { FieldScreen } from '../FieldScreen.ts'
import { drawCode } from './drawCode.ts'

/** Seconds for which a code serves. */
const life = 600

/** The code with which an employee is let in. A new one comes when its time is up. */
@customElement('employee-qr')
export class EmployeeQrComponent extends FieldScreen {
  @state() private showQrCode = false
  @state() private empCode?: string
  @state() private minLeft = 9
  @state() private secLeft = 59
  /** A phone that sleeps stops its timers, so the clock says how old the code is. */
  private shownAt = 0

  constructor() {
    super()
    this.qrCode()
    const timer = setInterval(() => this.startTimer(), 1000)
    this.ended.addEventListener('abort', () => clearInterval(timer))
    document.addEventListener('visibilitychange', () => this.startTimer(), { signal: this.ended })
  }

  private qrCode(): void {
    this.empCode = onPage<() => string>('getEncodedQr')?.()
    this.showQrCode = Boolean(this.empCode)
    this.shownAt = Date.now()
  }

  private startTimer(): void {
    const seconds = Math.floor((Date.now() - this.shownAt) / 1000)
    // Whoever has set the clock back can't know how old it is.
    if (seconds >= life || seconds < 0) this.qrCode()
    const left = life - 1 - Math.floor((Date.now() - this.shownAt) / 1000)
    this.minLeft = Math.floor(left / 60)
    this.secLeft = left % 60
  }

  protected override render(): TemplateResult {
    const { showQrCode, empCode = '', minLeft, secLeft } = this
    return this.drawScreen(
      { title: 'My QR code' },
      showQrCode
        ? html`<div id="area-to-print"><div class="qrBox">${drawCode(empCode, 110)}</div></div>
            <p class="expires">QR will expire in <b>${minLeft}:${secLeft}</b> sec.</p>`
        : html`<div class="empty" role="alert">${icon(qrCode)}<strong>This page doesn’t know who you are</strong>Please sign in first.</div>`,
    )
  }
}
