import { formatShortNumber } from '../../texts/shortNumber.ts'
import { lowestBar, mostBars } from '../chartKinds.ts'
import { type ChartOption, colourOf, type DrawnPart, inTwoLines, labelStyle, partsOf, rimmed, tipStyle, toldApart } from './drawnPart.ts'

/** How high the strip below columns is that pushes them. */
export const zoomBar = 6

/** Columns, bars and lines: categories along one axis, values along the other. */
export function axes({ chart, look, leads, width, height, marked, from, to }: DrawnPart): ChartOption {
  const { kind, categories, series, settings = {} } = chart
  const lies = kind === 'bar'
  const single = series.length === 1
  const labelled = settings.labels ?? (single && kind !== 'line')
  const columns = settings.stacked ? 1 : series.filter((one) => (one.kind ?? kind) !== 'line').length
  // Where each value stands beside what is drawn of it, its axis says nothing more.
  const scaled = !(labelled && single)
  const second = series.some(({ axis }) => axis === 'second')
  const room = width - (scaled ? 44 : 8) - (second ? 44 : 0)
  // A narrower column has no room for a label that can be read.
  const fitting = lies
    ? Math.min(mostBars, Math.floor((height - 24) / lowestBar(look.size)))
    : Math.floor(room / Math.max(look.size * 3.5, columns * 18))
  const shown = to === undefined ? Math.min(settings.shown ?? Math.max(1, fitting), categories.length) : to - from + 1
  const moves = shown < categories.length
  const text = labelStyle(look)

  const categoryAxis = {
    type: 'category' as const,
    data: [...categories],
    name: settings.categoryTitle,
    nameLocation: 'middle' as const,
    nameTextStyle: text,
    inverse: lies,
    axisTick: { show: false },
    axisLine: { show: false },
    axisLabel: {
      ...text,
      lineHeight: look.size * 1.2,
      interval: 0,
      ...(lies
        ? { overflow: 'truncate' as const, width: Math.min(180, width * 0.4) }
        : { formatter: (name: string) => inTwoLines(name, room / shown - 4, look) }),
    },
  }
  const valueAxis = (name: string | undefined, lined: boolean) => ({
    type: 'value' as const,
    name,
    nameTextStyle: { ...text, align: lined ? ('left' as const) : ('right' as const) },
    // A value beyond the range that was set is no less to be seen.
    min: settings.min === undefined ? undefined : ({ min }: { min: number }) => Math.min(min, settings.min!),
    // Losses are measured from nothing, too, not from the least of them.
    max: settings.max === undefined && scaled ? undefined : ({ max }: { max: number }) => Math.max(max, settings.max ?? 0),
    splitNumber: partsOf(lies ? width * 0.6 - 44 : height - 80),
    splitLine: { show: lined && scaled, lineStyle: { color: look.line } },
    axisLabel: { ...text, show: scaled, formatter: formatShortNumber },
  })
  const values = [valueAxis(settings.valueTitle, true), ...(second ? [valueAxis(settings.secondTitle, false)] : [])]

  const names = toldApart(series.map(({ name }) => name))
  const drawn = series.map((one, place) => {
    const line = (one.kind ?? kind) === 'line'
    const isInside = settings.stacked && !line
    const colour = colourOf(look, place)
    const base = {
      name: names[place],
      color: colour,
      stack: isInside ? 'all' : undefined,
      data: one.values.map((value, category) => ({
        value: value ?? '-',
        ...(marked?.category === category && marked.series === place ? { itemStyle: { color: look.ink }, symbolSize: 14 } : {}),
      })),
      [lies ? 'xAxisIndex' : 'yAxisIndex']: one.axis === 'second' ? 1 : 0,
      label: {
        ...(isInside ? rimmed(look) : text),
        show: labelled,
        position: isInside ? ('inside' as const) : lies ? ('right' as const) : ('top' as const),
        formatter: ({ value }: { value: unknown }) => (typeof value === 'number' ? formatShortNumber(value) : ''),
      },
      labelLayout: { hideOverlap: true },
    }
    return line
      ? { ...base, type: 'line' as const, symbol: 'circle', symbolSize: 8, lineStyle: { width: 2.5 } }
      : { ...base, type: 'bar' as const, barMaxWidth: 48, barCategoryGap: '30%', itemStyle: { borderRadius: settings.stacked ? 0 : 4 } }
  })

  const legend = settings.legend ?? !single
  return {
    grid: {
      outerBoundsMode: 'same',
      left: 4,
      right: lies && labelled ? 44 : 4,
      top: (legend ? 28 : 0) + (settings.valueTitle || (labelled && !lies) ? 24 : 4),
      bottom: moves && !lies ? 14 : 4,
    },
    ...(lies ? { xAxis: values, yAxis: categoryAxis } : { xAxis: categoryAxis, yAxis: values }),
    legend: { show: legend, type: 'scroll', top: 0, left: 0, itemWidth: 12, itemHeight: 12, icon: 'roundRect', textStyle: text },
    // Whoever taps a labelled point to see more gets what lies behind it.
    tooltip: { ...tipStyle(look), show: settings.tip || !(labelled && leads), trigger: 'axis' },
    dataZoom: moves ? pushing(lies, from, Math.min(from + shown, categories.length) - 1, look.line) : [],
    series: drawn as ChartOption['series'],
  }
}

/** Beside bars that lie the finger scrolls the page, and only this strip pushes the bars: it is as wide as a thumb needs, and looks thin. */
const thumb = 44
const thinBar = (colour: string) => {
  const edge = 1 - 6 / thumb
  const stops = [
    [0, 'transparent'],
    [edge, 'transparent'],
    [edge, colour],
    [1, colour],
  ] as const
  return { type: 'linear' as const, x: 0, y: 0, x2: 0, y2: 1, colorStops: stops.map(([offset, color]) => ({ offset, color })) }
}

/** A finger pushes the categories along, and a bar shows that there are more. */
function pushing(lies: boolean, startValue: number, endValue: number, colour: string): ChartOption['dataZoom'] {
  const common = { [lies ? 'yAxisIndex' : 'xAxisIndex']: 0, startValue, endValue, zoomLock: true }
  return [
    { ...common, type: 'inside', zoomOnMouseWheel: false, preventDefaultMouseMove: false, disabled: lies },
    {
      ...common,
      type: 'slider',
      ...(lies ? { right: 0, width: thumb } : { bottom: 0, height: zoomBar }),
      showDetail: false,
      showDataShadow: false,
      brushSelect: false,
      handleSize: 0,
      moveHandleSize: 0,
      borderColor: 'transparent',
      borderRadius: 3,
      fillerColor: lies ? thinBar(colour) : colour,
    },
  ]
}
