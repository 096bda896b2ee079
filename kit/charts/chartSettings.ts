import { readFigure } from '../texts/readFigure.ts'
import type { Chart, ChartKind, ChartSettings } from './Chart.ts'
import { kindIn } from './chartKinds.ts'

interface NamedKind {
  kind: ChartKind
  stacked: boolean
  /** In percent of the radius. */
  hole: number
}

/** A kind of chart by the word in its name ("StackedColumn", "H_BAR", "doughnut"); without one, columns. */
export const namedKind = (name: string): NamedKind => ({
  kind: kindIn(name),
  stacked: /stack/i.test(name),
  hole: /doughnut|donut|ring/i.test(name) ? 60 : 0,
})

/** The members of an object by their names in small letters: servers write them in any case. */
export const anyCase = (words: object | undefined): Record<string, unknown> =>
  Object.fromEntries(Object.entries(words ?? {}).map(([name, value]) => [name.toLowerCase(), value]))

const yes = (value: unknown): boolean | undefined =>
  value === undefined || value === null || value === '' ? undefined : /^(1|y|yes|true)$/i.test(String(value).trim())
const words = (value: unknown): string | undefined => (typeof value === 'string' && value.trim()) || undefined

/** What a server says about the look of a chart, whichever of its descriptions it comes from. */
export function readChartSettings(properties: object | undefined): Pick<Chart, 'kind' | 'title'> & { settings: ChartSettings } {
  const given = anyCase(properties)
  const { kind, stacked, hole } = namedKind(String(given.chart_type ?? given.charttype ?? given.type ?? ''))
  const radius = readFigure(String(given.innerradius ?? given.cutoutpercentage ?? '').replace('%', ''))
  const centre = words(given.displaytext)
  const settings: ChartSettings = {
    stacked,
    legend: yes(given.showlegend ?? given.legenddisplay),
    labels: yes(given.showvalues ?? given.showvalue ?? given.labeldisplay),
    categoryTitle: words(given.xaxisname),
    valueTitle: words(given.yaxisname),
    min: readFigure(given.minvalue),
    max: readFigure(given.maxvalue),
    hole: radius ?? hole,
    centre: centre ? [centre] : undefined,
    // 0 stands for no limit.
    shown: readFigure(given.maxcolumns) || undefined,
    byPercent: yes(given.mapbypercent),
  }
  return { kind, title: words(given.caption) ?? '', settings }
}
