/*
 * Shows a dashboard that the component host draws into an element of this page. Loading begins
 * with the first shown(), when that element is in the document, and runs through
 * loadHostDashboard(), which waits for the host and then hands it a new widget. Each new start
 * aborts #life and replaces it, so an older run that is still waiting gives up. Titles come back
 * as events in #hear(), which has the dashboard drawn again.
 */
import { html, render } from 'lit'
import chartColumn from 'lucide-static/icons/chart-column.svg?raw'
import { readObject } from '../../../kit/texts/readObject.ts'
import type { DashBoardPage } from '../../../wire/figures/dashboardPages.ts'
import { drawEmpty, drawFailure } from '../../core/frame/lists/drawEmpty.ts'
import { hasDashboards, hostLoaded, isHostThere, whenHostComes } from '../../core/hosted/componentHost.ts'
import { createHostWidget } from '../../core/hosted/createHostWidget.ts'
import { HostComponentLoader } from '../../core/hosted/HostComponentLoader.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { waiting } from '../figures/drawStates.ts'
import { text } from '../texts.ts'
import type { BoardView, ViewManner } from './BoardView.ts'
import { showFilterPopup } from './showFilterPopup.ts'

/** A page that is a dashboard of the component host. */
export class ZynHostMobReport implements BoardView {
  /**
   * Empty because the host draws the figures itself; the dashboard therefore finds no report here
   * to filter or to date.
   */
  readonly bands = []
  readonly reports = []
  readonly #name: string
  readonly #place = Object.assign(document.createElement('div'), { className: 'hostDashboard' })
  readonly elements = [this.#place]
  title?: string
  subtitle?: string
  #life = new AbortController()
  #isPlaced = false

  constructor(
    { components: [first] }: DashBoardPage,
    private readonly manner: ViewManner,
  ) {
    this.#name = first?.resource ?? ''
    // Reads #life when the page ends, so it stops the current run and not just the first one.
    manner.until.addEventListener('abort', () => this.#life.abort(), { once: true })
  }

  /** Its element stands on the page now, where the component host looks for it. */
  shown(): void {
    // The dashboard calls this after each drawing, but only the first call may load.
    if (this.#isPlaced) return
    this.#isPlaced = true
    void this.loadHostDashboard()
  }

  refresh = (): void => this.#beginAnew(true)

  #beginAnew(refresh = false): void {
    // The old run ends before the new one starts, so that they don't both write into #place.
    this.#life.abort()
    this.#life = new AbortController()
    void this.loadHostDashboard(refresh)
  }

  showFilter = (): void => showFilterPopup(this.#name, this.manner.until)

  async loadHostDashboard(refresh = false): Promise<void> {
    // Held from before the wait: #life may be replaced meanwhile, and its new signal wouldn't show
    // that this run is over.
    const life = this.#life.signal
    if (!isHostThere()) render(html`<section class="card whole">${waiting}</section>`, this.#place)
    await hostLoaded()
    if (life.aborted) return
    if (!isHostThere()) {
      render(
        drawFailure(frame.needsNetwork, () => this.#beginAnew()),
        this.#place,
      )
      // Tries again by itself when the host comes, unless the button above or a refresh has
      // already ended this run.
      whenHostComes(() => this.#beginAnew(), life)
      return
    }
    if (!hasDashboards()) return void render(drawEmpty(chartColumn, text.noHostDashboard), this.#place)
    const id = `dashboard_${this.#name}`
    const place = createHostWidget(id)
    render(html`${place}`, this.#place)
    const loader = new HostComponentLoader(this.#name, id, 'dashboard')
    // Without a refresh the spread adds nothing, so the key is absent rather than 'false'.
    const data = { cacheComp: 'false', userID: session.user.userID, ...(refresh && { refresh: 'true' }) } as const
    Object.assign(loader.componentData, data)
    // Set before loading, so that a title told during the load is heard.
    loader.eventHandler = this.#hear
    await loader.load(life)
  }

  /** The dashboard tells its title once it knows what it shows. */
  #hear = (event: unknown): void => {
    // Events come as text or as objects. One with another id, or with nothing readable, ends below
    // without a drawing.
    const { id, value } = (typeof event === 'string' ? readObject(event) : (event as Record<string, unknown>)) ?? {}
    if (id === 'title') this.title = String(value ?? '')
    else if (id === 'subtitle') this.subtitle = String(value ?? '')
    else return
    this.manner.changed()
  }
}
