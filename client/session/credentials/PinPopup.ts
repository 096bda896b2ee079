import { html, type TemplateResult } from 'lit'
import { DigitRow } from '../../../kit/inputs/DigitRow.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { PasswordBubblePopup } from '../../core/frame/popups/ZynPopupPanel.ts'
import { session } from '../../core/session.ts'
import { signIn } from '../signIn.ts'
import { askFromNowOn, keepPassword } from './keptPassword.ts'
import { isPin, pinLength, setPin } from './pin.ts'
import { text } from './texts.ts'

/** Gives the signed-in user a PIN, or another one to whoever knows the present one. */
export class PinPopup extends PasswordBubblePopup {
  private readonly current = this.row(text.currentPin)
  private readonly next = this.row(text.newPin)
  private readonly confirm = this.row(text.confirmPin)
  private readonly rows: DigitRow[]
  private readonly line = Object.assign(document.createElement('p'), { className: 'pinError', role: 'alert' })

  /** `stored`: the digest of the present PIN, empty where there is none. */
  constructor(private readonly stored: string) {
    super(true)
    this.rows = stored ? [this.current, this.next, this.confirm] : [this.next, this.confirm]
    this.reset()
    const title = stored ? text.changePin : text.generateNewPin
    this.element.ariaLabel = title
    this.addWidget(html`<form novalidate @submit=${this.submitted}>
      <div class="popup_title">${title}</div>
      ${this.rows.map(({ element }): TemplateResult => html`<p class="pinLabel" aria-hidden="true">${element.ariaLabel}</p>${element}`)}
      ${this.line}
      <div class="popup_panel">
        <button type="button" id="ZynApplication_Reset_Pin_Button" class="button pinButton redPinBtn" @click=${this.startAgain}>${text.reset}</button>
        <button id="ZynApplication_Change_Pin_Submit_Button" class="button primary pinButton greenPinBtn">${text.submit}</button>
      </div>
    </form>`)
  }

  private row(label: string): DigitRow {
    return new DigitRow({ label, length: pinLength, masked: true, onFull: () => this.goOn() })
  }

  private reset(): void {
    for (const [index, row] of this.rows.entries()) {
      row.value = ''
      row.disabled = index > 0
    }
  }

  private readonly startAgain = (): void => {
    this.reset()
    this.tell({ row: this.rows[0]!, message: '' })
  }

  /** From row to row, and from the last to the button. */
  private goOn(): void {
    const fault = this.findFault()
    const next = this.rows.find(({ value }) => value.length < pinLength)
    if (fault) this.tell(fault)
    else if (next) this.tell({ row: next, message: '' })
    else {
      this.line.textContent = ''
      this.element.querySelector<HTMLElement>('.primary')?.focus()
    }
  }

  /** What stands in the rows that are full. */
  private findFault(): { row: DigitRow; message: string } | undefined {
    const { current, next, confirm, stored } = this
    const isFull = ({ value }: DigitRow): boolean => value.length === pinLength
    if (stored && isFull(current) && !isPin(current.value, stored)) return { row: current, message: text.incorrectPin }
    if (stored && isFull(next) && isPin(next.value, stored)) return { row: next, message: text.pinUsed }
    if (isFull(confirm) && confirm.value !== next.value) return { row: confirm, message: text.pinNotMatched }
    return undefined
  }

  /** The row is to be filled, or filled anew. */
  private tell({ row, message }: { row: DigitRow; message: string }): void {
    this.line.textContent = message
    row.value = ''
    row.disabled = false
    row.focus()
  }

  /** Every row may have been changed since it was full, so all of them count again. */
  private readonly submitted = async (event: Event): Promise<void> => {
    event.preventDefault()
    const short = this.rows.find(({ value }) => value.length < pinLength)
    // A row that was just emptied goes on saying why: the last digit and this button are pressed in one go.
    const why = (!short?.value && this.line.textContent) || text.pinTooShort
    const fault = this.findFault() ?? (short && { row: short, message: why })
    if (fault) {
      this.tell(fault)
      return
    }
    this.hide()
    const { userId, serverUrl } = signIn
    // What the PIN stands for: without the password it would open nothing.
    const isKept = (await keepPassword(userId, serverUrl, session.user.currPwd)) && (await setPin(userId, serverUrl, this.next.value))
    if (isKept) await askFromNowOn(userId, serverUrl)
    await ZynAlert.showAlert(isKept ? text.pinGenerated : text.pinNotKept)
  }
}
