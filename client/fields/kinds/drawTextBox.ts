import { html, nothing, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import type { Field } from '../../objects/record/FormDataModel.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { keepText, noteText } from '../keepText.ts'
import { selectAtFirstTap } from '../selectAtFirstTap.ts'

interface Manner {
  styles?: string
  /** Which keyboard a phone shows. */
  keyboard?: 'decimal' | 'numeric' | 'tel' | 'email' | 'url' | 'none'
  /** What stays of the text after each key. */
  keep?: (typed: string, before: string) => string
  /** What the record gets of the text, where that is another. */
  read?: (typed: string) => string
  /** When the user comes to the input: values are offered for what he types. */
  suggest?: (event: FocusEvent) => void
}

/** Whether a box can grow with its text: then a locked text is shown whole, which an input would cut off. */
const canGrow = CSS.supports('field-sizing: content')

/** The input that most kinds have. */
export function drawTextBox(
  field: Descriptor,
  state: Field,
  entry: FieldEntry,
  { keyboard, keep, read = String, suggest, styles = 'clientTextFieldEditor fontstylewidget clientPopTextField' }: Manner = {},
): TemplateResult {
  const type = ({ target }: Event): void => {
    const box = target as HTMLInputElement
    if (keep) keepText(box, entry.textOf(entry.value), keep)
    entry.type(read(box.value), box.value)
  }
  const come = (event: FocusEvent): void => {
    if (suggest || keyboard === 'decimal' || keyboard === 'numeric') selectAtFirstTap(event)
    suggest?.(event)
  }
  const isLocked = entry.isLocked(state)
  if (isLocked && !keyboard && canGrow)
    return html`<textarea id=${field.id} fieldid=${field.id} class=${styles} rows="1" readonly .value=${state.value}></textarea>`
  const isCombobox = suggest && !isLocked
  return html`<input id=${field.id} fieldid=${field.id} class=${styles} autocomplete="off" enterkeyhint="next"
    role=${isCombobox ? 'combobox' : nothing} aria-expanded=${isCombobox ? 'false' : nothing} aria-autocomplete=${isCombobox ? 'list' : nothing} @focus=${come}
    inputmode=${keyboard ?? nothing} maxlength=${field.length || nothing} ?required=${field.required} ?readonly=${isLocked}
    .value=${live(entry.textOf(state.value))} @beforeinput=${keep ? noteText : nothing} @input=${type}>`
}
