import { html } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { FormSheet } from '../../../core/frame/popups/FormSheet.ts'
import { text } from '../../texts.ts'
import type { DrawnCalendar } from '../DrawnCalendar.ts'
import { canAdd } from '../entries/planRules.ts'
import { dayTitle } from './dateWords.ts'
import { drawDayList, drawNewEntry } from './drawDayList.ts'

/** What stands in a day, over the hours. It stays while its entries are opened and changed. */
export class DaySheet {
  readonly #sheet: FormSheet

  constructor(
    private readonly calendar: DrawnCalendar,
    private readonly day: Date,
    until: AbortSignal,
  ) {
    this.#sheet = new FormSheet({ styles: 'ofWeek', until, dismiss: () => this.#sheet.close() })
    this.#draw()
  }

  /** While another page covers the calendar, the sheet is out of sight, and comes back with it. */
  refresh(): void {
    if (!this.#sheet.element.isConnected) return
    // The page says why there are no entries.
    if (this.calendar.state.period.kind === 'none') this.#sheet.close()
    else this.#draw()
  }

  #draw(): void {
    const { calendar, day } = this
    const title = dayTitle(day)
    this.#sheet.show(
      title,
      html`<header class="sheet-head">
          <h2>${title}</h2>
          <button type="button" class="button" autofocus aria-label=${text.close} @click=${this.#sheet.close}>${icon(x)}</button>
        </header>
        ${drawDayList(calendar, day)}
        ${canAdd(calendar, day) ? html`<footer class="sheet-foot">${drawNewEntry(calendar, day, 'primary')}</footer>` : null}`,
    )
  }
}
