/*
 * Turns a report component and its rows into the `Chart` that `drawFigures.ts` hands to
 * `drawChart`. The component's column groups decide what each column becomes: a category, a series
 * or the total in the middle. Categories and values are both read row by row, so index n in either
 * stands for row n; a tapped point is traced back to its row that way.
 */
import type { Chart, Series } from '../../../kit/charts/Chart.ts'
import { namedKind, readChartSettings } from '../../../kit/charts/chartSettings.ts'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import { formatShortNumber } from '../../../kit/texts/shortNumber.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportColumn, ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { columnsFor, subTitleValTotal } from './totals.ts'

/**
 * Looked up by the component's type in lower case; a type that isn't here takes the kind from the
 * chart's own settings.
 */
const kinds: Record<string, Chart['kind']> = { map: 'regions', bubble: 'bubble' }

const valuesIn = (rows: readonly FigureRow[], { name }: ReportColumn): Series['values'] => rows.map((row) => readFigure(row[name]))

/**
 * A `parentAxis` that begins with "s" in either case puts the series on the second axis; whatever
 * else it says, even nothing, means the first.
 */
const seriesOf = (rows: readonly FigureRow[], column: ReportColumn): Series => ({
  name: column.caption,
  values: valuesIn(rows, column),
  kind: column.renderAs && namedKind(column.renderAs).kind === 'line' ? 'line' : undefined,
  axis: /^s/i.test(column.parentAxis) ? 'second' : 'first',
})

/** A component and its rows as a chart: its first group names the rows, the others have their values. */
export function chartOf(component: ReportComponent, rows: readonly FigureRow[]): Chart {
  const { kind, settings } = readChartSettings(component.chartProperties)
  const [category] = columnsFor(component, 'x-axis')
  // The order counts: in a bubble chart the first of these captions becomes the title of the
  // category axis and the second that of the value axis.
  const columns = [...columnsFor(component, 'y-axis'), ...columnsFor(component, 'size')]
  const drawn = kinds[component.type.toLowerCase()] ?? kind
  const [summed] = columnsFor(component, 'subtitle')
  const total = settings.hole && summed ? subTitleValTotal(component, rows) : undefined
  // `summed!` holds because `total` is only set where there is a summed column. A total that can't
  // be read leaves the centre of the settings in place.
  const centre = total === undefined ? settings.centre : [formatShortNumber(total), summed!.caption]
  const axes = drawn === 'bubble' ? { categoryTitle: columns[0]?.caption, valueTitle: columns[1]?.caption } : {}
  // In `settings` the later spread wins: titles from the settings replace the captions, and the
  // computed centre replaces theirs.
  return {
    kind: drawn,
    title: component.title,
    categories: rows.map((row) => row[category?.name ?? ''] ?? ''),
    series: columns.map((column) => seriesOf(rows, column)),
    settings: { ...axes, ...settings, centre },
  }
}
