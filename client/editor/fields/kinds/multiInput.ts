/*
 * Shows a joined list as chips with an input behind them, and turns typing and taking out into a
 * new list for `entry.choose`. The list itself is the only state: the input holds just the value
 * being typed, and is emptied when that is added.
 */
import { html, type TemplateResult } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { text } from '../../texts.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import type { FieldKind } from '../FieldKind.ts'

/** A record has them joined by ","; scripts of the page hand them over with "~~". */
const readValues = (value: string): string[] =>
  value
    .split(/,|~~/)
    .map((one) => one.trim())
    .filter(Boolean)

/** A list with one more value, unless it has that already. */
export function addValue(list: string, typed: string): string {
  // Case is ignored in the comparison: "a,b" with " B " stays "a,b", while "c," makes it "a,b,c".
  // Empty or known input returns the very list passed in, by which the caller sees that nothing
  // changed.
  const [values, added] = [readValues(list), typed.replaceAll(',', '').trim()]
  const isThere = values.some((one) => one.toLowerCase() === added.toLowerCase())
  return added && !isThere ? [...values, added].join(',') : list
}

/** Several values, each of which can be taken out again. A "," or Enter ends one, and so does leaving the field. */
export const multiInput: FieldKind = {
  name: 'multiInput',
  labelStyle: 'multiInputLabel',
  fits: ({ format, multiValue }) => format === '[multiInput]' || multiValue !== '',
  draw: (field, state, entry) => drawValues(field, state.value, entry, entry.isLocked(state)),
}

export function drawValues(field: Descriptor, value: string, entry: FieldEntry, isLocked: boolean): TemplateResult {
  const values = readValues(value)
  // The box is emptied even when the value is refused. A blur that follows Enter then finds no
  // text and chooses nothing.
  const add = (box: HTMLInputElement): void => {
    const list = addValue(entry.value, box.value)
    box.value = ''
    if (list !== entry.value) entry.choose(list)
  }
  // Enter in an empty box keeps its usual effect; with text in it, it only adds the value.
  const onKey = (event: KeyboardEvent): void => {
    const box = event.target as HTMLInputElement
    if (event.key !== 'Enter' || !box.value.trim()) return
    event.preventDefault()
    add(box)
  }
  const onInput = ({ target }: Event): void => {
    if ((target as HTMLInputElement).value.includes(',')) add(target as HTMLInputElement)
  }
  // Taking out compares exactly and removes equal values together: "a,b,a" without "a" becomes
  // "b". The rest is joined by "," even if it came with "~~".
  const drawValue = (one: string): TemplateResult =>
    html`<span class="chip">${one}${
      isLocked
        ? null
        : html`<button type="button" aria-label="${text.takeOut} ${one}"
          @click=${() => entry.choose(values.filter((other) => other !== one).join(','))}>${icon(x)}</button>`
    }</span>`
  return html`<div class="multiInput multiInputPnlLbl" fieldid=${field.id}>
    ${values.map(drawValue)}
    ${
      isLocked
        ? null
        : html`<input id=${field.id} class="multiInputTextBox clientTextFieldEditor fontstylewidget clientPopTextField" autocomplete="off"
            placeholder=${text.addValue} @input=${onInput} @keydown=${onKey} @blur=${({ target }: Event) => add(target as HTMLInputElement)}>`
    }
  </div>`
}
