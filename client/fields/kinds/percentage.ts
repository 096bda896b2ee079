import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import { plainNumber } from '../../../kit/texts/plainNumber.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { FieldKind } from '../FieldKind.ts'
import { text } from '../texts.ts'
import { isPercentage, readNumber, showNumber } from '../values/numberText.ts'
import { drawTextBox } from './drawTextBox.ts'
import { numTxtBox } from './numTxtBox.ts'

/** A part of a whole, as a number and on a scale; each follows the other. A finger that touches the knob makes no click. */
export const percentage: FieldKind = {
  ...numTxtBox,
  name: 'percentage',
  fits: isPercentage,
  draw(field, state, entry) {
    const keep = (typed: string, before: string): string => {
      const kept = typed.replace(/^0+(?=\d)/, '') || '0'
      if (!(readNumber(kept) > 100)) return kept
      void ZynAlert.showAlert(text.tooMuch)
      return before
    }
    const turn = ({ target }: Event): string => (target as HTMLInputElement).value
    return html`${drawTextBox({ ...field, length: 0 }, state, entry, { keyboard: 'decimal', keep, read: plainNumber })}
      <input class="knob ${field.id.replaceAll('.', '-')} ${state.value ? '' : 'unset'}" type="range" tabindex="-1" aria-hidden="true" ?disabled=${entry.isLocked(state)}
        @pointerup=${(event: Event) => entry.value || entry.choose(turn(event))}
        .value=${live(state.value || '0')} @input=${(event: Event) => entry.type(turn(event))} @change=${(event: Event) => entry.choose(turn(event))}>`
  },
  words: (value, { precision }) => `${showNumber(value, precision)} %`,
  isShort: () => false,
}
