import { html } from 'lit'
import barcode from 'lucide-static/icons/scan-barcode.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { hasScanner, scanBarcode } from '../../device/scanBarcode.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldKind } from '../FieldKind.ts'
import { takeTyped } from '../lookup/takeTyped.ts'
import { text } from '../texts.ts'
import { isNumber } from '../values/numberText.ts'
import { lookupBox } from './lookupBox.ts'
import { numTxtBox } from './numTxtBox.ts'
import { txtBox } from './txtBox.ts'

const typedAs = (field: Descriptor): FieldKind => (isNumber(field) ? numTxtBox : field.lookup ? lookupBox : txtBox)

/** A text that can be scanned in place of being typed. */
export const scanTxtBox: FieldKind = {
  name: 'scanTxtBox',
  fits: ({ editStyle }) => editStyle === 'scan',
  draw: (field, state, entry) => typedAs(field).draw(field, state, entry),
  mark(field, state, entry) {
    // Where nothing scans, its values can still be chosen.
    if (entry.isLocked(state) || !hasScanner()) return typedAs(field).mark?.(field, state, entry) ?? null
    const scan = async (): Promise<void> => {
      const code = await scanBarcode()
      if (!code || entry.context.until.aborted) return
      if (code !== entry.value) entry.type(code)
      if (entry.value !== entry.found) takeTyped(entry)
      entry.done()
    }
    return html`<button type="button" class="button" tabindex="-1" aria-label=${`${text.scan}: ${field.label}`} @click=${scan}>${icon(barcode)}</button>`
  },
  tidy: (value, field) => typedAs(field).tidy?.(value, field) ?? value,
  words: (value, field) => typedAs(field).words?.(value, field) ?? value.trim(),
}
