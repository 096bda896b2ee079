/*
 * Turns report rows into one chart and keeps it up to date. Before each drawing, chart() finds the
 * rows, has countGroups make labels and values of them and adds the settings. The first usable
 * result draws the chart into an element of its own, and later ones change that same chart.
 * Without labels a message takes its place.
 */
import { html, type PropertyValues } from 'lit'
import { customElement } from 'lit/decorators.js'
import type { Chart } from '../../../kit/charts/Chart.ts'
import { readChartSettings } from '../../../kit/charts/chartSettings.ts'
import { type DrawnChart, drawChart } from '../../../kit/charts/charts.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { type ComponentData, rowsIn } from '../data/componentRows.ts'
import { countGroups } from './countGroups.ts'

/** A ring with the number of all in its middle, or bars from 0 to 100. */
@customElement('chart-component')
export class ChartComponent extends HostElement {
  @input(undefined, { attribute: false }) reportData?: ComponentData
  /** "H_BAR" draws bars. */
  @input('type') type = ''
  @input(undefined, { attribute: false }) chartProperties?: object
  /** The member of the data that has the rows; as it comes, "data". */
  @input('dataArrayInput') dataArrayInput = ''
  /** The end of the dashboard around it. */
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /**
   * Made once and handed to Lit as it is, so the drawn chart outlives redraws and also times when
   * the message stands there instead.
   */
  private readonly area = document.createElement('div')
  private drawn?: DrawnChart
  private isNullData = true

  protected override willUpdate(_: PropertyValues<this>): void {
    const chart = this.chart()
    this.isNullData = !chart
    if (!chart) return
    // Only the first chart is drawn anew. Data that turns empty leaves the drawn one alone, so it
    // can be changed again when rows return.
    if (this.drawn) this.drawn.change(chart)
    else this.drawn = drawChart(this.area, chart, this.until)
  }

  private chart(): Chart | undefined {
    const { title = '', column_group, data } = this.reportData ?? {}
    // Rows are looked for in three places, in this order: the named member of reportData, the same
    // member inside its data, then data itself.
    const own = (this.reportData as Record<string, unknown> | undefined)?.[this.dataArrayInput]
    const counted = countGroups(rowsIn(own ?? (data as Record<string, unknown> | undefined)?.[this.dataArrayInput] ?? data), column_group)
    if (!counted?.labels.length) return undefined
    const { settings } = readChartSettings(this.chartProperties)
    const { labels, values, count } = counted
    const common = { title, categories: labels, series: [{ name: title, values }] }
    // Limits that are given win, even a 0, because ?? replaces only null and undefined.
    if (this.type === 'H_BAR')
      return { ...common, kind: 'bar', settings: { ...settings, min: settings.min ?? 0, max: settings.max ?? 100 } }
    // The count exists only where a "COUNT" column was asked for: with 2 different customers the
    // middle shows "2". A centre from the settings goes first.
    const centre = settings.centre ?? (count === undefined ? undefined : [String(count)])
    // Here a hole of 0 also becomes 70, as || replaces it, so a pie always comes out as a ring.
    return { ...common, kind: 'pie', settings: { ...settings, hole: settings.hole || 70, centre } }
  }

  protected override render(): unknown {
    return this.isNullData ? html`<div class="nodata-msg-cont empty">No data to display chart</div>` : this.area
  }
}
