/*
 * Makes the two field kinds for yes or no, which differ in name, look and the word of their
 * format. A turn goes from drawToggle's `change` to the entry as "Y" or "N".
 */
import { html } from 'lit'
import { session } from '../../client/core/session.ts'
import type { FieldKind } from '../../client/fields/FieldKind.ts'
import { hasFormat } from '../hasFormat.ts'
import { text } from '../texts.ts'
import { drawToggle, type Look, readToggle, toggleId } from './drawToggle.ts'

/** Yes or no, kept as "Y" or "N". */
const toggle = (name: string, look: Look, word: string): FieldKind => ({
  name,
  fits: (field) => hasFormat(field, word),
  words: (value) => (readToggle(value) === 'Y' ? text.on : text.off),
  // It has to be the id that drawToggle gives the input: "x.value" for Detail1.1.x in the On/Off
  // look, "Detail1.1.x.value" in the other.
  inputId: ({ id }) => toggleId(look, id),
  draw: ({ id }, state, entry) =>
    html`<div id=${id} class="toggle" divTitle=${id}>${drawToggle(
      { look, name: id, value: state.value, isLocked: entry.isLocked(state), colour: `slider-${session.device.themeColorName}` },
      { change: (isOn) => entry.choose(isOn ? 'Y' : 'N') },
    )}</div>`,
  untouched: 'N',
  isShort: ({ label }) => label.length < 16,
})

export const toggles: readonly FieldKind[] = [toggle('toggle', 'switch', 'toggle'), toggle('toggleOnOff', 'switchOnOff', 'On/Off')]
