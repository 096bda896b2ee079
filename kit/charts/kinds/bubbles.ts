import { formatShortNumber } from '../../texts/shortNumber.ts'
import { type ChartOption, colourOf, type DrawnPart, labelStyle, partsOf, rimmed } from './drawnPart.ts'

const smallest = 12

/** Three values a name: from left to right, from below, and its size. */
export function bubbles({ chart, look, width, height, marked }: DrawnPart): ChartOption {
  const { categories, series, settings = {} } = chart
  const [across, up, sizes] = series
  const most = Math.max(...(sizes?.values ?? []).map((value) => value ?? 0), 1)
  const largest = Math.min(54, height / 4)
  const text = labelStyle(look)
  const axis = (name: string | undefined, length: number) => ({
    type: 'value' as const,
    name,
    nameTextStyle: text,
    splitNumber: partsOf(length),
    axisLine: { show: false },
    axisTick: { show: false },
    axisLabel: { ...text, formatter: formatShortNumber },
    // Else half of the outermost bubble is cut off.
    boundaryGap: ['10%', '10%'] as [string, string],
  })
  return {
    grid: { outerBoundsMode: 'same', left: 4, right: 12, top: 24, bottom: settings.categoryTitle ? 20 : 4 },
    xAxis: {
      ...axis(settings.categoryTitle ?? across?.name, width),
      nameLocation: 'middle',
      nameGap: look.size * 2,
      splitLine: { show: false },
    },
    yAxis: {
      ...axis(settings.valueTitle ?? up?.name, height - 80),
      nameTextStyle: { ...text, align: 'left' },
      splitLine: { lineStyle: { color: look.line } },
    },
    series: [
      {
        type: 'scatter',
        data: categories.map((name, place) => ({
          name,
          value: [across?.values[place] ?? '-', up?.values[place] ?? '-'],
          // The area of a bubble tells its value, not its width.
          symbolSize: Math.max(smallest, largest * Math.sqrt(Math.max(sizes?.values[place] ?? 0, 0) / most)),
          itemStyle: {
            color: colourOf(look, place),
            opacity: 0.85,
            ...(marked?.category === place ? { borderColor: look.ink, borderWidth: 3 } : {}),
          },
        })),
        label: { ...rimmed(look), show: true, position: 'top', formatter: '{b}' },
        // A long name goes on to the right where the edge would cut it off.
        labelLayout: ({ labelRect }) => ({ hideOverlap: true, dx: Math.max(0, -labelRect.x) }),
      },
    ],
  }
}
