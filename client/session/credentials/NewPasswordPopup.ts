/*
 * Asks for a new password twice, has the server change it, and tells the caller whether that
 * happened. `ask` shows the form and keeps the promise's resolver in `end`; both success and
 * dismissal go through `finish`, which calls it. A refusal, from `objectionTo` or from the server,
 * empties the boxes and leaves the popup open for another try. The password kept on the device is
 * replaced only after the server has confirmed the new one.
 */
import { html, type TemplateResult } from 'lit'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { changePassword, type PasswordToken } from '../../../wire/signIn/forgottenPassword.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { PasswordBubblePopup } from '../../core/frame/popups/ZynPopupPanel.ts'
import { change } from '../../core/requests/change.ts'
import { replaceKeptPassword } from './keptPassword.ts'
import { objectionTo } from './passwordRules.ts'
import { text } from './texts.ts'

/**
 * Keys are in upper case because `send` converts the reply before looking it up. `satisfies` makes
 * a misspelt token a type error, while the wider declared type allows a lookup by whatever the
 * server sends.
 */
const refusals: Partial<Record<string, string>> = {
  PWD_EXIST: text.passwordUsed,
  PWD_USES_EMP_DETAILS: text.passwordNamesEmployee,
  PWD_USES_USER_DETAILS: text.passwordNamesUser,
} satisfies Partial<Record<PasswordToken, string>>

/** A new password for a user who has shown who he is. */
export class NewPasswordPopup extends PasswordBubblePopup {
  /**
   * The inputs are made once and placed into the template as elements, so their values can be read
   * directly.
   */
  private readonly next = this.box('newPassword')
  private readonly repeated = this.box('confirmPassword')
  /**
   * Does nothing until `ask` puts the resolver here, so `finish` can be called before that.
   */
  private end: (isChanged: boolean) => void = () => {}

  constructor(
    private readonly userId: string,
    private readonly serverUrl: string,
    private readonly minLength: string,
  ) {
    super(true)
    this.element.ariaLabel = text.changePassword
    // Closing the popup has to settle the promise too, or the caller of `ask` would wait for ever.
    this.dismiss = () => this.finish(false)
    const field = (box: HTMLInputElement, label: string): TemplateResult =>
      html`<div class="field required">${box}<label for=${box.id}>${label}</label></div>`
    // `novalidate` leaves the checks to `objectionTo`. `submitted` is a field initialised before
    // this constructor body runs, and as an arrow function it keeps its `this`.
    this.addWidget(html`<form novalidate @submit=${this.submitted}>
      <div class="popup_title">${text.changePassword}</div>
      <div class="fields">${field(this.next, text.newPassword)}${field(this.repeated, text.confirmPassword)}</div>
      <div class="popup_panel"><button class="button primary">${text.change}</button></div>
    </form>`)
  }

  /** True once the server has taken it. */
  ask(): Promise<boolean> {
    this.show()
    return new Promise((resolve) => {
      this.end = resolve
    })
  }

  private box(id: string): HTMLInputElement {
    // `new-password` asks the browser not to fill in the password it has saved.
    return Object.assign(document.createElement('input'), { id, type: 'password', autocomplete: 'new-password' })
  }

  private finish(isChanged: boolean): void {
    this.hide()
    this.end(isChanged)
  }

  private readonly submitted = async (event: Event): Promise<void> => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault()
    const password = this.next.value
    const objection = objectionTo(password, this.repeated.value, this.minLength)
    // Only `undefined` means that the password was taken. An empty string is a refusal without
    // words, so the test below must not be one for truthiness.
    const refusal = objection ? fillIn(text[objection], this.minLength) : await this.send(password)
    if (refusal === undefined) {
      // Comes before the alert, so that the caller goes on without waiting for the user to close
      // it.
      this.finish(true)
      await ZynAlert.showAlert(text.passwordUpdated)
      return
    }
    for (const box of [this.next, this.repeated]) box.value = ''
    this.next.focus()
    await ZynAlert.showAlert(refusal)
  }

  /** Why the server doesn't take it. */
  private async send(password: string): Promise<string | undefined> {
    const digest = sha256Digest(password)
    const args = { user: this.userId, password, digest }
    const manner = { server: this.serverUrl, sender: 'anybody', busy: text.updatingPassword, unsure: text.passwordMayHold } as const
    const answer = await change(changePassword, args, manner)
    if (answer.kind === 'not done') return fillIn(text.passwordNotSent, answer.message)
    // Whatever else isn't a reply is shown by its own message if it has one. A lost answer thus
    // tells that the new password may hold.
    if (answer.kind !== 'reply') return 'message' in answer ? answer.message : ''
    const { reply } = answer
    // `updated` becomes `UPDATED` and `pwd_exist` finds its entry in `refusals`. An unknown reply
    // is shown in its original spelling.
    const token = reply.trim().toUpperCase()
    if (token !== 'UPDATED') return refusals[token] ?? fillIn(text.serverResponse, reply)
    // Awaited before success is reported, so the device already has the new digest when `ask`
    // resolves.
    await replaceKeptPassword(this.userId, this.serverUrl, digest)
    return undefined
  }
}
