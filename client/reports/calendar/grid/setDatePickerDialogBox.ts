/*
 * Asks for a day in a small sheet and hands it to the calendar's state. A typed date and the
 * button for today both end in `show`, which closes the sheet before it moves the calendar. Text
 * that can't be read as a date leaves the sheet open and is reported at the field.
 */
import { html } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { writeDate } from '../../../../kit/texts/dates.ts'
import { FormSheet } from '../../../core/frame/popups/FormSheet.ts'
import { LooseForm, plainField } from '../../../fields/layout/LooseForm.ts'
import { readTyped, shortDate } from '../../../fields/values/dateText.ts'
import { text } from '../../texts.ts'
import type { CalendarState } from '../CalendarState.ts'

const field = plainField('Detail1.1.day', text.day, { type: 'java.util.Date' })

/** Whoever presses "Today" means that, whatever he has typed: the field isn't left before. */
const stayInField = (press: Event): void => press.preventDefault()

/** Leads to any day, and back to today. */
export function setDatePickerDialogBox(state: CalendarState, until: AbortSignal): void {
  // The arrow may name `sheet` inside its own initialiser because it runs only later, on
  // dismissal.
  const sheet = new FormSheet({ styles: 'selectDate', until, dismiss: () => sheet.close() })
  const show = (day: Date): void => {
    sheet.close()
    state.showDay(day)
  }
  const form = new LooseForm(sheet.closed, (id) => {
    // Once the sheet is closed, a value that still arrives must not move the calendar again.
    if (sheet.closed.aborted) return
    // Reads with the same `shortDate()` whose pattern wrote the field's first value; the two must
    // stay in step.
    const day = readTyped(form.value(id), shortDate())
    if (day) show(day)
    else form.findFault([field])
  })
  sheet.show(
    text.selectDate,
    html`<header class="sheet-head">
        <h2>${text.selectDate}</h2>
        <button type="button" class="button" aria-label=${text.close} @mousedown=${stayInField} @click=${sheet.close}>${icon(x)}</button>
      </header>
      <div class="fields">${form.draw(field, writeDate(state.day, shortDate().pattern))}</div>
      <footer class="sheet-foot">
        <button type="button" class="button primary todayLabel" autofocus @mousedown=${stayInField} @click=${() => show(new Date())}>${text.toToday}</button>
      </footer>`,
  )
}
