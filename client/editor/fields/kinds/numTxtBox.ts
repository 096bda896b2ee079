/*
 * A text box for numbers that filters typing by the field's precision; without decimals it asks
 * for the plain numeric keyboard.
 */
import type { FieldKind } from '../FieldKind.ts'
import { isNumber, keepNumber } from '../numberText.ts'
import { drawTextBox } from './drawTextBox.ts'

export const numTxtBox: FieldKind = {
  name: 'numTxtBox',
  fits: isNumber,
  draw: (field, state, entry) =>
    drawTextBox(field, state, entry, {
      keyboard: field.precision ? 'decimal' : 'numeric',
      keep: (typed, before) => keepNumber(typed, before, field.precision),
    }),
  // "12." becomes "12", while "1.5" stays.
  tidy: (value) => value.replace(/\.$/, ''),
  isShort: () => true,
}
