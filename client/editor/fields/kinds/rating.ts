/*
 * Draws a rating as a row of 5 or 10 star buttons, the number being read from the field's format,
 * and hands the touched one to `entry.choose` as text.
 */
import { html } from 'lit'
import star from 'lucide-static/icons/star.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import type { FieldKind } from '../FieldKind.ts'

const ratingFormat = /^\[rating,(5|10)\]$/

/** Stars. A second touch on the last of them takes the rating back. */
export const rating: FieldKind = {
  name: 'rating',
  fits: ({ format }) => ratingFormat.test(format),
  draw(field, state, entry) {
    const count = Number(ratingFormat.exec(field.format)?.[1])
    // "3.6" lights four stars; text that is no number lights none.
    const stars = Math.round(Number(state.value)) || 0
    // With four stars lit, touching the second chooses "2", touching the fourth "0".
    const draw = (one: number) => html`<button type="button" aria-label="${one}/${count}" aria-pressed=${one <= stars}
      ?disabled=${entry.isLocked(state)} @click=${() => entry.choose(String(one === stars ? 0 : one))}>${icon(star)}</button>`
    return html`<div id=${field.id} fieldid=${field.id} class="rating" role="group" tabindex="-1" aria-label=${field.label}>
      ${Array.from({ length: count }, (_, index) => draw(index + 1))}
    </div>`
  },
}
