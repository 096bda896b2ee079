import { html, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import calendar from 'lucide-static/icons/calendar.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import type { FieldKind } from '../FieldKind.ts'
import { text } from '../texts.ts'
import { shortDate, tidyDate } from '../values/dateText.ts'
import { isDateRange, readRange, writeRange } from '../values/rangeText.ts'
import { openPicker } from '../widgets/openPicker.ts'

/** From one day to another, side by side. Once the first is chosen, the second offers no earlier one. */
export const dateRange: FieldKind = {
  name: 'dateRange',
  fits: isDateRange,
  draw: (
    field,
    state,
    entry,
  ) => html`<div id=${field.id} fieldid=${field.id} class="range" role="group" tabindex="-1" aria-label=${field.label}>
    ${[text.from, text.to].map((label, index) => drawEnd(label, index, readRange(state.value), entry, entry.isLocked(state)))}
  </div>`,
  words: (value) => readRange(value).join(' – '),
  tidy(value) {
    const [first, last] = readRange(value).map((end) => tidyDate(end, shortDate()))
    return writeRange(first!, last!)
  },
}

function drawEnd(label: string, index: number, ends: readonly string[], entry: FieldEntry, isLocked: boolean): TemplateResult {
  const id = `${entry.field.id}.${index ? 'to' : 'from'}`
  const type = (value: string): void => {
    const [first, last] = readRange(entry.value)
    entry.type(index ? writeRange(first, value) : writeRange(value, last))
  }
  const pick = ({ currentTarget }: Event): void => {
    const panel = (currentTarget as Element).parentElement!
    const choose = (value: string): void => {
      type(value)
      const other = panel.parentElement!.querySelector<HTMLInputElement>('input:placeholder-shown')
      // With one end the range isn't entered yet, and nobody is told of it.
      if (other) other.focus()
      else entry.done()
    }
    openPicker(panel, shortDate(), { label: `${entry.field.label}: ${label}`, value: ends[index]!, choose, earliest: index ? ends[0] : '' })
  }
  return html`<div>
    <label>${label}
      <input id=${id} inputmode="none" autocomplete="off" enterkeyhint="next" placeholder=" " ?readonly=${isLocked} .value=${live(ends[index]!)}
        @input=${({ target }: Event) => type((target as HTMLInputElement).value)}>
    </label>
    ${
      isLocked
        ? null
        : html`<button type="button" class="button picks" tabindex="-1" aria-label="${label}: ${text.chooseDate}" @click=${pick}>${icon(calendar)}</button>`
    }
  </div>`
}
