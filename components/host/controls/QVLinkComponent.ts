import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { input } from '../HostElement.ts'
import { Control } from './Control.ts'

/** Scripts, and pages that an address brings along, would run as if they were ours. */
const unsafe = ['javascript:', 'vbscript:', 'data:']

function safeAddress(address: string): string {
  try {
    return unsafe.includes(new URL(address, document.baseURI).protocol) ? '#' : address
  } catch {
    return '#'
  }
}

interface Look {
  style?: string
  disabled: string
  /** What stands in the anchor. */
  content?: unknown
}

/** Leads to an address: a text, or what looks like a button. The page hears the clicks on this element. */
@customElement('qv-link')
export class QVLinkComponent extends Control {
  /** "link" or "button". */
  @input('role') override role: string | null = 'link'
  @input('link') link = ''
  @input('qvDisabled', { type: Boolean }) qvDisabled = false

  protected readonly designs = {
    UX1: () => this.drawKind({ link: { disabled: 'roleDisabled' }, button: { disabled: '', content: this.drawPlainButton() } }),
    UX3: () =>
      this.drawKind({
        link: { style: 'inline-link', disabled: 'roleDisabled disabled' },
        button: { style: 'button primary', disabled: 'buttonDisabled' },
      }),
  }

  /** As an attribute it would hide what is drawn from screen readers. */
  override attributeChangedCallback(name: string, before: string | null, now: string | null): void {
    if (name === 'role' && now === null) return
    super.attributeChangedCallback(name, before, now)
    if (name === 'role') this.removeAttribute(name)
  }

  private drawKind(looks: Record<string, Look>): TemplateResult | typeof nothing {
    const look = Object.hasOwn(looks, this.role ?? '') && looks[this.role!]
    if (!look) return nothing
    const { style = '', disabled, content = this.caption } = look
    const styles = `${style} ${this.qvDisabled ? disabled : ''}`.trim()
    const address = this.qvDisabled || !this.link ? '#' : safeAddress(this.link)
    return html`<a href=${address} class=${styles || nothing} aria-disabled=${this.qvDisabled || nothing} @click=${this.onClick}>${content}</a>`
  }

  private drawPlainButton(): TemplateResult {
    const { qvDisabled } = this
    return html`<button type="button" tabindex="-1" class=${qvDisabled ? 'buttonDisabled' : nothing} ?disabled=${qvDisabled}>
      ${this.caption}
    </button>`
  }

  /** One that leads nowhere leaves the page where it is. */
  private onClick(event: MouseEvent): void {
    if ((event.currentTarget as Element).getAttribute('href') === '#') event.preventDefault()
    if (this.qvDisabled) event.stopPropagation()
  }
}
