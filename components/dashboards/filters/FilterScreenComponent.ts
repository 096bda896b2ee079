/*
 * Loads the filters of a dashboard, keeps a working copy of their values while the user edits, and
 * hands them on when he submits. Loading lays the saved choices over the defaults; each
 * valueChange from an input then replaces one entry of the copy, and the inputs are drawn again
 * with the new set. Submitting saves just the differences from the defaults in
 * FilterParametersService, but emits the full set as text with onFilterDone.
 */
import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import type { DashboardMetadata } from '../../../wire/figures/hosted/dashboards.ts'
import { type FilterValue, type FilterValues, writeFilters } from '../../../wire/figures/hosted/filterText.ts'
import type { Failure } from '../../host/askServer.ts'
import { drawLost } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { applyFilters, defaultOf } from '../data/applyFilters.ts'
import { getDashboardMetadata } from '../data/metadata.ts'
import './FilterInputComponent.ts'
import { FilterParametersService } from './FilterParametersService.ts'

/**
 * Compares by content, as two arrays with the same values are different objects. Order counts: R,
 * S isn't the same as S, R.
 */
const isSame = (one: FilterValue, other: FilterValue): boolean => JSON.stringify(one) === JSON.stringify(other)

/** The filters of a dashboard as they hold now. Nothing counts before its user applies it. */
@customElement('filter-screen')
export class FilterScreenComponent extends HostElement {
  /** "BROWSER" stands beside the dashboard, anything else over it. */
  @input('deviceType') deviceType = 'MOBILE'
  @input('dateFormat') dateFormat = ''
  @input('metadataName') metadataName = ''
  @input(undefined, { attribute: false }) until = new AbortController().signal
  @state() private metadata?: DashboardMetadata
  @state() private failure?: Failure
  @state() private values: FilterValues = {}

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('metadataName')) void this.load()
  }

  /**
   * Also runs again from the retry of the failure view; a good answer clears the earlier failure,
   * and a failed one leaves metadata and values as they were.
   */
  private async load(): Promise<void> {
    const answer = await getDashboardMetadata(this.metadataName)
    this.failure = answer.kind === 'failed' ? answer : undefined
    if (answer.kind === 'failed') return
    this.metadata = answer.reply
    this.values = applyFilters(answer.reply.filters.filter, FilterParametersService.getFilterValues(this.metadataName))
  }

  private updateFilterParam(name: string, value: FilterValue): void {
    // A new object is needed here: Lit compares by identity, so changing the old one in place
    // would neither redraw the screen nor reach the other inputs.
    this.values = { ...this.values, [name]: value }
  }

  private readonly apply = (event: SubmitEvent): void => {
    event.preventDefault()
    // An input marks itself when its text can't be read. The first such field gets the focus, and
    // nothing is saved or emitted.
    const fault = this.querySelector<HTMLElement>('[aria-invalid="true"]')
    if (fault) {
      fault.focus()
      return
    }
    // The form is drawn only once metadata is there, so it can't be missing on submit.
    const { metadata, metadataName, values } = this
    const filters = metadata!.filters.filter
    // With TYPE set to S and WEEK left at its default R, only TYPE is kept. A filter with a
    // default that the user has emptied differs from it and is saved as an empty list, which keeps
    // the default from coming back.
    const chosen = filters.filter((filter) => !isSame(values[filter.col_name] ?? [], defaultOf(filter)))
    FilterParametersService.setFilterParameters(
      metadataName,
      Object.fromEntries(chosen.map(({ col_name }) => [col_name, values[col_name] ?? []])),
    )
    this.emit('onFilterDone', { metadataName, value: writeFilters(values) })
  }

  protected override render(): TemplateResult {
    const { metadata, values } = this
    // Failure is tested first, since metadata of an earlier load may still be there.
    if (this.failure) return drawLost(this.failure, () => void this.load())
    if (!metadata)
      return html`<div class="fields" role="status" aria-label="Loading"><div class="field"><span class="skeleton"></span></div></div>`
    const { filter: filters } = metadata.filters
    return html`<form class="filterScreen ${this.deviceType === 'BROWSER' ? 'beside' : ''}" novalidate @submit=${this.apply}>
      ${
        filters.length
          ? html`<div class="fields">
              ${filters.map(
                (filter) => html`<filter-input
                  .filterInfo=${filter}
                  .value=${values[filter.col_name] ?? []}
                  .dateFormat=${this.dateFormat}
                  .userInfo=${metadata.USER_INFO}
                  .filterExprInput=${values}
                  .until=${this.until}
                  @valueChange=${({ detail }: CustomEvent<FilterValue>) => this.updateFilterParam(filter.col_name, detail)}
                ></filter-input>`,
              )}
            </div>`
          : html`<p class="empty">This dashboard has no filters.</p>`
      }
      <div class="sheet-foot"><button class="button primary">Apply</button></div>
    </form>`
  }
}
