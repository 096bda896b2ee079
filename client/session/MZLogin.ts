import { html } from 'lit'
import { errorText } from '../../kit/log.ts'
import { canOpen, openScreen, type Screens } from '../core/screens.ts'
import { session } from '../core/session.ts'
import { type Content, WallToWallPanel } from '../core/WallToWallPanel.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { ZynStorage } from '../core/ZynStorage.ts'
import { fetchDeviceId } from '../device/deviceId.ts'
import { clientLogo } from '../device/images.ts'
import { launchAllApps } from './ApplicationsPage.ts'
import { authenticate } from './authenticate.ts'
import { withError } from './insist.ts'
import { offerToKeepPassword } from './keptPassword.ts'
import { LoginForm } from './LoginForm.ts'
import { missing, serverUrl } from './loginEntry.ts'
import { connectionFields, drawFields, plainFields, withoutServer } from './loginFields.ts'
import { keepPlainLogin, recallPlainLogin, recallServer } from './plainLogin.ts'
import { presetServer, recallLogin } from './recallLogin.ts'
import { beginSignIn, type Stop } from './signIn.ts'
import { text } from './texts.ts'

const titles = { new: text.newApplication, edit: text.editApplication }

const defaultLogo = 'images/ClientLogoTablet.png'
const noLogo = 'Not Available'
function keptLogo(): string {
  const kept = ZynStorage.getLocalItem('clientLogoPath') ?? ''
  return kept === noLogo ? defaultLogo : kept
}

/** The login screen: who comes in, to which server, on what kind of device. */
export class MZLogin extends WallToWallPanel {
  private readonly isPlain = !session.page.userConnections
  private readonly form = new LoginForm(session.page.unlockPrefix, () => this.refresh())
  private logo = keptLogo()
  private isUnderWay = false
  /** Decided once: who comes back from the choice of his application finds the form as he left it. */
  private readonly first = this.firstView()

  constructor(
    from: WallToWallPanel | undefined,
    private readonly what: Screens['login'],
  ) {
    const title = session.page.userConnections ? text.login : text.credential
    super(what.connection ? titles[what.connection] : title, from)
    this.element.classList.add('sign-in')
    this.showHeader(what.connection !== undefined)
    this.setHeaderAt('', 2)
    session.loginMode ??= 'MZ'
    this.form.entry.device = session.device.deviceType === 'Tablet' ? 'TABPC' : 'MZ'
    void (this.isPlain ? recallPlainLogin(this.form) : recallLogin(this.form, what.connection !== 'new'))
    if (!what.hosted) void presetServer(this.form)
    void this.findLogo()
  }

  /** Who comes back to his phone finds his connections there; the form is for those who have none, or set one up. */
  override enter(): void {
    if (this.first && canOpen(this.first)) void openScreen(this.first, {})
    else super.enter()
  }

  /** Nothing stands beside the sign-in, on a tablet neither. */
  protected override parentContainer(): HTMLElement {
    return document.body
  }

  protected draw(): Content {
    const fields = this.isPlain ? plainFields : connectionFields
    this.setFooter(html`<div class="three-columns">
      ${this.what.connection && this.from ? html`<button class="button" @click=${() => this.back()}>${text.cancel}</button>` : html`<span></span>`}
      <button class="button primary" form="login" aria-busy=${this.isUnderWay}>${text.login}</button>
      <span></span>
    </div>`)
    return html`
      <div class="hero">${this.logo && html`<img class="logo" alt="" src=${this.logo} @error=${() => this.showLogo(defaultLogo)}>`}</div>
      <form id="login" novalidate @submit=${this.submitted} @keydown=${this.keyPressed} @change=${this.userChanged}>
        ${drawFields(this.form, this.what.hosted ? withoutServer(fields) : fields)}
      </form>`
  }

  private firstView(): 'oneTimeCode' | 'connections' | undefined {
    if (this.isPlain || this.what.connection) return undefined
    if (session.page.loginMethod === 'OTP') return 'oneTimeCode'
    return ZynStorage.getLocalItem('userName') ? 'connections' : undefined
  }

  private async findLogo(): Promise<void> {
    const found = await clientLogo()
    // The next start shows it at once. A picture that would fill the store comes later, as it did now.
    void ZynStorage.setItem('clientLogoPath', found.length > 100_000 ? null : found || noLogo)
    this.showLogo(found || defaultLogo)
  }

  private showLogo(address: string): void {
    this.logo = address
    this.refresh()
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

  private readonly submitted = async (event: Event): Promise<void> => {
    event.preventDefault()
    if (this.isUnderWay) return
    this.isUnderWay = true
    this.form.fault = undefined
    this.refresh()
    const stop = await this.logIn().catch((error): Stop => ({ message: withError(text.loginException, errorText(error)) }))
    this.isUnderWay = false
    this.refresh()
    if (stop) await this.tell(stop)
    else await launchAllApps(this)
  }

  private async logIn(): Promise<Stop | undefined> {
    const { entry, digest } = this.form
    const { hosted, landing = '', connection } = this.what
    session.sessionCheckBypassed = false
    session.device.deviceType = entry.device === 'TABPC' ? 'Tablet' : 'Mobile'
    const gap = missing(entry, digest, !hosted)
    if (gap) return gap

    const userId = entry.userId.trim()
    const url = hosted ? '' : serverUrl(entry) || ZynStorage.getLocalItem('hostUrl') || ''
    beginSignIn({
      ...{ road: this.isPlain ? 'plain form' : 'connection form', userId, digest, serverUrl: url, deviceId: await fetchDeviceId() },
      ...{ hosted, landing, connection, offline: entry.workOffline },
    })
    await ZynStorage.setItem('userName', userId)
    if (url) await ZynStorage.setItem('hostUrl', url)
    session.server.hostUrl = url
    // An application that was chosen in an earlier session has no say in who may come in.
    session.application.conApplNm = session.page.application

    const stop = await authenticate()
    if (!stop) await (this.isPlain ? keepPlainLogin(this.form) : offerToKeepPassword())
    return stop
  }

  private async tell({ message, field }: Stop): Promise<void> {
    const box = field && this.box(field)
    const isHis = box && !box.readOnly // a preset server is nothing that he can mend
    this.form.fault = isHis ? field : undefined
    this.refresh()
    if (message) await ZynAlert.showAlert(message)
    if (!isHis) return
    box.focus()
    box.select()
  }

  private box(name: string): HTMLInputElement | null {
    return this.element.querySelector(`#${name}`)
  }
}

export const open = (from: WallToWallPanel | undefined, what: Screens['login']): MZLogin => new MZLogin(from, what)
