/*
 * Makes field kinds of the two health formats, so that a value drawn as several inputs behaves as
 * one field. Events of the inputs bubble to the group around them; there the format works out the
 * whole new value from the id of the input, and the entry takes it as typed or as chosen. The
 * formats themselves know nothing of fields or events.
 */
import { html } from 'lit'
import type { FieldEntry } from '../../client/fields/FieldEntry.ts'
import type { FieldKind } from '../../client/fields/FieldKind.ts'
import { drawTextBox } from '../../client/fields/kinds/drawTextBox.ts'
import { hasFormat } from '../hasFormat.ts'
import { healthRecord } from './healthRecord.ts'
import type { ManyInputs } from './ManyInputs.ts'
import { prescription } from './prescription.ts'
import { withValue } from './setValue.ts'

type Input = HTMLInputElement | HTMLButtonElement
/**
 * A checkbox gives "1" or "0", as its `value` doesn't say whether it is ticked.
 */
const enteredIn = (input: Input): string =>
  input instanceof HTMLInputElement && input.type === 'checkbox' ? String(Number(input.checked)) : input.value

/** What is typed tells of itself when the whole field is left, a tap at once. */
const listeners = (format: ManyInputs, entry: FieldEntry) => {
  // The value is read from the entry at each event, so a second change builds on the first. Where
  // the format finds no such input, nothing is told.
  const change = (tell: (value: string) => void, { target }: Event): void => {
    const input = target as Input
    const value = format.change(entry.value, input.id, enteredIn(input))
    if (value !== undefined) tell(value)
  }
  const type = (event: Event): void => change((value) => entry.type(value), event)
  const choose = (event: Event): void => change((value) => entry.choose(value), event)
  return {
    input: (event: Event): void => ((event.target as Input).type === 'checkbox' ? choose(event) : type(event)),
    // A click on a checkbox is left out here, as its input event has already told the change.
    press: (event: Event): void => ((event.target as Element).matches('button') ? choose(event) : undefined),
  }
}

const kind = (name: string, format: ManyInputs, ...words: string[]): FieldKind => ({
  name,
  fits: (field) => hasFormat(field, ...words),
  words: () => '',
  draw(field, state, entry) {
    const isLocked = entry.isLocked(state)
    const drawing = format.draw(state.value, { isLocked })
    // What can't be read goes back as it came.
    if (!drawing) return drawTextBox({ ...field, fixed: true }, { ...state, protect: true }, entry)
    const { input, press } = listeners(format, entry)
    return html`<div id=${field.id} fieldid=${field.id} divTitle=${field.id} class=${name} role="group" tabindex="-1" aria-label=${field.label}
      @input=${input} @click=${press}>${withValue(state.value, drawing)}</div>`
  },
})

export const healthKinds: readonly FieldKind[] = [
  kind('measures', healthRecord, 'healthrecord'),
  kind('schedule', prescription, 'prescription_data', 'prescription'),
]
