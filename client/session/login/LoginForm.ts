import { sha256Digest } from '../../../kit/texts/digest.ts'
import { serverName } from '../../core/serverName.ts'
import type { Stop } from '../signIn.ts'
import { type LoginEntry, mayChangeServer, namedProtocol, serverUrl } from './loginEntry.ts'

/** What stands in the form of the sign-in, while the user fills it in. */
export class LoginForm {
  readonly entry: LoginEntry = {
    userId: '',
    password: '',
    server: '',
    protocol: 'http',
    device: 'MZ',
    workOffline: false,
    savePassword: false,
  }
  /** The field that the last message spoke of. */
  fault?: Stop['field']
  isPasswordShown = false
  isServerLocked = false
  private isServerPreset = false
  private kept?: { userId: string; serverUrl: string; digest: string }

  constructor(
    private readonly unlockPrefix: string,
    private readonly changed: () => void,
  ) {}

  /** Of the password, or of the one that this user has left on the device; empty when there is neither. */
  get digest(): string {
    if (this.entry.password) return sha256Digest(this.entry.password)
    const [kept, url] = [this.kept, serverUrl(this.entry)]
    if (!kept || kept.userId !== this.entry.userId.trim() || serverName(kept.serverUrl) !== serverName(url)) return ''
    // What has been sent encrypted only, doesn't go out in the clear because a protocol was changed or forgotten.
    return namedProtocol(kept.serverUrl) === 'https' && namedProtocol(url) !== 'https' ? '' : kept.digest
  }

  set<Name extends keyof LoginEntry>(name: Name, value: LoginEntry[Name]): void {
    this.entry[name] = value
    if (this.fault === name) this.fault = undefined
    if (name === 'password') this.kept = undefined
    if (name === 'userId' && this.isServerPreset) this.lockServer()
    this.changed()
  }

  showPassword(shown: boolean): void {
    this.isPasswordShown = shown
    this.changed()
  }

  /** A password that this user has left on the device; gone as soon as he types another. It goes to no other server than its own. */
  offerKept(userId: string, serverUrl: string, digest: string): void {
    this.kept = { userId, serverUrl, digest }
    this.changed()
  }

  /** The server that the phone names; an empty text leaves it to the user. */
  presetServer(url: string): void {
    this.entry.server = url
    this.isServerPreset = url !== ''
    this.isServerLocked = false
    if (this.isServerPreset) this.lockServer()
    this.changed()
  }

  private lockServer(): void {
    const isFree = mayChangeServer(this.entry.userId, this.unlockPrefix)
    if (isFree || this.entry.server.trim()) this.isServerLocked = !isFree
  }
}
