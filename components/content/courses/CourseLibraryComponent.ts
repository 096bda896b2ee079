/*
 * Shows the courses of a dashboard in groups, or one open course in their place. Which of the two
 * is drawn hangs on cardSelect: openCourse fills it once the contents have arrived, and the back
 * button empties it. The open course reports its progress through events, and these, like films
 * sent after the network's return, go up as onRefreshCourseData. The percentages on the cards come
 * from courseLibData, which isn't altered here, so they move when the owner hands in new data.
 * Downloads are tracked outside the element, in coming and moved, so they outlast it, and a
 * library drawn later still shows them.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import backspace from 'lucide-static/icons/chevron-left.svg?raw'
import check from 'lucide-static/icons/circle-check.svg?raw'
import download from 'lucide-static/icons/download.svg?raw'
import cap from 'lucide-static/icons/graduation-cap.svg?raw'
import { BehaviorSubject, fromEvent, merge, of } from 'rxjs'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { type Course, type CourseContents, readCourses, type Video } from '../../../wire/fieldForce/courses.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { tellFailure, tellUser } from '../../host/messages.ts'
import { shownRows } from '../shownRows.ts'
import { CourseApiService } from './CourseApiService.ts'
import { drawCover, most } from './VideoPlaylistComponent.ts'
import './CourseContentComponent.ts'

/** The groups in their order; the last one is offered to everybody. */
const groups = { O: 'Open Courses', C: 'Continue Courses', T: 'Trending Courses' } as const

/** The courses whose films are being fetched, by their ids, also while their user is elsewhere. */
const coming = ofUser(() => new Set<string>())
/** Another film has come, or the last one. */
const moved = new BehaviorSubject(undefined)

/** The courses of a dashboard: what its user is to learn, how far he is, and what else there is. */
@customElement('course-library')
export class CourseLibraryComponent extends HostElement {
  /**
   * The data stays unknown until render, which has readCourses turn it into courses each time.
   */
  @input(undefined, { attribute: false }) courseLibData?: { data: unknown; title?: string }
  /**
   * The controller behind the default isn't kept, so without a signal from the owner this one
   * doesn't abort.
   */
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /** The groups that are shown whole. */
  @state() private whole: ReadonlySet<Course['group']> = new Set()
  /** The open course: its card, and what stands in it. */
  @state() private cardSelect?: { selectedCourse: Course; contents: CourseContents }

  constructor() {
    super()
    // The first value comes with the subscription itself, so films left from an earlier visit are
    // tried without waiting for an online event.
    this.follow(merge(of('here'), fromEvent(globalThis, 'online')), () => void this.sendWatched())
    // The set in coming tells nobody when it changes; this redraw is what brings the count and the
    // download mark up to date.
    this.follow(moved, () => this.requestUpdate())
  }

  /** Films that were seen without a network are seen: nobody may ever look at them again, and send that by it. */
  private async sendWatched(): Promise<void> {
    // Taken before the sending, as a number to compare with. Going from two waiting courses to one
    // is enough for a refresh; an unchanged count emits nothing.
    const { length } = CourseApiService.unsent()
    await CourseApiService.sendWatched()
    if (CourseApiService.unsent().length < length) this.emit('onRefreshCourseData')
  }

  private async openCourse(selectedCourse: Course): Promise<void> {
    const answer = await busy('Loading...', (until) => CourseApiService.getCourse(selectedCourse.courseId, until), endingWith(this.until))
    // The list stays as it was after a failure, since cardSelect is set further down.
    if (answer.kind === 'failed') return tellFailure(answer)
    this.cardSelect = { selectedCourse, contents: answer.reply }
    // The open course has to be in the DOM first, or the scrolling would go by the layout of the
    // list.
    await this.updateComplete
    this.scrollIntoView({ block: 'start' })
  }

  /**
   * Taking course-content out of the DOM makes it note the last position and emit onWatched, which
   * leads to the refresh of the cards.
   */
  private readonly backPageBtn = (): void => {
    this.cardSelect = undefined
  }

  /** Films take long, and their user goes on watching meanwhile. */
  private async downloadVideos(courseId: string, videos: readonly Video[]): Promise<void> {
    // The set is held across the wait, so the id is deleted from the one it was added to, whoever
    // has the phone by then.
    const all = coming().add(courseId)
    moved.next(undefined)
    const areHere = await CourseApiService.downloadVideos(videos, () => moved.next(undefined))
    // Deleted before the last signal: the redraw then finds either all films here or the button
    // for another attempt.
    all.delete(courseId)
    moved.next(undefined)
    if (!areHere) await tellUser('Not all films could be fetched. Please try again where the network is better.')
  }

  protected override render(): TemplateResult {
    if (this.cardSelect) return this.drawCourse(this.cardSelect)
    const courses = readCourses(this.courseLibData?.data)
    // Also true without a single course, as every() holds for an empty list; the message then
    // leaves out its sentence on open courses.
    const isNobodys = courses.every(({ group }) => group === 'T')
    const none = html`<div class="empty">
      ${icon(cap)}<strong>No courses for you yet</strong><span>Your office assigns them.${courses.length ? ' These are open to everybody.' : nothing}</span>
    </div>`
    return html`${isNobodys ? none : nothing}${Object.entries(groups).map(([group, title]) =>
      this.drawGroup(
        group as Course['group'],
        title,
        courses.filter((course) => course.group === group),
      ),
    )}`
  }

  private drawGroup(group: Course['group'], title: string, courses: readonly Course[]): unknown {
    if (!courses.length) return nothing
    const isWhole = this.whole.has(group)
    const { rows, link } = shownRows(courses, most, isWhole, () => {
      // A new set each time, because Lit compares states by identity. With O shown whole, a click
      // at C gives O and C, and a click at O gives an empty set.
      this.whole = new Set(isWhole ? [...this.whole].filter((one) => one !== group) : [...this.whole, group])
    })
    return html`<h3 class="list-head sorting"><span>${title}</span>${link}</h3>
      <div class="list content-cards">${rows.map((course) => this.drawCard(course))}</div>`
  }

  private drawCard(course: Course): TemplateResult {
    const { courseName, imagePath, fullVideoAccesPos: percent, group } = course
    const isDone = percent >= 100
    // 0 gives "Not begun yet", 49.6 gives "50 % watched", and 100 or more "Completed". The space
    // before the sign is one that doesn't break.
    const words = isDone ? html`<em class="good">Completed</em>` : percent ? `${Math.round(percent)}\u00A0% watched` : 'Not begun yet'
    return html`<article class="content-card">
      <div class="content-img">${drawCover(imagePath)}</div>
      ${group === 'T' ? nothing : html`<progress class=${isDone ? 'good' : ''} max="100" value=${percent} aria-label="Watched"></progress>`}
      <button type="button" class="content-card-footer" @click=${() => this.openCourse(course)}>
        <span class="content-shDescr"><strong>${courseName}</strong>${group === 'T' && !percent ? nothing : html`<small>${words}</small>`}</span>
      </button>
    </article>`
  }

  private drawCourse({ selectedCourse, contents }: NonNullable<CourseLibraryComponent['cardSelect']>): TemplateResult {
    const refresh = (): void => this.emit('onRefreshCourseData')
    return html`<section class="openCourse">
      <header>
        <button type="button" class="button" aria-label="Back to the courses" @click=${this.backPageBtn}>${icon(backspace)}</button>
        <h3>${selectedCourse.courseName}</h3>${this.drawDownload(selectedCourse.courseId, contents.videoList)}
      </header>
      <course-content .selectedCourse=${selectedCourse} .contents=${contents} @onCourseComplete=${refresh} @onWatched=${refresh}></course-content>
    </section>`
  }

  private drawDownload(courseId: string, videos: readonly Video[]): unknown {
    if (!videos.length || !CourseApiService.mayDownload()) return html`<span></span>`
    const count = CourseApiService.countDownloaded(videos)
    // Asked before coming, so the check mark can appear with the last film, while the id is still
    // in the set.
    if (count === videos.length) return html`<span class="good" role="img" aria-label="The films are on this phone">${icon(check)}</span>`
    if (coming().has(courseId)) return html`<span role="status" aria-label="The films are on their way">${count} of ${videos.length}</span>`
    return html`<button type="button" class="button" aria-label="Download the films" @click=${() => this.downloadVideos(courseId, videos)}>${icon(download)}</button>`
  }
}
