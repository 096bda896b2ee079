/*
 * Draws the first series as a pie or ring, with a legend that lists names and values beside or
 * below it. `placeRing` settles the room first, and the sizes of hole, letters and name column
 * follow from it. Slices, legend and tip find each other by place in `values`, `names` and
 * `categories`, so these must keep the same order. Slices show only gains, or only losses where
 * there is no gain, while legend and tip write the values with their own sign.
 */
import { format } from 'echarts/core'
import { formatShortNumber } from '../../texts/shortNumber.ts'
import { writeFigure } from '../../texts/writeFigure.ts'
import { gapOfNames, placeRing } from '../placeRing.ts'
import { type ChartOption, colourOf, type DrawnPart, fontOf, labelStyle, tipStyle, toldApart } from './drawnPart.ts'

/** Slices, and what each is worth. */
export function pie({ chart, look, leads, width, height, marked }: DrawnPart): ChartOption {
  const { categories, series, settings = {} } = chart
  const values = series[0]?.values ?? []
  // Where there are losses alone, the slices are theirs.
  const sign = values.some((value) => value && value > 0) ? 1 : -1
  const text = labelStyle(look)
  const names = toldApart(categories)
  // `place` is undefined where the legend is turned off or has no room; the legend is then hidden
  // and the tip is shown.
  const { radius, middle, names: place } = placeRing(chart, width, height)
  const value = { ...text, color: look.text, width: look.size * 3.4, align: 'right' as const }
  // What the value column and 24 pixels leave of the legend, but at least 40: 200 wide at size 13
  // gives 200 - 44.2 - 24 = 131.8.
  const name = { ...text, width: Math.max((place?.width ?? 0) - value.width - 24, 40) }
  const [large, ...small] = settings.centre ?? []
  // The setting is a percentage of the radius: 60 of a radius of 78 is 46.8, and 0 leaves a full
  // pie.
  const hole = (radius * (settings.hole ?? 0)) / 100
  // Letters shrink with a small hole: one of 30 gives 10 pixels at most. Without a hole the radius
  // counts.
  const letter = Math.min(look.size, (hole || radius) / 3)
  const tip = (point: unknown): string => {
    const { dataIndex } = point as { dataIndex: number }
    const own = values[dataIndex]
    // Takes the name from `categories`, so it is whole and without the signs that `toldApart`
    // adds.
    return `${categories[dataIndex]}\n${own === undefined ? '-' : writeFigure(own, 0, 6)}`
  }
  return {
    legend: {
      ...place,
      show: Boolean(place),
      type: 'scroll',
      orient: 'vertical',
      itemGap: gapOfNames,
      itemWidth: 12,
      itemHeight: 12,
      pageIconSize: 20,
      pageButtonGap: 8,
      pageIconColor: look.text,
      pageIconInactiveColor: look.line,
      pageTextStyle: text,
      icon: 'roundRect',
      textStyle: { ...text, lineHeight: look.size + 1, rich: { name, value } },
      formatter: (shown: string) => {
        // Works for repeated names only because `names` are told apart; otherwise each would find
        // the first one's value.
        const own = values[names.indexOf(shown)]
        const short = format.truncateText(shown, name.width, fontOf(look), '…', {})
        return `{name|${short}}{value|${own === undefined ? '-' : formatShortNumber(own)}}`
      },
    },
    graphic: large
      ? {
          type: 'text',
          x: middle[0],
          y: middle[1],
          style: {
            text: [`{large|${large}}`, ...small].join('\n'),
            align: 'center',
            verticalAlign: 'middle',
            lineHeight: letter * 1.3,
            fill: look.soft,
            font: `500 ${letter}px ${look.family}`,
            rich: { large: { fill: look.text, font: `600 ${letter * 1.3}px ${look.family}`, lineHeight: letter * 1.7 } },
          },
        }
      : [],
    // Names that have no room stand in the tip. Beside its value a long one would be wider than the chart.
    tooltip: { ...tipStyle(look), show: settings.tip || !place || !leads, formatter: tip },
    series: [
      {
        type: 'pie',
        center: middle,
        radius: [hole, radius],
        label: { show: false },
        // Of hundreds of slices the lines between them would leave nothing.
        itemStyle: { borderColor: look.surface, borderWidth: Math.min(1.5, (1.5 * radius) / values.length) },
        emphasis: { scaleSize: 4 },
        data: values.map((value, place) => ({
          name: names[place],
          // Beside gains, a loss has no slice. Where all are 0, they share the circle.
          value: Math.max(sign * (value ?? 0), 0),
          itemStyle: { color: colourOf(look, place), ...(marked?.category === place ? { borderColor: look.ink, borderWidth: 3 } : {}) },
        })),
      },
    ],
  }
}
