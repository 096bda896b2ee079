/*
 * Offers the years around the current one in a native select, latest first, below an empty choice
 * that stands for no year. A choice goes through the inherited `enter` into the model, and the
 * option equal to the value is marked at each drawing.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { QVInputComponent } from '../entry/QVInputComponent.ts'

const [before, after] = [10, 2]

/** One of the years around this one, or none. */
@customElement('qv-year-picker')
export class QVYearPickerComponent extends QVInputComponent {
  protected override readonly isShort = true
  protected readonly designs = {
    UX1: () => this.drawSelect(),
    UX2: () => this.drawSelect(),
    UX3: () => html`${this.drawSelect()}${icon(chevronDown)}`,
  }

  private get years(): string[] {
    const first = new Date().getFullYear() - before
    // In 2026 the list runs from 2028 down to 2016: 10 + 2 + 1 = 13 years, as the current one
    // counts too.
    const years = Array.from({ length: before + after + 1 }, (_, place) => String(first + place)).reverse()
    // A value outside this range is put in front, since the select couldn't show it otherwise.
    return !this.qvValue || years.includes(this.qvValue) ? years : [this.qvValue, ...years]
  }

  private drawSelect(): TemplateResult {
    const take = ({ target }: Event): void => this.enter((target as HTMLSelectElement).value)
    const options = ['', ...this.years].map(
      (year) => html`<option value=${year} .selected=${live(year === (this.qvValue ?? ''))}>${year}</option>`,
    )
    return html`<select id=${this.boxId} ?disabled=${this.qvDisabled || this.qvReadOnly} ?required=${this.qvRequired} @change=${take}>
        ${options}
      </select>
      <label for=${this.boxId}>${this.qvLabel}</label>`
  }
}
