import { html, nothing } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import { keyed } from 'lit/directives/keyed.js'
import { HostElement, input } from '../HostElement.ts'

/** A control of the kit, drawn in the design that its owner has chosen. For one that it doesn't have it draws nothing. */
export abstract class Control extends HostElement {
  @input('uxDesign') uxDesign = 'UX3'
  @input('uxTheme') uxTheme?: string

  /** What stands in the control's span, by design. */
  protected abstract readonly designs: Readonly<Record<string, () => unknown>>
  #drawn?: string

  constructor() {
    super()
    // An output may bear the same name, and who listens for it would hear the drawn element, too.
    this.addEventListener('change', (event) => event.target !== this && event.stopImmediatePropagation())
  }

  /** Classes of the span, which is a cell of its form: {field: true, error: …}. */
  protected get frame(): Record<string, boolean> {
    return {}
  }

  protected override render(): unknown {
    const { uxDesign, designs } = this
    const draw = Object.hasOwn(designs, uxDesign) ? designs[uxDesign] : undefined
    if (!draw) return nothing
    return keyed(uxDesign, html`<span class=${classMap(this.frame)} data-theme=${this.uxTheme ?? nothing}>${draw()}</span>`)
  }

  /** Browsers look for `autofocus` once a page only. */
  protected override updated(): void {
    if (this.#drawn === this.uxDesign) return
    this.#drawn = this.uxDesign
    this.querySelector<HTMLElement>('[autofocus]')?.focus({ preventScroll: true })
  }
}
