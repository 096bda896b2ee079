import { readFigure } from '../texts/readFigure.ts'
import type { Chart, Series } from './Chart.ts'
import { anyCase, namedKind, readChartSettings } from './chartSettings.ts'

type Row = Record<string, unknown>

/** One entry alone may stand there without its list. */
const list = (value: unknown): Row[] => (Array.isArray(value) ? value : [value]).filter((one) => one instanceof Object).map(anyCase)
/** Values and their names belong together by their places: an empty entry keeps its own. */
const placed = (value: unknown): Row[] =>
  Array.isArray(value) ? value.map((one) => (one instanceof Object ? anyCase(one) : {})) : list(value)
const text = (value: unknown): string => String(value ?? '')

const linksOf = (points: Row[]): (string | undefined)[] => points.map(({ link }) => text(link) || undefined)

/** A chart from a configuration with "chart", "categories" and "dataset". `file` names its kind: "heatmap", "india", "MSColumn". */
export function readKitChart(config: object, file: string): Chart {
  const given = anyCase(config)
  const { title, settings } = readChartSettings(given.chart as object)
  const { kind, stacked, hole } = namedKind(file)
  const sets = list(given.dataset)
  const common = { kind, title, settings: { ...settings, stacked, hole: settings.hole || hole } }
  if (kind === 'heat') return { ...common, ...readCells(given, sets) }

  const [names] = list(given.categories)
  const points = list(given.data)
  // A map and a pie have one series, whose points bring their names.
  if (!sets.length || !names) {
    const own = points.length ? points : list(sets[0]?.data)
    return {
      ...common,
      categories: own.map(({ label, id, name }) => text(label ?? id ?? name)),
      series: [{ name: text(sets[0]?.seriesname) || title, values: own.map(({ value }) => readFigure(value)), links: linksOf(own) }],
    }
  }
  return {
    ...common,
    categories: placed(names.category).map(({ label, name }) => text(label ?? name)),
    series: sets.map(({ seriesname, renderas, parentyaxis, data }): Series => {
      const drawnAs = namedKind(text(renderas)).kind
      return {
        name: text(seriesname),
        values: placed(data).map(({ value }) => readFigure(value)),
        links: linksOf(placed(data)),
        kind: renderas && (drawnAs === 'line' || drawnAs === 'column') ? drawnAs : undefined,
        axis: /^s/i.test(text(parentyaxis)) ? 'second' : 'first',
      }
    }),
  }
}

/** The points of a heat map say their row and column. */
function readCells({ rows, columns }: Row, sets: Row[]): Pick<Chart, 'categories' | 'series'> {
  const points = sets.flatMap(({ data }) => list(data))
  const names = (given: unknown, inside: string, of: string): { id: string; label: string }[] => {
    const [around] = list(given)
    const known = list(around?.[inside] ?? given).map(({ id, label }) => ({ id: text(id ?? label), label: text(label ?? id) }))
    return known.length ? known : [...new Set(points.map((point) => text(point[of])))].map((id) => ({ id, label: id }))
  }
  const across = names(columns, 'column', 'columnid')
  return {
    categories: across.map(({ label }) => label),
    series: names(rows, 'row', 'rowid').map((row) => ({
      name: row.label,
      values: across.map((column) =>
        readFigure(points.find(({ rowid, columnid }) => text(rowid) === row.id && text(columnid) === column.id)?.value),
      ),
    })),
  }
}
