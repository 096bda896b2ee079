/*
 * Lists upload jobs with their progress and polls the server for those that still run. New
 * dashboardData becomes the list of jobs, and wait() sets a timer that leads to ask(), which
 * updates the jobs and calls wait() again. The round goes on only while the element is in sight,
 * some job is below 100 percent and the until signal hasn't ended. A finished job is drawn as a
 * button that fetches its file and opens it over the page.
 */
import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import fault from 'lucide-static/icons/circle-alert.svg?raw'
import check from 'lucide-static/icons/circle-check.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { type BackgroundJob, backgroundJobFile, backgroundJobStatus, readJob } from '../../../wire/figures/hosted/backgroundJobs.ts'
import { askServer } from '../../host/askServer.ts'
import '../../host/controls/QVProgressRing.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { tellFailure } from '../../host/messages.ts'
import { openOver } from '../../host/openOver.ts'
import { rowsIn } from '../data/componentRows.ts'

/** In milliseconds, between two questions how far the jobs are. */
const pause = 10_000

const isDone = ({ percentage }: BackgroundJob): boolean => percentage >= 100

/** How far the server is with uploaded files. While somebody looks at one that runs, it is asked again and again. */
@customElement('background-job-status')
export class BackgroundJobStatus extends HostElement {
  @input(undefined, { attribute: false }) dashboardData?: { data?: unknown }
  @input(undefined, { attribute: false }) until = new AbortController().signal
  @state() private jobs: readonly BackgroundJob[] = []
  private timer?: ReturnType<typeof setTimeout>
  private isInSight = false
  private isAsking = false
  /**
   * Several changes may arrive in one call; the last entry is the newest, so it alone decides.
   */
  private readonly watch = new IntersectionObserver((entries) => {
    this.isInSight = entries.at(-1)!.isIntersecting
    this.wait()
  })

  override connectedCallback(): void {
    super.connectedCallback()
    this.watch.observe(this)
  }

  /**
   * A disconnected observer reports nothing more, so isInSight has to be reset by hand. Otherwise
   * an ask() still under way would set a new timer for an element that has left the page. When it
   * comes back, observe() reports its state afresh and the timer starts again.
   */
  override disconnectedCallback(): void {
    super.disconnectedCallback()
    this.watch.disconnect()
    clearTimeout(this.timer)
    this.isInSight = false
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('dashboardData')) return
    // One job that comes alone is wrapped into a list, and a list stays as it is.
    this.jobs = rowsIn([this.dashboardData?.data].flat()).map(readJob)
    this.wait()
  }

  private wait(): void {
    clearTimeout(this.timer)
    // Each call clears the old timer first, so there is at most one however often this is called.
    // An empty list counts as done, since every() is true for it, and sets no timer.
    if (this.isInSight && !this.isAsking && !this.until.aborted && !this.jobs.every(isDone))
      this.timer = setTimeout(() => void this.ask(), pause)
  }

  /** One after another: a slow server gets no second question before it has answered. */
  private async ask(): Promise<void> {
    this.isAsking = true
    // The jobs to ask about are fixed when the round starts. If dashboardData changes meanwhile,
    // an answer for a job that is gone matches no jobId in the new list and changes nothing.
    for (const { jobId: batch } of this.jobs.filter((job) => !isDone(job))) {
      const answer = await askServer(backgroundJobStatus, { batch }, this.until)
      // A single one needn't say which job it is of.
      const now = answer.kind === 'reply' && answer.reply.find(({ jobId }) => !jobId || jobId === batch)
      // Title and jobId are kept from the job as it was, because the answer may lack them. A
      // failed question leaves the job untouched, and the next round asks again. The list is
      // replaced and not changed in place, since Lit compares by identity to decide whether to
      // redraw.
      if (now) this.jobs = this.jobs.map((job) => (job.jobId === batch ? { ...now, jobTitle: job.jobTitle, jobId: batch } : job))
      // Out of sight, the remaining jobs wait for a later round.
      if (!this.isInSight) break
    }
    // Has to come before wait(), which sets no timer while a round is marked as running.
    this.isAsking = false
    this.wait()
  }

  private async showFile({ jobId: batch, jobTitle }: BackgroundJob): Promise<void> {
    const answer = await askServer(backgroundJobFile, { batch }, this.until)
    // The dashboard may have ended while the file was on its way; then neither the file nor a
    // failure is shown.
    if (this.until.aborted) return
    if (answer.kind === 'failed') return tellFailure(answer)
    openOver('edge', { title: `${jobTitle} : ${batch}`, content: html`<pre class="fileOfJob">${answer.reply}</pre>`, until: this.until })
  }

  protected override render(): TemplateResult {
    return html`<div class="uploadStatusDiv list">${this.jobs.map((job) => this.drawJob(job))}</div>`
  }

  private drawJob(job: BackgroundJob): TemplateResult {
    const { jobId, jobTitle, percentage, errorRec } = job
    if (!isDone(job))
      return html`<div class="row short">
        <span><strong>Uploading ${jobTitle} : ${jobId}</strong></span>
        <qv-progress-ring tone="warn" .qvValue=${percentage} aria-label=${jobTitle}></qv-progress-ring>
      </div>`
    // No errors, whether 0 or not given, read "Done"; 1 gives "1 record with errors" and 3 gives
    // "3 records with errors".
    const words = errorRec ? html`<em class="bad">${errorRec} ${errorRec === 1 ? 'record' : 'records'} with errors</em>` : 'Done'
    return html`<button type="button" class="row short" @click=${() => this.showFile(job)}>
      <span><strong>${jobTitle} : ${jobId}</strong><small>${words}</small></span>
      <span class="mark ${errorRec ? 'bad' : 'good'}">${icon(errorRec ? fault : check)}</span>
    </button>`
  }
}
