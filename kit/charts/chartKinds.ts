import type { Chart, ChartKind } from './Chart.ts'
import { letterSize } from './look.ts'
import { placeRing } from './placeRing.ts'

interface KnownOfKind {
  /** Servers name their charts by such a word: "StackedColumn", "H_BAR". */
  word: RegExp
  /** In pixels. Left out: as high as its card has room for. */
  height?(chart: Chart, width: number): number
  /** One point for each category: further series say more about it. */
  hasOnePointEach?: true
}

/** Of more bars, the user pushes the others in. */
export const mostBars = 15
/** By the size of its label. */
export const lowestBar = (letter: number): number => letter * 1.5

function heightOfBars({ categories, series, settings = {} }: Chart): number {
  const shown = Math.min(categories.length, settings.shown ?? mostBars)
  return 24 + shown * Math.max(36, lowestBar(letterSize()), settings.stacked ? 0 : series.length * 18 + 8)
}

/** What the page must know of a kind before its drawing has come. Of several words in a name the first one here counts. */
export const chartKinds: Readonly<Record<ChartKind, KnownOfKind>> = {
  pie: { word: /pie|doughnut|donut|ring/i, height: (chart, width) => placeRing(chart, width).height, hasOnePointEach: true },
  heat: { word: /heat/i, height: ({ series }) => 24 + series.length * 34 },
  regions: { word: /india|map|region/i, height: () => 350, hasOnePointEach: true },
  bubble: { word: /bubble|scatter/i, hasOnePointEach: true },
  column: { word: /column/i },
  line: { word: /line|area/i },
  bar: { word: /bar/i, height: heightOfBars },
}

/** What grows with its card is at least so high. */
const leastHeight = 220

/** Before anything is drawn, so that what stands below a chart doesn't jump. */
export const chartHeight = (chart: Chart, width: number): number => chartKinds[chart.kind].height?.(chart, width) ?? leastHeight

/** The kind that a name stands for; without a known word, columns. */
export const kindIn = (name: string): ChartKind =>
  (Object.keys(chartKinds) as ChartKind[]).find((kind) => chartKinds[kind].word.test(name)) ?? 'column'
