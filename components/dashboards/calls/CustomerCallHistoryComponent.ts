/*
 * Shows a customer with picture, a chart of the calls and the calls one by one. Everything is
 * taken from dashboardData: willUpdate fills the picture before a render, and chartData gives the
 * chart a copy of the record in which each call has a day and a value. Chart and headings get
 * their dates from the same shortDate, so they read alike.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { initialsOf, showPicture } from '../../../kit/popups/showPicture.ts'
import { readDate, readTypedDate, writeDate } from '../../../kit/texts/dates.ts'
import type { CustomerRecord } from '../../../wire/figures/hosted/calls.ts'
import { menuImagePath } from '../../../wire/menus/menuImage.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { applDateFormat } from '../../host/window.ts'
import { textOf } from '../data/componentRows.ts'
import { totalOf } from '../pivot/sums.ts'
import '../widgets/ChartComponent.ts'
import { drawPastCall } from './drawPastCall.ts'

/** "18 Dec 26"; a text that is no date stays as it is. */
function shortDate(given: unknown): string {
  const [text, pattern] = [textOf(given), applDateFormat()]
  // Tries the page's own pattern first, without and with a time, then the first ten characters as
  // an ISO date. "2019-03-05" ends as "5 Mar 19".
  const date = readTypedDate(text, [pattern, `${pattern} HH:mm:ss`]) ?? readDate(text.slice(0, 10), 'yyyy-MM-dd')
  return date ? writeDate(date, 'd MMM yy') : text
}

/** A customer, and what has become of each call. */
@customElement('customer-history')
export class CustomerCallHistoryComponent extends HostElement {
  @input(undefined, { attribute: false }) dashboardData?: { data?: CustomerRecord; column_group?: unknown }
  /**
   * The controller of the default signal is kept nowhere, so this signal never aborts. Whoever
   * places the element can hand over one that does.
   */
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /**
   * One span for the life of the element; showPicture is given it again at each update, and the
   * template just puts it in place.
   */
  private readonly picture = Object.assign(document.createElement('span'), { className: 'mark big square' })

  protected override willUpdate(): void {
    const { SC_CODE, SC_NAME } = this.dashboardData?.data ?? {}
    const [code, name] = [textOf(SC_CODE), textOf(SC_NAME)]
    const initials = Object.assign(document.createElement('span'), { textContent: initialsOf(name || code) })
    showPicture(this.picture, initials, belowServer(menuImagePath({ name: code, alternative: name })))
  }

  protected override render(): unknown {
    const { data } = this.dashboardData ?? {}
    if (!data) return nothing
    // A missing CALL_HISTORY and an empty one differ: without it there is neither chart nor hint,
    // while [] gives the chart and "No calls yet".
    const { SC_CODE, SC_NAME, CALL_HISTORY: calls } = data
    return html`<div class="history">
      <div class="row who">
        ${this.picture}<span><strong>${textOf(SC_NAME) || 'Customer without a name'}</strong><small>${SC_CODE}</small></span>
      </div>
      <h3>Call Summery</h3>
      ${
        calls
          ? html`<chart-component type="H_BAR" .reportData=${this.chartData(data)} dataArrayInput="CALL_HISTORY" .until=${this.until}></chart-component>`
          : nothing
      }
      <h3>Call History</h3>
      ${calls?.length ? calls.map((call) => this.drawCall(call)) : nothing}
      ${calls?.length === 0 ? html`<p class="empty">No calls yet</p>` : nothing}
    </div>`
  }

  /** Where the dashboard doesn't say what the chart counts, it is the value of each call. */
  private chartData(data: CustomerRecord): object {
    // The calls are copied, so the record that was handed in stays as it is. Since day and value
    // follow the spread, they win over fields of the same name. A call without order details
    // counts as 0, one with a single VALUE of "12.50" as 12.5.
    const rows = (data.CALL_HISTORY ?? []).map((call) => ({
      ...call,
      day: shortDate(call.EVENT_DATE),
      value: call.ORDER_DETAILS?.length ? totalOf(call.ORDER_DETAILS, { id: 'VALUE' }) : 0,
    }))
    const column_group = this.dashboardData?.column_group ?? [{ columns: [{ value: 'day', key: true }, { value: 'value' }] }]
    // The order matters here too: the rows and columns worked out above have to replace those of
    // the dashboard.
    return { ...this.dashboardData, data: { ...data, CALL_HISTORY: rows }, column_group }
  }

  private drawCall(call: NonNullable<CustomerRecord['CALL_HISTORY']>[0]): TemplateResult {
    return html`<article class="pastCall"><h4>${shortDate(call.EVENT_DATE)}</h4>${drawPastCall(call)}</article>`
  }
}
