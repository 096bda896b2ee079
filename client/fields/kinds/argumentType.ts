/*
 * Draws a select for the type of a site argument and, below it, the inputs which that type needs.
 * The type is not kept anywhere: each drawing works it out from the value, and choosing another
 * type writes a new first value, which in turn decides what is drawn next.
 */
import { html, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import type { FieldKind } from '../FieldKind.ts'
import { text } from '../texts.ts'
import { between } from '../values/rangeText.ts'
import { drawValues } from './multiInput.ts'

const types = {
  fin_entity: text.finEntity,
  site_code_all: text.allSites,
  site_code: text.someSites,
  facility_code: text.facility,
  site_code_range: text.siteRange,
}
type ArgumentType = keyof typeof types

/** The first value of each type: the sites of an entity or a facility are for the server to find. */
const begin = (type: ArgumentType): string => ({ site_code: '', site_code_range: between })[type as string] ?? type
/**
 * The order matters: a range is known by its separator, then a type by its exact name, and
 * whatever is left counts as codes. So "A01..A09" is a range, "facility_code" is itself and "A01"
 * is a code.
 */
const typeOf = (value: string): ArgumentType => {
  if (value.includes(between)) return 'site_code_range'
  return Object.hasOwn(types, value) ? (value as ArgumentType) : 'site_code'
}

/** The sites that a report is about: all of a kind, by its name; some, by their codes; or those from one to another ("A01..A09"). */
export const argumentType: FieldKind = {
  name: 'listBox',
  grows: true,
  // This kind stands first in the list of kinds, so no other kind there can claim such a field.
  fits: ({ editStyle }) => editStyle === 'argtype',
  draw(field, { value, protect }, entry) {
    const type = typeOf(value)
    const isLocked = entry.isLocked({ protect })
    return html`<select class="materializedListBoxEditor fontstylewidget" aria-label=${field.label} ?disabled=${isLocked}
        @change=${({ target }: Event) => entry.choose(begin((target as HTMLSelectElement).value as ArgumentType))}>
        ${Object.entries(types).map(([one, shown]) => html`<option value=${one} .selected=${one === type}>${shown}</option>`)}
      </select>
      ${type === 'site_code' ? drawValues(field, value, entry, isLocked) : null}
      ${type === 'site_code_range' ? drawRange(field, value, entry, isLocked) : null}`
  },
  mark: (_, state, entry) => (entry.isLocked(state) ? null : icon(chevronDown)),
}

function drawRange(field: Descriptor, value: string, entry: FieldEntry, isLocked: boolean): TemplateResult {
  // The separator is in the value whenever this is called, so there are at least two ends. Typing
  // "B02" into the second input of "A01..A09" keeps "A01" and gives "A01..B02".
  const ends = value.split(between)
  const draw = (
    label: string,
    index: number,
  ): TemplateResult => html`<label>${label} <input ?readonly=${isLocked} .value=${live(ends[index] ?? '')}
    @input=${({ target }: Event) => entry.type(ends.map((end, at) => (at === index ? (target as HTMLInputElement).value.trim() : end)).join(between))}></label>`
  return html`<div id=${field.id} title=${field.id} divTitle=${field.id} argtype=${field.multiValue} listBoxVal="site_code_range" class="range">
    ${[text.from, text.to].map(draw)}
  </div>`
}
