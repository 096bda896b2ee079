/*
 * Lists the films of a course with their length and state, and emits the one that is clicked. It
 * plays nothing itself: the owner answers onSelect and hands back currentItem. The owner alters
 * the films in place, which Lit can't see, so a new value of progress is what makes the list
 * redraw. drawCover and most serve the course cards too.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import film from 'lucide-static/icons/circle-play.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Video } from '../../../wire/fieldForce/courses.ts'
import { leaveOut } from '../../host/fallBackTo.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { shownRows } from '../shownRows.ts'
import { isSeen } from './courseProgress.ts'

/** Rows that are shown of a long list. */
export const most = 6

/** "02:40", whatever the device's zone is. */
const lengthText = (milliseconds: number): string => {
  // 160,000 ms are 160 seconds, so 2 and 40, written "02:40". Minutes go on past the hour:
  // 3,660,000 ms give "61:00".
  const seconds = Math.floor(milliseconds / 1000)
  return [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':')
}

/** The films of a course. */
@customElement('video-playlist')
export class VideoPlaylistComponent extends HostElement {
  @input(undefined, { attribute: false }) videoList: readonly Video[] = []
  /** The one that is played. */
  @input(undefined, { attribute: false }) currentItem?: Video
  /** A new value each time that somebody has watched on. */
  @input(undefined, { attribute: false }) progress?: unknown
  @state() private showAll = false

  private onSelectVideo(video: Video, position: number): void {
    // The place among the shown rows, from 0, is written into the film before the owner gets it.
    video.index = position
    this.emit('onSelect', video)
  }

  protected override render(): TemplateResult {
    const { rows, link } = shownRows(this.videoList, most, this.showAll, () => {
      this.showAll = !this.showAll
    })
    return html`<h3 class="list-head sorting"><span>Playlist · ${this.videoList.length}</span>${link}</h3>
      <div class="list">${rows.map((video, position) => this.drawVideo(video, position))}</div>`
  }

  private drawVideo(video: Video, position: number): TemplateResult {
    // Compared by identity: currentItem has to be the very object of videoList, a copy with the
    // same id wouldn't be marked.
    const isCurrent = video === this.currentItem
    // A film that is played says so even if it was seen before.
    const state = isCurrent ? ' · Playing' : isSeen(video) ? html` · <em class="good">Watched</em>` : nothing
    return html`<button
      type="button"
      class="row ${isCurrent ? 'selected-feed' : ''}"
      aria-current=${isCurrent || nothing}
      @click=${() => this.onSelectVideo(video, position)}
    >
      <span class="film-mark">${drawCover(video.imagePath)}</span>
      <span><strong>${video.docName}</strong><small>${lengthText(video.time.total)}${state}</small></span>
    </button>`
  }
}

/** A picture of the server; without one, the drawing of a film. */
export function drawCover(path: string): unknown {
  // The drawing is there in both cases, so something remains to be seen when a picture fails to
  // load.
  return html`${path ? html`<img class="cover" src=${belowServer(path)} alt="" loading="lazy" @error=${leaveOut}>` : nothing}${icon(film)}`
}
