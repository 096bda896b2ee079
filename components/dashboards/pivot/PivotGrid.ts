import { customElement } from 'lit/decorators.js'
import type { ComponentData } from '../data/componentRows.ts'
import { ownReport, type PivotReport } from './PivotReport.ts'
import { ReportWidget } from './ReportWidget.ts'

/** A component's rows as a table, in groups where its report has some. */
@customElement('pivot-grid')
export class PivotGrid extends ReportWidget {
  protected override readonly waitText = 'Datagrid will appear here'

  protected override reportOf(data: ComponentData): PivotReport {
    return ownReport({ ...data, viewType: 'grid' })
  }
}

/** Without groups. */
@customElement('simple-grid')
export class SimpleGrid extends PivotGrid {
  protected override reportOf(data: ComponentData): PivotReport {
    return { ...super.reportOf(data), type: 'flat' }
  }
}
