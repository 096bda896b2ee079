import { html, nothing, render } from 'lit'
import spreadsheet from 'lucide-static/icons/file-spreadsheet.svg?raw'
import link from 'lucide-static/icons/link.svg?raw'
import { namedKind } from '../../../kit/charts/chartSettings.ts'
import { hasValues, loadDrawing } from '../../../kit/charts/charts.ts'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { formatShortNumber } from '../../../kit/texts/shortNumber.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { drawFailure, drawOffer, offerAgain } from '../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { chartFrame } from '../pageCharts/frames.ts'
import { text } from '../texts.ts'
import { chartOf } from './chartOf.ts'
import { type DrawnFigures, drawFigures, type Touched } from './drawFigures.ts'
import { drawHead } from './drawHead.ts'
import { drawNoData, waiting } from './drawStates.ts'
import { getFltrDataJson, type ShownGroup } from './getFltrDataJson.ts'
import { exportTable } from './TableToExcelForm.ts'
import { columnsOf } from './tableOf.ts'
import { columnsFor, getZAxisSummary, subTitleValTotal } from './totals.ts'
import type { ZynDashBoardPage } from './ZynDashBoardPage.ts'

interface ComponentManner {
  /** Page scripts and style sheets know the elements of the component by it. */
  id: string
  /** Its report lies behind a figure. */
  isBehind: boolean
  /** Of the first one there: where that figure stands, and what closes the report. */
  drilled?: { left: number; close(): void }
  /** `isLead`: what leads on was touched, not just any cell of a table. */
  touched(what: Touched, isLead: boolean): void
  openLinked(): void
  /** Leads to what its user can choose; nothing where there is nothing to choose. */
  changeScope?(): void
  until: AbortSignal
}

const bodies: Record<string, keyof typeof drawFigures> = { graph: 'chart', map: 'chart', bubble: 'chart', card: 'card' }

/** One component of a report: its title, the time of its figures, and whatever shows them. */
export class GraphComponent {
  /** Stands among the other components. */
  readonly element: HTMLElement
  readonly #card: HTMLElement
  readonly #head: HTMLElement
  readonly #place = Object.assign(document.createElement('div'), { className: 'figuresOf' })
  readonly #foot = document.createElement('footer')
  readonly #kind: keyof typeof drawFigures
  #drawn?: DrawnFigures & { rows: readonly FigureRow[]; end: AbortController }
  #group?: string

  constructor(
    readonly report: ZynDashBoardPage,
    readonly component: ReportComponent,
    private readonly manner: ComponentManner,
  ) {
    const { type, css } = component
    this.#kind = bodies[type.toLowerCase()] ?? 'table'
    if (this.#kind === 'chart') void logged('GraphComponent', 'loadDrawing', loadDrawing)
    const { id, drilled, isBehind } = manner
    const isWide = isBehind || (this.#kind === 'table' && columnsOf(component).length > 3)
    const look = isBand(component) ? 'band' : `card${drilled ? ' drilled' : isBehind ? ' behind' : ''}${isWide ? ' whole' : ''}`
    const frame = chartFrame(id, { css: `${look} ${css.replace(/\btotals\b/, '')}`, isParent: true, isTable: this.#kind === 'table' })
    this.element = frame.outer
    this.#head = frame.head
    this.#card = frame.body.parentElement!
    if (drilled) this.#card.style.setProperty('--at', `${drilled.left}px`)
    // Who pushes the columns of a table, or the categories of a chart, doesn't turn the page.
    this.#place.addEventListener('touchmove', (event) => event.stopPropagation(), { passive: true })
    frame.body.append(this.#place)
    this.#card.append(this.#foot)
    this.buildChart()
  }

  /** A band or a tile is its markup alone. */
  get #isBare(): boolean {
    return isBand(this.component) || (this.#kind === 'card' && /\bhalf\b/.test(this.component.css))
  }

  get #canLead(): boolean {
    const { drilldown, linkedmetadata, object } = this.component
    return Boolean(drilldown || linkedmetadata || object)
  }

  buildChart(): void {
    const state = this.report.figures.of(this.component)
    const figures = 'figures' in state ? state.figures : undefined
    this.#card.ariaBusy = String(state.kind === 'loading')
    // Head, body and foot are about the same rows.
    const shown = getFltrDataJson(figures?.rows ?? [], this.component.groupName, this.#group)
    if (!this.#isBare) render(this.#drawHead(shown), this.#head)
    if (figures) this.#show(shown.rows)
    else render(state.kind === 'failed' ? this.#drawFailure(state.message) : waiting, this.#begin())
    const foot = !this.#isBare && shown.rows.length ? this.#drawFoot() : nothing
    render(foot, this.#foot)
    this.#foot.hidden = !this.#foot.childElementCount
  }

  /** Takes the mark from the figure that was touched, once the report behind it is closed. */
  unmark = (): void => this.#drawn?.unmark?.()

  #drawHead(shown: ShownGroup): Content {
    const { report, component, manner } = this
    const isSummed = shown.rows.length > 0 && columnsFor(component, 'subtitle').length > 0 && !this.#hasCentre
    return drawHead({
      report,
      component,
      close: manner.drilled?.close,
      shown,
      total: isSummed ? subTitleValTotal(component, shown.rows) : undefined,
      chooseGroup: (group) => {
        this.#group = group
        this.buildChart()
      },
    })
  }

  /** A ring has its total in the middle. */
  get #hasCentre(): boolean {
    return this.#kind === 'chart' && namedKind(this.component.chartProperties.chart_type ?? '').hole > 0
  }

  /** What is drawn by a template and what is made in code take turns: each gets a place of its own. */
  #begin(): HTMLElement {
    this.#drawn?.end.abort()
    this.#drawn = undefined
    const place = document.createElement('div')
    this.#place.replaceChildren(place)
    return place
  }

  #show(rows: readonly FigureRow[]): void {
    if (this.#drawn && isSame(this.#drawn.rows, rows)) {
      this.#drawn.complete?.()
      return
    }
    const isEmpty = !rows.length || (this.#kind === 'chart' && !hasValues(chartOf(this.component, rows)))
    const place = this.#begin()
    if (isEmpty) {
      render(this.#drawNothing(), place)
      return
    }
    const end = endingWith(this.manner.until)
    // What lies behind a figure stands below the whole row of cards.
    const leftOf = (element: Element): number =>
      element.getBoundingClientRect().left - (this.#card.closest('.cards') ?? this.#card).getBoundingClientRect().left
    const { report, component, manner } = this
    const touched = this.#canLead ? manner.touched : undefined
    const drawn = drawFigures[this.#kind](place, { report, component, rows, id: manner.id, leftOf, touched, until: end.signal })
    this.#drawn = { ...drawn, rows, end }
    const [summed] = columnsFor(this.component, 'z-axis')
    const total = summed && getZAxisSummary(this.component, rows)
    if (!summed || total === undefined) return
    const corner = { className: 'showValuePanel', textContent: `${summed.caption} ${formatShortNumber(total)}`, title: writeFigure(total) }
    this.#place.append(Object.assign(document.createElement('p'), corner))
  }

  #drawNothing(): Content {
    if (this.#isBare)
      return html`<div class="noFigure cardNoDataLbl"><strong>${this.component.title}</strong><small>${text.noData}</small></div>`
    return drawNoData(this.manner.changeScope)
  }

  #drawFailure(message: string): Content {
    const again = (): void => this.report.figures.refreshComponent(this.component)
    if (!this.#isBare) return drawFailure(text.notLoaded, again, { more: message })
    // A tile has room for few words, and without its markup nobody knows what it shows.
    return html`<div class="noFigure" role="alert">
      <strong>${this.component.title}</strong><small>${text.notLoaded}</small>${drawOffer(offerAgain(again))}
    </div>`
  }

  #drawFoot(): Content {
    const { linkedmetadata, linkTitle } = this.component
    return html`${
      linkedmetadata
        ? html`<button type="button" class="button dashBoardObjLinkImg" @click=${this.manner.openLinked}>${icon(link)}${linkTitle || text.linkReport}</button>`
        : null
    }${
      this.#kind === 'table'
        ? html`<button type="button" class="button" @click=${() => this.#export()}>${icon(spreadsheet)}${text.excel}</button>`
        : null
    }`
  }

  /** The whole table, also the rows that aren't drawn. Where it has those of one group, its name says of which. */
  #export(): void {
    const { title, groupName } = this.component
    const { rows, sheet } = this.#drawn ?? {}
    const name = [title, rows?.[0]?.[groupName]].filter(Boolean).join(' ')
    if (sheet) void exportTable(sheet(), name, this.manner.until)
  }
}

/** Stands above the others, in sight also while they are scrolled. */
export const isBand = ({ type, css }: ReportComponent): boolean => type.toLowerCase() === 'card' && /\btotals\b/.test(css)

const isSame = (rows: readonly FigureRow[], others: readonly FigureRow[]): boolean =>
  rows === others || (rows.length === others.length && JSON.stringify(rows) === JSON.stringify(others))
