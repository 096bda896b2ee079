import { html } from 'lit'
import { session } from '../../core/session.ts'
import type { FieldKind } from '../FieldKind.ts'
import { faultOfNumber, isNumber, readTypedNumber, showNumber, tidyNumber } from '../values/numberText.ts'
import { drawTextBox } from './drawTextBox.ts'

export const numTxtBox: FieldKind = {
  name: 'numTxtBox',
  fits: isNumber,
  draw(field, state, entry) {
    const { precision } = field
    const read = (typed: string): string => readTypedNumber(typed, precision)
    // The number pad of an iPhone has no minus.
    const keyboard = field.isSigned && session.device.platform === 'IOS' ? undefined : precision ? 'decimal' : 'numeric'
    const box = drawTextBox({ ...field, length: 0 }, state, entry, { keyboard, read })
    const came = entry.context.model.cameWith(field.id)
    // Rounded, a number that is refused for its decimals would look right.
    const isRefused = state.value !== came && faultOfNumber(state.value, field, came) !== ''
    // The input has the bare number, for scripts and for typing. Without decimals it may be a year or a code.
    return precision > 0 && precision < Infinity
      ? html`${box}<span class="amountShown" aria-hidden="true">${isRefused ? entry.textOf(state.value) : showNumber(state.value, precision)}</span>`
      : box
  },
  words: (value, { precision }) => showNumber(value, precision),
  tidy: (value, { precision }) => tidyNumber(value, precision),
  isShort: () => true,
}
