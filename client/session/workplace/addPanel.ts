/*
 * Draws one row of a list to choose from: mark, title over detail, and an arrow, in a touch entry
 * that carries the caller's command.
 */
import { html } from 'lit'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { type Command, ZynTouchEntry } from '../../core/frame/gestures/ZynTouchEntry.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'

/** An application or a site, to be chosen. */
export interface Tile {
  /**
   * Lands on the title's element, not on the row, so it must be unique in the page.
   */
  id: string
  mark: Content
  title: string
  detail: string
}

export function addPanel({ id, mark, title, detail }: Tile, choose: Command): ZynTouchEntry {
  const words = html`<span><span class="mainfeedStyle" id=${id}>${title}</span><span class="subfeedStyle">${detail}</span></span>`
  const entry = new ZynTouchEntry(html`${mark}${words}${icon(chevronRight)}`, choose)
  entry.element.classList.add('row', 'tile')
  return entry
}
