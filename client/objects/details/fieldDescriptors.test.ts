/*
 * Checks how a form's labels are matched with the columns a feed displays.
 */
import { expect, test } from 'vitest'
import { parseTokenizedString, writeMetadata } from '../../../wire/details/formMetadata.ts'
import { buildFieldDescriptors } from './fieldDescriptors.ts'

test('a displayed column is described when the form has both its field and its label', () => {
  const names = ['qty', 'item_type', 'remarks']
  // "item_type_t" must be cut at its last "_t", as the field name contains one too. "heading"
  // yields no field name, and "remarks" has a label but no column, so both drop out.
  const layout = writeMetadata({
    ColumnObject: ['item_type', 'qty'].map((name) => ({ name })),
    TextObject: ['heading', ...names.map((name) => `${name}_t`)].map((name) => ({ name, text: `${name}:` })),
  })
  const displayed = ['ITEM_TYPE', 'Qty', 'remarks'].map((name) => ({ name, label: `The ${name}` }))
  expect(buildFieldDescriptors(parseTokenizedString(layout), displayed)).toMatchObject([
    { name: 'qty', labelText: 'qty_t:', displayLabel: 'The Qty' },
    { name: 'item_type', labelText: 'item_type_t:', displayLabel: 'The ITEM_TYPE' },
  ])
})
