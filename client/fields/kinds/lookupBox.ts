import { html } from 'lit'
import type { FieldEntry } from '../FieldEntry.ts'
import type { FieldKind } from '../FieldKind.ts'
import { focusAfterChoice } from '../layout/focusToNextWidget.ts'
import { lookupAside } from '../lookup/lookupAside.ts'
import { openLookup } from '../lookup/openLookup.ts'
import { suggestValues } from '../lookup/SuggestBox.ts'
import { drawTextBox } from './drawTextBox.ts'
import { listButton } from './listButton.ts'

/** A text with values to choose from: some are suggested while the user types, and the button opens the list of all. */
export const lookupBox: FieldKind = {
  name: 'popField',
  fits: ({ lookup }) => lookup !== undefined,
  // People type names, which are longer than the code that takes their place.
  draw: (field, state, entry) =>
    html`${drawTextBox({ ...field, length: 0 }, state, entry, entry.context.record ? { suggest: suggestValues(entry) } : {})}${lookupAside(entry)}`,
  mark: (_, state, entry) => (entry.isLocked(state) || !entry.context.record ? null : listButton((event) => void choose(event, entry))),
}

async function choose({ currentTarget }: Event, entry: FieldEntry): Promise<void> {
  const button = currentTarget as Element
  if (await openLookup(entry)) focusAfterChoice(button)
}
