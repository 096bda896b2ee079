import { html } from 'lit'
import type { FieldEntry } from '../FieldEntry.ts'
import type { FieldKind } from '../FieldKind.ts'
import { isNumber, keepNumber, showNumber } from '../values/numberText.ts'
import { drawTextBox } from './drawTextBox.ts'

/** Fields whose decimal point was typed as a comma. */
const byComma = new WeakSet<FieldEntry>()

/**
 * "1,250", typed as amounts are shown on English phones, was kept as 1.25: that the comma parts thousands is only seen when a third
 * digit follows it. By then it has become a point. Where thousands are parted in another way, the digit is one too many.
 */
function withThousands(typed: string, entry: FieldEntry, precision: number): string {
  const isApart =
    byComma.has(entry) && precision < 3 && /^[1-9]\d*\.\d{3}$/.test(typed) && (1000).toLocaleString(navigator.language).includes(',')
  const text = isApart ? typed.replace('.', '') : typed
  if (text.includes(',')) byComma.add(entry)
  else if (!text.includes('.')) byComma.delete(entry)
  return text
}

export const numTxtBox: FieldKind = {
  name: 'numTxtBox',
  fits: isNumber,
  draw(field, state, entry) {
    const { precision } = field
    const keep = (typed: string, before: string): string => keepNumber(withThousands(typed, entry, precision), before, precision)
    const box = drawTextBox(field, state, entry, { keyboard: precision ? 'decimal' : 'numeric', keep })
    // The input has the bare number, for scripts and for typing. Without decimals it may be a year or a code.
    return precision ? html`${box}<span class="amountShown" aria-hidden="true">${showNumber(state.value, precision)}</span>` : box
  },
  tidy: (value) => value.replace(/\.$/, ''),
  isShort: () => true,
}
