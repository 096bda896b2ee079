import type { PropertyValues } from 'lit'
import { state } from 'lit/decorators.js'
import { type AccountActivity, accountActivity } from '../../../wire/figures/hosted/accountActivity.ts'
import { askServer, type HostAnswer } from '../../host/askServer.ts'
import { drawLost, skeletons } from '../../host/drawWaiting.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'

/** A screen about the sessions of users; its page says of which. */
export abstract class AccountEntry extends HostComponent {
  @state() private answer?: HostAnswer<AccountActivity>

  protected abstract draw(reply: AccountActivity): unknown

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('pluginMetadata')) void this.load()
  }

  private readonly load = async (): Promise<void> => {
    const { data = '' } = (readLoadData(this.pluginMetadata, 'compData') ?? {}) as { data?: unknown }
    this.answer = undefined
    const answer = await askServer(accountActivity, { query: String(data ?? '').replace(/^\?/, '') }, this.ended)
    if (!this.ended.aborted) this.answer = answer
  }

  protected override render(): unknown {
    const { answer } = this
    if (!answer) return skeletons
    if (answer.kind === 'reply') return this.draw(answer.reply)
    return drawLost(answer, this.load)
  }
}
