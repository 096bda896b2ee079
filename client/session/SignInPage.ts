import { html, type TemplateResult } from 'lit'
import { errorText } from '../../kit/log.ts'
import { shared } from '../../kit/shared.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'
import type { Content, WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { session } from '../core/session.ts'
import { companyLogo } from './companyLogo.ts'
import { LoginForm } from './login/LoginForm.ts'
import { recallPassword } from './login/recallLogin.ts'
import type { Stop } from './signIn.ts'
import { text } from './texts.ts'
import { WayInPage } from './WayInPage.ts'

/** A page on which a user says who he is: the company's logo, the form, and a button that lets him in. */
export abstract class SignInPage extends WayInPage {
  protected readonly form: LoginForm
  private readonly logo = companyLogo()
  private isUnderWay = false

  constructor(title: string, from: WallToWallPanel | undefined, unlockPrefix = '') {
    super(title, from)
    this.form = new LoginForm(unlockPrefix, () => this.refresh())
    this.element.classList.add('sign-in')
  }

  protected abstract drawForm(): TemplateResult
  /** Gives what has ended the sign-in, if anything. */
  protected abstract logIn(): Promise<Stop | undefined>
  /** The way on for an accepted user. */
  protected abstract goOn(): Promise<void>

  protected draw(): Content {
    return html`
      <div class="hero">${this.logo}</div>
      <form id="login" novalidate @submit=${this.submitted}>${this.drawForm()}</form>`
  }

  protected drawFooter(left: Content, right: Content = null, done = text.login): void {
    this.setFooter(html`<div class="three-columns spaced">
      ${left ?? html`<span></span>`}
      <button class="button primary" form="login" aria-busy=${this.isUnderWay}>${done}</button>
      ${right ?? html`<span></span>`}
    </div>`)
  }

  /** Below the fields: a way in for who has none. */
  protected drawForgotPassword(serverUrl: () => string): TemplateResult {
    return html`<button type="button" class="button" @click=${() => this.renewPassword(serverUrl())}>${text.forgotPassword}</button>`
  }

  private readonly renewPassword = shared(async (serverUrl: string): Promise<void> => {
    const userId = this.form.entry.userId.trim()
    if (!userId) return this.tell({ message: text.userIdMissing, field: 'userId' })
    if (!serverUrl && !session.hostedMode) return this.tell({ message: text.serverUrlMissing, field: 'server' })
    const { forgotPassword } = await import('./credentials/ZynForgotPassword.ts')
    if (!(await forgotPassword(userId, serverUrl))) return
    // The old password may stand in the form.
    this.form.set('password', '')
    await recallPassword(this.form)
    this.box('password')?.focus()
  })

  private readonly submitted = async (event: Event): Promise<void> => {
    event.preventDefault()
    if (this.isUnderWay) return
    this.isUnderWay = true
    this.form.fault = undefined
    this.refresh()
    const stop = await this.comeIn().catch((error): Stop => ({ message: fillIn(text.loginException, errorText(error)) }))
    this.isUnderWay = false
    this.refresh()
    if (stop) await this.tell(stop)
  }

  private async comeIn(): Promise<Stop | undefined> {
    const stop = await this.logIn()
    if (!stop) await this.goOn()
    return stop
  }

  /** Tells the user why he isn't let in, and marks the field where he can mend it. */
  protected async tell({ message, field }: Stop): Promise<void> {
    const box = field && this.box(field)
    const isHis = box && !box.readOnly // a preset server is nothing that he can mend
    this.form.fault = isHis ? field : undefined
    this.refresh()
    if (message) await ZynAlert.showAlert(message)
    if (!isHis) return
    box.focus()
    box.select()
  }

  protected box(name: string): HTMLInputElement | null {
    return this.element.querySelector(`#${name}`)
  }
}
