import { html, type TemplateResult } from 'lit'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import { icon } from '../../kit/icon.ts'
import { text } from './texts.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'

/** The way back that a page has on the left of its header. */
export const backButton = (page: WallToWallPanel): TemplateResult =>
  html`<button class="button backButton icon-back" aria-label=${text.back} @click=${() => page.back()}>${icon(chevronLeft)}</button>`
