import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Failure } from '../../host/askServer.ts'
import { HostElement, input } from '../../host/HostElement.ts'

/** What couldn't be had, and why. It asks for another try by "again". */
@customElement('loading-failed')
export class LoadingFailed extends HostElement {
  @input(undefined, { attribute: false }) failure!: Failure

  /** After a lost session the login takes it out of the page: once its user is back, nobody has to press anything. */
  override connectedCallback(): void {
    super.connectedCallback()
    this.className = 'empty bad'
    this.role = 'alert'
    if (this.hasUpdated && this.failure.isTold) this.emit('again')
  }

  protected override render(): TemplateResult {
    return html`${icon(circleAlert)}<strong>This couldn’t be loaded</strong><span>${this.failure.message}</span>
      <button type="button" class="button" @click=${() => this.emit('again')}>Try again</button>`
  }
}
