/*
 * Shows the user's dashboard one page at a time and keeps a view for each page number visited. The
 * list of pages comes through #load() into #state; #show() then draws, and draw() has
 * getDashboard() make the view of the current number if there is none yet. Views answer through
 * the callbacks of their manner, which redraw the panel or just the age of its figures. Listeners
 * and requests end with this.left, while each view also has a controller of its own, so that it
 * can be dropped alone.
 */
import { html, nothing, render } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import layoutList from 'lucide-static/icons/layout-list.svg?raw'
import sliders from 'lucide-static/icons/sliders-horizontal.svg?raw'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { watchToday } from '../../../kit/watchToday.ts'
import { type DashBoardPage, dashboardList, dashboardPages } from '../../../wire/figures/dashboardPages.ts'
import { workBelow } from '../../core/frame/besideMenu.ts'
import { type Direction, listenToPageSwipes } from '../../core/frame/gestures/SwipeNavigate.ts'
import { workContainer } from '../../core/frame/pages.ts'
import { openSection, SectionPanel } from '../../core/frame/SectionPanel.ts'
import { showMenu } from '../../core/frame/showMenu.ts'
import { standardButton } from '../../core/frame/standardButtons.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import type { Screens } from '../../core/screens.ts'
import { onTablet, session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import type { ZynDashBoardPage } from '../figures/ZynDashBoardPage.ts'
import { setTitleOnFilterSubmitForMGrid } from '../filters/titles.ts'
import { text } from '../texts.ts'
import type { BoardView, ViewManner } from './BoardView.ts'
import { drawAge, hasFigures } from './drawAge.ts'
import { drawNoPages, type PagesState } from './drawNoPages.ts'
import { drawPageStrip } from './drawPageStrip.ts'
import { ScopeSheet } from './ScopeSheet.ts'
import { ZynDashBoard } from './ZynDashBoard.ts'
import { ZynDBMobReport } from './ZynDBMobReport.ts'
import { ZynHostMobReport } from './ZynHostMobReport.ts'

/**
 * Views by the type of the page. getDashboard() takes ZynDashBoard for a type that isn't here.
 */
const kinds: Record<string, new (page: DashBoardPage, manner: ViewManner) => BoardView> = { HOST: ZynHostMobReport, REPORT: ZynDBMobReport }

interface Seen {
  view: BoardView
  end: AbortController
  /**
   * Written by #keepPlace() when the page is left, and read by #show() when it comes back.
   */
  scrolled: number
  /** Reports that ask for their filters as soon as their user sees the page. */
  asking: ZynDashBoardPage[]
}

/** The user's dashboard, page by page. A page that he has left stays as it was, until he refreshes it or chooses it from the list. */
export class MZynDASHBOARD extends SectionPanel {
  /**
   * Once there are pages, a failed reload leaves them standing: #load() sets 'failed' only where
   * the kind isn't 'pages'.
   */
  #state: PagesState = { kind: 'loading' }
  /**
   * Counts from 1, so its page is at index #number - 1. It may be too high until the pages are
   * known.
   */
  #number = 1
  /** Above the figures. */
  readonly #age = Object.assign(document.createElement('div'), { className: 'chips ageOfPage' })
  readonly #seen = new Map<number, Seen>()
  /** Closes the sheet that is open. */
  #closeScope?: AbortController

  /**
   * The first load isn't awaited, so the panel can be drawn while its state is still 'loading'.
   */
  constructor(from?: WallToWallPanel) {
    super(text.dashboard, 'Dashboard', from)
    listenToPageSwipes(this.element, { leads: (direction) => this.#neighbour(direction) !== undefined, go: this.#turn }, this.left)
    watchToday(this.#catchUp, this.left)
    watchNetwork(() => isOnline() && this.#loadMissing(), this.left)
    void this.#load()
  }

  /** A tablet has it beside its menu. */
  protected override parentContainer(): HTMLElement {
    return workContainer()
  }

  /** There the menu has the sections, too. */
  override setFooter(content: Content): void {
    super.setFooter(onTablet() ? null : content)
  }

  /** What the menu opens takes its place, and leads back to the menu. */
  override get makesWay(): boolean {
    return true
  }

  override enter(): void {
    super.enter()
    // A drawing made while the element was outside the document got nothing from #placed(), so it
    // is called again here.
    this.#placed()
    this.#loadMissing()
  }

  /** What couldn't be had comes by itself once its user is back, also after signing in anew, or has a network again. */
  #loadMissing(): void {
    this.#catchUp()
    if (this.#state.kind === 'failed' && this.element.isConnected) void this.#loadAgain()
  }

  #catchUp = (): void => {
    // Views without a catchUp, such as ZynHostMobReport, are passed over.
    if (this.element.isConnected) this.#view?.catchUp?.()
  }

  override back(): void {
    // A linked report inside the page is left first; the panel itself goes back only when the view
    // has no step of its own.
    if (this.#view?.goBack?.()) return
    super.back()
  }

  setPageNumber(page: number): void {
    if (!Number.isInteger(page) || page < 1) return
    // Has to come before #number changes, because it stores the position under the current number.
    this.#keepPlace()
    if (page !== this.#number) this.#closeScope?.abort()
    this.#number = page
    // Outside the document the number is only remembered, and a later drawing uses it.
    if (this.element.isConnected) this.#show()
  }

  get #pages(): readonly DashBoardPage[] {
    // Empty while loading and after a failure, so callers can look up a page without asking for
    // the state.
    return this.#state.kind === 'pages' ? this.#state.pages : []
  }

  get #view(): BoardView | undefined {
    return this.#seen.get(this.#number)?.view
  }

  /**
   * Asks for the pages and draws whatever came of it. A stored empty list is asked for once more
   * with fresh set, which also keeps that second call from repeating itself.
   */
  async #load(fresh = false): Promise<void> {
    // Each application has pages of its own; the user and his site are added by the store.
    const key = `DASHBOARD_PAGES_${session.application.conApplNm}`
    const answer = await ask(dashboardPages, { key }, { keep: key, fresh, busy: false, signal: this.left })
    // The panel may have been left during the request.
    if (this.left.aborted) return
    // The phone has kept that there are no pages: by now there may be some.
    if (answer.kind === 'reply' && answer.stored && !answer.reply.length && !fresh) return this.#load(true)
    if (answer.kind === 'reply') {
      ZynStorage.setUserItem('dashboard_list', JSON.stringify(dashboardList(answer.reply)))
      this.createDashboardWidget(answer.reply)
    } else if (this.#state.kind !== 'pages') this.#state = { kind: 'failed', message: 'message' in answer ? answer.message : '' }
    this.#show()
  }

  /** Pages that are others now are built anew. */
  createDashboardWidget(pages: readonly DashBoardPage[]): void {
    // Taken before #state is replaced, since the loop compares old and new pages. With A, B, C
    // becoming A, X, only 2 and 3 are forgotten: 2 differs, and 3 no longer exists. A page put in
    // front shifts the others, so their views go too.
    const before = this.#pages
    for (const number of [...this.#seen.keys()])
      if (JSON.stringify(pages[number - 1]) !== JSON.stringify(before[number - 1])) this.#forget(number)
    this.#state = { kind: 'pages', pages }
  }

  #forget(number: number): void {
    // Ends what the view still has under way; the next getDashboard() for this number builds
    // another one.
    this.#seen.get(number)?.end.abort()
    this.#seen.delete(number)
  }

  /** Makes the view of the page on its first visit. */
  getDashboard(): BoardView | undefined {
    const { length } = this.#pages
    // Waits for the pages, so that a number asked for while loading isn't lost. With three pages,
    // 5 becomes 3.
    if (length) this.#number = Math.min(this.#number, length)
    const page = this.#pages[this.#number - 1]
    if (!page || this.#view) return this.#view
    const end = endingWith(this.left)
    const number = this.#number
    const changed = (): void => {
      // A view can report a change from within its constructor, as ReportPlace does, before it is
      // in #seen. Drawing then would call getDashboard() again and build view after view without
      // end.
      if (this.#number === number && this.#view) this.#draw()
    }
    const aged = (): void => {
      if (this.#number === number && this.#view) this.#drawAge(this.#view)
    }
    // Made before the view, because reports may add themselves while it is being built. The entry
    // in #seen holds this same array, which #placed() empties.
    const asking: ZynDashBoardPage[] = []
    const asksFirst = (report: ZynDashBoardPage): unknown => asking.push(report)
    const changeScope = (report: ZynDashBoardPage): void => this.#openScope([report])
    const scrolled = (): number => this.scroller().scrollTop
    const scrollTo = (top: number): void => this.#scrollTo(top)
    const manner = { changed, aged, changeScope, asksFirst, scrolled, scrollTo, until: end.signal }
    const view = new (kinds[page.type] ?? ZynDashBoard)(page, manner)
    this.#seen.set(number, { view, end, scrolled: 0, asking })
    return view
  }

  #show(): void {
    // Drawing comes first: it brings #number into range and makes the entry that the next two
    // steps read.
    this.#draw()
    this.#catchUp()
    this.#scrollTo(this.#seen.get(this.#number)?.scrolled ?? 0)
  }

  #scrollTo(top: number): void {
    if (!this.element.isConnected) return
    this.scroller().scrollTop = top
    // The band below the header may have come back without a movement that would show it.
    document.dispatchEvent(new Event('scroll'))
  }

  #draw(): void {
    this.refresh()
    // Only after the refresh, when the elements of the view are in their place.
    this.#placed()
  }

  #placed(): void {
    if (!this.element.isConnected) return
    // Runs after each drawing, so a view has to bear repeated calls; ZynHostMobReport remembers
    // that it was placed.
    this.#view?.shown?.()
    // As long as a report is loading, the list stays as it is and the next drawing looks again.
    // splice(0) hands the reports over and empties the list, so they are asked for once.
    const { view, asking = [] } = this.#seen.get(this.#number) ?? {}
    // One sheet asks for all of them.
    if (asking.length && !view!.reports.some(({ state }) => state.kind === 'loading')) this.#openScope(asking.splice(0))
  }

  #keepPlace(): void {
    const seen = this.#seen.get(this.#number)
    if (seen && this.element.isConnected) seen.scrolled = this.scroller().scrollTop
  }

  #neighbour(direction: Direction): number | undefined {
    // LEFT leads to the next page. On page 1 of 3 it gives 2, while the other direction gives 0,
    // which has no page and so returns undefined.
    const number = this.#number + (direction === 'LEFT' ? 1 : -1)
    return this.#pages[number - 1] && number
  }

  #turn = (direction: Direction): void => this.setPageNumber(this.#neighbour(direction) ?? this.#number)

  /** From the list of pages: it is built anew. */
  getListOfReports(page: number): void {
    // Forgotten first, so that setPageNumber() finds no old view to show and, on the current page,
    // no scroll position to keep.
    this.#forget(page)
    this.setPageNumber(page)
  }

  refreshPage(): void {
    // The view renews its figures at once, while the list of pages is loaded beside it. If this
    // page turns out to be another one, createDashboardWidget() drops the view.
    this.#view?.refresh()
    void this.#load(true)
  }

  /**
   * Opens the sheet for the given reports, or for those of the whole view. An open sheet is closed
   * first, so there is one at a time.
   */
  #openScope(reports?: readonly ZynDashBoardPage[]): void {
    const view = this.#view
    this.#closeScope?.abort()
    this.#closeScope = endingWith(this.left)
    new ScopeSheet({
      pages: this.#pages,
      page: this.#number,
      until: this.#closeScope.signal,
      reports: reports ?? view?.reports ?? [],
      open: (page) => this.getListOfReports(page),
      refresh: () => this.refreshPage(),
      showFilter: view?.showFilter,
    })
  }

  #drawAge({ reports }: BoardView): void {
    // Renders into the element that draw() has put above the figures, so new ages need no drawing
    // of the whole panel.
    render(
      drawAge(reports, () => this.refreshPage()),
      this.#age,
    )
  }

  protected draw(): Content {
    // Before the frame and the strip, which read #number after it has been brought into range.
    const view = this.getDashboard()
    this.#drawFrame(view)
    if (view) {
      this.#drawAge(view)
      // Each element is its own key, so lit keeps the existing nodes when others come or go.
      return html`${hasFigures(view.reports) ? this.#age : null}<div class="cards dbReportContainer">${repeat(
        view.elements,
        (element) => element,
        (element) => element,
      )}</div>${drawPageStrip(this.#pages, this.#number, (page) => this.setPageNumber(page))}`
    }
    return drawNoPages(this.#state, () => void this.#loadAgain())
  }

  async #loadAgain(): Promise<void> {
    // Shows the waiting at once, and keeps #loadMissing() from starting a second load, as it acts
    // only on 'failed'.
    this.#state = { kind: 'loading' }
    this.refresh()
    await this.#load(true)
  }

  #drawFrame(view: BoardView | undefined): void {
    // A page of the component host has its own button for its scope.
    const drawing = view?.showFilter ? layoutList : sliders
    const page = this.#pages[this.#number - 1]
    // An empty title falls through to the next one. For the subtitle, only a missing value does:
    // an empty one from the view stays.
    const title = view?.title || page?.title || text.dashboard
    const about = (report: ZynDashBoardPage): string[] => [report.metadata?.subtitle ?? '', setTitleOnFilterSubmitForMGrid(report)]
    // Empty parts are dropped: 'North' and '' from one report, '' and 'May' from another, give
    // 'North · May'.
    const subtitle = view?.subtitle ?? view?.reports.flatMap(about).filter(Boolean).join(' · ')
    if (this.title !== title) this.setTitle(title)
    this.setHeaderAt(html`<h1 class="titleLabel" tabindex="-1">${title}${subtitle ? html`<small>${subtitle}</small>` : nothing}</h1>`, 3)
    if (view?.canGoBack) this.setHeaderAt(standardButton(this, 'Back'), 2)
    else if (!this.from?.from) showMenu(this)
    this.setHeader(
      page
        ? html`<button type="button" class="button lumera-ui-search_scope" title=${text.selectScope} aria-haspopup="dialog" aria-label=${text.scopeAndPages} @click=${() => this.#openScope()}>${icon(drawing)}</button>`
        : null,
    )
    const bands = view?.bands ?? []
    this.addSubHeader(
      bands.length
        ? html`${repeat(
            bands,
            (band) => band,
            (band) => band,
          )}`
        : null,
    )
  }
}

export function open(from: WallToWallPanel | undefined, { page }: Screens['dashboard']): MZynDASHBOARD {
  const work = from && workBelow()
  // With a panel to stand on, the dashboard is made directly upon it; otherwise openSection()
  // decides what is below and calls the function.
  const dashboard = work ? new MZynDASHBOARD(work) : openSection('M_Dashboard', from, (below) => new MZynDASHBOARD(below))
  if (page !== undefined) dashboard.setPageNumber(page)
  return dashboard
}
