/*
 * Draws one gap of a question, either as a date picker or as a labeled text field, with a button
 * for all values where the argument names a data model. It does not change its own value: what is
 * entered goes out as an event and comes back through the input once the parent has stored it.
 */
import { html, nothing } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { IntentArgument } from '../../../wire/assistant/intents.ts'
import '../../host/controls/dates/QVDatePickerComponent.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { touchClick } from '../../host/touchClick.ts'
import { applDateFormat } from '../../host/window.ts'

/**
 * Counted over all gaps on the page, so that each label finds its own input even where two
 * arguments share a name.
 */
let drawn = 0

/** A gap in a question. It tells its value, when its user comes to it, and when he wants to see all values. */
@customElement('vek-invoke-input')
export class VekInvokeInput extends HostElement {
  @input(undefined, { attribute: false }) argument!: IntentArgument
  @input(undefined, { attribute: false }) value = ''
  readonly #id = `gap_${++drawn}`

  private readonly openSuggest = (): void => this.emit('openSuggest')

  protected override render(): unknown {
    const { ARG_TYPE, ARG_DESCR, ARG_NAME, data_model_name } = this.argument
    const label = ARG_DESCR || ARG_NAME
    this.className = ARG_TYPE === 'date' ? 'caption' : 'field'
    const take = ({ detail }: CustomEvent<string>): void => this.emit('valueChange', detail)
    // A date gap reports only its values; unlike the text field, it tells nothing when it gets the
    // focus.
    if (ARG_TYPE === 'date')
      return html`<qv-date-picker label=${label} dateFormat=${applDateFormat()} .qvValue=${this.value} @valueChange=${take}></qv-date-picker>`
    return html`<input
        id=${this.#id}
        autocomplete="off"
        inputmode=${ARG_TYPE === 'number' ? 'decimal' : 'text'}
        .value=${live(this.value)}
        @input=${({ target }: Event) => this.emit('valueChange', (target as HTMLInputElement).value)}
        @focus=${() => this.emit('entered')}
      /><label for=${this.#id}>${label}</label>${
        data_model_name
          ? html`<button type="button" class="button invoke-suggestion" aria-label="All values: ${label}" ${touchClick(this.openSuggest)}>${icon(chevronRight)}</button>`
          : nothing
      }`
  }
}
