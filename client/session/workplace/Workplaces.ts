import { isOnline } from '../../../bridges/phone/network.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import { applicationGroups } from '../../../wire/signIn/applicationGroups.ts'
import type { Application } from '../../../wire/signIn/applications.ts'
import { type Site, sites } from '../../../wire/signIn/sites.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { ownConnections } from '../connections/resumeConnection.ts'
import { descriptionOf, type StoredConnection } from '../connections/StoredConnection.ts'
import { signIn } from '../signIn.ts'
import { text } from './texts.ts'

/** Where the signed-in user may work: as the device knows it at once, then as the server says it now. */
export class Workplaces {
  sites: readonly Site[] = []
  /** What he can come back to on this device, by its application. */
  connections: ReadonlyMap<string, StoredConnection> = new Map()
  private groups?: ReadonlyMap<string, readonly Application[]>
  /** The one in which he is needs no answer. */
  private readonly current: Application = { code: session.application.conApplNm, description: descriptionOf(signIn.record) }
  /** What the server has answered; it isn't asked again. */
  private readonly answered = new Set<object>()

  constructor(private readonly changed: () => void) {}

  /** By their groups. Until the server has listed them there are those that he has opened on this device. */
  get applications(): ReadonlyMap<string, readonly Application[]> {
    if (this.groups) return this.groups
    const others = [...this.connections].filter(([code]) => code !== this.current.code)
    return new Map([['', [this.current, ...others.map(([code, record]) => ({ code, description: descriptionOf(record) }))]]])
  }

  async load(): Promise<void> {
    const { userID: user, userLevel: level } = session.user
    const takeGroups = (groups: Map<string, Application[]>): void => {
      if (groups.size) this.groups = groups
    }
    const [, , problem] = await Promise.all([
      this.findConnections(),
      this.follow(applicationGroups, {}, '/Applicaton_List', takeGroups),
      this.follow(sites, { user, level }, '/GET_SITES', (found) => {
        this.sites = found
      }),
    ])
    // Of a poor network he knows: all that he wanted was the menu.
    if (problem && isOnline() && !(await findNetworkProblem())) await ZynAlert.showAlert(fillIn(text.sitesNotSent, problem))
  }

  async findConnections(): Promise<void> {
    const own = await ownConnections()
    this.connections = new Map([...own].map(([{ code }, connection]) => [code, connection]))
    this.changed()
  }

  /** Gives what went wrong where there is nothing to show. */
  private async follow<Args, Reply>(
    exchange: Exchange<Args, Reply>,
    args: Args,
    end: string,
    take: (reply: Reply) => void,
  ): Promise<string | undefined> {
    if (this.answered.has(exchange)) return undefined
    const manner = { keep: connectionKey(session.user.userID + end), busy: false } as const
    const show = (answer: Answer<Reply>): void => {
      if (answer.kind !== 'reply') return
      take(answer.reply)
      this.changed()
      if (!answer.stored) this.answered.add(exchange)
    }
    const known = await ask(exchange, args, manner)
    show(known)
    if (known.kind !== 'reply') return 'message' in known ? known.message : undefined
    if (known.stored && isOnline()) show(await ask(exchange, args, { ...manner, fresh: true }))
    return undefined
  }
}
