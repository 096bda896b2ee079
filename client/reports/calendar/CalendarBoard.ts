import { html } from 'lit'
import calendarX from 'lucide-static/icons/calendar-x.svg?raw'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { moveDate } from '../../../kit/texts/dates.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { watchToday } from '../../../kit/watchToday.ts'
import type { CalendarSetup, CalendarView } from '../../../wire/calendar/calendarSetup.ts'
import type { ServerError } from '../../../wire/refusal.ts'
import { drawEmpty, drawFailure, offerAgain } from '../../core/frame/lists/drawEmpty.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { hear } from '../../core/news.ts'
import { drawWaitingEntries, followWaitingEntries } from '../../feeds/menus/waitingEntries.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { getRefreshTimeText } from '../figures/refreshTime.ts'
import { text } from '../texts.ts'
import { CalendarState, type Load, type PeriodState } from './CalendarState.ts'
import { createCalFooterComponent } from './createCalFooterComponent.ts'
import type { DrawnCalendar } from './DrawnCalendar.ts'
import type { CalendarEntry } from './entries/CalendarEntry.ts'
import { onDeleteRequested, updateEntry } from './entries/changeEntry.ts'
import { EntryRights, type Letters } from './entries/EntryRights.ts'
import { getCalendarDataFromDB } from './entries/getCalendarDataFromDB.ts'
import { keepMonth, loadPeriod, outdatePeriod } from './entries/loadPeriod.ts'
import { addEntry, onEntrySelected } from './entries/openEntry.ts'
import { DaySheet } from './grid/DaySheet.ts'
import { dateString, getMonthName, monthAndYear } from './grid/dateWords.ts'
import { drawBand } from './grid/drawBand.ts'
import { drawListedDay } from './grid/drawDayList.ts'
import { drawDays, scrollToWork } from './grid/drawDays.ts'
import { drawMonth } from './grid/drawMonth.ts'
import { setDatePickerDialogBox } from './grid/setDatePickerDialogBox.ts'
import { MonthReport } from './transfers/MonthReport.ts'

interface Manner {
  page: WallToWallPanel
  object: string
  setup: CalendarSetup
  letters: Letters
  /** The buttons below the calendar belong to those who hand in plans. */
  hasFooter: boolean
  /** Where its user says what is shown; nothing where there is nothing to say. */
  changeShown?: (refusal?: { errors: readonly ServerError[]; message: string }) => void
  date?: Date
}

/** Two taps on a day within so many milliseconds are a double one. */
const doubleTap = 400

/** A calendar and what its user does in it. */
export class CalendarBoard implements DrawnCalendar {
  readonly page: WallToWallPanel
  readonly letters: Letters
  readonly state: CalendarState
  readonly rights: EntryRights
  marked?: string
  readonly #report: MonthReport
  #sheet?: DaySheet
  #tapped?: { day: number; at: number }
  #isBusy = false
  #isAsking = false
  /** The view that was scrolled to the working hours already: another one is scrolled there once. */
  #scrolledTo?: CalendarView

  constructor(private readonly manner: Manner) {
    const { page, object, setup, letters, date } = manner
    this.page = page
    this.letters = letters
    this.rights = new EntryRights(object, page.left)
    this.#report = new MonthReport(setup.report, this.#draw)
    const load: Load = async (request, days, signal) => {
      void this.#report.showCalendarReportFrame(this.state.planDay)
      const outcome = await (setup.isList ? getCalendarDataFromDB(object, setup, signal) : loadPeriod(request, days, signal))
      const isRefused = outcome.kind === 'none' && outcome.isRefused && !signal.aborted
      // Nobody is asked about it over another page.
      if (isRefused && page.element.isConnected) manner.changeShown?.(outcome)
      return outcome
    }
    this.state = new CalendarState(object, setup, { load, changed: this.#draw, until: page.left }, date)
    // A record that was changed anywhere may stand in this calendar.
    for (const news of ['transaction finished', 'records changed'] as const) hear(news, () => this.#askAnew(), page.left)
    // An entry that waited on the phone stands in the calendar once it has been sent.
    let waiting = 0
    const follow = (): void => {
      const { length } = offlineStore.queue
      if (length < waiting) this.#askAnew()
      waiting = length
    }
    hear('offline list changed', follow, page.left)
    followWaitingEntries(page)
    this.rights.prepare(setup.object)
    watchNetwork(() => (isOnline() ? this.retry() : this.#draw()), page.left)
    watchToday(this.#draw, page.left)
  }

  /** What could not be had before, or came from the phone, is asked for again. */
  retry(): void {
    const { period, loaded } = this.state
    if (period.kind === 'none' ? !period.isRefused : loaded?.storedAt !== undefined) void this.state.refreshCalendar()
    else this.#draw()
  }

  open = (entry: CalendarEntry): void => {
    this.marked = entry.key
    this.run(() => onEntrySelected(this, entry))
  }
  remove = (entry: CalendarEntry): void => this.run(() => onDeleteRequested(this, entry))
  move = (moved: CalendarEntry): void => this.run(() => updateEntry(this, moved))
  add = (day: Date): void => this.run(() => addEntry(this, day))

  list = (day: Date): void => {
    this.state.selectDay(day)
    this.#sheet = new DaySheet(this, day, this.page.left)
  }

  isTappedTwice = (day: Date, { timeStamp, detail }: MouseEvent): boolean => {
    const before = this.#tapped
    const isKey = detail === 0
    const isSecond = !isKey && before?.day === day.getTime() && timeStamp - before.at < doubleTap
    this.#tapped = isSecond ? undefined : { day: day.getTime(), at: timeStamp }
    return isSecond
  }

  /** One thing after another: a second press on the same button comes while the first is still asked about. */
  run = (work: () => Promise<void>): void => {
    if (this.#isBusy) return
    this.#isBusy = true
    void work().finally(() => {
      this.#isBusy = false
      this.#draw()
    })
  }

  /**
   * Several news of one change come together. What the phone has of the month is of before it. Without a network the server has changed
   * nothing, such as when an entry that was waiting is dropped: the month stays.
   */
  #askAnew(): void {
    if (this.#isAsking || !isOnline()) return
    this.#isAsking = true
    queueMicrotask(() => {
      this.#isAsking = false
      outdatePeriod(this.state.calendar)
      void this.renew()
    })
  }

  async renew(): Promise<void> {
    const { state, page } = this
    await state.refreshCalendar()
    const { request, day, view, setup } = state
    // Of a week in two months the one to which its user turns.
    if (view !== 'MONTHLY' && !setup.isList && isOnline()) await keepMonth({ ...request, day }, page.left)
  }

  #draw = (): void => {
    // The state tells of itself before it has its place here.
    if (!this.state || this.page.left.aborted) return
    this.page.refresh()
    this.#sheet?.refresh()
    // A page without entries is short, and has lost its place.
    if (this.state.period.kind === 'none') this.#scrolledTo = undefined
    // Covered by another page, it would scroll that one.
    if (this.page.element.isConnected && this.state.loaded && this.#scrolledTo !== this.state.view) {
      this.#scrolledTo = this.state.view
      scrollToWork(this.page.element)
    }
  }

  draw(): Content {
    const { state, page, manner } = this
    page.addSubHeader(drawBand(state, () => setDatePickerDialogBox(state, page.left)))
    page.setFooter(manner.hasFooter ? createCalFooterComponent(this, this.run) : null)
    if (state.period.kind === 'none') return this.#drawMissing(state.period)
    const { listed, loaded } = state
    return html`${drawWaitingEntries(() => page)}${this.#report.draw()}
      ${loaded?.undated ? html`<p class="banner warn" role="status">${icon(calendarX)}<span>${fillIn(text.undated, loaded.undated)}</span></p>` : null}
      ${state.view === 'MONTHLY' ? html`${drawMonth(this)}${listed ? drawListedDay(this, listed) : null}` : drawDays(this)}`
  }

  /** An empty month would look free. */
  #drawMissing({ message, isRefused, stored }: Extract<PeriodState, { kind: 'none' }>): Content {
    const { state, manner } = this
    const period = dateString(state.view, state.day)
    const again = (): void => void state.refreshCalendar()
    if (isOnline() || isRefused) {
      const offer = isRefused && manner.changeShown ? { text: text.changeShown, run: () => manner.changeShown?.() } : offerAgain(again)
      return drawEmpty(calendarX, fillIn(text.noEntriesFor, period), offer, message)
    }
    const title = fillIn(text.needsNetwork, period)
    // Its first day may belong to the month before.
    const month = stored && moveDate(stored.from, 14, 'days')
    if (!month) return drawFailure(title, again)
    const known = `${fillIn(text.storedMonth, monthAndYear(month))} ${text.lastUpdate} ${getRefreshTimeText(stored.storedAt ?? 0)}`
    const back = { text: fillIn(text.backTo, getMonthName(month.getMonth() + 1)), run: () => state.showMonth(month) }
    return drawEmpty(cloudOff, title, back, known)
  }
}
