import { html } from 'lit'
import { DigitRow } from '../../../kit/inputs/DigitRow.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { userImage } from '../../device/files/userImage.ts'
import type { StoredConnection } from '../connections/StoredConnection.ts'
import { WayInPage } from '../WayInPage.ts'
import { forgetPassword } from './keptPassword.ts'
import { isPin, pinLength, removePin } from './pin.ts'
import { text } from './texts.ts'

export type PinAnswer = 'unlocked' | 'forgotten' | 'left'

/** Lets a user of this device come back by his PIN. The page that comes next takes its place. */
export class PinPage extends WayInPage {
  private readonly row = new DigitRow({ label: text.enterPin, length: pinLength, masked: true, onFull: () => this.check() })
  private readonly picture: HTMLElement
  private message = ''

  /** `stored`: the digest of the PIN. `answer` hears the first end only. */
  constructor(
    from: WallToWallPanel,
    private readonly record: StoredConnection,
    private readonly stored: string,
    private readonly answer: (how: PinAnswer) => void,
  ) {
    super(text.enterPin, from)
    this.picture = userImage({ userID: record.curUser ?? '', userName: '', empName: '' })
    this.left.addEventListener('abort', () => answer('left'))
  }

  override enter(): void {
    super.enter()
    this.row.focus()
  }

  protected draw(): Content {
    return html`<form class="unlock" novalidate @keydown=${this.onKey}>
      ${this.picture}
      <strong>${this.record.curUser}</strong>
      <p class="pinError" role="alert">${this.message}</p>
      ${this.row.element}
      <button type="button" class="button" @click=${this.forgotten}>${text.forgotPin}</button>
    </form>`
  }

  /** Browsers send no form that has several inputs and no button for it. */
  private readonly onKey = (event: KeyboardEvent): void => {
    if (event.key !== 'Enter' || !(event.target as Element).matches('input')) return
    event.preventDefault()
    this.check()
  }

  private check(): void {
    const { value } = this.row
    if (isPin(value, this.stored)) {
      this.answer('unlocked')
      return
    }
    this.message = value.length < pinLength ? text.pinIncomplete : text.wrongPin
    this.row.value = ''
    this.refresh()
    this.row.focus()
  }

  /** A user who has forgotten his PIN couldn't change it, for that takes the present one. It goes, with the password that it guarded. */
  private readonly forgotten = async (): Promise<void> => {
    if (!(await ZynAlert.confirmLoss(text.forgotPinQuestion, text.remove, text.cancel))) return
    const { curUser = '', currhostUrl = '' } = this.record
    await forgetPassword(curUser, currhostUrl)
    await removePin(curUser, currhostUrl)
    this.answer('forgotten')
  }
}
