/*
 * Builds the sheet in which a user narrows, switches, renews or leaves a dashboard page. The
 * constructor makes a filter form for each report that has filters, and these forms call #draw()
 * when the sheet has to be shown anew. Choices of a view, a page or a refresh pass through
 * #done(), which closes the sheet before it acts. Filters go through #save() instead, which may
 * keep the sheet open. The work itself is left to the reports and to the functions in the manner.
 */
import { html, nothing } from 'lit'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import sliders from 'lucide-static/icons/sliders-horizontal.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import type { DashBoardPage } from '../../../wire/figures/dashboardPages.ts'
import { FormSheet } from '../../core/frame/popups/FormSheet.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { ZynDashBoardPage } from '../figures/ZynDashBoardPage.ts'
import { ZynDBRMobFilterCreator } from '../filters/ZynDBRMobFilterCreator.ts'
import { text } from '../texts.ts'
import { hasFigures } from './drawAge.ts'

interface Manner {
  reports: readonly ZynDashBoardPage[]
  pages: readonly DashBoardPage[]
  /** From 1. */
  page: number
  /**
   * Takes a number from 1, like page above.
   */
  open(page: number): void
  refresh(): void
  /** A filter that isn't the client's own. */
  showFilter?(): void
  until: AbortSignal
}

/** What can be done with a page of the dashboard: narrow it, see it in another view, renew it, and go to other pages. */
export class ScopeSheet {
  readonly #sheet: FormSheet
  readonly #filters: readonly ZynDBRMobFilterCreator[]

  constructor(private readonly manner: Manner) {
    // The function reads #sheet only when it is called, by which time the field has been set.
    this.#sheet = new FormSheet({ styles: 'scope', until: manner.until, dismiss: () => this.#sheet.close() })
    const { closed } = this.#sheet
    // Chosen once, when the sheet opens. A report without metadata or filters gets no form, but
    // may still offer its views.
    this.#filters = manner.reports
      .filter(({ metadata }) => metadata?.filters.length)
      .map((report) => new ZynDBRMobFilterCreator(report, this.#draw, closed))
    this.#draw()
  }

  #draw = (): void => this.#sheet.show(text.scope, this.#drawAll())

  /** Closes the sheet, and then does what was asked for. */
  #done =
    (work: () => void) =>
    (event?: Event): void => {
      // The rows are links to "#", which the browser would otherwise follow.
      event?.preventDefault()
      // Closed before the work, which may draw another page or open a popup.
      this.#sheet.close()
      work()
    }

  #drawAll(): Content {
    const { reports, showFilter } = this.manner
    // A single view leaves nothing to choose, so a report needs at least two; missing metadata
    // counts as none.
    const views = reports.filter(({ metadata }) => (metadata?.views.length ?? 0) > 1)
    return html`<div class="sheet-head">
        <h2>${text.scope}</h2>
        <button type="button" class="button cancelButtonIcon icon-cancel" autofocus aria-label=${text.cancel} @click=${this.#sheet.close}>${icon(x)}</button>
      </div>
      ${this.#filters.map((filter) => html`${this.#filters.length > 1 ? html`<h2 class="list-head">${filter.report.title}</h2>` : null}${filter.draw()}`)}
      ${
        this.#filters.length
          ? html`<div class="sheet-foot"><button type="button" class="button primary doneButtonIcon icon-tick" @click=${this.#save}>${text.save}</button></div>`
          : null
      }
      ${views.length ? html`<h2 class="list-head othrrptheading menubackground">${text.viewOptions}</h2>${views.map((report) => this.#getViewFilterInfo(report))}` : null}
      ${
        hasFigures(reports) // their age renews them
          ? null
          : html`<div class="list">
              ${showFilter && drawRow(sliders, text.scope, this.#done(showFilter))} ${drawRow(refresh, text.refresh, this.#done(this.manner.refresh))}
            </div>`
      }
      ${this.#showJumpToPage()}`
  }

  #getViewFilterInfo(report: ZynDashBoardPage): Content {
    // The pressed chip is the one whose name equals report.view.
    const open = (name: string): void => report.selectView(name)
    return html`<div class="chips views viewOptPnl">
      ${report.metadata!.views.map(
        ({ name }) =>
          html`<button type="button" class="chip" aria-pressed=${name === report.view} @click=${this.#done(() => open(name))}>${name}</button>`,
      )}
    </div>`
  }

  #showJumpToPage(): Content {
    // The index counts from 0 and pages from 1: the third row has index 2 and calls open(3).
    const { pages, page, open } = this.manner
    return html`<h2 class="list-head othrrptheading menubackground">${text.jumpToPage}</h2>
      <div class="list pages dbOptionContainer">
        ${pages.map(
          ({ title }, index) =>
            html`<a class="row short" href="#" aria-current=${index + 1 === page ? 'page' : nothing} @click=${this.#done(() => open(index + 1))}>
              <span class="mark">${index + 1}</span><span><strong class="dashboardMenuItem">${title}</strong></span>
            </a>`,
        )}
      </div>`
  }

  #save = (): void => {
    // Takes the values of all forms before any is applied. If one of two forms gives none, the
    // sheet stays open and neither report changes.
    const taken = this.#filters.map((filter) => [filter.report, filter.take()] as const)
    if (taken.some(([, values]) => !values)) return
    this.#sheet.close()
    // What was seen with the same scope before is still there.
    if (!isOnline()) void ZynAlert.showAlert(text.noCoverage)
    for (const [report, values] of taken) report.applyFilters(values!)
  }
}

/**
 * Stands below the class that uses it, which works because it is called only when a sheet is
 * drawn, after the module has run.
 */
const drawRow = (drawing: string, words: string, run: (event: Event) => void): Content =>
  html`<a class="row short" href="#" @click=${run}><span class="mark">${icon(drawing)}</span><span><strong>${words}</strong></span></a>`
