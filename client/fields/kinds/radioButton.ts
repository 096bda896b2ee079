import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import type { FieldKind } from '../FieldKind.ts'
import { findOption } from '../values/findOption.ts'

/** All values side by side, where there are few. */
export const radioButton: FieldKind = {
  name: 'radioButton',
  fits: ({ editStyle, options }) => editStyle === 'radio' && options !== undefined,
  words: (value, { options = [] }) => findOption(options, value)?.[0] ?? value.trim(),
  draw(field, state, entry) {
    const [, chosen] = findOption(field.options!, state.value) ?? []
    return html`<div id=${field.id} fieldid=${field.id} class="choices" role="radiogroup" tabindex="-1" aria-label=${field.label}>
    ${field.options!.map(
      ([shown, kept], index) => html`<label class="chip">
        <input id="${field.id}_Id_${index}" type="radio" name=${field.id} ?disabled=${entry.isLocked(state)}
          .checked=${live(kept === chosen)} @change=${() => entry.choose(kept)}>${shown}
      </label>`,
    )}
  </div>`
  },
}
