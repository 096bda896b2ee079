/*
 * Loads the description of one dashboard by its name and draws it as a header above a view, with a
 * placeholder or a failure until there is one. A change of `pluginMetadata` sets the name, follows
 * the filters kept for it and starts `load` or `refresh`. Only the description is requested here:
 * a new `since`, other filters or another view go down to the children through `render`, and their
 * `figuresCame` events come back to `note`, which settles `refreshed`. Title and subtitle leave as
 * `selected` events from `updated`.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { endingWith } from '../../../kit/endingWith.ts'
import { isToday } from '../../../kit/texts/dates.ts'
import { watchToday } from '../../../kit/watchToday.ts'
import type { DashboardMetadata, DashboardView } from '../../../wire/figures/hosted/dashboards.ts'
import { type FilterValues, writeFilters } from '../../../wire/figures/hosted/filterText.ts'
import type { Failure } from '../../host/askServer.ts'
import { tellUser } from '../../host/messages.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'
import { applyFilters, getDashboardSubtitle } from '../data/applyFilters.ts'
import { getDashboardMetadata } from '../data/metadata.ts'
import { hasNetwork } from '../data/network.ts'
import { FilterParametersService } from '../filters/FilterParametersService.ts'
import { inWords } from '../filters/filterRows.ts'
import './DashboardHeaderComponent.ts'
import './DashboardViewComponent.ts'
import { drawLost } from '../../host/drawWaiting.ts'

/**
 * A failure keeps its fields beside `kind`, so a failed answer becomes the state as it is, and
 * `drawLost` takes it whole.
 */
type State = { kind: 'loading' } | ({ kind: 'failed' } & Failure) | { kind: 'dashboard'; metadata: DashboardMetadata }

/**
 * A flag may come as a boolean or as text: true and 'true' count, while 1, 'TRUE' and a missing
 * flag do not.
 */
const isTrue = (flag: unknown): boolean => String(flag) === 'true'

/** A dashboard that a page places by its name. The page hears its title, and what its figures are of. */
@customElement('dashboard-entry')
export class DashboardEntryComponent extends HostComponent {
  @state() private state: State = { kind: 'loading' }
  /**
   * Index of the chosen view in `metadata.view`. It outlives newer metadata, so it may point past
   * the end; `render` then takes the first view.
   */
  @state() private place = 0
  @state() private chosen: FilterValues = {}
  /** Since when its user wants newer figures. */
  @state() private since = 0
  /** When the server gave the oldest figures that are shown: 0 where nobody knows, nothing while they are on their way. */
  @state() private refreshed?: number
  private name = ''
  /** Its filters may begin with today: with this day, then. */
  private begunAt = Date.now()
  /** Of the view that is shown: its charts and lists go with it. */
  private life = new AbortController()
  @state() private subtitle = ''
  /** The end of the last request for what it shows. */
  private asking?: AbortController

  /**
   * Runs before drawing, so what `refresh` sets before its first await is still part of this same
   * update.
   */
  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('pluginMetadata')) return
    const name = String(readLoadData(this.pluginMetadata, 'metadataname') ?? '')
    const isRefresh = isTrue(this.loadData.refresh)
    // On the first pass `hasUpdated` is false, so the dashboard is loaded whatever its name. Later
    // the same name can only ask for newer figures, and its filters are not followed a second
    // time.
    if (this.hasUpdated && name === this.name) {
      if (isRefresh) void this.refresh()
      return
    }
    this.name = name
    this.follow(FilterParametersService.getFilterParameters(name), (values) => {
      // Compared as text, because equal filters may come as another object: only a real difference
      // makes the shown figures count as outdated.
      if (writeFilters(values) !== writeFilters(this.chosen)) this.refreshed = undefined
      this.chosen = values
    })
    if (isRefresh) void this.refresh()
    else void this.load()
  }

  private get loadData(): { showHeader?: unknown; refresh?: unknown } {
    return readLoadData(this.pluginMetadata, 'compData') ?? {}
  }

  private async load(isRefresh = false): Promise<void> {
    // One request at a time: a later call ends the earlier one, whose answer is dropped below even
    // if it still arrives.
    this.asking?.abort()
    this.asking = endingWith(this.ended)
    const { signal } = this.asking
    const answer = await getDashboardMetadata(this.name, isRefresh, signal)
    if (signal.aborted) return
    // Read after the await, since the state may have changed meanwhile. With a dashboard on show,
    // neither a failure nor an equal answer changes anything.
    const before = this.state.kind === 'dashboard' ? this.state.metadata : undefined
    // Drawing the same dashboard anew would close what its user has opened.
    if (answer.kind === 'reply' && JSON.stringify(answer.reply) !== JSON.stringify(before)) this.showAnew(answer.reply)
    else if (answer.kind === 'failed' && !before) this.state = answer
  }

  /**
   * The state is a new object each time, so Lit sees a change even when the metadata are the same,
   * as after a change of view. The old signal ends, and the next drawing hands the new one to the
   * view.
   */
  private showAnew(metadata: DashboardMetadata): void {
    this.state = { kind: 'dashboard', metadata }
    this.life.abort()
    this.life = endingWith(this.ended)
  }

  /** Once for all components. The figures that are there stay. */
  private async warnOffline(): Promise<void> {
    if (!(await hasNetwork())) await tellUser('It seems there is no network. Unable to refresh dashboard.')
  }

  private readonly refresh = async (): Promise<void> => {
    void this.warnOffline()
    // Undefined keeps the header's button busy until `note` hears of figures.
    this.refreshed = undefined
    this.since = Date.now()
    // A page may load it anew to refresh it: what the device knows of it serves until the server has answered.
    if (this.state.kind !== 'dashboard') await this.load()
    // Looked at again, as the first load may have failed: then its failure stays on show and no
    // second request follows.
    if (this.state.kind === 'dashboard') await this.load(true)
  }

  protected override firstUpdated(): void {
    watchToday(this.askOnNewDay, this.ended)
  }

  override connectedCallback(): void {
    super.connectedCallback()
    this.askOnNewDay()
  }

  /** Figures serve on their day, also where a dashboard was left open over night. */
  private readonly askOnNewDay = (): void => {
    // While `refreshed` is undefined or 0, the present stands in for it and only `begunAt`
    // decides. Begun on Monday at 23:50 and asked on Tuesday at 0:05, it goes on and moves
    // `since`; asked again at 0:06 with no older figures noted, it returns here.
    if (!this.isConnected || (isToday(this.begunAt) && isToday(this.refreshed || Date.now()))) return
    this.begunAt = Date.now()
    this.refreshed = undefined
    this.since = this.begunAt
  }

  private readonly tryAgain = (): void => {
    this.state = { kind: 'loading' }
    void this.load(true)
  }

  private readonly note = ({ detail: at = 0 }: CustomEvent<number | undefined>): void => {
    // The oldest known time wins: 500 and then 300 give 300. A 0 never displaces a time: 500 and
    // then 0 stay 500, 0 and then 500 give 500. Where all report 0 it ends at 0, which still ends
    // the waiting.
    this.refreshed = at && this.refreshed ? Math.min(this.refreshed, at) : this.refreshed || at
  }

  protected override updated(changed: PropertyValues): void {
    if (this.state.kind !== 'dashboard') return
    const { metadata } = this.state
    if (changed.has('state')) this.emit('selected', { id: 'title', value: metadata.title })
    // `since` counts too, because filters that begin with today mean another day after midnight.
    // `subtitle` is not among these, so setting it starts no loop.
    if (changed.has('state') || changed.has('chosen') || changed.has('since')) void this.tellSubtitle(metadata)
  }

  private async tellSubtitle(metadata: DashboardMetadata): Promise<void> {
    const { chosen } = this
    const subtitle = getDashboardSubtitle(metadata, await inWords(metadata.filters.filter, this.filtersOf(metadata)))
    // If other filters were chosen during the await, their own call tells the subtitle and this
    // one keeps silent.
    if (chosen !== this.chosen || this.ended.aborted) return
    this.subtitle = subtitle
    this.emit('selected', { id: 'subtitle', value: subtitle })
  }

  private filtersOf = ({ filters }: DashboardMetadata): FilterValues => applyFilters(filters.filter, this.chosen)

  private readonly changeView = ({ detail }: CustomEvent<DashboardView>): void => {
    // Found by identity, so the header has to hand back an object out of this same metadata.
    // Another one gives -1, for which `render` shows the first view.
    const place = this.state.kind === 'dashboard' ? this.state.metadata.view.indexOf(detail) : this.place
    if (this.state.kind !== 'dashboard' || place === this.place) return
    this.place = place
    this.refreshed = undefined
    this.showAnew(this.state.metadata)
  }

  protected override render(): TemplateResult {
    const { state: now } = this
    if (now.kind === 'loading') return waiting
    if (now.kind === 'failed') return drawLost(now, this.tryAgain)
    const { metadata } = now
    const view = metadata.view[this.place] ?? metadata.view[0]!
    // A view without components has nobody to send `figuresCame`, so the header gets 0 for it;
    // with undefined its button would stay busy. The header's signal is that of the whole element,
    // while the view's ends with the next `showAnew`.
    return html`<div class="hostedBoard" @figuresCame=${this.note}>
      ${isTrue(this.loadData.showHeader) ? this.drawTitle(metadata) : nothing}
      <dashboard-header
        .dashboardData=${metadata}
        .metadataname=${this.name}
        .view=${view}
        .refreshed=${view.components.length ? this.refreshed : 0}
        .until=${this.ended}
        @onRefresh=${this.refresh}
        @onViewChange=${this.changeView}
      ></dashboard-header>
      <dashboard-view
        .view=${view}
        .metadata=${metadata}
        .filters=${this.filtersOf(metadata)}
        .isDefault=${Object.keys(this.chosen).length === 0}
        .since=${this.since}
        .until=${this.life.signal}
      ></dashboard-view>
    </div>`
  }

  private drawTitle(metadata: DashboardMetadata): TemplateResult {
    return html`<header class="titleOfBoard">
      <h1>${metadata.title || this.name}</h1>
      ${this.subtitle.trim() ? html`<small>${this.subtitle}</small>` : nothing}
    </header>`
  }
}

const waiting = html`<div class="cards" role="status" aria-label="The dashboard is on its way">
  ${[1, 2].map(() => html`<section class="card whole"><span class="skeleton"></span><span class="skeleton"></span></section>`)}
</div>`
