/*
 * Draws the head of a day of calls, with where it began and ended, the places in plan and the
 * counts by kind, and puts calls-timeline below it. Both parts read the same data. It goes down as
 * todaysCallInfo; a chosen customer comes back as onCustomerSelection and leaves from here as two
 * events.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import arrowRight from 'lucide-static/icons/arrow-right.svg?raw'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import stethoscope from 'lucide-static/icons/stethoscope.svg?raw'
import store from 'lucide-static/icons/store.svg?raw'
import truck from 'lucide-static/icons/truck.svg?raw'
import userPlus from 'lucide-static/icons/user-plus.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { TodaysCallsData } from '../../../wire/figures/hosted/calls.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import './TimelineComponent.ts'

/**
 * The keys have to match OPTION_NAME to the letter; a kind that isn't here is shown without an
 * icon.
 */
const drawings: Record<string, string> = { Doctor: stethoscope, Distributer: truck, Retailer: store, Unlisted: userPlus }

/** The calls of a day at a glance, and below them one by one. */
@customElement('summary-timeline')
export class SummaryTimelineComponent extends HostElement {
  @input(undefined, { attribute: false }) dashboardData?: { data?: TodaysCallsData; linkMetadata?: string }

  /**
   * The detail from the timeline is the bare code. "C7" goes out first as a row, { CUST_CODE: "C7"
   * }, and then as a drill-down with the column, the value and the dashboard's own linkMetadata.
   */
  private readonly customerSelection = ({ detail: value }: CustomEvent<string>): void => {
    this.emit('onRowSelect', { CUST_CODE: value })
    this.emit('onDrillDown', { linkMetadata: this.dashboardData?.linkMetadata, column: 'CUST_CODE', value })
  }

  protected override render(): unknown {
    const { data: calls = {} } = this.dashboardData ?? {}
    return html`${this.drawSummary(calls)}<calls-timeline .todaysCallInfo=${calls} @onCustomerSelection=${this.customerSelection}></calls-timeline>`
  }

  private drawSummary({
    VISIT_SUMMARY: counts = [],
    ACTIVITY_START_LOCALITY: start,
    ACTIVITY_END_LOCALITY: end,
  }: TodaysCallsData): TemplateResult {
    // The figure for the plan is the value of the entry "Unlisted", the last one if there are
    // more. That entry also stays among the counts below.
    const planned = counts.findLast(({ OPTION_NAME }) => OPTION_NAME === 'Unlisted')?.OPTION_VALUE
    const count = ({ OPTION_NAME: name, OPTION_VALUE: value }: (typeof counts)[0]): TemplateResult => {
      // Looks at own keys alone, so a name such as "constructor" doesn't bring up something that
      // objects inherit.
      const drawing = Object.hasOwn(drawings, name) ? drawings[name] : undefined
      return html`<li><strong class="figure">${value}</strong><small>${drawing ? icon(drawing) : nothing}${name}</small></li>`
    }
    // A missing figure becomes NaN and "0" becomes 0, and both read "No places in plan". From four
    // counts on the list has the class "many", and --counts stays at 4 however many there are.
    return html`<section class="card whole callsOfDay">
      <p class="wayOfDay">
        ${icon(mapPin)}<b>${start || '–'}</b>${end ? html`${icon(arrowRight)}<b>${end}</b>` : nothing}
        <span>${Number(planned) ? planned : 'No'} places in plan</span>
      </p>
      <ul class="counts ${counts.length > 3 ? 'many' : ''}" style="--counts: ${Math.min(counts.length, 4)}">${counts.map(count)}</ul>
    </section>`
  }
}
