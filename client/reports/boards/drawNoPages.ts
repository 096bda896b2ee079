/*
 * Chooses what fills the dashboard as long as it has no pages: a failure that can be tried again,
 * grey bars while the answer is awaited, or a note with an offer to refresh.
 */
import { html } from 'lit'
import chartColumn from 'lucide-static/icons/chart-column.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { DashBoardPage } from '../../../wire/figures/dashboardPages.ts'
import { drawFailure, drawOffer } from '../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'

/** How far the pages of the dashboard are. */
export type PagesState = { kind: 'loading' } | { kind: 'failed'; message: string } | { kind: 'pages'; pages: readonly DashBoardPage[] }

/** What stands in place of the pages; `again` asks the server for them anew. */
export function drawNoPages(state: PagesState, again: () => void): Content {
  // An empty message counts as none here, so the general words stand in for it.
  if (state.kind === 'failed') return drawFailure(state.message || text.notLoaded, again)
  if (state.kind === 'loading') return waiting
  // Reached for the kind 'pages' without a look at how many there are: callers come here only when
  // the list is empty.
  return html`<div class="empty">
    ${icon(chartColumn)}<strong>${text.noPages}</strong><span>${text.noPagesHint}</span>${drawOffer({ text: text.refresh, run: again })}
  </div>`
}

const waiting = html`<div class="cards" role="status" aria-label=${text.figuresOnTheirWay}>
  ${[1, 2, 3].map(() => html`<section class="card"><span class="skeleton"></span><span class="skeleton"></span></section>`)}
</div>`
