import { html, type TemplateResult } from 'lit'
import type { Content, WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { canOpen, makeScreen, type Screens } from '../core/screens.ts'
import { session } from '../core/session.ts'
import { ZynStorage } from '../core/storage/ZynStorage.ts'
import { storedConnections } from './connections/connections.ts'
import { noteFormerServers } from './connections/noteFormerServers.ts'
import { offerToKeepPassword } from './credentials/keptPassword.ts'
import { mayEndEntries } from './endEntries.ts'
import { logInTo } from './login/logInTo.ts'
import { missing, serverUrl } from './login/loginEntry.ts'
import { connectionFields, drawFields, plainFields, withoutServer } from './login/loginFields.ts'
import { keepPlainLogin, recallPlainLogin, recallServer } from './login/plainLogin.ts'
import { presetServer, recallLogin } from './login/recallLogin.ts'
import { SignInPage } from './SignInPage.ts'
import type { Stop } from './signIn.ts'
import { text } from './texts.ts'
import { isBack } from './workplace/formerWorkplace.ts'

/** What an accepted user sees next comes while the server looks who he is, and isn't waited for by the form. */
const next = () => import('./workplace/ApplicationsPage.ts')

const titles = { new: text.newApplication, edit: text.editApplication }

/** The login screen: who comes in, to which server, on what kind of device. */
export class MZLogin extends SignInPage {
  private readonly isPlain = !session.page.userConnections

  constructor(
    from: WallToWallPanel | undefined,
    private readonly what: Screens['login'],
  ) {
    const title = session.page.userConnections ? text.login : text.credential
    super(what.connection ? titles[what.connection] : title, from, session.page.unlockPrefix)
    this.showHeader(what.connection !== undefined)
    this.setHeaderAt('', 2)
    // The window of a browser may have room for a menu beside the work; a phone that is held across is as wide, but not as high.
    const isWide = what.hosted && matchMedia('(min-width: 800px) and (min-height: 600px)').matches
    this.form.entry.device = (session.device.deviceType ?? (isWide ? 'Tablet' : 'Mobile')) === 'Tablet' ? 'TABPC' : 'MZ'
    this.element.addEventListener('keydown', this.keyPressed)
    this.element.addEventListener('change', this.userChanged)
    void (this.isPlain ? recallPlainLogin(this.form) : recallLogin(this.form, what.connection))
    if (!what.hosted) void presetServer(this.form)
  }

  protected override draw(): Content {
    this.drawFooter(
      this.what.connection && this.from ? html`<button class="button" @click=${() => this.back()}>${text.cancel}</button>` : null,
    )
    return super.draw()
  }

  protected drawForm(): TemplateResult {
    const fields = this.isPlain ? plainFields : connectionFields
    return html`${drawFields(this.form, this.what.hosted ? withoutServer(fields) : fields)}
      ${this.isPlain ? null : this.drawForgotPassword(() => this.serverUrl())}`
  }

  private serverUrl(): string {
    return this.what.hosted ? '' : serverUrl(this.form.entry)
  }

  private readonly userChanged = ({ target }: Event): void => {
    if (this.isPlain && (target as Element).id === 'userId') void recallServer(this.form)
  }

  /** Enter goes on to the password before it signs in. */
  private readonly keyPressed = (event: KeyboardEvent): void => {
    if (event.key !== 'Enter' || (event.target as Element).id !== 'userId' || this.form.digest) return
    event.preventDefault()
    this.box('password')?.focus()
  }

  protected async logIn(): Promise<Stop | undefined> {
    const { entry, digest } = this.form
    const { hosted, landing = '', connection } = this.what
    const gap = missing(entry, digest, !hosted)
    if (gap) return gap
    const serverUrl = this.serverUrl() || (hosted ? '' : (ZynStorage.getLocalItem('hostUrl') ?? ''))
    if ((connection || !isBack(entry.userId.trim(), serverUrl)) && !(await mayEndEntries())) return {}
    next().catch(() => {}) // `goOn` hears of a failure
    const stop = await logInTo({
      road: this.isPlain ? 'plain form' : 'connection form',
      userId: entry.userId.trim(),
      digest,
      serverUrl,
      hosted,
      landing,
      connection,
      offline: entry.workOffline,
      deviceType: entry.device === 'TABPC' ? 'Tablet' : 'Mobile',
      // An application that was chosen in an earlier session has no say in who may come in.
      application: session.page.application,
    })
    if (!stop) await (this.isPlain ? keepPlainLogin(this.form) : offerToKeepPassword())
    return stop
  }

  protected async goOn(): Promise<void> {
    const { launchAllApps } = await next()
    await launchAllApps(this)
  }
}

/** Who comes back to his phone finds his connections there; the form is for those who have none, or set one up. */
async function firstScreen({ connection }: Screens['login']): Promise<'oneTimeCode' | 'connections' | undefined> {
  if (!session.page.userConnections || connection) return undefined
  if (session.page.loginMethod === 'OTP') return 'oneTimeCode'
  return ZynStorage.getLocalItem('userName') && (await storedConnections()).size ? 'connections' : undefined
}

export async function open(from: WallToWallPanel | undefined, what: Screens['login']): Promise<WallToWallPanel | undefined> {
  session.loginMode ??= 'MZ'
  await noteFormerServers()
  const first = await firstScreen(what)
  return first && canOpen(first) ? makeScreen(first, {}, from) : new MZLogin(from, what)
}
