/*
 * Turns a stored connection into a session with a single password field. The constructor starts
 * recall(), which sets the user and may offer a kept password. On submit the base class runs
 * logIn(): a Stop ends the attempt on this page, undefined leads on to goOn(), which comes back to
 * the same record.
 */
import { html, type TemplateResult } from 'lit'
import { openScreen } from '../core/screens.ts'
import { session } from '../core/session.ts'
import type { Content, WallToWallPanel } from '../core/WallToWallPanel.ts'
import { comeBack } from './comeBack.ts'
import { offerToKeepPassword, savedPassword } from './keptPassword.ts'
import { logInToStored } from './logInTo.ts'
import { missing } from './loginEntry.ts'
import { drawFields } from './loginFields.ts'
import { SignInPage } from './SignInPage.ts'
import type { StoredConnection } from './StoredConnection.ts'
import type { Stop } from './signIn.ts'
import { text } from './texts.ts'

/** Asks the user of a stored connection for his password only. */
export class PasswordPage extends SignInPage {
  constructor(
    private readonly record: StoredConnection,
    from: WallToWallPanel,
  ) {
    super(record.curDescrLable ?? '', from)
    this.element.classList.add('reLogInScreen')
    this.showHeader(false)
    // Not awaited, since a constructor can't wait: the user is set at once, the kept password may
    // arrive after the page is drawn.
    void this.recall()
  }

  protected override draw(): Content {
    this.drawFooter(
      html`<button class="button" @click=${() => this.back()}>${text.cancel}</button>`,
      html`<button class="button" @click=${this.change}>${text.setting}</button>`,
    )
    return super.draw()
  }

  protected drawForm(): TemplateResult {
    return html`${drawFields(this.form, [['password']])}`
  }

  private async recall(): Promise<void> {
    const { curUser = '' } = this.record
    this.form.set('userId', curUser)
    const digest = await savedPassword(curUser)
    // Checked after the wait, because the user may have begun to type meanwhile: what he typed
    // wins over the kept password.
    if (digest && !this.form.entry.password) this.form.offerKept(curUser, digest)
  }

  private readonly change = (): void => void openScreen('login', { hosted: session.hostedMode, connection: 'edit' }, this)

  protected async logIn(): Promise<Stop | undefined> {
    const { entry, digest } = this.form
    // No server field is drawn here, hence false, as MZLogin passes for a hosted page.
    const gap = missing(entry, digest, false)
    if (gap) return gap
    const stop = await logInToStored(this.record, digest)
    if (!stop) await offerToKeepPassword()
    return stop
  }

  protected goOn(): Promise<void> {
    return comeBack(this.record, this)
  }
}
