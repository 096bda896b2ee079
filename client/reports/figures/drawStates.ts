import { html } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { drawOffer } from '../../core/frame/drawEmpty.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'

/** Stands in a card until there are figures. */
export const waiting = html`<div role="status" aria-label=${text.figuresOnTheirWay}><span class="skeleton"></span><span class="skeleton"></span></div>`

/** Stands in a card that has none, with another try. */
export const drawFailure = (message: string, again: () => void): Content =>
  html`<div class="empty bad" role="alert">
    ${icon(circleAlert)}<strong>${text.notLoaded}</strong>${message ? html`<span>${message}</span>` : null}${drawOffer({ text: text.tryAgain, run: again })}
  </div>`
