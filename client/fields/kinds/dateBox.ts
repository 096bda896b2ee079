import { html } from 'lit'
import calendar from 'lucide-static/icons/calendar.svg?raw'
import clock from 'lucide-static/icons/clock.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { FieldKind } from '../FieldKind.ts'
import { text } from '../texts.ts'
import { dateManner, tidyDate } from '../values/dateText.ts'
import { openPicker } from '../widgets/openPicker.ts'
import { drawTextBox } from './drawTextBox.ts'

/** Dates and times are text in the server's format. A finger gets the device's picker from anywhere in the field, and no keyboard. */
export const dateBox: FieldKind = {
  name: 'dateBox',
  labelStyle: 'clientDateLabelflickerEditor',
  fits: (field) => dateManner(field) !== undefined,
  draw: (field, state, entry) =>
    drawTextBox({ ...field, length: 0 }, state, entry, { keyboard: 'none', styles: 'clientDateFieldEditor fontstylewidget' }),
  mark(field, state, entry) {
    if (entry.isLocked(state)) return null
    const manner = dateManner(field)!
    const [drawing, label] = manner.picker === 'time' ? [clock, text.chooseTime] : [calendar, text.chooseDate]
    const open = ({ currentTarget }: Event): void =>
      openPicker((currentTarget as Element).parentElement!, manner, {
        label: field.label,
        value: entry.value,
        choose: (value) => entry.choose(value),
      })
    return html`<button type="button" class="button picks" tabindex="-1" aria-label=${label} @click=${open}>${icon(drawing)}</button>`
  },
  tidy: (value, field) => tidyDate(value, dateManner(field)!),
  isShort: (field) => dateManner(field)?.picker !== 'datetime-local',
}
