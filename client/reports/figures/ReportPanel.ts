import { html, render } from 'lit'
import sliders from 'lucide-static/icons/sliders-horizontal.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { onPage } from '../../../kit/window.ts'
import type { ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { drawFailure } from '../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { drillDownAddress } from '../pageCharts/frames.ts'
import { text } from '../texts.ts'
import { openCompliance } from './complianceGrid.ts'
import type { Touched } from './drawFigures.ts'
import { drawNoData, waiting } from './drawStates.ts'
import { GraphComponent, isBand } from './GraphComponent.ts'
import { openRecord } from './openRecord.ts'
import { parametersOf } from './parametersOf.ts'
import { codesOf, type GivenValues, plainValue, type ReportValues, valuesOf } from './ReportValues.ts'
import { showCellPopup } from './showCellPopup.ts'
import { ZynDashBoardPage } from './ZynDashBoardPage.ts'

interface PanelManner {
  /** Other components stand there now. */
  changed(): void
  /** Figures have come, or are on their way. */
  aged(): void
  /** Another report takes the place of this one. */
  openLinked(name: string, values: GivenValues): void
  changeScope(report: ZynDashBoardPage): void
  /** Its user has to say first what he wants to see. */
  asksFirst(report: ZynDashBoardPage): void
  until: AbortSignal
}

let last = 0

/** The components of one report, and below each what its user has opened behind a figure. */
export class ReportPanel {
  readonly report: ZynDashBoardPage
  readonly #end: AbortController
  readonly #id = `report${++last}`
  #drawn: GraphComponent[] = []
  #drawnOf?: readonly ReportComponent[]
  #components = new AbortController()
  #hasAsked = false
  readonly #below = new Map<string, ReportPanel>()
  /** Stands there as long as there are no components. */
  readonly #note = Object.assign(document.createElement('section'), { className: 'card whole' })

  constructor(
    name: string,
    given: GivenValues,
    private readonly manner: PanelManner,
    private readonly drilled?: { left: number; close(): void },
  ) {
    this.#end = endingWith(manner.until)
    this.report = new ZynDashBoardPage(name, given, { changed: (component) => this.#follow(component), until: this.#end.signal })
    if (drilled) {
      this.#note.classList.add('drilled')
      this.#note.style.setProperty('--at', `${drilled.left}px`)
    }
    this.#drawNote()
    void this.report.open()
  }

  /** All that stands on the page, in its order. */
  get elements(): HTMLElement[] {
    if (this.report.state.kind !== 'open' || !this.#drawn.length) return [this.#note]
    return this.#drawn.flatMap(({ element, component }) => [
      ...(isBand(component) ? [] : [element]),
      ...(this.#below.get(component.number)?.elements ?? []),
    ])
  }

  /** What stays in sight above the others. */
  get bands(): HTMLElement[] {
    return this.report.state.kind === 'open' ? this.#drawn.filter(({ component }) => isBand(component)).map(({ element }) => element) : []
  }

  refresh(): void {
    void this.report.open(true)
    for (const panel of this.#below.values()) panel.refresh()
  }

  /** Its user is back, or it is another day. */
  catchUp(): void {
    if (this.report.state.kind === 'failed') void this.report.open()
    else this.report.catchUp()
    for (const drawn of this.#drawn) drawn.buildChart()
    for (const panel of this.#below.values()) panel.catchUp()
  }

  /** Closes the reports behind all figures: they may be about something else now. */
  closeAll(): void {
    for (const number of [...this.#below.keys()]) this.closeDrillDown(number)
  }

  /** Closes what lies behind a component, and behind that. */
  closeDrillDown(number: string): void {
    this.#below.get(number)?.leave()
    this.#below.delete(number)
    this.#drawn.find(({ component }) => component.number === number)?.unmark()
    this.manner.changed()
  }

  leave = (): void => this.#end.abort()

  #follow(number?: string): void {
    const { components, state } = this.report
    const isOpen = state.kind === 'open'
    if (state.kind === 'asking' && !this.#hasAsked) {
      this.#hasAsked = true
      this.manner.asksFirst(this.report)
    }
    if (!isOpen || !components.length) this.#drawNote()
    if (isOpen && this.#drawnOf !== components) this.#draw(components)
    // Behind other figures lies something else.
    else if (isOpen && number === undefined) this.closeAll()
    if (number === undefined) this.manner.changed()
    else {
      this.#drawn.find(({ component }) => component.number === number)?.buildChart()
      this.manner.aged()
    }
  }

  #draw(components: readonly ReportComponent[]): void {
    this.closeAll()
    this.#components.abort()
    this.#components = endingWith(this.#end.signal)
    this.#drawnOf = components
    // The band above the page has the totals of the page itself, and a tile would move up into a gap beside those of the page.
    const shown = this.drilled ? components.map((one) => ({ ...one, css: one.css.replace(/\b(?:totals|half)\b/, '') })) : components
    this.#drawn = shown.map(
      (component, place) =>
        new GraphComponent(this.report, component, {
          id: `${this.#id}chart${component.number}`,
          isBehind: this.drilled !== undefined,
          drilled: place ? undefined : this.drilled,
          touched: (what, isLead) => void this.performSingleClick(component, what, isLead),
          openLinked: () => this.#openLinked(component, {}),
          changeScope: this.report.metadata?.filters.length ? () => this.manner.changeScope(this.report) : undefined,
          until: this.#components.signal,
        }),
    )
  }

  /** What the touched row says of itself; a point's category has a name that reports know. */
  #valuesOf = ({ row, value }: Touched): ReportValues => ({ ...valuesOf(row), ...(value && { CELL_VAL: plainValue(value) }) })

  #openLinked({ linkedmetadata }: ReportComponent, touched: ReportValues): void {
    this.manner.openLinked(linkedmetadata, this.report.valuesFor(touched))
  }

  async performSingleClick(component: ReportComponent, touched: Touched, isLead: boolean): Promise<void> {
    const { drilldown, linkedmetadata, object, title } = component
    const values = this.#valuesOf(touched)
    const unmark = (): void => this.#drawn.find((one) => one.component === component)?.unmark()
    if (linkedmetadata && (!isLead || !(drilldown || object))) {
      const { name, figure } = touched
      const cell = figure && { title, value1: figure.text, value2: '', row: `[${name}]`, column: figure.column }
      if (!cell || (await showCellPopup(cell, this.#end.signal))) this.#openLinked(component, values)
      unmark()
    } else if (drilldown && drilldown.toLowerCase() !== 'compliancegrid') this.#drill(component, values, touched)
    else {
      unmark()
      if (drilldown) openCompliance(touched.name, parametersOf(this.report), this.#end.signal)
      else await openRecord(component, touched.row)
    }
  }

  /** A page that opens what lies behind its figures by itself goes first. */
  #drill({ drilldown, number }: ReportComponent, values: ReportValues, { row, left }: Touched): void {
    const open = onPage<(name: string, address: string, parent: string) => void>('getModuleLoad')
    if (open) {
      const { CELL_VAL = [], ...others } = values
      const more = `${parametersOf(this.report, others)}&P1=${encodeURIComponent(Object.values(row).join(' '))}`
      const address = drillDownAddress(drilldown, codesOf(CELL_VAL), more)
      open(drilldown, address, `${this.#id}chart${number}`)
      return
    }
    this.#below.get(number)?.leave()
    const drilled = { left, close: () => this.closeDrillDown(number) }
    const panel = new ReportPanel(drilldown, this.report.valuesFor(values), this.manner, drilled)
    this.#below.set(number, panel)
    this.manner.changed()
    panel.elements[0]?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  }

  #drawNote(): void {
    const { drilled } = this
    render(
      html`${drilled && html`<button type="button" class="button closeButtonStyle" aria-label=${text.close} @click=${drilled.close}>${icon(x)}</button>`}
        ${this.#drawState()}`,
      this.#note,
    )
  }

  #drawState(): Content {
    const { state } = this.report
    switch (state.kind) {
      case 'failed':
        return drawFailure(text.notLoaded, () => void this.report.open(), { more: state.message })
      case 'asking':
        return this.#drawQuestion()
      case 'open':
        return drawNoData()
      default:
        return waiting
    }
  }

  #drawQuestion = (): Content =>
    html`<div class="empty">
      ${icon(sliders)}<strong>${text.chooseFirst}</strong>
      <button type="button" class="button" @click=${() => this.manner.changeScope(this.report)}>${text.scope}</button>
    </div>`
}
