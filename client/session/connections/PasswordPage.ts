/*
 * Signs the user of a stored connection in again, showing whose password is asked for and at which
 * server. The constructor fills user and server from the record, and then, if allowed, has a kept
 * password recalled into the form. A submit goes through logIn() with the record and the digest;
 * without a Stop, goOn() comes back to that connection.
 */
import { html, type TemplateResult } from 'lit'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { openScreen } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { userImage } from '../../device/files/userImage.ts'
import { offerToKeepPassword } from '../credentials/keptPassword.ts'
import { logInToStored } from '../login/logInTo.ts'
import { missing } from '../login/loginEntry.ts'
import { drawFields } from '../login/loginFields.ts'
import { recallPassword } from '../login/recallLogin.ts'
import { SignInPage } from '../SignInPage.ts'
import type { Stop } from '../signIn.ts'
import { comeBack } from './comeBack.ts'
import { type StoredConnection, serverOf } from './StoredConnection.ts'
import { text } from './texts.ts'

/** Asks the user of a stored connection for his password only. */
export class PasswordPage extends SignInPage {
  /**
   * Made once in the constructor and put into each drawing, so a refresh doesn't build it anew.
   */
  private readonly picture: HTMLElement

  /** `offersKept`: a password that he has left here may stand in the form. Not after finger or server have refused him. */
  constructor(
    private readonly record: StoredConnection,
    from: WallToWallPanel,
    offersKept = false,
  ) {
    super(record.curDescrLable ?? '', from)
    const { curUser: userID = '', curUserName: userName = '', currhostUrl = '' } = record
    this.picture = userImage({ userID, userName, empName: '' })
    this.element.classList.add('reLogInScreen')
    this.showHeader(false)
    this.form.set('userId', userID)
    this.form.set('server', currhostUrl) // not shown, but a kept password is for its own server
    // Comes after user and server are set, since the recall gets nothing but the form to tell
    // whose password is wanted.
    if (offersKept) void recallPassword(this.form)
  }

  /**
   * The focus follows super.enter() because box() searches the page's element; a field that isn't
   * there is passed over.
   */
  override enter(): void {
    super.enter()
    this.box('password')?.focus()
  }

  protected override draw(): Content {
    this.drawFooter(
      html`<button class="button" @click=${() => this.back()}>${text.cancel}</button>`,
      html`<button class="button" @click=${this.change}>${text.setting}</button>`,
    )
    return super.draw()
  }

  protected drawForm(): TemplateResult {
    const { curUser = '', curDescrLable, currhostUrl = '' } = this.record
    const whose = html`<div class="row short">
      ${this.picture}<span><strong>${fillIn(text.enterPassword, curUser)}</strong><small>${curDescrLable}</small><small>${serverOf(this.record)}</small></span>
    </div>`
    // With no currhostUrl the forgotten-password button gets ''. Unless the page is hosted, the
    // user then reads that the server is missing, and no field is marked, as none for the server
    // stands here.
    return html`${drawFields(this.form, [['password']], whose)}
      ${this.drawForgotPassword(() => currhostUrl)}`
  }

  private readonly change = (): void => void openScreen('login', { hosted: session.hostedMode, connection: 'edit' }, this)

  protected async logIn(): Promise<Stop | undefined> {
    const { entry, digest } = this.form
    const gap = missing(entry, digest, false)
    if (gap) return gap
    const stop = await logInToStored(this.record, digest)
    // Reached only after an accepted login, and awaited before the base class calls goOn().
    if (!stop) await offerToKeepPassword()
    return stop
  }

  protected goOn(): Promise<void> {
    return comeBack(this.record, this)
  }
}
