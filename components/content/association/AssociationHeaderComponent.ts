import { html, nothing, type TemplateResult } from 'lit'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { getHostURL } from '../../host/serverAddress.ts'

interface Frame {
  title: string
  /** Stands before the subtitle: "Linked to". */
  about: string
  subtitle: unknown
  content: unknown
  /** Leads back to the screen before; the first one has none. */
  back?: () => void
  /** Closes all of these screens. */
  closePanel: () => void
  confirm?: () => void
}

/** The frame of the screens that link a document to records. Pages of the server can close them from anywhere; a phone has little room, and goes back. */
export function AssociationHeaderComponent({ title, about, subtitle, content, back, closePanel, confirm }: Frame): TemplateResult {
  const hasClose = !back || !getHostURL()
  const close = html`<button type="button" class="button" aria-label="Close" @click=${closePanel}>${icon(x)}</button>`
  return html`<header class="outerHeader"><div class="header three-columns">
      ${back ? html`<button type="button" class="button" aria-label="Back" @click=${back}>${icon(chevronLeft)}</button>` : close}
      <h1 class="titleLabel">${title}</h1>${back && hasClose ? close : html`<span></span>`}
    </div></header>
    <div class="subheader"><div class="totals"><span>${about} <strong>${subtitle}</strong></span></div></div>
    <div class="contents">${content}</div>
    ${
      confirm
        ? html`<footer class="outerFooter"><div class="footer three-columns spaced">
            <button type="button" class="button" @click=${back}>Cancel</button>
            <button type="button" class="button primary doneButton" @click=${confirm}>Done</button><span></span>
          </div></footer>`
        : nothing
    }`
}
