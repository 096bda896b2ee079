/*
 * Templates for a content area that has nothing else to show: a constant one while loading, and
 * one for a failure, whose button calls `again`.
 */
import { html, type TemplateResult } from 'lit'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import { icon } from '../../../kit/icon.ts'

export const waiting = html`<div class="empty" role="status" aria-label="Loading"><span class="loadIcon"></span></div>`

export const drawFailure = (message: string, again: () => void): TemplateResult =>
  html`<div class="empty" role="alert">${icon(cloudOff)}<strong>${message}</strong>
    <button type="button" class="button" @click=${again}>Try again</button></div>`
