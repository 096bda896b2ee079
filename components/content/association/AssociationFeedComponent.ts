import { html, nothing, type TemplateResult } from 'lit'

interface Feed {
  icon?: unknown
  title: unknown
  subtitle?: unknown
  /** At the end of the row. */
  details?: unknown
  /** Without it there is nothing behind the row. */
  open?: () => void
}

/** One entry of the lists by which documents are linked. */
export function AssociationFeedComponent({ icon, title, subtitle, details, open }: Feed): TemplateResult {
  const words = html`${icon ? html`<span class="mark square">${icon}</span>` : nothing}
    <span>${title}${subtitle ? html`<small>${subtitle}</small>` : nothing}</span>${details ?? nothing}`
  const style = subtitle ? 'row' : 'row short'
  return open ? html`<button type="button" class=${style} @click=${open}>${words}</button>` : html`<div class=${style}>${words}</div>`
}
