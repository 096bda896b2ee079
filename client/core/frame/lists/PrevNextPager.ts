/*
 * Draws the place among the entries and two buttons that call `go` with the place before or after.
 * It keeps no state: the caller draws it again with the new place.
 */
import { html } from 'lit'
import left from 'lucide-static/icons/chevron-left.svg?raw'
import right from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import type { Content } from '../WallToWallPanel.ts'
import { text } from './texts.ts'

interface Position {
  /** From 1 on. */
  place: number
  /**
   * With 0 the label says that there is no data, and both buttons are disabled.
   */
  count: number
  go(place: number): void
}

/** "3 / 14" between two buttons that lead to the neighbours. */
export function PrevNextPager({ place, count, go }: Position): Content {
  // At 14 of 14 the next button would lead to 15, beyond `count`, so it is disabled.
  const button = (className: string, label: string, drawing: string, to: number): Content => html`<button
    class="button ${className}" aria-label=${label} ?disabled=${to < 1 || to > count} @click=${() => go(to)}>${icon(drawing)}</button>`
  return html`<span class="pager">
    ${button('prevButtonIcon', text.previousEntry, left, place - 1)}
    <span>${count ? `${place} / ${count}` : text.noData}</span>
    ${button('nextButtonIcon', text.nextEntry, right, place + 1)}
  </span>`
}
