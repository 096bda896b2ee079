import { format } from 'echarts/core'
import { formatShortNumber } from '../../texts/shortNumber.ts'
import { type ChartOption, colourOf, type DrawnPart, labelStyle, tipStyle, toldApart } from './drawnPart.ts'

const mostRadius = 78

/** Slices on the left, and beside them what each is worth. */
export function pie({ chart, look, leads, width, marked }: DrawnPart): ChartOption {
  const { categories, series, settings = {} } = chart
  const values = series[0]?.values ?? []
  const text = labelStyle(look)
  const names = toldApart(categories)
  // Beside a ring in a tile there is no room for words: its tip has them.
  const legend = (settings.legend ?? true) && width > 2 * mostRadius + 100
  const radius = Math.min(mostRadius, width / 2 - 6)
  const middle = legend ? radius + 4 : width / 2
  const room = width - 2 * radius - 44
  const name = { ...text, width: Math.max(room - 48, 40) }
  const [large, ...small] = settings.centre ?? []
  return {
    legend: {
      show: legend,
      type: 'scroll',
      orient: 'vertical',
      left: 2 * radius + 24,
      top: 'middle',
      height: 160,
      itemGap: 14,
      itemWidth: 12,
      itemHeight: 12,
      icon: 'roundRect',
      textStyle: { ...text, rich: { name, value: { ...text, color: look.text, width: 44, align: 'right' } } },
      formatter: (shown: string) => {
        const place = names.indexOf(shown)
        const short = format.truncateText(shown, name.width, `500 ${look.size}px ${look.family}`, '…', {})
        return `{name|${short}}{value|${formatShortNumber(values[place] ?? 0)}}`
      },
    },
    graphic: large
      ? {
          type: 'text',
          x: middle,
          y: 84,
          style: {
            text: [`{large|${large}}`, ...small].join('\n'),
            align: 'center',
            verticalAlign: 'middle',
            lineHeight: look.size * 1.3,
            fill: look.soft,
            font: `500 ${look.size}px ${look.family}`,
            rich: { large: { fill: look.text, font: `600 ${look.size * 1.3}px ${look.family}`, lineHeight: look.size * 1.7 } },
          },
        }
      : [],
    tooltip: { ...tipStyle(look), show: !legend || !leads },
    series: [
      {
        type: 'pie',
        center: [middle, 84],
        radius: [(radius * (settings.hole ?? 0)) / 100, radius],
        label: { show: false },
        // Of hundreds of slices the lines between them would leave nothing.
        itemStyle: { borderColor: look.surface, borderWidth: Math.min(1.5, (1.5 * radius) / values.length) },
        emphasis: { scaleSize: 4 },
        data: values.map((value, place) => ({
          name: names[place],
          // Less than nothing has no slice. Where all are 0, they share the circle.
          value: Math.max(value ?? 0, 0),
          itemStyle: { color: colourOf(look, place), ...(marked?.category === place ? { borderColor: look.ink, borderWidth: 3 } : {}) },
        })),
      },
    ],
  }
}
