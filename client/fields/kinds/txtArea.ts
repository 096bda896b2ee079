/*
 * Draws a field as a textarea when its edit style is 'lines'. The live binding carries the model's
 * text into the box, and each input event hands the typed text to entry.type.
 */
import { html, nothing } from 'lit'
import { live } from 'lit/directives/live.js'
import type { FieldKind } from '../FieldKind.ts'

/** A text of several lines. The box grows with its text. */
export const txtArea: FieldKind = {
  name: 'txtArea',
  fits: ({ editStyle }) => editStyle === 'lines',
  // A length of 0 leaves maxlength out, as maxlength="0" would let nobody type.
  draw: (field, state, entry) => html`<textarea id=${field.id} fieldid=${field.id} class="clientTextFieldEditor fontstylewidget" rows="1"
    data-min-rows="1" maxlength=${field.length || nothing} ?required=${field.required} ?readonly=${entry.isLocked(state)}
    .value=${live(entry.textOf(state.value))} @input=${({ target }: Event) => entry.type((target as HTMLTextAreaElement).value)}></textarea>`,
}
