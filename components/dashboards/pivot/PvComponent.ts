/*
 * Shows a report with a toolbar by which its user rearranges it, saves the arrangement under a
 * name and opens saved ones. New `reportData` gives the rows and, for another report, a new
 * beginning: the layout chosen last, or else the component's own arrangement until the first saved
 * layout arrives. Opening and arranging both replace `report` and pass it to the ReportView
 * through `show`. `opened` and `isArranged` tell late answers and savings what they may replace,
 * and `busyWith` lets only one of opening and saving run at a time.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import chevronUp from 'lucide-static/icons/chevron-up.svg?raw'
import download from 'lucide-static/icons/download.svg?raw'
import foldVertical from 'lucide-static/icons/fold-vertical.svg?raw'
import folderOpen from 'lucide-static/icons/folder-open.svg?raw'
import loader from 'lucide-static/icons/loader-circle.svg?raw'
import saveDrawing from 'lucide-static/icons/save.svg?raw'
import tableProperties from 'lucide-static/icons/table-properties.svg?raw'
import unfoldVertical from 'lucide-static/icons/unfold-vertical.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { SavedLayout } from '../../../wire/figures/hosted/exploreReports.ts'
import { findUser } from '../../host/clientSession.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { askUser, tellFailure, tellUser } from '../../host/messages.ts'
import { ownStore } from '../../host/ownStore.ts'
import { type ComponentData, type Row, rowsIn } from '../data/componentRows.ts'
import { fieldsFor } from './arrange.ts'
import {
  findOwnLayout,
  getAllLayoutByObject,
  getExploreReport,
  isArrangedAs,
  layoutId,
  type SelectedLayout,
  saveExploreReport,
  selectedLayout,
  selectLayout,
} from './exploreReports.ts'
import { saveTable } from './exportTable.ts'
import { LayoutDialogComponent } from './LayoutDialogComponent.ts'
import { openFields } from './openFields.ts'
import { ownReport, type PivotReport, places } from './PivotReport.ts'
import { ReportView } from './ReportView.ts'

/** A report that its user arranges, saves, and opens again; also those of his colleagues. */
@customElement('pv-component')
export class PvComponent extends HostElement {
  @input(undefined, { attribute: false }) reportData?: ComponentData
  /** The end of the dashboard around it. */
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /** The tool whose work isn't done yet. */
  @state() private busyWith = ''
  /** Of whoever has opened the report: a late answer is nobody else's. */
  private readonly store = ownStore()
  /**
   * Made with the first `reportData` and kept from then on; until then nothing is rendered.
   */
  private view?: ReportView
  private rows: readonly Row[] = []
  private report!: PivotReport
  /** As it was opened or saved here last. */
  private opened?: SelectedLayout
  /** Since the last layout was opened; then a late one doesn't take the place of what he has made. */
  private isArranged = false

  private get reportName(): string {
    return this.reportData?.reportName ?? ''
  }

  /**
   * New data under the same report name changes only the rows: the arrangement and the opened
   * layout stay. The rows have to be set before `begin`, because `suits` compares a stored layout
   * with them.
   */
  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('reportData') || !this.reportData) return
    const before = changed.get('reportData')
    const isSame = this.view && before?.reportName === this.reportName
    this.view ??= new ReportView(this.until, () => this.requestUpdate())
    this.rows = rowsIn(this.reportData.data)
    if (!isSame) this.begin()
    this.show()
  }

  /**
   * The component's own report is set first, so there is something to show while the server is
   * asked. A stored layout that doesn't suit the rows counts as none chosen. Without a report name
   * there is nothing to ask for.
   */
  private begin(): void {
    this.report = ownReport(this.reportData!)
    this.isArranged = false
    this.opened = undefined
    const selected = selectedLayout(this.store, this.reportName)
    if (selected && this.suits(selected.layoutConfig)) this.open(selected)
    else if (this.reportName) void this.openFirst()
  }

  /** Opens the first layout of its user's own, where he has chosen none before. */
  private async openFirst(): Promise<void> {
    // Kept from before the waiting, to notice afterwards that the element has got another report.
    const name = this.reportName
    const layouts = await getAllLayoutByObject(name)
    const [first] = layouts.kind === 'reply' ? layouts.reply.allLayoutPref.MY_LAYOUT : []
    const report = first && (await getExploreReport(first))
    // Judged after both answers are in, since the user may have arranged or opened something
    // meanwhile. What is opened here isn't stored as his choice, and a failed request passes
    // silently: the component's own report simply stays.
    const isWanted = !this.isArranged && !this.opened && name === this.reportName
    if (first && report && isWanted && this.suits(report))
      this.open({ layoutID: layoutId(first), layoutName: first.prefName, layoutConfig: report })
  }

  /** Of one that another program has saved, or that was made for other columns, its user would see nothing but blanks. */
  private suits({ type, slice }: PivotReport): boolean {
    // One known column is enough: a layout by "country" and "region" suits rows that have only
    // "country". Without rows, no layout that names a field suits.
    const named = places.flatMap((place) => slice[place])
    // A list that names no column has all of them.
    return named.length ? named.some(({ id }) => this.rows.some((row) => id in row)) : type === 'flat'
  }

  /**
   * `opened` keeps the layout as it came, for `mayTake` to compare with the server's later.
   */
  private open(layout: SelectedLayout): void {
    this.report = layout.layoutConfig
    this.opened = layout
    this.isArranged = false
    this.show()
  }

  private show(): void {
    this.view?.show(this.report, this.rows, this.reportData?.title ?? '')
    this.requestUpdate()
  }

  /**
   * Opening ends without a change where the dialog gives no choice. The choice is stored only
   * after the layout has been read and found to suit, so an unreadable one replaces neither the
   * report nor the former choice.
   */
  private readonly chooseOne = (): Promise<void> =>
    this.busy('Open', async () => {
      const layouts = await getAllLayoutByObject(this.reportName)
      if (layouts.kind === 'failed') return tellFailure(layouts)
      const { opened, until } = this
      const about = { template: 'OPEN_DIALOG', layoutReport: layouts.reply, selectedLayout: opened?.layoutID ?? '' } as const
      const dialog = new LayoutDialogComponent(about, until)
      const chosen = (await dialog.result) as SavedLayout | undefined
      if (!chosen) return
      const report = await getExploreReport(chosen)
      if (!report || !this.suits(report)) return tellUser(`"${chosen.prefName}" can't be read. The report stays as it is.`)
      const layout = { layoutID: layoutId(chosen), layoutName: chosen.prefName, layoutConfig: report }
      this.open(layout)
      selectLayout(this.store, this.reportName, layout)
    })

  private readonly saveThis = (): Promise<void> =>
    this.busy('Save', async () => {
      // Taken before the dialog opens, so that what is sent, compared and remembered is one and
      // the same report, even if another takes its place during the waiting.
      const { report, reportName } = this
      const dialog = new LayoutDialogComponent({ template: 'SAVE_DIALOG', reportName: this.opened?.layoutName ?? '' }, this.until)
      const name = (await dialog.result) as string | undefined
      // No name, or "Keep it", ends the saving before anything is sent.
      if (!name || !(await this.mayTake(name))) return
      const { user: userId } = await findUser()
      const fault = await saveExploreReport(reportName, name, report)
      // No one knows whether the server has it. The message isn't awaited, so the search goes on
      // behind it; only a layout arranged as the one sent counts as saved, and the steps below
      // then run as after a success.
      if (fault?.kind === 'unknown') {
        void tellUser(fault.message)
        const now = await findOwnLayout(reportName, name)
        if (now.kind === 'failed' || !isArrangedAs(now.reply, report)) return
      } else if (fault) return tellUser(`The layout isn't saved. ${fault.isTold ? 'Please save it again.' : fault.message}`)
      const layoutID = layoutId({ objName: reportName, prefName: name, userId, userName: '', prefValue: undefined })
      // From now on this is what `mayTake` compares with, so saving again under the same name
      // brings no question.
      this.opened = { layoutID, layoutName: name, layoutConfig: report }
      selectLayout(this.store, reportName, this.opened)
      // Without a network the list of today is what he finds.
      void getAllLayoutByObject(reportName)
    })

  /** Another layout of his that has the name would be gone, also what he has changed elsewhere in the one that is open here. */
  private async mayTake(name: string): Promise<boolean> {
    const { opened } = this
    // Asked anew for each saving, because another device may have written since the layout was
    // opened.
    const there = await findOwnLayout(this.reportName, name)
    if (there.kind === 'reply') {
      const other = there.reply
      // It may be taken unasked where nothing has the name, or where the server still has the
      // opened layout just as it was opened or saved here. If the search failed, the user is asked
      // too, with "may have".
      if (!other || (opened?.layoutID === layoutId(other) && isArrangedAs(other, opened.layoutConfig))) return true
    }
    const words = `You ${there.kind === 'reply' ? '' : 'may '}have saved another one as “${name}”.`
    return askUser('Replace the layout?', words, { yes: 'Replace', no: 'Keep it' })
  }

  /** Who presses twice opens and saves once. */
  private async busy(tool: string, work: () => Promise<void>): Promise<void> {
    // A second press is dropped, not queued, also that of the other tool: "Save" does nothing
    // while "Open" has its dialog open.
    if (this.busyWith) return
    this.busyWith = tool
    // Also after a failure, or both tools would stay disabled; the failure itself still reaches
    // the caller.
    await work().finally(() => {
      this.busyWith = ''
    })
  }

  /**
   * The component's own report is worked out afresh from its data and goes along with the current
   * one, so its fields are at hand even where the opened layout has left them out.
   */
  private readonly arrange = (): void => {
    const own = ownReport(this.reportData!)
    openFields({
      report: this.report,
      own,
      fields: fieldsFor([own, this.report], this.rows),
      until: this.until,
      // `isArranged` keeps a first layout that arrives late from replacing this.
      changed: (report) => {
        this.report = report
        this.isArranged = true
        this.show()
      },
    })
  }

  /**
   * The table is built only at the press, with all columns and in the order that the user sees.
   * The file is named by the title, or by the report name where there is none.
   */
  private readonly export = (): void => {
    const table = this.view?.whole?.()
    if (table) void saveTable(table, this.reportData?.title || this.reportName)
  }

  protected override render(): unknown {
    const { view, busyWith } = this
    if (!view || !this.reportData) return nothing
    // A button shows the turning drawing while its name equals `busyWith`, so the names given to
    // `busy` have to be the very words on the buttons.
    const tool = (name: string, drawing: string, run: () => void, more: { id?: string; off?: boolean } = {}): TemplateResult =>
      html`<button type="button" class="button upright" id=${more.id ?? nothing} ?disabled=${more.off} aria-busy=${busyWith === name} @click=${run}>
        ${icon(busyWith === name ? loader : drawing)}<span>${name}</span>
      </button>`
    // Of each pair only the button that would change something is shown. "Expand" is disabled
    // while `expanded` is undefined: no cell is chosen, or its line is no group. The view's
    // callback asks for a new rendering when this changes.
    const levels = view.hasLevels
      ? html`${
          view.expandedAll
            ? tool('Collapse All', foldVertical, () => view.expandAll(false), { id: 'pv-tab-collapse-all' })
            : tool('Expand All', unfoldVertical, () => view.expandAll(true), { id: 'pv-tab-expand-all' })
        }${
          view.expanded
            ? tool('Collapse', chevronUp, () => view.expand(false), { id: 'pv-tab-collapse' })
            : tool('Expand', chevronDown, () => view.expand(true), { id: 'pv-tab-expand', off: view.expanded === undefined })
        }`
      : nothing
    // Layouts are kept under the report name; without one there is nothing to open or save.
    const saving = this.reportName
      ? html`${tool('Open', folderOpen, this.chooseOne, { off: Boolean(busyWith) })}${tool('Save', saveDrawing, this.saveThis, { off: Boolean(busyWith) })}`
      : nothing
    return html`<div class="pv-component-cont">
      <div class="toolbar" role="toolbar" aria-label="Report">
        ${saving}${tool('Fields', tableProperties, this.arrange)}${view.table ? tool('Export', download, this.export) : nothing}${levels}
      </div>
      ${view.element}
    </div>`
  }
}
