/*
 * Draws one choice as a button with mark, title and detail, and keeps no state: the caller says
 * whether it is chosen and what a tap does.
 */
import { html, type TemplateResult } from 'lit'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../kit/icon.ts'
import type { Content } from '../core/WallToWallPanel.ts'

/** An application or a site, to be chosen. */
export interface Tile {
  id: string
  mark: Content
  title: string
  detail: string
}

/**
 * A chosen tile is only marked busy and still takes taps, so the caller has to ignore a second
 * one.
 */
export const drawTile = ({ id, mark, title, detail }: Tile, isChosen: boolean, choose: () => void): TemplateResult => html`
  <button class="row tile" aria-busy=${isChosen} @click=${choose}>
    ${mark}
    <span><span class="mainfeedStyle" id=${id}>${title}</span><span class="subfeedStyle">${detail}</span></span>
    ${icon(chevronRight)}
  </button>`
