/*
 * Turns the data that a dashboard hands over into a report and draws it, by a `ReportView` or by
 * the server's own row template. New data pass through `willUpdate` into `take`, which asks the
 * subclass for the report and fills the view before `render` picks what to draw. Taps on either
 * form leave as the same two events, the chosen row first and then the lead to the report behind
 * it.
 */
import { html, type PropertyValues } from 'lit'
import '../../host/DynamicTemplate.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { type ComponentData, type Row, rowsIn } from '../data/componentRows.ts'
import { meantBy } from '../data/DrillDownRequest.ts'
import type { PivotReport } from './PivotReport.ts'
import { ReportView } from './ReportView.ts'

/** Rows of a component as a report that stays as it came. A tap chooses the row, for links, and leads to the report behind it where there is one. */
export abstract class ReportWidget extends HostElement {
  @input(undefined, { attribute: false }) reportData?: ComponentData
  /** The same data: some dashboards hand them over by this name. */
  @input(undefined, { attribute: false }) dashboardData?: ComponentData
  /** The end of the dashboard around it. */
  @input(undefined, { attribute: false }) until = new AbortController().signal
  protected view?: ReportView
  private template?: string
  private rows: readonly Row[] = []

  /**
   * Where both names carry data, `dashboardData` wins.
   */
  protected get given(): ComponentData | undefined {
    return this.dashboardData ?? this.reportData
  }

  protected abstract readonly waitText: string
  protected abstract reportOf(data: ComponentData): PivotReport
  protected shown(_report: PivotReport, _rows: readonly Row[]): void {}

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (this.given && (changed.has('reportData') || changed.has('dashboardData'))) this.take(this.given)
  }

  private take(data: ComponentData): void {
    const rows = rowsIn(data.data)
    const report = this.reportOf(data)
    // The view is made once, with the first data, and kept for later ones. Its tap handler reads
    // `given` at the time of the tap, so it uses the link of the newest data.
    this.view ??= new ReportView(this.until, () => {}, {
      leads: Boolean(data.linkMetadata),
      onTap: (meaning, row) => {
        const { linkMetadata } = this.given ?? {}
        // A tap on a group or a sum has no single row, so a row is made up from what it stands
        // for.
        if (row || meaning) this.emit('onRowSelect', row ?? meantBy(meaning))
        if (linkMetadata && meaning) this.emit('onDrillDown', { linkMetadata, ...meaning })
      },
    })
    this.template = data.template
    this.rows = rows
    // With a template the view isn't drawn and gets no rows, but `shown` still runs for the
    // subclass.
    if (!data.template) this.view.show(report, rows, data.title ?? '')
    this.shown(report, rows)
  }

  protected override render(): unknown {
    if (!this.view) return html`<p>${this.waitText}</p>`
    if (!this.template) return this.view.element
    const choose = ({ detail }: CustomEvent<Row>): void => this.emit('onRowSelect', detail)
    const lead = ({ detail }: CustomEvent<object>): void => this.emit('onDrillDown', { linkMetadata: this.given?.linkMetadata, ...detail })
    return html`<div class="dynamicTable">
      <dynamic-template template=${this.template} .context=${this.rows} @onRowSelect=${choose} @onDrillDown=${lead}></dynamic-template>
    </div>`
  }
}
