import { endingWith } from '../../../kit/endingWith.ts'
import { patience } from '../../../kit/popups/busy.ts'
import { isToday } from '../../../kit/texts/dates.ts'
import type { DataQuery, FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { hear } from '../../core/news.ts'
import { isSummary } from '../workSummary/updateJsonFromXmlValues.ts'
import { type FoundFigures, findFigures, loadFigures } from './loadFigures.ts'

/** What a component shows, and when the server gave it; of the phone's own lists only `readAt` is known. */
interface Figures {
  rows: readonly FigureRow[]
  at?: number
  readAt: number
}

/** `isOld`: newer ones couldn't be had. */
type FigureState =
  { kind: 'loading'; figures?: Figures } | { kind: 'figures'; figures: Figures; isOld: boolean } | { kind: 'failed'; message: string }

interface Manner {
  /** The components that are shown now, in their order. */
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
  /** Ends a request that was never answered when its component is asked for anew. */
  readonly #requests = new Map<string, AbortController>()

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

  /** Newer figures of all, as soon as their user is back. */
  postpone(): void {
    for (const { number } of this.manner.components()) this.#wanted.set(number, true)
  }

  /** Their user is back, or it is another day: what is missing comes by itself, and so do newer figures, which serve on their day only. */
  catchUp(): void {
    const isMissing = (state: FigureState): boolean =>
      state.kind === 'failed' || (state.kind === 'figures' && !isToday(state.figures.at ?? state.figures.readAt))
    this.#askFor(
      this.manner.components().filter((one) => this.#wanted.has(one.number) || isMissing(this.of(one))),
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
    for (const { number } of components) this.#wanted.set(number, fresh || this.#wanted.get(number) === true)
    for (const one of this.manner.components())
      if (this.#wanted.has(one.number)) this.#show(one, { kind: 'loading', figures: figuresIn(this.of(one)) })
    void this.getDashboardCompData()
  }

  #show({ number }: ReportComponent, state: FigureState): void {
    this.#states.set(number, state)
    this.manner.changed(number)
  }

  /**
   * What the phone has stands there at once. The others come one after another, in their order: a phone's server has others to serve. One that
   * it doesn't answer holds up the next ones for a while only.
   */
  async getDashboardCompData(): Promise<void> {
    const asking = this.#asking
    if (this.#isRunning === asking || this.manner.until.aborted) return
    this.#isRunning = asking
    await this.#showKept(asking.signal)
    const next = (): ReportComponent | undefined => this.manner.components().find(({ number }) => this.#wanted.has(number))
    for (let one = next(); one && !asking.signal.aborted; one = next()) {
      const fresh = this.#wanted.get(one.number)!
      this.#wanted.delete(one.number)
      this.#renewed = fresh ? one.number : undefined
      const turn = new Promise((end) => setTimeout(end, patience))
      if ((await Promise.race([this.getDataMap(one, fresh, asking.signal), turn])) !== 'signed out') continue
      this.#giveUp()
      break
    }
    if (this.#isRunning !== asking) return
    this.#isRunning = undefined
    this.#renewed = undefined
  }

  async #showKept(signal: AbortSignal): Promise<void> {
    const components = this.manner.components().filter(({ number }) => this.#wanted.get(number) === false)
    const found = await Promise.all(components.map((one) => findFigures(this.manner.queryFor(one), one.source.isServlet)))
    if (signal.aborted) return
    for (const [place, one] of components.entries()) {
      const answer = found[place]
      // A user who has pressed "Refresh" meanwhile wants newer figures than the phone has.
      if (!answer || this.#wanted.get(one.number) !== false) continue
      const figures = figuresOf(answer)
      if (answer.isOld) this.#show(one, { kind: 'loading', figures })
      else {
        this.#wanted.delete(one.number)
        this.#show(one, { kind: 'figures', figures, isOld: false })
      }
    }
  }

  async getDataMap(component: ReportComponent, fresh: boolean, until: AbortSignal): Promise<string> {
    const { number, source } = component
    const request = endingWith(until)
    const { signal } = request
    this.#requests.get(number)?.abort()
    this.#requests.set(number, request)
    const ask = (anew: boolean) => loadFigures(this.manner.queryFor(component), source.isServlet, anew, signal)
    let answer = await ask(fresh)
    if (!signal.aborted && !fresh && answer.kind === 'reply' && answer.isOld) {
      this.#show(component, { kind: 'loading', figures: figuresOf(answer) })
      answer = await ask(true)
    }
    if (signal.aborted) return 'aborted'
    if (answer.kind === 'reply') {
      const isOld = answer.isOld || (fresh && answer.stored)
      this.#show(component, { kind: 'figures', figures: figuresOf(answer), isOld })
    } else this.#miss(component, 'message' in answer ? answer.message : '')
    if (answer.kind === 'signed out') this.#wanted.set(number, fresh)
    return answer.kind
  }

  /** What is still wanted comes when its user has signed in anew. Until then he finds what there was, and a way to ask for the rest. */
  #giveUp(): void {
    for (const one of this.manner.components()) if (this.of(one).kind === 'loading') this.#miss(one, '')
  }

  #miss(component: ReportComponent, message: string): void {
    const figures = figuresIn(this.of(component))
    this.#show(component, figures ? { kind: 'figures', figures, isOld: true } : { kind: 'failed', message })
  }
}

const figuresOf = ({ reply, at }: FoundFigures): Figures => ({ rows: reply, at, readAt: Date.now() })
const figuresIn = (state: FigureState): Figures | undefined => ('figures' in state ? state.figures : undefined)
