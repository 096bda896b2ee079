import { readList } from '../../../kit/texts/lists.ts'
import type { DataQuery } from '../../../wire/figures/componentData.ts'
import { isFromList, type ReportComponent, type ReportMetadata, reportMetadata } from '../../../wire/figures/reportMetadata.ts'
import { ask } from '../../core/requests/ask.ts'
import { formatPeriod, previousPeriod } from '../filters/formatPeriod.ts'
import { text } from '../texts.ts'
import { ReportFigures } from './ReportFigures.ts'
import { codesOf, plainValue, type ReportValue, type ReportValues } from './ReportValues.ts'

/** "asking": its user has to say first what he wants to see. */
type ReportState = { kind: 'loading' } | { kind: 'failed'; message: string } | { kind: 'asking' | 'open'; metadata: ReportMetadata }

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
  readonly figures: ReportFigures

  constructor(
    readonly name: string,
    readonly given: ReportValues,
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
      this.figures.drop()
      const known = (field: string): ReportValue => this.#values[field] ?? this.#firstValue(metadata, field)
      this.#values = Object.fromEntries(metadata.filters.map(({ fieldName }) => [fieldName, known(fieldName)]))
      if (!metadata.views.some((one) => one.name === this.view)) {
        this.view = (metadata.views.find(({ id }) => id === '1') ?? metadata.views[0])?.name ?? ''
      }
      this.#settle({ kind: waits ? 'asking' : 'open', metadata })
    }
    if (!waits) this.figures.loadCharts(fresh)
  }

  #firstValue({ filters }: ReportMetadata, field: string): ReportValue {
    const { type, values } = filters.find(({ fieldName }) => fieldName === field)!
    const given = this.given[field] ?? plainValue(field === 'PRD_SALESDASH' ? previousPeriod(new Date()) : '')
    const wordsFor = (code: string): string => values.find((one) => one.code === code)?.description ?? formatPeriod(field, code)
    // An address carries several values as one text.
    const apart = isFromList(type) ? given.flatMap((one) => (one.words === one.code ? readList(one.code).flatMap(plainValue) : one)) : given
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
