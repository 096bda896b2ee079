/*
 * Draws a button that is disabled along with its owner and leaves the emptying to the owner's
 * `_clearInput`.
 */
import { html, type TemplateResult } from 'lit'
import { namedIcon } from './namedIcon.ts'

interface Clearable {
  qvDisabled: boolean
  _clearInput(event: Event): void
}

/** Empties the control that holds it. */
export const clearButton = (owner: Clearable): TemplateResult =>
  html`<button type="button" class="button" aria-label="Clear" ?disabled=${owner.qvDisabled} @click=${(event: Event) => owner._clearInput(event)}>
    ${namedIcon('clear')}
  </button>`
