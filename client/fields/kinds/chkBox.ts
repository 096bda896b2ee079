import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import type { FieldKind } from '../FieldKind.ts'
import { text } from '../texts.ts'

const isYes = (value: string): boolean => /^(true|yes|y|1)$/i.test(value.trim())

/** Yes or no. What is entered here is "true" or "false"; older records have what each server wrote. */
export const chkBox: FieldKind = {
  name: 'chkBox',
  fits: ({ format }) => /^\[?yes\/no\]?$/i.test(format),
  draw: (field, state, entry) => html`<label class="switch">
    <input id=${field.id} fieldid=${field.id} type="checkbox" ?disabled=${entry.isLocked(state)}
      .checked=${live(isYes(state.value))}
      @change=${({ target }: Event) => entry.choose(String((target as HTMLInputElement).checked))}>
    <span class="slider round"></span>
  </label>`,
  words: (value) => (isYes(value) ? text.yes : text.no),
  untouched: 'false',
  isShort: ({ label }) => label.length < 16,
}
