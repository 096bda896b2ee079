import { html } from 'lit'
import packageOpen from 'lucide-static/icons/package-open.svg?raw'
import search from 'lucide-static/icons/search.svg?raw'
import searchX from 'lucide-static/icons/search-x.svg?raw'
import { waitingRows } from '../../../kit/rows/waitingRows.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { language } from '../../../kit/texts/language.ts'
import { drawEmpty, drawFailure, drawFailureBeside, drawOffer, drawWaiting } from '../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import { text } from '../texts.ts'
import type { FeedRows } from './FeedRows.ts'

const written = (count: number): string => count.toLocaleString(language)

/** How many records there are; of a list that is narrowed, how many of the rows that are here. */
export function drawTotal({ total, isFiltered, shown, arrived }: FeedRows): Content {
  if (total === undefined) return null
  const count = isFiltered ? fillIn(text.foundOf, shown.length, arrived.length) : written(total)
  return html`<div class="totals"><span>${text.records}<strong>${count}</strong></span></div>`
}

interface Manner {
  loadMore(): void
  /** What is searched for. */
  words?: string
  /** Missing where the list has no scope. */
  changeScope?(): void
}

/** What stands below the rows: more to come, what went wrong, or that there are no more. */
export function drawFeedState(
  rows: Pick<FeedRows, 'paging' | 'arrived' | 'shown' | 'isFiltered'>,
  { loadMore, words, changeScope }: Manner,
): Content {
  const { paging, isFiltered } = rows
  const [arrived, shown] = [rows.arrived.length, rows.shown.length]
  const more = { text: text.moreRows, run: loadMore }
  const otherScope = changeScope && { text: text.changeScope, run: changeScope }
  switch (paging.kind) {
    case 'loading':
      return arrived ? showFeedLoadingPanel(paging.from) : drawSkeletons()
    case 'failed':
      return (arrived ? drawFailureBeside : drawFailure)(paging.why.message, loadMore, paging.why)
    case 'more':
      // While the user looks for something among the rows that are here, no others come by themselves.
      if (!isFiltered) return null
      return shown ? html`<div class="empty">${drawOffer(more)}</div>` : drawEmpty(searchX, text.notFound, more)
    case 'complete':
      if (!arrived && words) return drawEmpty(searchX, fillIn(text.noneHas, words), otherScope)
      if (!arrived) return drawEmpty(packageOpen, text.noData, otherScope)
      return shown ? html`<p class="list-head">${text.endOfList}<span>${written(shown)}</span></p>` : drawEmpty(searchX, text.notFound)
    case 'unasked':
      return drawEmpty(search, text.chooseFirst, otherScope)
  }
}

export const drawSkeletons = (): Content => drawWaiting(12, { mark: 'mark' })

function showFeedLoadingPanel(from: number): Content {
  const between = `${from} - ${from + session.server.PAGE_SIZE - 1}`
  return html`<div class="feed-loading-panel" role="status">
    <div class="loading-effect">${waitingRows(1, { mark: 'mark' })}</div>
    <p class="list-head loading-text" id="loadingTextElem">${text.loadingFeeds} ${between}</p>
  </div>`
}
