import { html, nothing, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import type { Field } from '../../objects/record/FormDataModel.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { selectAtFirstTap } from '../selectAtFirstTap.ts'

interface Manner {
  styles?: string
  /** Which keyboard a phone shows. */
  keyboard?: 'decimal' | 'numeric' | 'tel' | 'email' | 'url' | 'none'
  /** What stays of the text after each key. */
  keep?: (typed: string, before: string) => string
  /** When the user comes to the input: values are offered for what he types. */
  suggest?: (event: FocusEvent) => void
}

/** The input that most kinds have. */
export function drawTextBox(
  field: Descriptor,
  state: Field,
  entry: FieldEntry,
  { keyboard, keep, suggest, styles = 'clientTextFieldEditor fontstylewidget clientPopTextField' }: Manner = {},
): TemplateResult {
  const type = ({ target }: Event): void => {
    const box = target as HTMLInputElement
    if (keep) keepText(box, keep(box.value, entry.value))
    entry.type(box.value)
  }
  const come = (event: FocusEvent): void => {
    if (suggest || keyboard === 'decimal' || keyboard === 'numeric') selectAtFirstTap(event)
    suggest?.(event)
  }
  const isLocked = entry.isLocked(state)
  const isCombobox = suggest && !isLocked
  return html`<input id=${field.id} fieldid=${field.id} class=${styles} autocomplete="off" enterkeyhint="next"
    role=${isCombobox ? 'combobox' : nothing} aria-expanded=${isCombobox ? 'false' : nothing} aria-autocomplete=${isCombobox ? 'list' : nothing} @focus=${come}
    inputmode=${keyboard ?? nothing} maxlength=${field.length || nothing} ?required=${field.required} ?readonly=${isLocked}
    .value=${live(state.value)} @input=${type}>`
}

/** The cursor stays before the text that it stood before. */
function keepText(box: HTMLInputElement, text: string): void {
  if (box.value === text) return
  const behind = box.value.length - (box.selectionEnd ?? 0)
  box.value = text
  const place = Math.max(0, text.length - behind)
  box.setSelectionRange(place, place)
}
