/*
 * Shows a page through a single ReportPlace, so its elements, bands and title follow whichever
 * report stands there after a link or a step back.
 */
import type { DashBoardPage } from '../../../wire/figures/dashboardPages.ts'
import { readReportUri } from '../figures/ReportValues.ts'
import type { ZynDashBoardPage } from '../figures/ZynDashBoardPage.ts'
import type { BoardView, ViewManner } from './BoardView.ts'
import { ReportPlace } from './ReportPlace.ts'

/** A page that is one report. */
export class ZynDBMobReport implements BoardView {
  readonly #place: ReportPlace

  constructor({ components: [first] }: DashBoardPage, manner: ViewManner) {
    // Further components of the page are ignored.
    this.#place = new ReportPlace(first?.resource ?? '', readReportUri(first?.uri ?? ''), manner)
  }

  get elements(): HTMLElement[] {
    return this.#place.elements
  }

  get bands(): HTMLElement[] {
    return this.#place.panel.bands
  }

  get reports(): ZynDashBoardPage[] {
    return [this.#place.panel.report]
  }

  get title(): string | undefined {
    // Undefined on the first report, so that the dashboard takes the title of the page.
    return this.canGoBack ? this.#place.panel.report.title : undefined
  }

  get canGoBack(): boolean {
    return this.#place.isBelow
  }

  goBack(): boolean {
    // Read before the step, which changes it: from the second report back to the first, it turns
    // from true to false.
    const { canGoBack } = this
    this.#place.gotoPrevReport()
    return canGoBack
  }

  refresh(): void {
    this.#place.panel.refresh()
  }

  catchUp(): void {
    this.#place.panel.catchUp()
  }
}
