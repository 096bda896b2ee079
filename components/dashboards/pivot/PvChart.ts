/*
 * Makes charts of a component's rows by overriding two steps of ReportWidget: the report is the
 * component's own, forced to the chart view, and once it is shown the total of a measure is
 * emitted.
 */
import { customElement } from 'lit/decorators.js'
import { input } from '../../host/HostElement.ts'
import type { ComponentData, Row } from '../data/componentRows.ts'
import { ownReport, type PivotReport } from './PivotReport.ts'
import { ReportWidget } from './ReportWidget.ts'
import { totalOf } from './sums.ts'

/** A component's rows as a chart; its host hears their total. */
@customElement('pv-chart')
export class PvChart extends ReportWidget {
  @input('chartType') chartType = ''
  protected override readonly waitText = 'pvChart will appear here'

  protected override reportOf(data: ComponentData): PivotReport {
    const report = ownReport({ ...data, viewType: 'charts' })
    // An empty `chartType` leaves the report's own type, which ownReport makes "bar" where the
    // component names none.
    return { ...report, type: this.chartType || report.type }
  }

  protected override shown({ slice }: PivotReport, rows: readonly Row[]): void {
    // Only the first measure is totalled; a report without measures emits nothing.
    const [measure] = slice.measures
    if (measure) this.emit('onGetData', totalOf(rows, measure))
  }
}

/** Columns, and the second measure as a line over them. */
@customElement('bar-line-chart')
export class BarLineChart extends PvChart {
  protected override reportOf(data: ComponentData): PivotReport {
    return { ...super.reportOf(data), type: 'column-line' }
  }
}
