/*
 * Draws a position or a route as a text box, with a picture below it that the page itself draws,
 * and offers a button that opens the map popup. What is chosen there goes back through the entry.
 * Without a drawing function of the page for the field, neither picture nor button appears.
 */
import { html } from 'lit'
import { guard } from 'lit/directives/guard.js'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import type { Descriptor } from '../../client/fields/Descriptor.ts'
import type { FieldEntry } from '../../client/fields/FieldEntry.ts'
import type { FieldKind } from '../../client/fields/FieldKind.ts'
import { drawTextBox } from '../../client/fields/kinds/drawTextBox.ts'
import { text } from '../../client/fields/texts.ts'
import { icon } from '../../kit/icon.ts'
import { isRoute, mapOnPage, openMapPopup } from './MapPopup.ts'

/** A position or a route: as text, and on a map where the page can draw one. */
export const map: FieldKind = {
  name: 'map',
  labelStyle: 'client-map-label',
  fits: (field) => field.format === '[xmltype]' || isRoute(field),
  // The guard builds a new picture only when the value changes; otherwise each drawing of the form
  // would make the page draw its map again.
  draw: (
    field,
    state,
    entry,
  ) => html`${drawTextBox(field, state, entry, { styles: 'client-map-field clientTextFieldEditor fontstylewidget' })}
    ${mapOnPage(field) && state.value ? guard([state.value], () => drawPicture(field, state.value)) : null}`,
  mark: (field, state, entry) =>
    entry.isLocked(state) || !mapOnPage(field)
      ? null
      : html`<button type="button" class="button" aria-label=${text.onMap} @click=${() => void pick(field, entry)}>${icon(mapPin)}</button>`,
}

async function pick(field: Descriptor, entry: FieldEntry): Promise<void> {
  const place = await openMapPopup(field, entry.value, entry.context.until)
  if (place !== undefined) entry.choose(place)
}

/** The page draws the map once this element stands in it. */
function drawPicture(field: Descriptor, value: string): HTMLElement {
  const picture = Object.assign(document.createElement('div'), { id: `${field.id}.map`, className: 'mapArea' })
  // The element gets into the document only after it is returned, and the page is given just its
  // id. If it isn't in the document by the next frame, nothing is drawn.
  requestAnimationFrame(() => picture.isConnected && mapOnPage(field)?.(picture.id, value))
  return picture
}
