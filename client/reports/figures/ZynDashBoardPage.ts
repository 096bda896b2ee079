import { readList } from '../../../kit/texts/lists.ts'
import type { DataQuery } from '../../../wire/figures/componentData.ts'
import {
  type ReportComponent,
  type ReportFilter,
  type ReportMetadata,
  reportMetadata,
  takesSeveral,
} from '../../../wire/figures/reportMetadata.ts'
import { ask } from '../../core/requests/ask.ts'
import { inWords, previousPeriod } from '../filters/formatPeriod.ts'
import { text } from '../texts.ts'
import { ReportFigures } from './ReportFigures.ts'
import { codesOf, type GivenValues, plainValue, type ReportValue, type ReportValues } from './ReportValues.ts'

/** "asking": its user has to say first what he wants to see. */
type ReportState = { kind: 'loading' } | { kind: 'failed'; message: string } | { kind: 'asking' | 'open'; metadata: ReportMetadata }

/** The one filter that begins with last month. */
const salesPeriod = 'PRD_SALESDASH'

interface Manner {
  /** One component has changed, or the report as a whole. */
  changed(component?: string): void
  until: AbortSignal
}

/** One report of a dashboard: its description, what it is narrowed to, and by that its figures. */
export class ZynDashBoardPage {
  state: ReportState = { kind: 'loading' }
  view = ''
  /** By the names of the filters' fields. */
  #values: ReportValues = {}
  #lastMonth = previousPeriod(new Date())
  readonly figures: ReportFigures

  constructor(
    readonly name: string,
    readonly given: GivenValues,
    private readonly manner: Manner,
  ) {
    this.figures = new ReportFigures({
      components: () => this.components,
      queryFor: (component) => this.#queryFor(component),
      changed: (component) => manner.changed(component),
      until: manner.until,
    })
  }

  get metadata(): ReportMetadata | undefined {
    return 'metadata' in this.state ? this.state.metadata : undefined
  }

  get components(): readonly ReportComponent[] {
    return this.metadata?.views.find(({ name }) => name === this.view)?.components ?? []
  }

  get title(): string {
    return this.metadata?.title ?? ''
  }

  value = (field: string): ReportValue => this.#values[field] ?? []

  /** What it was handed, what it is narrowed to, and what its user has touched: each wins over the one before. */
  valuesFor = (touched: ReportValues): GivenValues => ({ ...this.given, ...this.#values, ...touched })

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
    if (answer.kind === 'signed out') return this.figures.postpone()
    const isFirst = !this.metadata
    const isSame = JSON.stringify(metadata) === JSON.stringify(this.metadata)
    const waits = isFirst ? metadata.isFilterFirst : this.state.kind === 'asking'
    if (!isSame) {
      this.figures.drop()
      const known = (filter: ReportFilter): ReportValue => this.#values[filter.fieldName] ?? this.#firstValue(filter)
      this.#values = Object.fromEntries(metadata.filters.map((filter) => [filter.fieldName, known(filter)]))
      if (!metadata.views.some((one) => one.name === this.view)) {
        this.view = (metadata.views.find(({ id }) => id === '1') ?? metadata.views[0])?.name ?? ''
      }
      this.#settle({ kind: waits ? 'asking' : 'open', metadata })
    }
    if (!waits) this.figures.loadCharts(fresh)
  }

  #firstValue(filter: ReportFilter): ReportValue {
    const { fieldName, type } = filter
    const given = this.given[fieldName] ?? (fieldName === salesPeriod ? previousPeriod(new Date()) : '')
    const texts = typeof given === 'string' && takesSeveral(type) ? readList(given) : [given]
    return inWords(
      filter,
      texts.flatMap((one) => (typeof one === 'string' ? plainValue(one) : one)),
    )
  }

  /** Its user is back, or it is another day. A report that began with last month does so again when the month has turned. */
  catchUp(): void {
    const [before, now] = [this.#lastMonth, previousPeriod(new Date())]
    this.#lastMonth = now
    const filter = this.metadata?.filters.find(({ fieldName }) => fieldName === salesPeriod)
    if (filter && before !== now && codesOf(this.value(salesPeriod)) === before) {
      this.#values = { ...this.#values, [salesPeriod]: this.#firstValue(filter) }
      if (this.state.kind === 'open') this.#begin()
    } else this.figures.catchUp()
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

  #settle(state: ReportState): void {
    this.state = state
    this.manner.changed()
  }

  #begin(): void {
    this.figures.drop()
    this.manner.changed()
    this.figures.loadCharts(false)
  }

  #queryFor({ source }: ReportComponent): DataQuery {
    const filters = this.metadata!.filters.map(({ parameter, fieldName }) => [parameter, codesOf(this.value(fieldName))] as const)
    return { from: source.from, name: source.name, report: this.name, view: this.view, filters }
  }
}
