/*
 * Turns the reply into a bar chart with a bar for each user, as long as the number of that user's
 * sessions. The chart is drawn once and changed by later replies.
 */
import { html } from 'lit'
import { customElement } from 'lit/decorators.js'
import type { Chart } from '../../../kit/charts/Chart.ts'
import { type DrawnChart, drawChart } from '../../../kit/charts/charts.ts'
import type { AccountActivity } from '../../../wire/figures/hosted/accountActivity.ts'
import { nameOf } from './AccountActivityComponent.ts'
import { AccountEntry } from './AccountEntry.ts'

/** How often each user has signed in. */
@customElement('account-activity-graph')
export class AccountActivityGraphComponent extends AccountEntry {
  /**
   * Made outside the template, so renders put the same div back with the chart still in it.
   */
  private readonly area = document.createElement('div')
  private drawn?: DrawnChart

  protected draw({ ACTIVITY_DATA: users = [] }: AccountActivity): unknown {
    // Leaves area and drawn untouched, so a later reply with users can go on with the earlier
    // chart.
    if (users.length === 0) return html`<p class="empty">No data found</p>`
    const chart: Chart = {
      kind: 'bar',
      title: 'Sessions',
      categories: users.map(nameOf),
      series: [{ name: 'Sessions', values: users.map(({ SESSIONS = [] }) => SESSIONS.length) }],
    }
    if (this.drawn) this.drawn.change(chart)
    else this.drawn = drawChart(this.area, chart, this.ended)
    return html`<section class="card">${this.area}</section>`
  }
}
