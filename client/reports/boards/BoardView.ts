import type { ZynDashBoardPage } from '../figures/ZynDashBoardPage.ts'

/** One page of the dashboard as it stands before its user, whatever kind of page it is. */
export interface BoardView {
  /** In its order. */
  readonly elements: readonly HTMLElement[]
  /** What stays in sight above them. */
  readonly bands: readonly HTMLElement[]
  /** The reports that can be narrowed or have several views. */
  readonly reports: readonly ZynDashBoardPage[]
  /** Where another title than that of the page says better what is seen. */
  readonly title?: string
  /** What stands below the title, where the reports don't say it. */
  readonly subtitle?: string
  /** Up one level, from a report that has taken the place of another; false where there is none. */
  goBack?(): boolean
  readonly canGoBack?: boolean
  /** Its elements stand on the page now. */
  shown?(): void
  /** Opens the filter of a view that has one of its own. */
  showFilter?(): void
  /** Newer figures of everything. */
  refresh(): void
  /** What is missing, or of an earlier day, is asked for anew. */
  catchUp?(): void
}

export interface ViewManner {
  /** Other elements stand there now, or the title is another. */
  changed(): void
  /** Figures have come, or are on their way. */
  aged(): void
  changeScope(report: ZynDashBoardPage): void
  /** The report can't show anything before its user has said what he wants to see. */
  asksFirst(report: ZynDashBoardPage): void
  /** How far down its user is, and the way back to there. */
  scrolled(): number
  scrollTo(top: number): void
  /** Ends with the page, or when it is built anew. */
  until: AbortSignal
}
