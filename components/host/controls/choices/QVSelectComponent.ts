/*
 * Draws a native select from the `qv-option` elements in its caption, which stays in a hidden span
 * as the source of values and words. Positions tie the two lists together: after an update the
 * value becomes an index, and a choice turns the index back into the option's own value.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { input } from '../../HostElement.ts'
import { Control } from '../Control.ts'
import type { QVOption } from './QVOption.ts'
import './QVOption.ts'

let selects = 0

/** One of the choices that the page puts inside as `qv-option`. `valueChange` tells the value of the one that the user has chosen. */
@customElement('qv-select')
export class QVSelectComponent extends Control {
  @input('value') qvValue?: unknown
  @input('label') qvLabel = ''
  @input('disabled', { type: Boolean }) qvDisabled = false

  protected readonly designs = { UX1: () => this.drawSelect(), UX3: () => html`${this.drawSelect()}${icon(chevronDown)}` }
  private readonly boxId = `select_${++selects}`

  constructor() {
    super()
    this.watchCaption()
  }

  /** The select that is drawn now. */
  get mySelect(): HTMLSelectElement | null {
    return this.querySelector('select')
  }

  private get options(): QVOption[] {
    return [...this.caption.querySelectorAll<QVOption>('qv-option')]
  }

  protected override get frame(): Record<string, boolean> {
    // UX3 goes by the class `field`, any other design by its own name.
    return { [this.uxDesign === 'UX3' ? 'field' : this.uxDesign]: true }
  }

  /**
   * With options 1, 2 and 3 and the value 2 the index is 1. A value that no option has gives -1,
   * which leaves the select with nothing chosen.
   */
  protected override updated(): void {
    super.updated()
    // Before its options are there a select can't show one.
    if (this.mySelect) this.mySelect.selectedIndex = this.options.findIndex(({ qvValue }) => qvValue === this.qvValue)
  }

  private drawSelect(): TemplateResult {
    const options = this.options.map(
      ({ qvValue, qvDisabled, viewValue }) => html`<option value=${qvValue} ?disabled=${qvDisabled}>${viewValue}</option>`,
    )
    return html`<label for=${this.boxId} ?hidden=${!this.qvLabel}>${this.qvLabel}</label>
      <select id=${this.boxId} ?disabled=${this.qvDisabled} @change=${this.choose}>${options}</select><span hidden>${this.caption}</span>`
  }

  private choose(): void {
    // Taken from the option at that position, as the drawn select could give the value as text
    // only, "1" for 1.
    this.qvValue = this.options[this.mySelect!.selectedIndex]?.qvValue
    this.emit('valueChange', this.qvValue)
  }
}
