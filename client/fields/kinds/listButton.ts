import { html, type TemplateResult } from 'lit'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { text } from '../texts.ts'

/** Opens the list of all values. The user has not left the field: the text that was typed there begins the search. */
export const listButton = (open: (event: Event) => void): TemplateResult =>
  html`<button type="button" class="button" tabindex="-1" aria-label=${text.chooseValue}
    @mousedown=${(event: Event) => event.preventDefault()} @click=${open}>${icon(search)}</button>`
