import { html } from 'lit'
import type { FieldKind } from '../FieldKind.ts'
import { isNumber, showNumber, tidyNumber } from '../values/numberText.ts'
import { numTxtBox } from './numTxtBox.ts'
import { txtBox } from './txtBox.ts'

/** A number, or where the layout says text, what the company's own rules read ("10+5"). */
export const discount: FieldKind = {
  name: 'discount',
  fits: ({ format }) => format === '[discount]',
  draw: (field, state, entry) =>
    html`<div class="discount-htmlPanel">${(isNumber(field) ? numTxtBox : txtBox).draw(field, state, entry)}</div>`,
  tidy: (value, field) => (isNumber(field) ? tidyNumber(value, field.precision) : value),
  words: (value, field) => (isNumber(field) ? showNumber(value, field.precision) : value.trim()),
  isShort: () => true,
}
