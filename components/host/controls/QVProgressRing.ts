import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { HostElement, input } from '../HostElement.ts'

/** How far something is, as a ring that closes, with the percentage in it. */
@customElement('qv-progress-ring')
export class QVProgressRing extends HostElement {
  /** From 0 to 100. */
  @input('value', { type: Number }) qvValue = 0
  /** "warn", "good", "bad": what it says beside how far it is. */
  @input('tone') tone = ''

  protected override render(): TemplateResult {
    const share = Math.min(Math.max(this.qvValue || 0, 0), 100)
    return html`<span
      class="progressRing ${this.tone}"
      role="progressbar"
      aria-label=${this.ariaLabel ?? 'Progress'}
      aria-valuenow=${Math.round(share)}
      aria-valuemin="0"
      aria-valuemax="100"
      style="--share: ${share}%"
      >${String(Math.round(share)).padStart(2, '0')}%</span
    >`
  }
}
