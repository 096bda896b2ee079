import { html } from 'lit'
import { icon } from '../../../kit/icon.ts'
import type { Content } from './WallToWallPanel.ts'

export interface Offer {
  text: string
  run(): void
}

export const drawOffer = ({ text, run }: Offer): Content => html`<button type="button" class="button" @click=${run}>${text}</button>`

/** What stands in place of a page's content: why there is none, perhaps with `more` to say, and what can be done about it. */
export const drawEmpty = (drawing: string, message: string, offer?: Offer, more = ''): Content =>
  html`<div class="empty" role="alert">${icon(drawing)}<strong>${message}</strong>${more ? html`<span>${more}</span>` : null}${offer && drawOffer(offer)}</div>`
