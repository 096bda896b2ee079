/*
 * Draws a form for the current password and a new one, entered twice, and sends the change to the
 * server. Each update first judges the new password by the rules, so the signs and the rule list
 * drawn afterwards fit what was just typed. A submit passes three stages: the rules and the
 * comparison of both entries, then the page's own function, then the server; whoever refuses first
 * keeps the later ones from being asked. `problem` holds the one message that the form shows, and
 * typing in a box clears it.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import check from 'lucide-static/icons/check.svg?raw'
import circleCheck from 'lucide-static/icons/circle-check.svg?raw'
import circleDashed from 'lucide-static/icons/circle-dashed.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { leaveRoomForKeyboard } from '../../../kit/keyboard.ts'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { isSameName } from '../../../kit/texts/isSameName.ts'
import { onPage, pageLanguage } from '../../../kit/window.ts'
import { changePassword, type PasswordToken } from '../../../wire/signIn/forgottenPassword.ts'
import { changeAtServer } from '../../host/askServer.ts'
import { findUser } from '../../host/clientSession.ts'
import { tellUser } from '../../host/messages.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'
import { pageUser } from '../../host/window.ts'
import { makeRules, NewPasswordValidator, type PasswordOwner, type PasswordRule } from './NewPasswordValidator.ts'

type IsPassVaild = (current: string, password: string, repeated: string) => boolean

/** What the page around the component doesn't tell its user. */
const refusals: Partial<Record<string, string>> = {
  PWD_USES_EMP_DETAILS: 'The new password must not contain your name or employee code.',
  PWD_USES_USER_DETAILS: 'The new password must not contain your name or user code.',
} satisfies Partial<Record<PasswordToken, string>>
/**
 * Replies for which no message is set here. They are compared trimmed and in capitals, and they
 * still reach the page in the `selected` event.
 */
const toldByPage: readonly string[] = ['UPDATED', 'PWD_EXIST'] satisfies PasswordToken[]

const mayHold = 'No answer came. The new password may hold already: try it when you sign in again.'

/** A signed-in user chooses a new password; each rule turns green once it is kept. */
@customElement('change-password')
export class ChangePasswordComponent extends HostComponent {
  /**
   * A change of any of these five draws the form again and so judges the new password again.
   * `statusArray` needn't be watched: it is written only in `willUpdate`, just before it is drawn.
   */
  @state() private current = ''
  @state() private next = ''
  @state() private repeated = ''
  @state() private problem = ''
  @state() private isSending = false
  private statusArray: PasswordRule[] = []
  #validator!: NewPasswordValidator

  /**
   * What the plugin was loaded with goes over what the page knows of its user. Without `compData`
   * the spread adds nothing, and the page's user stands alone.
   */
  private get given(): PasswordOwner & { minPwdLen?: string } {
    return { ...pageUser(), ...(readLoadData(this.pluginMetadata, 'compData') as PasswordOwner | undefined) }
  }

  /** All rules are kept that this client insists on. */
  private get valid(): boolean {
    // Advice may fail without stopping the change: on a page that isn't English, "вечер 7" breaks
    // `error4` and is valid all the same.
    return this.statusArray.every(({ status, isAdvice }) => status === 'checked' || isAdvice)
  }

  /**
   * Two empty boxes are equal too; without the first test they would be marked as right before
   * anything was typed.
   */
  private get valid2(): boolean {
    return this.next !== '' && this.next === this.repeated
  }

  protected override willUpdate(): void {
    if (!this.hasUpdated) {
      // A missing length becomes NaN, which `makeRules` takes for 0. It asks for six characters at
      // least, so "4" gives 6 and "8" gives 8.
      this.statusArray = makeRules(Number.parseInt(this.given.minPwdLen ?? '', 10), /^en\b/.test(pageLanguage()))
      this.#validator = new NewPasswordValidator(this.statusArray, this.given)
    }
    // The validator gives null when nothing is broken. The rules are changed in place, since it
    // holds the same objects: "jolly7" leaves `error4` unchecked and checks the other three.
    const failed = this.#validator.validate({ value: this.next }) ?? {}
    for (const rule of this.statusArray) rule.status = rule.id in failed ? 'unchecked' : 'checked'
  }

  protected override firstUpdated(): void {
    leaveRoomForKeyboard(this.closest<HTMLElement>('.componentPopup') ?? this, this.ended)
  }

  private readonly change = async (event: Event): Promise<void> => {
    event.preventDefault()
    // The second half of a double click ends here. `isSending` is set before the first `await`, so
    // no other submit can slip in between.
    if (this.isSending) return
    this.problem = this.valid
      ? this.valid2
        ? ''
        : 'Both entries of the new password must be the same.'
      : 'The new password doesn’t keep all rules yet.'
    // Just an explicit `false` from the page stops the change. A page without such a function
    // gives undefined, and the server is asked.
    if (this.problem || onPage<IsPassVaild>('isPassVaild')?.(this.current, this.next, this.repeated) === false) return
    this.isSending = true
    await this.send(this.next)
    this.isSending = false
  }

  /** The change outlives its form: whoever has closed that learns all the same which password he has now. */
  private async send(password: string): Promise<void> {
    // Kept from before the request, to be compared with whoever is signed in once the answer has
    // come.
    const user = this.given.userCode ?? ''
    const answer = await changeAtServer(changePassword, { user, password, digest: sha256Digest(password) }, mayHold)
    if (answer.kind !== 'reply') this.problem = answer.isTold ? '' : answer.message
    else {
      // Some servers write "updated".
      const said = answer.reply.trim()
      // "updated\n" is compared as "UPDATED". A reply that is in neither list is shown as the
      // server wrote it, without the space around it.
      const body = said.toUpperCase()
      if (!toldByPage.includes(body)) this.problem = refusals[body] ?? said
      this.emit('selected', { body })
    }
    // Once the form has ended its alert can't be seen, so a message is told over the page. It is
    // left out if somebody else has signed in since; `findUser` is asked only when there is
    // something to tell.
    if (this.ended.aborted && this.problem && isSameName((await findUser()).user, user)) await tellUser(this.problem, 'Change Password')
  }

  protected override render(): TemplateResult {
    return html`<form novalidate @submit=${this.change}>
      <h2 class="popup_title">Change Password</h2>
      <div class="fields">
        ${this.drawField('current', 'Current password')}
        ${this.drawField('next', 'New password', this.valid)}
        ${this.drawField('repeated', 'New password again', this.valid2)}
      </div>
      <ul class="rules">
        ${this.statusArray.map((rule) => drawRule(rule))}
      </ul>
      ${this.problem ? html`<p class="problem" role="alert">${this.problem}</p>` : nothing}
      <div class="popup_panel"><button class="button primary" aria-busy=${this.isSending}>Change</button></div>
    </form>`
  }

  private drawField(name: 'current' | 'next' | 'repeated', label: string, isRight?: boolean): TemplateResult {
    // `name` is also the name of the state field, so storing the text starts the update that
    // judges it.
    const take = ({ target }: Event): void => {
      this[name] = (target as HTMLInputElement).value
      this.problem = ''
    }
    // The current password gets no sign, as nothing here can judge it. The `?.` also matters for
    // `toggle`: with undefined as its second argument it would flip the class instead of setting
    // it.
    const sign = isRight === undefined ? undefined : (icon(isRight ? circleCheck : circleDashed) as Element)
    sign?.classList.toggle('good', isRight)
    return html`<div class="field required">
      <input id="password_${name}" type="password" autocomplete=${name === 'current' ? 'current-password' : 'new-password'} @input=${take} />
      <label for="password_${name}">${label}</label>${sign}
    </div>`
  }
}

function drawRule({ status, displayText }: PasswordRule): TemplateResult {
  const isKept = status !== 'unchecked'
  return html`<li>
    <span class="statusCondition ${isKept ? 'kept' : ''}" role="img" aria-label=${isKept ? 'Kept' : 'Not kept'}>${icon(isKept ? check : x)}</span>
    <span class="statusDescription">${displayText}</span>
  </li>`
}
