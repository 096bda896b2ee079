import { html } from 'lit'
import type { FieldKind } from '../FieldKind.ts'
import { isNumber, keepNumber, plainNumber, showNumber, tidyNumber } from '../values/numberText.ts'
import { drawTextBox } from './drawTextBox.ts'

export const numTxtBox: FieldKind = {
  name: 'numTxtBox',
  fits: isNumber,
  draw(field, state, entry) {
    const { precision } = field
    const keep = (typed: string, before: string): string => keepNumber(typed, before, precision)
    const box = drawTextBox(field, state, entry, { keyboard: precision ? 'decimal' : 'numeric', keep, read: plainNumber })
    // The input has the bare number, for scripts and for typing. Without decimals it may be a year or a code.
    return precision ? html`${box}<span class="amountShown" aria-hidden="true">${showNumber(state.value, precision)}</span>` : box
  },
  tidy: (value, { precision }) => tidyNumber(value, precision),
  isShort: () => true,
}
