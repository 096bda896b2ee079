import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import star from 'lucide-static/icons/star.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { FieldKind } from '../FieldKind.ts'

const ratingFormat = /^\[rating,(5|10)\]$/

const countOf = ({ format }: { format: string }): number => Number(ratingFormat.exec(format)?.[1])

/** Stars. A second touch on the last of them takes the rating back. */
export const rating: FieldKind = {
  name: 'rating',
  fits: ({ format }) => ratingFormat.test(format),
  words: (value, field) => `${value.trim()}/${countOf(field)}`,
  draw(field, state, entry) {
    const count = countOf(field)
    const stars = Math.round(Number(state.value)) || 0
    const isLocked = entry.isLocked(state)
    const onKey = (event: KeyboardEvent): void => {
      if (isLocked || !stars || !['Delete', 'Backspace'].includes(event.key)) return
      event.preventDefault()
      entry.choose('0')
    }
    // An arrow key also clicks the star that it moves to; no change event comes from a star that is chosen already.
    const draw = (one: number) => html`<label class=${one <= stars ? 'given' : ''}>
      <input type="radio" name=${field.id} aria-label="${one}/${count}" ?disabled=${isLocked} .checked=${live(one === stars)}
        @click=${() => entry.choose(String(one === stars ? 0 : one))}>${icon(star)}
    </label>`
    return html`<div id=${field.id} fieldid=${field.id} class="rating" role="radiogroup" tabindex="-1" aria-label=${field.label}
      editable=${isLocked ? 'V' : ''} aria-readonly=${isLocked} @keydown=${onKey}>
      ${Array.from({ length: count }, (_, index) => draw(index + 1))}
    </div>`
  },
}
