import { html } from 'lit'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { text } from '../../texts.ts'
import type { FieldKind } from '../FieldKind.ts'
import { lookupAside } from '../lookupAside.ts'
import { openLookup } from '../openLookup.ts'
import { suggestValues } from '../SuggestBox.ts'
import { drawTextBox } from './drawTextBox.ts'

/** A text with values to choose from: some are suggested while the user types, and the button opens the list of all. */
export const lookupBox: FieldKind = {
  name: 'popField',
  fits: ({ lookup }) => lookup !== undefined,
  // Names are longer than the code that takes their place.
  draw: (field, state, entry) =>
    html`${drawTextBox({ ...field, length: 0 }, state, entry, entry.context.record ? { suggest: suggestValues(entry) } : {})}${lookupAside(entry)}`,
  mark: (_, state, entry) =>
    entry.isLocked(state) || !entry.context.record
      ? null
      : html`<button type="button" class="button" tabindex="-1" aria-label=${text.chooseValue}
          @mousedown=${keepFocus} @click=${() => void openLookup(entry)}>${icon(search)}</button>`,
}

/** The user has not left the field: what he has typed there begins the search. */
const keepFocus = (event: Event): void => event.preventDefault()
