import { html } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import { isOnline } from '../../../../bridges/phone/network.ts'
import { icon } from '../../../../kit/icon.ts'
import { waitingRows } from '../../../../kit/rows/waitingRows.ts'
import { text } from '../../texts.ts'
import type { Content } from '../WallToWallPanel.ts'

/** Stands in place of a list until it has come. */
export const drawWaiting = (...rows: Parameters<typeof waitingRows>): Content =>
  html`<div class="list" role="status" aria-label=${text.listOnItsWay}>${waitingRows(...rows)}</div>`

interface Offer {
  text: string
  run(): void
}

export const drawOffer = ({ text, run }: Offer): Content => html`<button type="button" class="button" @click=${run}>${text}</button>`

/** What stands in place of a page's content: why there is none, perhaps with `more` to say, and what can be done about it. */
export const drawEmpty = (drawing: string, message: string, offer?: Offer, more = '', meaning: 'bad' | '' = ''): Content =>
  html`<div class="empty ${meaning}" role="alert">${icon(drawing)}<strong>${message}</strong>${more ? html`<span>${more}</span>` : null}${offer && drawOffer(offer)}</div>`

/** For what didn't come. */
export const offerAgain = (run: () => void): Offer => ({ text: text.tryAgain, run })

interface Failure {
  more?: string
  /** Without a network that is no error. */
  isOffline?: boolean
}

/** What stands in place of something that didn't come: why, and another try. */
export const drawFailure = (message: string, again: () => void, { more, isOffline = !isOnline() }: Failure = {}): Content =>
  drawEmpty(isOffline ? cloudOff : circleAlert, message, offerAgain(again), more, isOffline ? '' : 'bad')

/** The same beside what is there. */
export const drawFailureBeside = (message: string, again: () => void, { isOffline = !isOnline() }: Failure = {}): Content =>
  html`<div class="banner ${isOffline ? 'unsent' : 'bad'}" role="alert">${icon(isOffline ? cloudOff : circleAlert)}<span>${message}</span>${drawOffer(offerAgain(again))}</div>`
