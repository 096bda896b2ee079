import type { PropertyValues } from 'lit'
import { state } from 'lit/decorators.js'
import { endingWith } from '../../../kit/endingWith.ts'
import { logged } from '../../../kit/log.ts'
import { type AccountActivity, accountActivity, readAccounts } from '../../../wire/figures/hosted/accountActivity.ts'
import { askServer, type HostAnswer } from '../../host/askServer.ts'
import { drawLost, skeletons } from '../../host/drawWaiting.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'

/** A link hands over what its widget shows: nothing as long as that is on its way, or where it shows something else. */
const accountsIn = (widget: { data?: { ACTIVITY_DATA?: unknown } }): AccountActivity | undefined =>
  widget.data?.ACTIVITY_DATA ? logged('AccountEntry', 'accountsIn', () => readAccounts(widget.data)) : undefined

/** A screen about the sessions of users; its page says of which, or brings them along. */
export abstract class AccountEntry extends HostComponent {
  @state() private answer?: HostAnswer<AccountActivity>
  private asking?: AbortController

  protected abstract draw(reply: AccountActivity): unknown

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('pluginMetadata')) void this.load()
  }

  private readonly load = async (): Promise<void> => {
    const { data = '' } = (readLoadData(this.pluginMetadata, 'compData') ?? {}) as { data?: unknown }
    const given = data instanceof Object ? accountsIn(data) : undefined
    this.asking?.abort()
    this.answer = given && { kind: 'reply', reply: given }
    if (given) return
    this.asking = endingWith(this.ended)
    const { signal } = this.asking
    const query = typeof data === 'string' ? data.replace(/^\?/, '') : ''
    const answer = await askServer(accountActivity, { query }, signal)
    if (!signal.aborted) this.answer = answer
  }

  protected override render(): unknown {
    const { answer } = this
    if (!answer) return skeletons
    if (answer.kind === 'reply') return this.draw(answer.reply)
    return drawLost(answer, this.load)
  }
}
