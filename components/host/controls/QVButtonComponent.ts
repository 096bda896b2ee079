/*
 * Draws a native button in one of three designs. UX1 and UX2 give it plain and ignore
 * `appearance`; UX3 looks the appearance up in `styles` and may turn the caption into an icon.
 * Both ways end in `draw`, which sets label, focus and disabling alike.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { input } from '../HostElement.ts'
import { Control } from './Control.ts'
import { namedIcon } from './namedIcon.ts'

const styles: Record<string, string> = {
  fab: 'primary round',
  minifab: 'primary round small',
  simple: '',
  raised: 'primary',
  icon: '',
}

/** A button. The page hears the clicks of the drawn one on this element. */
@customElement('qv-button')
export class QVButtonComponent extends Control {
  @input() appearance = 'raised'
  @input('qvDisabled', { type: Boolean }) qvDisabled = false
  @input('qvAutofocus', { type: Boolean }) qvAutofocus = false

  protected readonly designs = { UX1: () => this.draw(), UX2: () => this.draw(), UX3: () => this.drawKind() }

  constructor() {
    super()
    // With "icon" the caption's text is read, not placed, so a changed text shows only if the
    // button is drawn again.
    this.watchCaption()
  }

  private drawKind(): TemplateResult | typeof nothing {
    // Own keys only, matched exactly: "Raised" draws nothing.
    if (!Object.hasOwn(styles, this.appearance)) return nothing
    // For an icon, the caption "arrow_back" is the name to look up, and "arrow back" is what
    // screen readers say.
    const name = this.caption.textContent!.trim()
    const isIcon = this.appearance === 'icon'
    return this.draw(
      `button ${styles[this.appearance]}`,
      isIcon ? namedIcon(name) : this.caption,
      isIcon ? name.replaceAll('_', ' ') : null,
    )
  }

  /**
   * A label that the page has set on the element wins over the icon's name; with neither, the
   * attribute is left out.
   */
  private draw(style = '', content: unknown = this.caption, name: string | null = null): TemplateResult {
    return html`<button
      type="button"
      class=${style || nothing}
      aria-label=${this.ariaLabel ?? name ?? nothing}
      ?autofocus=${this.qvAutofocus}
      ?disabled=${this.qvDisabled}
    >${content}</button>`
  }
}
