/*
 * Draws a pin button whose look comes from `content.pinned` alone, and which has two roles by
 * `pinType`. In a header a tap toggles the filter in the service, and the record's id plays no
 * part. Otherwise it asks the sandbox to store the opposite state for this document.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import pin from 'lucide-static/icons/pin.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import type { ContentSandbox } from './ContentSandbox.ts'

/** Keeps a document at hand. The pin of a header narrows the list to those that have one. */
@customElement('content-pin')
export class ContentPinComponent extends HostElement {
  @input(undefined, { attribute: false }) sandbox!: ContentSandbox
  @input(undefined, { attribute: false }) content!: Pick<ContentRecord, 'docId' | 'pinned'>
  @input('pintype') pinType = 'CARD'

  private get active(): boolean {
    return this.content.pinned === 'Y'
  }

  private updatePinned(docId: string, flag: 'Y' | 'N'): void {
    const { sandbox } = this
    if (this.pinType === 'HEADER') sandbox.service.toggleHeaderPin()
    else {
      // The event goes out before the sandbox is called and nothing waits for the outcome, so a
      // listener learns what was asked for, not that it was stored.
      this.emit('onCardPin', flag === 'Y')
      void sandbox.updatePinned(docId, flag)
    }
  }

  protected override render(): TemplateResult {
    const { active, content } = this
    const style = active ? 'icon-pin-active lumeraiconpin-active' : 'icon-pin-inactive lumeraiconpin-inactive'
    return html`<button
      type="button"
      class="button pin ${style}"
      aria-pressed=${active}
      aria-label=${this.pinType === 'HEADER' ? 'Show Pinned' : 'Pin'}
      @click=${() => this.updatePinned(content.docId, active ? 'N' : 'Y')}
    >${icon(pin)}</button>`
  }
}
