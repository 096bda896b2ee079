import { html, type TemplateResult } from 'lit'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import { icon } from '../../kit/icon.ts'

/** A list is on its way. */
export const skeletons = html`<div role="status" aria-label="Loading">${[1, 2, 3].map(() => html`<span class="skeleton"></span>`)}</div>`

/** Something is on its way of which nobody knows how it will look. */
export const spinner = html`<div class="empty" role="status" aria-label="Loading"><span class="loadIcon"></span></div>`

/** Why something hasn't come, perhaps with `more` to say, and another try. */
export const drawFailure = (message: string, again: () => void, { drawing = cloudOff, more = '' } = {}): TemplateResult =>
  html`<div class="empty" role="alert">${icon(drawing)}<strong>${message}</strong>${more}
    <button type="button" class="button" @click=${again}>Try again</button></div>`
