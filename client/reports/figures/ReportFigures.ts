import { isToday } from '../../../kit/texts/dates.ts'
import type { DataQuery, FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { hear } from '../../core/news.ts'
import { isSummary } from '../workSummary/updateJsonFromXmlValues.ts'
import { loadFigures } from './loadFigures.ts'

/** What a component shows, and when the server gave it. */
interface Figures {
  rows: readonly FigureRow[]
  at?: number
}

/** `isOld`: newer ones couldn't be had. */
export type FigureState =
  { kind: 'loading'; figures?: Figures } | { kind: 'figures'; figures: Figures; isOld: boolean } | { kind: 'failed'; message: string }

interface Manner {
  /** Those that are shown now, in their order. */
  components(): readonly ReportComponent[]
  queryFor(component: ReportComponent): DataQuery
  /** The figures of a component, by its number, are others now. */
  changed(component: string): void
  until: AbortSignal
}

/** The figures of a report's components, and what is still to be asked for. */
export class ReportFigures {
  readonly #states = new Map<string, FigureState>()
  /** Components whose figures are still to be asked for, and whether the server must give newer ones. */
  readonly #wanted = new Map<string, boolean>()
  /** Ends when other figures are wanted. */
  #asking = new AbortController()
  /** For whom requests are under way: of one choice they go out one after another. */
  #isRunning?: AbortController
  /** The component whose newer figures are on their way now. */
  #renewed?: string

  constructor(private readonly manner: Manner) {
    manner.until.addEventListener('abort', () => this.#asking.abort(), { once: true })
    hear('figures of the day changed', () => this.#recount(), manner.until)
  }

  of = ({ number }: ReportComponent): FigureState => this.#states.get(number) ?? { kind: 'loading' }

  /** What is here, and what is on its way, belongs to another choice. */
  drop(): void {
    this.#asking.abort()
    this.#asking = new AbortController()
    this.#wanted.clear()
    this.#states.clear()
  }

  /** Of all components. `fresh`: the server must give newer ones. */
  loadCharts(fresh: boolean): void {
    this.#askFor(this.manner.components(), fresh)
  }

  /** Newer figures of one component, and of those that belong to it. */
  refreshComponent({ number, refreshComponents }: ReportComponent): void {
    const asked = [number, ...refreshComponents].filter((one) => one !== this.#renewed)
    this.#askFor(
      this.manner.components().filter((one) => asked.includes(one.number)),
      true,
    )
  }

  /** Figures serve on their day, also where a phone was left open over night. */
  followDay(): void {
    const isOld = (state: FigureState): boolean => state.kind === 'figures' && state.figures.at !== undefined && !isToday(state.figures.at)
    this.#askFor(
      this.manner.components().filter((one) => isOld(this.of(one))),
      false,
    )
  }

  /** What the phone works out itself is shown at once, without the server. */
  #recount(): void {
    this.#askFor(
      this.manner.components().filter((one) => isSummary(one.source.from) && this.#states.has(one.number)),
      false,
    )
  }

  #askFor(components: readonly ReportComponent[], fresh: boolean): void {
    for (const one of components) {
      this.#wanted.set(one.number, fresh || this.#wanted.get(one.number) === true)
      this.#show(one, { kind: 'loading', figures: figuresIn(this.of(one)) })
    }
    void this.getDashboardCompData()
  }

  #show({ number }: ReportComponent, state: FigureState): void {
    this.#states.set(number, state)
    this.manner.changed(number)
  }

  /** One after another, in their order: a phone's server has others to serve. */
  async getDashboardCompData(): Promise<void> {
    const asking = this.#asking
    if (this.#isRunning === asking || this.manner.until.aborted) return
    this.#isRunning = asking
    const next = (): ReportComponent | undefined => this.manner.components().find(({ number }) => this.#wanted.has(number))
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
    const ask = (anew: boolean) => loadFigures(this.manner.queryFor(component), isServlet, anew, signal)
    let answer = await ask(fresh)
    const isOfToday = (at: number | undefined): boolean => at !== undefined && isToday(at)
    if (!signal.aborted && isServlet && !fresh && answer.kind === 'reply' && answer.stored && !isOfToday(answer.at)) {
      this.#show(component, { kind: 'loading', figures: { rows: answer.reply, at: answer.at } })
      answer = await ask(true)
    }
    if (signal.aborted) return 'aborted'
    const old = figuresIn(this.of(component))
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
    for (const one of this.manner.components()) {
      const state = this.of(one)
      if (state.kind !== 'loading') continue
      this.#show(one, state.figures ? { kind: 'figures', figures: state.figures, isOld: true } : { kind: 'failed', message: '' })
    }
  }
}

const figuresIn = (state: FigureState): Figures | undefined => ('figures' in state ? state.figures : undefined)
