/*
 * Shows a WHMap field as a drawn warehouse, or its raw value in a fixed, protected text box where
 * loadWHMap returns false.
 */
import { html } from 'lit'
import { guard } from 'lit/directives/guard.js'
import type { FieldKind } from '../../client/fields/FieldKind.ts'
import { drawTextBox } from '../../client/fields/kinds/drawTextBox.ts'
import { hasFormat } from '../hasFormat.ts'
import { loadWHMap } from './loadWHMap.ts'

/** The way of a picker through the warehouse. Nobody enters one. */
export const warehouse: FieldKind = {
  name: 'WHMap',
  fits: (field) => hasFormat(field, 'WHMap'),
  words: () => '',
  // The guard builds the element anew only when the value changes; otherwise each render would
  // replace the map and lose its focus.
  draw: (field, state, entry) =>
    html`${guard([state.value], () => {
      const { id, label } = field
      const element = Object.assign(document.createElement('div'), { id, role: 'group', ariaLabel: label, tabIndex: -1 })
      if (loadWHMap(element, state.value)) return element
      return drawTextBox({ ...field, fixed: true }, { ...state, protect: true }, entry)
    })}`,
}
