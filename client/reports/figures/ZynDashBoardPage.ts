import { isToday } from '../../../kit/texts/dates.ts'
import { readList } from '../../../kit/texts/lists.ts'
import type { DataQuery, FigureRow } from '../../../wire/figures/componentData.ts'
import { isChosen, type ReportComponent, type ReportMetadata, reportMetadata } from '../../../wire/figures/reportMetadata.ts'
import { hear } from '../../core/news.ts'
import { ask } from '../../core/requests/ask.ts'
import { formatPeriod, previousPeriod } from '../filters/formatPeriod.ts'
import { text } from '../texts.ts'
import { isSummary } from '../workSummary/updateJsonFromXmlValues.ts'
import { loadFigures } from './loadFigures.ts'
import { codesOf, plainValue, type ReportValue, type ReportValues } from './ReportValues.ts'

/** What a component shows, and when the server gave it. */
export interface Figures {
  rows: readonly FigureRow[]
  at?: number
}

/** `isOld`: newer ones couldn't be had. */
export type FigureState =
  { kind: 'loading'; figures?: Figures } | { kind: 'figures'; figures: Figures; isOld: boolean } | { kind: 'failed'; message: string }

/** "asking": its user has to say first what he wants to see. */
export type ReportState = { kind: 'loading' } | { kind: 'failed'; message: string } | { kind: 'asking' | 'open'; metadata: ReportMetadata }

interface Manner {
  /** One component has changed, or the report as a whole. */
  changed(component?: string): void
  until: AbortSignal
}

/** One report of a dashboard: its description, what it is narrowed to, and the figures of its components. */
export class ZynDashBoardPage {
  state: ReportState = { kind: 'loading' }
  view = ''
  /** By the names of the filters' fields. */
  #values: ReportValues = {}
  readonly #figures = new Map<string, FigureState>()
  /** Components whose figures are still to be asked for, and whether the server must give newer ones. */
  readonly #wanted = new Map<string, boolean>()
  /** Ends when other figures are wanted. */
  #asking = new AbortController()

  constructor(
    readonly name: string,
    readonly given: ReportValues,
    private readonly manner: Manner,
  ) {
    manner.until.addEventListener('abort', () => this.#asking.abort(), { once: true })
    hear('figures of the day changed', () => this.#recount(), manner.until)
  }

  get metadata(): ReportMetadata | undefined {
    return 'metadata' in this.state ? this.state.metadata : undefined
  }

  get components(): readonly ReportComponent[] {
    return this.metadata?.views.find(({ name }) => name === this.view)?.components ?? []
  }

  get title(): string {
    return this.metadata?.titles[0] ?? ''
  }

  value = (field: string): ReportValue => this.#values[field] ?? []
  figures = ({ number }: ReportComponent): FigureState => this.#figures.get(number) ?? { kind: 'loading' }

  /** What it was handed, what it is narrowed to, and what its user has touched: each wins over the one before. */
  valuesFor = (touched: ReportValues): ReportValues => ({ ...this.given, ...this.#values, ...touched })

  /** Fetches the description, and then the figures. `fresh`: newer ones of both. */
  async open(fresh = false): Promise<void> {
    const { name } = this
    if (!name) return this.#settle({ kind: 'failed', message: text.noReport })
    if (this.state.kind === 'failed') this.#settle({ kind: 'loading' })
    const answer = await ask(reportMetadata, { name }, { keep: `REPORT_${name}`, fresh, busy: false, signal: this.manner.until })
    if (this.manner.until.aborted) return
    // Newer figures can be had without a newer description.
    const metadata = answer.kind === 'reply' ? answer.reply : this.metadata
    if (!metadata) return this.#settle({ kind: 'failed', message: 'message' in answer ? answer.message : '' })
    if (answer.kind === 'signed out') return
    const isFirst = !this.metadata
    const isSame = JSON.stringify(metadata) === JSON.stringify(this.metadata)
    const waits = isFirst ? metadata.isFilterFirst : this.state.kind === 'asking'
    if (!isSame) {
      this.#drop()
      const known = (field: string): ReportValue => this.#values[field] ?? this.#firstValue(metadata, field)
      this.#values = Object.fromEntries(metadata.filters.map(({ fieldName }) => [fieldName, known(fieldName)]))
      if (!metadata.views.some((one) => one.name === this.view)) {
        this.view = (metadata.views.find(({ id }) => id === '1') ?? metadata.views[0])?.name ?? ''
      }
      this.#settle({ kind: waits ? 'asking' : 'open', metadata })
    }
    if (!waits) this.loadCharts(fresh)
  }

  #firstValue({ filters }: ReportMetadata, field: string): ReportValue {
    const { type, values } = filters.find(({ fieldName }) => fieldName === field)!
    const given = this.given[field] ?? plainValue(field === 'PRD_SALESDASH' ? previousPeriod(new Date()) : '')
    const wordsFor = (code: string): string => values.find((one) => one.code === code)?.description ?? formatPeriod(field, code)
    // An address carries several values as one text.
    const apart = isChosen(type) ? given.flatMap((one) => (one.words === one.code ? readList(one.code).flatMap(plainValue) : one)) : given
    return apart.map(({ code, words }) => ({ code, words: words === code ? wordsFor(code) : words }))
  }

  /** Other filters: nothing of what is on its way is shown any more. */
  applyFilters(values: ReportValues): void {
    this.#values = { ...this.#values, ...values }
    if (this.metadata) this.state = { kind: 'open', metadata: this.metadata }
    this.#begin()
  }

  selectView(view: string): void {
    this.view = view
    if (this.state.kind === 'open') this.#begin()
    else this.manner.changed()
  }

  /** Newer figures of one component, and of those that belong to it. */
  refreshComponent({ number, refreshComponents }: ReportComponent): void {
    const asked = [number, ...refreshComponents].filter((one) => one !== this.#renewed)
    for (const one of this.components) if (asked.includes(one.number)) this.#want(one, true)
    void this.getDashboardCompData()
  }

  /** Figures serve on their day, also where a phone was left open over night. */
  followDay(): void {
    const isOld = (state: FigureState): boolean => state.kind === 'figures' && state.figures.at !== undefined && !isToday(state.figures.at)
    for (const one of this.components) if (isOld(this.figures(one))) this.#want(one, false)
    void this.getDashboardCompData()
  }

  /** What the phone works out itself is shown at once, without the server. */
  #recount(): void {
    for (const one of this.components) if (isSummary(one.source.from) && this.#figures.has(one.number)) this.#want(one, false)
    void this.getDashboardCompData()
  }

  #settle(state: ReportState): void {
    this.state = state
    this.manner.changed()
  }

  #begin(): void {
    this.#drop()
    this.manner.changed()
    this.loadCharts(false)
  }

  /** What is here, and what is on its way, belongs to another choice. */
  #drop(): void {
    this.#asking.abort()
    this.#asking = new AbortController()
    this.#wanted.clear()
    this.#figures.clear()
  }

  loadCharts(fresh: boolean): void {
    for (const one of this.components) this.#want(one, fresh)
    void this.getDashboardCompData()
  }

  #want(component: ReportComponent, fresh: boolean): void {
    this.#wanted.set(component.number, fresh || this.#wanted.get(component.number) === true)
    this.#show(component, { kind: 'loading', figures: figuresIn(this.figures(component)) })
  }

  #show({ number }: ReportComponent, state: FigureState): void {
    this.#figures.set(number, state)
    this.manner.changed(number)
  }

  #isRunning?: AbortController
  /** The component whose newer figures are on their way now. */
  #renewed?: string

  /** One after another, in their order: a phone's server has others to serve. */
  async getDashboardCompData(): Promise<void> {
    const asking = this.#asking
    if (this.#isRunning === asking || this.manner.until.aborted) return
    this.#isRunning = asking
    const next = (): ReportComponent | undefined => this.components.find(({ number }) => this.#wanted.has(number))
    for (let one = next(); one && !asking.signal.aborted; one = next()) {
      const fresh = this.#wanted.get(one.number)!
      this.#wanted.delete(one.number)
      this.#renewed = fresh ? one.number : undefined
      if ((await this.getDataMap(one, fresh, asking.signal)) === 'signed out') this.#giveUp()
    }
    if (this.#isRunning !== asking) return
    this.#isRunning = undefined
    this.#renewed = undefined
  }

  async getDataMap(component: ReportComponent, fresh: boolean, signal: AbortSignal): Promise<string> {
    const { isServlet } = component.source
    const ask = (anew: boolean) => loadFigures(this.#queryFor(component), isServlet, anew, signal)
    let answer = await ask(fresh)
    const isOfToday = (at: number | undefined): boolean => at !== undefined && isToday(at)
    if (!signal.aborted && isServlet && !fresh && answer.kind === 'reply' && answer.stored && !isOfToday(answer.at)) {
      this.#show(component, { kind: 'loading', figures: { rows: answer.reply, at: answer.at } })
      answer = await ask(true)
    }
    if (signal.aborted) return 'aborted'
    const old = figuresIn(this.figures(component))
    if (answer.kind === 'reply') {
      const at = answer.at ?? (isServlet && !answer.stored ? Date.now() : undefined)
      this.#show(component, {
        kind: 'figures',
        figures: { rows: answer.reply, at },
        isOld: isServlet && answer.stored && (fresh || !isOfToday(at)),
      })
    } else if (old) this.#show(component, { kind: 'figures', figures: old, isOld: true })
    else this.#show(component, { kind: 'failed', message: 'message' in answer ? answer.message : '' })
    return answer.kind
  }

  /** Whoever signs in again finds what there was, and a way to ask for the rest. */
  #giveUp(): void {
    this.#wanted.clear()
    for (const one of this.components) {
      const state = this.figures(one)
      if (state.kind !== 'loading') continue
      this.#show(one, state.figures ? { kind: 'figures', figures: state.figures, isOld: true } : { kind: 'failed', message: '' })
    }
  }

  #queryFor({ source }: ReportComponent): DataQuery {
    const filters = this.metadata!.filters.map(({ parameter, fieldName }) => [parameter, codesOf(this.value(fieldName))] as const)
    return { from: source.from, name: source.name, report: this.name, view: this.view, filters }
  }
}

const figuresIn = (state: FigureState): Figures | undefined => ('figures' in state ? state.figures : undefined)
