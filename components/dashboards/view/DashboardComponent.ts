import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import type { Subscription } from 'rxjs'
import { errorText } from '../../../kit/log.ts'
import { isToday } from '../../../kit/texts/dates.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import { onPage } from '../../../kit/window.ts'
import type { ComponentConfig, DashboardDatasource, DashboardLinkInfo } from '../../../wire/figures/hosted/dashboards.ts'
import { type FilterValues, writeFilters } from '../../../wire/figures/hosted/filterText.ts'
import type { Failure } from '../../host/askServer.ts'
import { drawLost } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { blank, textOf } from '../data/componentRows.ts'
import { type DrillDownRequest, meantBy } from '../data/DrillDownRequest.ts'
import { type Figures, getDashboardData } from '../data/figures.ts'
import { timeText } from '../data/timeText.ts'
import { readRows, readWidgetData, type WidgetData } from '../data/widgetData.ts'
import { drawAddButton, drawLinks } from './drawLinks.ts'
import { type FeedRow, performLinkAction } from './links.ts'
import { type WidgetKind, widgetKinds } from './widgetKinds.ts'
import './DrillDown.ts'

type State = { kind: 'loading' } | ({ kind: 'failed' } & Failure) | { kind: 'nothing'; message: string } | { kind: 'data' }

/** One component of a dashboard: its figures in the widget that shows them, its links, and what lies behind a figure. */
@customElement('dashboard-component')
export class DashboardComponent extends HostElement {
  @input(undefined, { attribute: false }) compConfig!: ComponentConfig
  @input(undefined, { attribute: false }) source?: DashboardDatasource
  /** What the dashboard is narrowed to; `isDefault`: its user has changed nothing of that. */
  @input(undefined, { attribute: false }) filters: FilterValues = {}
  @input(undefined, { attribute: false }) isDefault = false
  /** What was tapped in the dashboard around this one. */
  @input(undefined, { attribute: false }) filterInfo?: DrillDownRequest
  /** Figures from before this time are too old; 0 as long as nobody has asked for newer ones. */
  @input(undefined, { attribute: false }) since = 0
  @input(undefined, { attribute: false }) until = new AbortController().signal
  @state() private state: State = { kind: 'loading' }
  @state() private drillDown?: DrillDownRequest
  @state() private total?: number
  /** Of a widget that knows better than the dashboard what can be done with its rows. */
  @state() private links?: readonly DashboardLinkInfo[]
  private readonly widget = document.createElement('div')
  private made?: HTMLElement
  private loading?: Subscription
  private loads = 0
  private loadedFor = ''
  private compData?: object
  /** The row that its user has chosen, until there are other figures. */
  feedData?: FeedRow
  private at?: number
  /** The server had no newer figures to give when they were wanted. */
  private isLeftOver = false
  /** Where the widget was tapped: the tip of what opens below points there. */
  private tapped?: Element
  private tappedAt = 0

  private get kind(): WidgetKind | undefined {
    const { compType } = this.compConfig
    return Object.hasOwn(widgetKinds, compType) ? widgetKinds[compType] : undefined
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    const wanted = JSON.stringify([this.compConfig.datasourceId, writeFilters(this.filters)])
    if (wanted !== this.loadedFor) {
      this.loadedFor = wanted
      this.showWord({ kind: 'loading' })
      this.getCompData()
    } else if (changed.has('since')) this.getCompData()
  }

  /** The figures from before stay in sight until newer ones have come, unless they are of something else. */
  getCompData(since = this.since): void {
    this.loading?.unsubscribe()
    const { source, filters, isDefault } = this
    const load = ++this.loads
    if (source)
      this.loading = getDashboardData(source, filters, { since, isDefault }).subscribe((figures) => void this.take(source, figures, load))
    else {
      this.showWord({ kind: 'nothing', message: 'This dashboard doesn’t say where its figures come from.' })
      this.tellTime()
    }
  }

  reload(): void {
    this.getCompData(Date.now())
  }

  private async take(source: DashboardDatasource, figures: Figures, load: number): Promise<void> {
    if (figures.kind === 'loading' || this.until.aborted) return
    const read = figures.kind === 'failed' ? figures : this.read(source, figures.reply)
    const fault = read.kind === 'data' && this.kind ? await this.makeWidget(this.kind) : undefined
    if (load !== this.loads) return
    this.at = figures.kind === 'reply' ? figures.at : undefined
    this.isLeftOver = this.at !== undefined && this.at < this.since
    if (fault) this.showWord({ kind: 'failed', message: fault })
    else if (read.kind !== 'data') this.showWord(read)
    else if (this.kind) this.show(read.data)
    else this.showWord({ kind: 'nothing', message: `“${this.compConfig.compType}” can’t be shown here.` })
    await this.updateComplete
    this.tellTime()
  }

  private read(source: DashboardDatasource, reply: unknown): WidgetData {
    const read = readWidgetData(source, this.filters, reply)
    return this.kind?.hasRows ? readRows(read, this.filterInfo) : read
  }

  /** Figures or a word in their place are there. */
  private tellTime(): void {
    this.dispatchEvent(new CustomEvent('figuresCame', { detail: this.at, bubbles: true }))
  }

  /** What is wrong with it, in words. */
  private async makeWidget(kind: WidgetKind): Promise<string | undefined> {
    if (this.made) return undefined
    try {
      await kind.load()
    } catch (error) {
      console.error(`${kind.element}: ${errorText(error)}`)
      return 'This can’t be shown now. Please check the network.'
    }
    const made = document.createElement(kind.element)
    for (const [event, reaction] of Object.entries(kind.events ?? {}))
      made.addEventListener(event, (told) => this[reaction]((told as CustomEvent).detail))
    this.made ??= made
    this.widget.replaceChildren(this.made)
    return undefined
  }

  /** In place of figures. No link starts from a row that isn't there any more. */
  private showWord(word: Exclude<State, { kind: 'data' }>): void {
    this.compData = undefined
    this.feedData = undefined
    this.state = word
  }

  private show(data: unknown): void {
    const { compConfig, filterInfo, until, kind } = this
    this.compData = { ...compConfig, title: compConfig.compTitle, filterInfo, data }
    this.feedData = kind!.isRecord && !Array.isArray(data) ? (data as FeedRow) : undefined
    Object.assign(this.made!, { until, ...kind!.more?.(compConfig), [kind!.input]: this.compData })
    this.state = { kind: 'data' }
  }

  setSelectedFeed(row: FeedRow): void {
    this.feedData = { ...meantBy(this.filterInfo), ...row }
    this.emit('onRowSelect', this.feedData)
  }

  /** Nothing where its figures leave none. */
  setTotal(total: number | null): void {
    this.total = total ?? undefined
  }

  onLinksCreation(links: readonly DashboardLinkInfo[]): void {
    this.links = links
  }

  /** Documents that the widget wants to be looked at. */
  invokeLink(contents: unknown): void {
    onPage<(contents: unknown) => void>('previewMultipleDocuments')?.(contents)
  }

  openDrillDown(request: DrillDownRequest): void {
    const linkMetadata = request.linkMetadata || this.compConfig.linkMetadata
    const within = { ...meantBy(this.filterInfo), ...request.within }
    this.drillDown = linkMetadata ? { ...request, linkMetadata, within } : undefined
  }

  /** The user is back where he has tapped. */
  closeDrillDown(): void {
    this.drillDown = undefined
    this.tapped?.scrollIntoView({ block: 'nearest' })
  }

  readonly performLinkAction = (link: DashboardLinkInfo): void => {
    const { compConfig, feedData: row, until } = this
    // While the figures are on their way, the description of the component stands in for them.
    const data = this.compData ?? (this.state.kind === 'loading' ? compConfig : undefined)
    void performLinkAction(link, { objName: compConfig.obj_name, row, data, until })
  }

  /** Before anything answers the press. */
  private readonly noteTap = (event: PointerEvent | KeyboardEvent): void => {
    const target = event.target as Element
    // A row stays where what stands in it is drawn anew.
    this.tapped = target.closest('button, tr, [role]') ?? target
    const { left } = target.getBoundingClientRect()
    const from = this.querySelector('.card')?.getBoundingClientRect().left ?? 0
    this.tappedAt = Math.max(('clientX' in event ? event.clientX : left) - from, 24)
  }

  protected override render(): TemplateResult {
    const { state: now, compConfig: config, kind, drillDown } = this
    const close = (): void => this.closeDrillDown()
    const foot = this.drawFoot()
    const shown =
      kind?.isBare && now.kind === 'data'
        ? html`<div class="bare" @pointerdown=${this.noteTap} @keydown=${this.noteTap}>${this.drawAbout()}${this.widget}${foot}</div>`
        : html`<section
            class="card ${config.compCss || 'whole'}"
            style="--comp-width: ${config.compWidth || 'auto'}; --comp-height: ${config.compHeight || 'auto'}"
            @pointerdown=${this.noteTap} @keydown=${this.noteTap}
          >
            ${drawAddButton(config.linkData, this.performLinkAction)}
            ${config.compTitle ? html`<h2 class="componantTtl">${config.compTitle}</h2>` : nothing}
            ${this.drawAbout()}${this.drawState()}${foot}
          </section>`
    return html`${shown}${
      drillDown
        ? html`<dashboard-drill-down
            .request=${drillDown}
            .around=${this.filters}
            .since=${this.since}
            .until=${this.until}
            style="--at: ${this.tappedAt}px"
            @onDrillDownClose=${close}
          ></dashboard-drill-down>`
        : nothing
    }`
  }

  /** Behind which figure they stand; how old they are, unless the server has given them today; and the total of a chart. */
  private drawAbout(): unknown {
    const { at = Date.now(), isLeftOver, kind, filterInfo } = this
    const words = kind?.hasRows ? Object.values(meantBy(filterInfo)).map((value) => textOf(value) || blank) : []
    if (isLeftOver || !isToday(at)) words.push(`${isLeftOver ? 'Not refreshed. ' : ''}As of ${timeText(at)}`)
    return html`${words.length ? html`<small class="refreshDateTime">${words.join(' · ')}</small>` : nothing}
      ${this.total === undefined || this.state.kind !== 'data' ? nothing : html`<p class="showValuePanel">${writeFigure(this.total, Number.isInteger(this.total) ? 0 : 2, 6)}</p>`}`
  }

  private drawState(): unknown {
    const { state: now } = this
    if (now.kind === 'data') return this.widget
    if (now.kind === 'loading')
      return html`<div role="status" aria-label="Loading"><span class="skeleton"></span><span class="skeleton"></span></div>`
    if (now.kind === 'nothing') return html`<p class="empty">${now.message}</p>`
    const again = (): void => {
      this.showWord({ kind: 'loading' })
      this.getCompData(Date.now())
    }
    return drawLost(now, again)
  }

  private drawFoot(): unknown {
    const { ownLink = '' } = this.kind ?? {}
    const offered = (this.links ?? this.compConfig.obj_links).filter(({ FieldName }) => !ownLink || FieldName !== ownLink)
    const links = drawLinks(offered, this.performLinkAction, this.until)
    return links === nothing ? nothing : html`<footer>${links}</footer>`
  }
}
