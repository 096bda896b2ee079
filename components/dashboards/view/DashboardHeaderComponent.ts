/*
 * Draws the row of buttons above a dashboard and turns presses into events: `onRefresh` for newer
 * figures, `onViewChange` with the view that was picked. It changes nothing of the dashboard
 * itself; the parent answers by handing down new properties. Views and filters open in popups,
 * which get `until` and are closed from here once the user is done. `refreshed` and `askedAt`
 * together decide whether another press for newer figures counts.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import check from 'lucide-static/icons/check.svg?raw'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import sliders from 'lucide-static/icons/sliders-horizontal.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { patience } from '../../../kit/popups/busy.ts'
import type { DashboardMetadata, DashboardView } from '../../../wire/figures/hosted/dashboards.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { openOver, type Place } from '../../host/openOver.ts'
import { timeText } from '../data/timeText.ts'
import { FilterParametersService } from '../filters/FilterParametersService.ts'
import { FilterScreenComponent } from '../filters/FilterScreenComponent.ts'

/** From here on there is room for a panel below its button. */
const isWide = (): boolean => matchMedia('(min-width: 800px)').matches
const backdrop = 'bgGlass dashboard-backdrop'

/** What can be done with a whole dashboard: newer figures, another view, other filters. */
@customElement('dashboard-header')
export class DashboardHeaderComponent extends HostElement {
  @input(undefined, { attribute: false }) dashboardData!: DashboardMetadata
  @input('metadataname') metadataname = ''
  /**
   * Has to be one of the objects in `dashboardData.view`: the list marks the current one by
   * identity.
   */
  @input(undefined, { attribute: false }) view!: DashboardView
  /** When the server gave the oldest figures that are shown: 0 where nobody knows, nothing while they are on their way. */
  @input(undefined, { attribute: false }) refreshed?: number
  /**
   * The default never ends; a parent gives the signal that does.
   */
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /**
   * On the clock of `performance.now()`, not a time of day like `refreshed`, so the two can't be
   * compared.
   */
  private askedAt = 0

  /**
   * `choose` names `close` before it is declared, which works because a row can only be pressed
   * once `openOver` has returned.
   */
  private readonly openViews = ({ currentTarget }: Event): void => {
    const choose = (view: DashboardView): void => {
      close()
      this.emitOnSelect(view)
    }
    const draw = (view: DashboardView): TemplateResult => {
      const selected = view === this.view
      return html`<button type="button" class="row short" aria-current=${selected || nothing} @click=${() => choose(view)}>
        <span>${view.name}</span>${selected ? icon(check) : nothing}
      </button>`
    }
    const close = openOver(
      { beside: currentTarget as Element, width: 200 },
      {
        title: ' View Option ',
        style: 'viewOptions',
        glass: backdrop,
        until: this.until,
        content: html`<div class="list">${this.dashboardData.view.map(draw)}</div>`,
      },
    )
  }

  private readonly openFilters = ({ currentTarget }: Event): void => {
    // Settled at the press: a window of 1024 pixels gives a panel 320 wide and 'BROWSER', one of
    // 400 pixels the whole window and 'MOBILE'.
    const place: Place = isWide() ? { beside: currentTarget as Element, width: 320 } : 'window'
    const screen = Object.assign(new FilterScreenComponent(), {
      metadataName: this.metadataname,
      deviceType: isWide() ? 'BROWSER' : 'MOBILE',
      until: this.until,
    })
    // `close` gets its value only in the next statement, so the screen must not send this before
    // `openOver` has returned.
    screen.addEventListener('onFilterDone', () => close())
    const close = openOver(place, {
      title: FilterParametersService.filterTitle,
      style: 'searchScope',
      glass: backdrop,
      content: screen,
      until: this.until,
    })
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    // The waiting also begins anew where other filters or another view, not a press, made the
    // parent set `refreshed` back.
    if (changed.has('refreshed')) this.askedAt = performance.now()
  }

  /** Who presses twice asks once, unless the server has been silent for long. */
  private readonly refresh = (): void => {
    // Asked at 1000, a press before 1000 plus `patience` is dropped as long as no figures have
    // come. With a time or 0 in `refreshed` a press counts at once.
    if (this.refreshed === undefined && performance.now() - this.askedAt < patience) return
    // Needed beside `willUpdate`: where `refreshed` is undefined already, setting it so again is
    // no change and wouldn't restart the clock.
    this.askedAt = performance.now()
    this.emit('onRefresh')
  }

  private emitOnSelect(view: DashboardView): void {
    this.emit('onViewChange', view)
  }

  /**
   * Undefined draws a busy button, 0 an idle one with the word Refresh, and a time its text. A
   * single view needs no choice, and without filters there is no scope to open.
   */
  protected override render(): TemplateResult {
    const { dashboardData: data, view, refreshed } = this
    return html`<div class="chips">
      <button type="button" class="chip" title="Refresh" aria-busy=${refreshed === undefined} @click=${this.refresh}>
        ${icon(refresh)}${refreshed ? timeText(refreshed) : 'Refresh'}
      </button>
      ${
        data.view.length > 1
          ? html`<button type="button" class="chip" aria-haspopup="dialog" @click=${this.openViews}>${view.name}${icon(chevronDown)}</button>`
          : nothing
      }
      ${
        data.filters.filter.length
          ? html`<button
              type="button"
              id="OPTtrialbalance"
              class="chip"
              title="Click here for search scope"
              aria-haspopup="dialog"
              @click=${this.openFilters}
            >
              ${icon(sliders)}Scope
            </button>`
          : nothing
      }
    </div>`
  }
}
