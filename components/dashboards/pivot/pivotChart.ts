import type { Chart, Mark } from '../../../kit/charts/Chart.ts'
import { chartKinds } from '../../../kit/charts/chartKinds.ts'
import { namedKind } from '../../../kit/charts/chartSettings.ts'
import { blank, type Row } from '../data/componentRows.ts'
import type { DrillDownRequest } from '../data/DrillDownRequest.ts'
import { meaningOf, Pivot, whole } from './Pivot.ts'
import { nameOfMeasure, type PivotReport } from './PivotReport.ts'
import { resultOf } from './sums.ts'

interface PivotChart {
  chart: Chart
  meaningOf(point: Mark): DrillDownRequest
}

/** A report as a chart: its first level along the axis, and a series for each column and measure. `leads`: there is a report behind each point. */
export function pivotChart(report: PivotReport, rows: readonly Row[], title: string, leads = false): PivotChart {
  const { measures } = report.slice
  const { kind, stacked, hole } = namedKind(report.type)
  const levels = report.slice.rows.slice(0, 1)
  // A ring has no room for a second column: it shows what all of them come to.
  const across = chartKinds[kind].hasOnePointEach ? [] : report.slice.columns
  const { all, columns } = new Pivot({ ...report, slice: { ...report.slice, rows: levels, columns: across } }, rows)
  const groups = levels.length ? all.groups : [{ ...all, name: 'Total' }]
  const shown = columns.length ? columns : [{ key: whole, path: [] }]
  const chart: Chart = {
    kind,
    title,
    categories: groups.map(({ name }) => name || blank),
    series: shown.flatMap(({ key, path }) =>
      measures.map((measure, place) => ({
        name: [
          ...path.map((part) => part || blank),
          ...(measures.length > 1 || !across.length || measure.saysWay ? [nameOfMeasure(measure)] : []),
        ].join(' · '),
        // The second measure of columns with a line is mostly of another size.
        ...(report.type === 'column-line' && place ? { kind: 'line' as const, axis: 'second' as const } : {}),
        values: groups.map(({ sums }) => resultOf(sums.get(key)?.[place], measure)),
      })),
    ),
    settings: { stacked, hole, tip: !leads },
  }
  return {
    chart,
    meaningOf: ({ category, series }) => meaningOf(report, groups[category]!.path, shown[Math.floor(series / measures.length)]!.path),
  }
}
