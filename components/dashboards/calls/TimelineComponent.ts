/*
 * Draws calls by day and by place, each day as a details element that opens by itself or together
 * with the others. The open dates and the chosen visit are plain fields that lit doesn't watch, so
 * the methods that change them ask for an update themselves. A tap on a customer leaves as
 * onCustomerSelection with the code.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import check from 'lucide-static/icons/check.svg?raw'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import fold from 'lucide-static/icons/chevrons-down-up.svg?raw'
import unfold from 'lucide-static/icons/chevrons-up-down.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { CallsOfDay, CustomerVisit, TodaysCallsData } from '../../../wire/figures/hosted/calls.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { textOf } from '../data/componentRows.ts'
import { summaryCount } from './summaryCount.ts'

/**
 * A visit may lack fields, so the code below reads them with defaults or through textOf.
 */
type Visit = Partial<CustomerVisit>

const missed = 'MISSED'
/**
 * "MISSED" stands in the field for the customer's type, so a missed visit has no type left to
 * show.
 */
const isMissed = ({ CUST_TYPE_DESCR: type }: Visit): boolean => type === missed
const customersOf = ({ PLACES = [] }: CallsOfDay): Visit[] => PLACES.flatMap(({ CUSTOMERS = [] }) => CUSTOMERS)
/** "RETAILER" is "Retailer". */
const inSmall = (words: string): string => words.charAt(0) + words.slice(1).toLowerCase()

/** Calls by day; a tap on a customer tells who he is. */
@customElement('calls-timeline')
export class TimelineComponent extends HostElement {
  @input(undefined, { attribute: false }) todaysCallInfo: TodaysCallsData = {}
  /**
   * Holds dates and not day objects, so a day stays open when newer data brings the same date
   * again. Days with equal dates open and close together.
   */
  private readonly open = new Set<string>()
  /**
   * Compared by identity: once new data brings new objects, no row is marked until the next tap.
   */
  private chosen?: Visit

  private get days(): readonly CallsOfDay[] {
    return this.todaysCallInfo.CALL_DETAILS ?? []
  }

  private get isExpanded(): boolean {
    // True for an empty list as well, but render leaves the button out when there are no days.
    return this.days.every(({ EVENT_DATE }) => this.open.has(EVENT_DATE))
  }

  private readonly expand = (): void => {
    // Read once before the loop, because the getter looks at the set that the loop changes. With
    // two days open, asking again after the first delete would give false and leave the second
    // open. If one of two is open, both end up open.
    const { isExpanded } = this
    for (const { EVENT_DATE } of this.days)
      if (isExpanded) this.open.delete(EVENT_DATE)
      else this.open.add(EVENT_DATE)
    this.requestUpdate()
  }

  private choose(visit: Visit): void {
    this.chosen = visit
    this.requestUpdate()
    // The button is disabled without a CUST_CODE, so a tap that gets here has a code to pass on.
    this.emit('onCustomerSelection', visit.CUST_CODE)
  }

  protected override render(): TemplateResult {
    const { days, isExpanded } = this
    const button = html`<button type="button" class="button" @click=${this.expand}>
      ${isExpanded ? 'Expand Less' : 'Expand All'}${icon(isExpanded ? fold : unfold)}
    </button>`
    return html`<section class="card whole timeline">
      <header><h2>Timeline</h2>${days.length ? button : nothing}</header>
      ${days.length ? days.map((day) => this.drawDay(day)) : html`<p class="empty">No calls yet</p>`}
    </section>`
  }

  private drawDay(day: CallsOfDay): TemplateResult {
    const { EVENT_DATE: date, PLACES = [] } = day
    const visits = customersOf(day)
    // The types in the order in which they first appear, without empty ones. Missed visits are
    // left out because they are counted apart and drawn in another style.
    const types = [...new Set(visits.map(({ CUST_TYPE_DESCR = '' }) => CUST_TYPE_DESCR))].filter((type) => type && type !== missed)
    const [made, gone] = [summaryCount(visits, types, 'CUST_TYPE_DESCR'), summaryCount(visits, [missed], 'CUST_TYPE_DESCR')]
    // The browser sends toggle after the change, so open already has the new value. It also comes
    // when expand has opened a day through the template; the set agrees by then, and adding the
    // date again changes nothing.
    const turn = ({ currentTarget }: Event): void => {
      if ((currentTarget as HTMLDetailsElement).open) this.open.add(date)
      else this.open.delete(date)
      this.requestUpdate()
    }
    return html`<details class="timeline-entry" ?open=${this.open.has(date)} @toggle=${turn}>
      <summary class="timline-summaryData">
        <span><strong>${date || 'No date'}</strong><small>${made}${made && gone ? ', ' : nothing}${gone ? html`<em class="bad">${gone}</em>` : nothing}</small></span>
        ${icon(chevronDown)}
      </summary>
      ${PLACES.map(
        ({ PLACE, CUSTOMERS = [] }) =>
          html`<h3 class="placeOfCalls">${PLACE}</h3><div class="list">${CUSTOMERS.map((visit) => this.drawVisit(visit))}</div>`,
      )}
    </details>`
  }

  private drawVisit(visit: Visit): TemplateResult {
    const { CUST_NAME, CUST_CODE, CUST_TYPE_DESCR, LISTED, EVENT_TIME } = visit
    // The time is cut after five characters further down: "08:15 AM" gives "08:15" and " AM". It
    // relies on hours with two digits.
    const [name, type, time] = [textOf(CUST_NAME) || textOf(CUST_CODE), textOf(CUST_TYPE_DESCR), textOf(EVENT_TIME)]
    const isGone = isMissed(visit)
    // "RETAILER" with a LISTED of "N" reads "Retailer · Unlisted". A LISTED that is missing counts
    // as unlisted too.
    const words = isGone ? html`<em class="bad">Missed</em>` : [inSmall(type), LISTED === 'Y' ? '' : 'Unlisted'].filter(Boolean).join(' · ')
    return html`<button type="button" class="row ${visit === this.chosen ? 'selected-feed' : ''}" ?disabled=${!CUST_CODE} @click=${() => this.choose(visit)}>
      <span class="mark listed-call ${isGone ? '' : 'good'}">${icon(isGone ? x : check)}</span>
      <span><strong>${name || 'Unknown customer'}</strong><small>${words}</small></span>
      <span class="amount"><strong class="meetTime">${time.slice(0, 5)}</strong><small class="amPm">${time.slice(5)}</small></span>
    </button>`
  }
}
