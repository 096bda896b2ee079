/*
 * Draws the input for one filter, picking the control by type code first, then by listed values,
 * then by lookup source. Edits from these controls go through take, which keeps the new value here
 * and emits it whole as valueChange, so that the owner can store it and hand it back. A value is
 * either a list of strings or a range with from and to; only the site picker is given the range as
 * it is, while the other controls see a range as no values.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import { readList } from '../../../kit/texts/lists.ts'
import type { DashboardFilter } from '../../../wire/figures/hosted/dashboards.ts'
import type { FilterValue, FilterValues } from '../../../wire/figures/hosted/filterText.ts'
import '../../host/controls/dates/QVDatePickerComponent.ts'
import '../../host/controls/dates/QVYearPickerComponent.ts'
import '../../host/controls/entry/QVTextboxComponent.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { chooseField } from './chooseField.ts'
import './SitePickerComponent.ts'

/** One filter, as its type asks for it. */
@customElement('filter-input')
export class FilterInputComponent extends HostElement {
  @input(undefined, { attribute: false }) filterInfo!: DashboardFilter
  @input(undefined, { attribute: false }) value: FilterValue = []
  @input('dateFormat') dateFormat = ''
  @input(undefined, { attribute: false }) userInfo: Readonly<Record<string, string>> = {}
  /** The values of all filters. */
  @input(undefined, { attribute: false }) filterExprInput: FilterValues = {}
  /**
   * The default signal never aborts, since nothing holds on to its controller; an owner that wants
   * lookups to end with it passes its own.
   */
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /** Several values in one box, as their user has parted them. */
  private written = ''

  private get values(): readonly string[] {
    return 'from' in this.value ? [] : this.value
  }

  /**
   * The value is set here before it is emitted, so the control shows it even if the owner doesn't
   * hand it back.
   */
  private readonly take = (value: FilterValue): void => {
    this.value = value
    this.emit('valueChange', value)
  }

  /**
   * Emptied text becomes an empty list and not a list with an empty string, so a cleared date
   * counts as no value.
   */
  private readonly takeText = ({ detail }: CustomEvent<string>): void => this.take(detail ? [detail] : [])

  protected override render(): unknown {
    const { filterInfo: filter, values, dateFormat, filterExprInput: others, until } = this
    const { type, col_descr: label, multi_opt } = filter
    // Controls for a single value show the first one; an empty list gives an empty text.
    const [value = ''] = values
    if (type === '4')
      return html`<qv-date-picker label=${label} dateFormat=${dateFormat} .qvValue=${value} @valueChange=${this.takeText}></qv-date-picker>`
    if (type === '5') return html`<qv-month-picker label=${label} .qvValue=${value} @valueChange=${this.takeText}></qv-month-picker>`
    if (type === '6') return html`<qv-year-picker label=${label} .qvValue=${value} @valueChange=${this.takeText}></qv-year-picker>`
    if (type === '8')
      return html`<site-picker
        .filterInfo=${filter}
        .value=${this.value}
        .userInfo=${this.userInfo}
        .filterExprInput=${others}
        .until=${until}
        @valueChange=${({ detail }: CustomEvent<FilterValue>) => this.take(detail)}
      ></site-picker>`
    // Listed values win over a lookup source, so this test has to come before the next one. Type 2
    // is drawn as choices even when its list is empty.
    if (type === '2' || filter.filterValues.item.length) return this.drawChoices()
    if (filter.dataSource) return chooseField({ filter, isSeveral: multi_opt === '1', values, others, take: this.take, until })
    return multi_opt === '1'
      ? this.drawList()
      : html`<qv-textbox label=${label} .qvValue=${value} @valueChange=${this.takeText}></qv-textbox>`
  }

  private drawList(): TemplateResult {
    const { written, values } = this
    // The user's own text stands as long as it reads as the current values: "Köln,Berlin, " still
    // gives Köln and Berlin, so its trailing comma survives a redraw. When the values differ, as
    // on the first draw, the box is written anew, such as "Köln, Ulm".
    const text = readList(written).join() === values.join() ? written : values.join(', ')
    const take = ({ detail }: CustomEvent<string>): void => {
      this.written = detail
      this.take(readList(detail))
    }
    return html`<qv-textbox label=${this.filterInfo.col_descr} .qvValue=${text} @valueChange=${take}></qv-textbox>`
  }

  private drawChoices(): TemplateResult {
    const { filterInfo: filter, values } = this
    const { item, selectAll } = filter.filterValues
    const isSeveral = filter.multi_opt === '1'
    // With several values allowed, a click adds the value at the end or takes it out: R, S and R
    // again leave only S. Otherwise the clicked value replaces what was there.
    const choose = (data: string): void => {
      const isChosen = values.includes(data)
      if (isSeveral) this.take(isChosen ? values.filter((one) => one !== data) : [...values, data])
      else this.take([data])
    }
    // A click changes the box in the browser before Lit draws again, so live compares with the
    // real state. Clicking "All" while nothing is chosen unticks it, though the drawn value is
    // still true; without live it would stay unticked.
    const chip = (words: string, isChosen: boolean, run: () => void, type: string): TemplateResult =>
      html`<label class="chip"><input type=${type} name=${filter.col_name} .checked=${live(isChosen)} @change=${run} />${words}</label>`
    const kind = isSeveral ? 'checkbox' : 'radio'
    return html`<fieldset class="field smart">
      <legend>${filter.col_descr}</legend>
      <div class="choices">
        ${selectAll ? chip('All', !values.length, () => this.take([]), 'checkbox') : nothing}
        ${item.map(({ data, display }) => chip(display || data, values.includes(data), () => choose(data), kind))}
      </div>
    </fieldset>`
  }
}
