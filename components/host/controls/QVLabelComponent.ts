import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { HostElement, input } from '../HostElement.ts'

/** A caption, which may have a line of its own above what it names. */
@customElement('qv-label')
export class QVLabelComponent extends HostElement {
  /** "top" gives it the line. */
  @input('align') align = ''

  protected override render(): TemplateResult {
    return html`<label class=${this.align === 'top' ? 'labelPostion' : nothing}>${this.caption}</label>`
  }
}
