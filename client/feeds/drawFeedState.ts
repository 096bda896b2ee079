/*
 * Turns the loading state of a feed into what is drawn below its rows, and a total into a line of
 * its own. `drawFeedState` goes by `paging.kind` first; the count of rows then decides between a
 * strip under rows that stay visible and a drawing that stands in for the whole list. Nothing is
 * kept between calls. `loadMore` is the one way back to the caller: it serves the button for more
 * rows as well as each "try again".
 */
import { html } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import packageOpen from 'lucide-static/icons/package-open.svg?raw'
import { icon } from '../../kit/icon.ts'
import { language } from '../core/language.ts'
import { session } from '../core/session.ts'
import type { Content } from '../core/WallToWallPanel.ts'
import type { Missing, Paging } from './feedLoading.ts'
import { text } from './texts.ts'

interface State {
  paging: Paging
  /** How many rows have arrived. */
  count: number
  /** Only some of them are shown. */
  isFiltered: boolean
}

const written = (count: number): string => count.toLocaleString(language)

/**
 * A total of 0 is still written out; nothing is drawn just while the total is unknown.
 */
export const drawTotal = (total?: number): Content =>
  total === undefined ? null : html`<div class="totals"><span>${text.records}<strong>${written(total)}</strong></span></div>`

/** What stands below the rows: more to come, what went wrong, or that there are no more. */
export function drawFeedState({ paging, count, isFiltered }: State, loadMore: () => void): Content {
  switch (paging.kind) {
    case 'loading':
      return count ? showFeedLoadingPanel(paging.from) : drawSkeletons()
    case 'failed':
      return count
        ? drawFailure(paging.why, loadMore)
        : drawEmpty(paging.why.isOffline ? cloudOff : circleAlert, paging.why.message, loadMore)
    case 'more':
      // While the user looks for something among the rows that are here, no others come by themselves.
      return isFiltered ? html`<button class="button" @click=${loadMore}>${text.moreRows}</button>` : null
    case 'complete':
      return count ? html`<p class="list-head">${text.endOfList}<span>${written(count)}</span></p>` : drawEmpty(packageOpen, text.noData)
  }
}

const skeleton = html`<div class="row" aria-hidden="true">
  <span class="mark"></span><span><span class="skeleton"></span><span class="skeleton"></span></span>
</div>`

/**
 * The same `skeleton` can stand here twelve times, since lit makes new elements for each place it
 * is drawn in.
 */
const drawSkeletons = (): Content =>
  html`<div class="list" role="status" aria-label=${text.loadingRows}>${Array.from({ length: 12 }, () => skeleton)}</div>`

function showFeedLoadingPanel(from: number): Content {
  // `from` counts from 1 and both ends are included, hence the - 1: with a page size of 50, `from`
  // 51 gives "51 - 100". The end is what was asked for, so a last page may bring fewer rows.
  const between = `${from} - ${from + session.server.PAGE_SIZE - 1}`
  return html`<div class="feed-loading-panel" role="status">
    <div class="loading-effect">${skeleton}</div>
    <p class="list-head loading-text" id="loadingTextElem">${text.loadingFeeds} ${between}</p>
  </div>`
}

const drawFailure = ({ message, isOffline }: Missing, again: () => void): Content =>
  html`<div class="banner ${isOffline ? 'unsent' : 'bad'}" role="alert">
    ${icon(isOffline ? cloudOff : circleAlert)}<span>${message}</span>
    <button class="button" @click=${again}>${text.tryAgain}</button>
  </div>`

/**
 * With a way to try again it is announced as an alert, without one as a plain status. A missing
 * `again` leaves the button's place empty, as lit draws nothing for undefined.
 */
const drawEmpty = (drawing: string, message: string, again?: () => void): Content =>
  html`<div class="empty" role=${again ? 'alert' : 'status'}>
    ${icon(drawing)}<strong>${message}</strong>
    ${again && html`<button class="button" @click=${again}>${text.tryAgain}</button>`}
  </div>`
