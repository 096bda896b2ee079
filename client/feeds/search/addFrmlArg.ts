/*
 * Draws the choice of a period: a list of kinds, a box with the period's text, and a button on
 * each side to step. It keeps no state: each accepted change ends in `choose`, and the caller
 * stores the period, fills the dates and draws again.
 */
import { html, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { readDate } from '../../../kit/texts/dates.ts'
import { type PeriodCode, periodCodes, periodKinds, type Range } from '../../../rules/periods.ts'
import { Refusal } from '../../../rules/Refusal.ts'
import type { Scope } from '../../../rules/Scope.ts'
import type { ObjectSearch } from '../../../wire/search/objectSearch.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { shortDate } from '../../fields/values/dateText.ts'
import { text } from '../texts.ts'
import { inWords } from './inWords.ts'

interface PeriodChoice {
  period: Scope['period']
  /** The first day and the last, as they stand in their fields. */
  dates: readonly string[]
  /**
   * Gets both forms of the same choice, the period to show and the days to search; the caller must
   * take them over together.
   */
  choose(period: Scope['period'], range: Range): void
}

const titles: Readonly<Record<PeriodCode, string>> = {
  D: text.day,
  W: text.week,
  M: text.month,
  Y: text.year,
  A: text.accountingYear,
  P: text.lastTwoMonths,
}

const readDay = (date = ''): Date | undefined => readDate(date, shortDate().pattern)

/** Chooses the dates of a search by a period: how long it is, which one, and a step back or on. */
export function addFrmlArg(search: ObjectSearch, { period, dates, choose }: PeriodChoice): TemplateResult {
  const kinds = periodKinds(search, shortDate().pattern)
  const { code } = period
  // Undefined until a kind is chosen; the step buttons are disabled then and the box is read-only.
  const kind = code ? kinds[code] : undefined
  // The text is written from the range, not taken from what was typed, so the two can't disagree.
  const take = (next: PeriodCode, range: Range): void => choose({ code: next, text: kinds[next].write(range) }, range)

  // A new kind begins with today, whatever dates were set before.
  const setDateAsPerSelectionType = ({ target }: Event): void => {
    const next = (target as HTMLSelectElement).value as PeriodCode
    take(next, kinds[next].begin(new Date()))
  }
  // With code "M" and the text still there, the dates themselves are moved. If they were changed
  // to 15 January and 20 February 2027, the text is empty: January is taken as the period, and a
  // step on gives February. Without a first date it starts from today.
  const step = (by: 1 | -1): void => {
    if (!code || !kind) return
    const [from, to] = dates.map(readDay)
    // Dates that were changed one by one are no such period: it goes on from the one in which the first of them lies.
    take(code, kind.step(from && period.text ? [from, to ?? from] : kind.begin(from ?? new Date()), by))
  }
  // A range is taken over. Anything else puts the former text back, and a Refusal also says why
  // before the box gets the focus again.
  const validatePeriodEntry = async ({ target }: Event): Promise<void> => {
    const box = target as HTMLInputElement
    const range = kind?.read?.(box.value.trim())
    if (code && range && !(range instanceof Refusal)) return take(code, range)
    box.value = period.text
    if (range instanceof Refusal) await ZynAlert.showAlert(inWords(range))
    box.focus()
  }
  const button = (id: string, by: 1 | -1, label: string, drawing: string): TemplateResult =>
    html`<button type="button" id=${id} class="button" title=${label} aria-label=${label} ?disabled=${!kind} @click=${() => step(by)}>${icon(drawing)}</button>`

  // `live` compares with what the box shows, not with what was last drawn. Otherwise an entry that
  // leads to the same text as before would stay as it was typed.
  return html`<div class="field half">
      <select id="zynAdvSrch-lstBox" class="dayWeekMonthLstBox" @change=${setDateAsPerSelectionType}>
        ${code ? null : html`<option value="" selected></option>`}
        ${periodCodes.map((one) => html`<option value=${one} .selected=${live(one === code)}>${titles[one]}</option>`)}
      </select>
      <label for="zynAdvSrch-lstBox">${text.period}</label>${icon(chevronDown)}
    </div>
    <div class="field half period">
      ${button('zynAdvSrch-prev', -1, text.previous, chevronLeft)}
      <input id="zynAdvSrch-txtBox" class="dayWeekMnthValShownTxtBx" size="10" autocomplete="off" inputmode=${code === 'D' ? 'text' : 'numeric'}
        aria-label=${code ? titles[code] : text.period} ?readonly=${!kind?.read} .value=${live(period.text)} @change=${validatePeriodEntry}>
      ${button('zynAdvSrch-next', 1, text.next, chevronRight)}
    </div>`
}
