/*
 * Lists past calls with what was ordered or, under the template "COURSE_HISTORY", courses with a
 * button for the rest. The getter settles template and rows together, from the element's own
 * inputs or from dashboardData, and render picks the drawing by the template that comes out. The
 * one piece of state, showAll, matters to the courses alone.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import type { PastCall } from '../../../wire/figures/hosted/calls.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { rowsIn } from '../data/componentRows.ts'
import { drawPastCall } from './drawPastCall.ts'

/**
 * The columns of a course aren't fixed; drawCourse goes by their order.
 */
type Course = Readonly<Record<string, unknown>>

interface HistoryData {
  template?: string
  data?: unknown
}

/** Of more courses the first ones are enough, until somebody asks. */
const few = 2

/** What was ordered at each call; with "COURSE_HISTORY" the courses that somebody has taken. */
@customElement('history-list')
export class HistoryListComponent extends HostElement {
  @input('template') template = ''
  @input(undefined, { attribute: false }) callHistory?: readonly PastCall[]
  @input(undefined, { attribute: false }) courseHistory?: readonly Course[]
  /** Rows and template, where a dashboard shows the list. */
  @input(undefined, { attribute: false }) dashboardData?: HistoryData
  @state() private showAll = false

  private get given(): { template: string; rows: readonly object[] } {
    // A template from the dashboard goes before the element's own. With the rows it is the other
    // way round: a list given to the element wins, even an empty one, because ?? moves on to the
    // dashboard's data only for null or undefined.
    const { template = this.template, data } = this.dashboardData ?? {}
    const rows = template === 'COURSE_HISTORY' ? this.courseHistory : this.callHistory
    return { template, rows: rows ?? rowsIn(data) }
  }

  protected override render(): unknown {
    const { template, rows } = this.given
    if (template === 'COURSE_HISTORY') return this.drawCourses(rows as readonly Course[])
    return rows.length
      ? html`<div class="history">${(rows as readonly PastCall[]).map((call) => html`<article class="pastCall">${drawPastCall(call)}</article>`)}</div>`
      : html`<p class="empty">No calls yet</p>`
  }

  private showMore(): void {
    this.showAll = !this.showAll
  }

  private drawCourses(courses: readonly Course[]): TemplateResult {
    if (!courses.length) return html`<p class="empty">No courses yet</p>`
    // An end of undefined makes slice go to the end of the list. Of three courses, two are shown
    // at first and three after the tap.
    const shown = courses.slice(0, this.showAll ? undefined : few)
    return html`<div class="list">${shown.map(drawCourse)}</div>
      ${
        courses.length > few
          ? html`<button type="button" class="button" @click=${() => this.showMore()}>${this.showAll ? 'Show Less' : 'Show More'}</button>`
          : nothing
      }`
  }
}

/** The first value is the name of the course, whatever the others are. */
function drawCourse(course: Course): TemplateResult {
  // Object.values keeps the order in which the fields were set, so the name has to come first in
  // the record. { name: "Tea", level: 2, end: null } shows "Tea" with "2" below it, since empty
  // values drop out.
  const [name, ...others] = Object.values(course).map((value) => String(value ?? ''))
  return html`<div class="row short"><span><strong>${name}</strong><small>${others.filter(Boolean).join(' · ')}</small></span></div>`
}
