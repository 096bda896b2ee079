import { html, render } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import type { Content } from '../frame/WallToWallPanel.ts'
import { text } from '../texts.ts'

export interface PopupManner {
  /** The name of the popup, for screen readers. */
  title: string
  /** The names by which style sheets know the popup, its close button, and the element around that button. */
  ids?: { popup: string; close: string }
  styles: { popup: string; close?: string; aroundClose?: string }
  /** Its user wants to close it. */
  leave?(close: () => void): unknown
  until: AbortSignal
}

/** Shows what isn't drawn by this client over its page, until its user closes it or `until` ends. `shown` ends with it. */
export function openComponentPopup(
  content: Content,
  { title, ids, styles, leave, until }: PopupManner,
): { shown: AbortSignal; close(): void } {
  const shown = endingWith(until)
  const close = (): void => shown.abort()
  const dismiss = (): unknown => (leave ? leave(close) : close())
  const box = Object.assign(document.createElement('div'), { id: ids?.popup ?? '', className: `componentPopup ${styles.popup}` })
  Object.assign(box, { role: 'dialog', ariaLabel: title })
  const button = html`<button type="button" id=${ids?.close ?? ''} class="button close ${styles.close ?? ''}" title="Close" aria-label=${text.close} @click=${dismiss}>
    ${icon(x)}
  </button>`
  render(html`${styles.aroundClose ? html`<div class=${styles.aroundClose}>${button}</div>` : button}${content}`, box)
  openPopup(box, { glass: 'bgGlass', dismiss, until: shown.signal })
  return { shown: shown.signal, close }
}
