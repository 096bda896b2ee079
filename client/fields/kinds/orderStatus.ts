import { html } from 'lit'
import type { FieldKind } from '../FieldKind.ts'
import { findOption } from '../values/findOption.ts'

/** How far a record is: the server says it, and nobody types it. Scripts of the page find what is kept under the field's id. */
export const orderStatus: FieldKind = {
  name: 'OrderStatus',
  fits: ({ format }) => format === '[order_status]',
  draw: (field, { value }) => html`<input readonly class="OrderStatus clientTextFieldEditor fontstylewidget" aria-label=${field.label}
      .value=${orderStatus.words!(value, field)}>
    <input type="hidden" id=${field.id} fieldid=${field.id} .value=${value}>`,
  words: (value, { options = [] }) => findOption(options, value)?.[0] ?? value.trim(),
}
