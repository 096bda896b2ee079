/*
 * Turns a chart configuration into the common Chart form, with categories, series values and links
 * each built from the same rows, so that equal positions belong together. Title and settings are
 * read first; then a pie returns early with one series, and the rest becomes one series per graph.
 */
import { objectsIn } from '../texts/jsonValues.ts'
import { readFigure } from '../texts/readFigure.ts'
import type { Chart, Series } from './Chart.ts'
import { namedKind, readChartSettings } from './chartSettings.ts'

const text = (value: unknown): string => String(value ?? '')

/**
 * A chart from a configuration with its rows in "dataProvider": a pie, or graphs over the categories. `given`: "pie", "serial", "stack";
 * anything else leaves it to the configuration.
 */
export function readSerialChart(config: Record<string, unknown>, given = ''): Chart {
  const kind = `${given} ${text(config.type)}`
  const rows = objectsIn(config.dataProvider)
  // A row without a link keeps its place as undefined, or later links would slide to the wrong
  // value.
  const linksOf = (field: unknown): Series['links'] => rows.map((row) => text(row[text(field)]) || undefined)
  const { title, settings } = readChartSettings(config)
  const legend = config.legend instanceof Object ? true : settings.legend
  if (/pie/i.test(kind)) {
    const value = text(config.valueField) || 'value'
    // With no category field, the first key of the first row other than the value field names the
    // slices: { value: 3, land: 'A' } gives "land".
    const name = text(config.categoryField) || Object.keys(rows[0] ?? {}).find((field) => field !== value) || ''
    const labels = objectsIn(config.allLabels)
    return {
      kind: 'pie',
      title,
      categories: rows.map((row) => text(row[name])),
      series: [{ name: title || value, values: rows.map((row) => readFigure(row[value])), links: linksOf(config.urlField) }],
      settings: { ...settings, legend, centre: labels.map((label) => text(label.text)).filter(Boolean) },
    }
  }
  const category = text(config.categoryField) || 'category'
  const graphs = objectsIn(config.graphs)
  // Without graphs the configuration itself stands for a single one.
  const drawn = graphs.length ? graphs : [{ valueField: config.valueField ?? 'value' }]
  const series = drawn.map((graph): Series => {
    const field = text(graph.valueField)
    return {
      name: text(graph.title) || field,
      values: rows.map((row) => readFigure(row[field])),
      links: linksOf(graph.urlField ?? config.urlField),
      kind: namedKind(text(graph.type)).kind === 'line' ? 'line' : 'column',
    }
  })
  // The chart stays "column" even when some graphs are lines, since each series carries its own
  // kind.
  return {
    kind: 'column',
    title,
    categories: rows.map((row) => text(row[category])),
    series,
    settings: { ...settings, legend, stacked: settings.stacked || /stack/i.test(kind) },
  }
}
