/*
 * Turns a chart into a heat map whose categories are the columns and whose series are the rows,
 * the first one on top. Each value becomes a point of column, row and worth, and `rangeOf` and
 * `shades` set the colours between the least and the greatest. An undefined value gives no point,
 * so its place stays empty and the others keep theirs.
 */
import { formatShortNumber } from '../../texts/shortNumber.ts'
import { type ChartOption, type DrawnPart, labelStyle, rangeOf, shades } from './drawnPart.ts'

/** A heat map: the more a cell is worth, the stronger its colour. */
export function cells({ chart, look, height, marked }: DrawnPart): ChartOption {
  const { categories, series } = chart
  const text = labelStyle(look)
  const axis = { type: 'category' as const, axisLine: { show: false }, axisTick: { show: false }, axisLabel: text }
  return {
    grid: { outerBoundsMode: 'same', left: 0, right: 0, top: 22, bottom: 0 },
    xAxis: { ...axis, data: [...categories], position: 'top' },
    yAxis: { ...axis, data: series.map(({ name }) => name), inverse: true },
    visualMap: { show: false, ...rangeOf(chart), inRange: { color: shades(look) } },
    series: [
      {
        type: 'heatmap',
        data: series.flatMap(({ values }, line) =>
          values.flatMap((value, column) =>
            value === undefined
              ? []
              : [
                  {
                    value: [column, line, value],
                    itemStyle: marked?.category === column && marked.series === line ? { borderColor: look.ink } : {},
                  },
                ],
          ),
        ),
        itemStyle: { borderColor: look.surface, borderWidth: 2, borderRadius: 6 },
        label: {
          ...text,
          show: height / series.length > look.size * 1.5,
          color: look.text,
          // A point holds column, row and worth in that order, so index 2 is written: [3, 1, 250]
          // shows the 250.
          formatter: ({ value }) => formatShortNumber((value as number[])[2]!),
        },
      },
    ],
  }
}
