import { html, type TemplateResult } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from './icon.ts'

interface Chip {
  words: string
  /** What its button is called; without it the chip stays. */
  takeOut?: string
  remove(event: Event): void
  style?: string
}

/** One of several values, which can be taken out again. */
export const drawChip = ({ words, takeOut, remove, style = 'chip' }: Chip): TemplateResult =>
  html`<span class="${style} token-input-token" role="listitem">${words}${
    takeOut && html`<button type="button" aria-label="${takeOut} ${words}" @click=${remove}>${icon(x)}</button>`
  }</span>`
