import { html, nothing, type TemplateResult } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../icon.ts'

/** Where a chip stands, for scripts that look for its parts: "Detail1.1.days.multiInput0". */
interface ChipPlace {
  title: string
  part: 'multiInput' | 'insignia'
  position: number
}

interface Chip {
  words: string
  /** What stands in it, where that isn't just its words. */
  content?: TemplateResult
  /** What its button is called; without it the chip stays. */
  takeOut?: string
  remove?(event: Event): void
  style?: string
  place?: ChipPlace
  /** The call of a page's function by which its button tells that page, in place of `remove`. */
  call?: string
}

/** One of several values, which can be taken out again. */
export function drawChip({ words, content, takeOut, remove, style = 'chip', place, call }: Chip): TemplateResult {
  const { title, part, position } = place ?? {}
  const idOf = (name?: string) => (place ? `${title}.${name}${position}` : nothing)
  const shown = content ?? html`<span id=${idOf('inputspan')} class="inputSpan">${words}</span>`
  return html`<span id=${idOf(part)} class="${style} token-input-token${place ? ' outerDiv' : ''}" position=${position ?? nothing}
    role=${content ? 'group' : 'listitem'} aria-label=${content ? words : nothing}>${shown}${
      takeOut &&
      html`<button type="button" id=${idOf('delete')} class=${place ? 'deleteButton icon-close' : nothing} position=${position ?? nothing}
        aria-label="${takeOut} ${words}" onclick=${call ?? nothing} @click=${remove}>${icon(x)}</button>`
    }</span>`
}
