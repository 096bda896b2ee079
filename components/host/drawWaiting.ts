import { html, type TemplateResult } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import { icon } from '../../kit/icon.ts'
import { waitingRows } from '../../kit/rows/waitingRows.ts'
import { whenBack } from './whenBack.ts'

/** A list is on its way. */
export const skeletons = html`<div class="list" role="status" aria-label="Loading">${waitingRows()}</div>`

/** Something is on its way of which nobody knows how it will look. */
export const spinner = html`<div class="empty" role="status" aria-label="Loading"><span class="loadIcon"></span></div>`

/**
 * Why something hasn't come, perhaps with `more` to say, and another try. Whoever has been elsewhere, had to sign in again or was without a
 * network finds it asked for anew.
 */
export const drawFailure = (
  message: string,
  again: () => void,
  { drawing = navigator.onLine ? circleAlert : cloudOff, more = '', style = '' } = {},
): TemplateResult =>
  html`<div class="empty ${style}" role="alert" ${whenBack(again)}>${icon(drawing)}<strong>${message}</strong>${more && html`<span>${more}</span>`}
    <button type="button" class="button" @click=${again}>Try again</button></div>`

/** The same for a part of a dashboard. */
export const drawLost = ({ message }: { message: string }, again: () => void): TemplateResult =>
  drawFailure('This couldn’t be loaded', again, { drawing: circleAlert, more: message, style: 'bad' })
