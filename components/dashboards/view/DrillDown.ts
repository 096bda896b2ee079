import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import x from 'lucide-static/icons/x.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import type { DashboardMetadata } from '../../../wire/figures/hosted/dashboards.ts'
import type { FilterValues } from '../../../wire/figures/hosted/filterText.ts'
import type { HostAnswer } from '../../host/askServer.ts'
import { drawLost } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { applyFilters } from '../data/applyFilters.ts'
import { type DrillDownRequest, meantBy } from '../data/DrillDownRequest.ts'
import { getDashboardMetadata } from '../data/metadata.ts'

/** A dashboard right below the figure that it is about. */
@customElement('dashboard-drill-down')
export class DrillDown extends HostElement {
  @input(undefined, { attribute: false }) request!: DrillDownRequest
  /** To what the dashboard around it is narrowed. */
  @input(undefined, { attribute: false }) around: FilterValues = {}
  @input(undefined, { attribute: false }) since = 0
  @input(undefined, { attribute: false }) until = new AbortController().signal
  @state() private answer?: HostAnswer<DashboardMetadata>
  private life?: AbortController
  private isInView = false

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('request')) void this.open()
  }

  private async open(): Promise<void> {
    const { request } = this
    this.life?.abort()
    this.life = endingWith(this.until)
    this.answer = undefined
    this.isInView = false
    // Whoever has asked for newer figures gets the dashboard as it is now, too; until then that of the device serves.
    for (const isRefresh of this.since ? [false, true] : [false]) {
      const answer = await getDashboardMetadata(request.linkMetadata ?? '', isRefresh)
      if (request !== this.request) return
      if (JSON.stringify(answer) !== JSON.stringify(this.answer)) this.answer = answer
      if (answer.kind === 'failed') this.comeIntoView()
    }
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback()
    // A covered page takes its elements out, too; then this one still has its parent.
    if (!this.parentElement) this.life?.abort()
  }

  /** Only once, with the first figures, which give it its height: from then on the user scrolls himself. */
  private readonly comeIntoView = (): void => {
    if (this.isInView) return
    this.isInView = true
    requestAnimationFrame(() => requestAnimationFrame(() => this.querySelector('.drilled')?.scrollIntoView()))
  }

  /** The defaults of the inner dashboard, overruled by the filters around it and by what was tapped. */
  private filtersFor({ filters }: DashboardMetadata): FilterValues {
    const tapped = Object.entries(meantBy(this.request)).map(([column, value]) => [column, [String(value ?? '')]])
    return { ...applyFilters(filters.filter, this.around), ...Object.fromEntries(tapped) }
  }

  protected override render(): TemplateResult {
    const { answer } = this
    return html`<section class="card whole drilled" @figuresCame=${this.comeIntoView}>
      <button type="button" class="button closeButtonStyle lumeraicon" aria-label="Close" @click=${() => this.emit('onDrillDownClose')}>${icon(x)}</button>
      ${answer?.kind === 'failed' ? drawLost(answer, () => void this.open()) : nothing}
      ${answer ? nothing : html`<div role="status" aria-label="Loading"><span class="skeleton"></span></div>`}
      ${
        answer?.kind === 'reply'
          ? html`<dashboard-view
              .view=${answer.reply.view[0]!}
              .metadata=${answer.reply}
              .filters=${this.filtersFor(answer.reply)}
              .filterInfo=${this.request}
              .since=${this.since}
              .until=${this.life!.signal}
            ></dashboard-view>`
          : nothing
      }
    </section>`
  }
}
