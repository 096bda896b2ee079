import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import film from 'lucide-static/icons/circle-play.svg?raw'
import questionMark from 'lucide-static/icons/circle-question-mark.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Course, CourseContents, Video } from '../../../wire/fieldForce/courses.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { counted } from '../counted.ts'
import type { VideoPlayer } from '../VideoPlayer.ts'
import { CourseApiService } from './CourseApiService.ts'
import { isComplete, isSeen } from './courseProgress.ts'
import '../VideoPlayer.ts'
import './CourseQuestionsComponent.ts'
import './VideoPlaylistComponent.ts'

/** In milliseconds: as much of a film is lost at most when a phone goes off before anybody pauses it. */
const step = 10_000

/** An open course: its films, and the questions after the last one. */
@customElement('course-content')
export class CourseContentComponent extends HostElement {
  @input(undefined, { attribute: false }) selectedCourse!: Course
  @input(undefined, { attribute: false }) contents!: CourseContents
  @state() private currentItem?: Video
  /** What is in the player: the one before, until the current one has been found. */
  private played?: Video
  @state() private isAsked = false
  /** How often somebody has watched on since he is here: the playlist says what he has seen. */
  @state() private progress = 0
  private readonly player = document.createElement('video-player') as VideoPlayer
  /** Up to where the server or the device knows it. */
  private noted = 0
  private wasComplete = false

  constructor() {
    super()
    // Events of a film don't bubble, but whoever listens on the way in hears them.
    const hear = { timeupdate: this.watchOn, pause: this.note, ended: this.end }
    for (const [name, take] of Object.entries(hear)) this.player.addEventListener(name, take, { capture: true })
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('contents')) return
    const { videoList } = this.contents
    // The card of the course may count the films alone, or be older than what was done since.
    this.wasComplete = this.selectedCourse.fullVideoAccesPos >= 100 && isComplete(this.contents)
    const next = videoList.find((video) => !isSeen(video)) ?? videoList[0]
    if (next) void this.play(next, true)
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback()
    this.note()
    if (this.progress) void this.tellWatched()
    this.progress = 0
  }

  /** The card of the course says how far it is. */
  private async tellWatched(): Promise<void> {
    await CourseApiService.sendWatched()
    if (!CourseApiService.unsent().includes(this.selectedCourse.courseId)) this.emit('onWatched')
  }

  private async play(video: Video, waits = false): Promise<void> {
    this.currentItem = video
    const videoPath = await CourseApiService.findFilm(video)
    if (this.currentItem !== video) return
    this.note()
    this.played = video
    this.noted = video.watched
    const from = isSeen(video) ? 0 : video.watched / 1000
    this.player.pluginMetadata = { compData: { data: { videoPath, from, waits } }, cacheComp: false }
    this.requestUpdate()
  }

  private readonly watchOn = ({ target }: Event): void => {
    const { currentTime, duration, seeking } = target as HTMLVideoElement
    const video = this.played
    if (video && !video.time.total && Number.isFinite(duration)) video.time.total = Math.floor(duration * 1000)
    if (!video || seeking) return
    video.watched = Math.max(video.watched, Math.floor(currentTime * 1000))
    if (video.watched >= this.noted + step) this.note()
  }

  private readonly end = (): void => {
    const video = this.played
    if (!video) return
    video.watched = Math.max(video.watched, video.time.total, 1)
    this.note()
  }

  private readonly note = (): void => {
    const video = this.played
    if (!video) return
    // The server doesn't forgive the last second: for it a film that counts as seen here has to be seen to its end.
    if (isSeen(video)) video.watched = Math.max(video.watched, video.time.total)
    if (video.watched <= this.noted) return
    this.noted = video.watched
    this.progress++
    void CourseApiService.noteWatched(this.selectedCourse.courseId, video).then((isSaved) => isSaved && this.tellComplete())
  }

  private tellComplete(): void {
    if (this.wasComplete || !isComplete(this.contents)) return
    this.wasComplete = true
    this.emit('onCourseComplete')
  }

  private readonly answered = (): void => {
    this.contents.isAnswered = true
    this.tellComplete()
  }

  /** From the questions back to the films. */
  private readonly onClickOfPrevious = (): void => this.turn(false)

  /** Films and questions begin at the top. */
  private turn(isAsked: boolean): void {
    this.isAsked = isAsked
    void this.updateComplete.then(() => this.parentElement?.scrollIntoView({ block: 'start' }))
  }

  protected override render(): TemplateResult {
    const { contents, currentItem, isAsked, selectedCourse, progress } = this
    const { videoList, questionList, categoryDesc } = contents
    if (isAsked)
      return html`<button type="button" class="button" @click=${this.onClickOfPrevious}>${icon(arrowLeft)} Films</button>
        <course-questions
          .courseId=${selectedCourse.courseId}
          .categoryDesc=${categoryDesc}
          .questionList=${questionList}
          @onAnswered=${this.answered}
        ></course-questions>`
    const select = ({ detail: video }: CustomEvent<Video>): void => {
      if (video === currentItem && this.player.pluginMetadata) this.player.goOn()
      else void this.play(video)
    }
    return html`${
      videoList.length
        ? html`<div class="film">${this.player.pluginMetadata ? this.player : nothing}</div>
          <video-playlist .videoList=${videoList} .currentItem=${currentItem} .progress=${progress} @onSelect=${select}></video-playlist>`
        : html`<p class="empty">${icon(film)}<strong>This course has no films</strong></p>`
    }${questionList.length ? this.drawWayToQuestions() : nothing}`
  }

  private drawWayToQuestions(): TemplateResult {
    const { videoList, questionList, isAnswered } = this.contents
    const isOpen = videoList.every(isSeen)
    const words = isAnswered
      ? 'Answered'
      : isOpen
        ? counted(questionList.length, 'question')
        : `${counted(questionList.length, 'question')}, after the last film`
    return html`<nav class="list" aria-label="Questions">
      <button type="button" class="row" ?disabled=${!isOpen || isAnswered} @click=${() => this.turn(true)}>
        <span class="mark square">${icon(questionMark)}</span><span><strong>Questions</strong><small>${words}</small></span>${icon(chevronRight)}
      </button>
    </nav>`
  }
}
