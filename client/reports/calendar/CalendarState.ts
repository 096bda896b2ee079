import { periodOf } from '../../../kit/texts/dates.ts'
import type { CalendarArguments, CalendarRequest, MonthPlan } from '../../../wire/calendar/calendarEntries.ts'
import type { CalendarSetup, CalendarView } from '../../../wire/calendar/calendarSetup.ts'
import type { Loaded, Outcome } from './entries/loadPeriod.ts'
import { covers, daysOf, firstOfMonth, isSameDay, isSameMonth, mondayOf, moveDay, toDay } from './grid/days.ts'

export type PeriodState = { kind: 'loading' } | { kind: 'entries'; loaded: Loaded } | Extract<Outcome, { kind: 'none' }>

/** Gets what stands in these days. */
export type Load = (request: CalendarRequest, days: readonly Date[], signal: AbortSignal) => Promise<Outcome>

interface Manner {
  load: Load
  /** The calendar has to be drawn again. */
  changed(): void
  until: AbortSignal
}

/** What a calendar shows, for all that draw it: which view of which day, under which arguments, and the entries of that period. */
export class CalendarState {
  view: CalendarView
  /** Stands for its period: the week or month in which it lies. */
  day: Date
  /** The day whose entries are listed, until its user chooses another one, the month or another period. */
  chosen?: Date
  args: CalendarArguments = {}
  period: PeriodState = { kind: 'loading' }
  #asking = new AbortController()

  constructor(
    readonly calendar: string,
    readonly setup: CalendarSetup,
    private readonly manner: Manner,
    day = new Date(),
  ) {
    this.view = setup.view
    this.day = toDay(day)
    manner.until.addEventListener('abort', () => this.#asking.abort(), { once: true })
  }

  get days(): Date[] {
    return daysOf(this.view, this.day)
  }

  /** The plan that can be handed in is that of this month; a week counts by its Monday. */
  get planDay(): Date {
    return this.view === 'WEEKLY' ? mondayOf(this.day) : this.day
  }

  /** By what the server is asked: it answers with the plan of the month that can be handed in. */
  get request(): CalendarRequest {
    const { calendar, view, planDay: day, args } = this
    return { calendar, view, day, args }
  }

  get loaded(): Loaded | undefined {
    return this.period.kind === 'entries' ? this.period.loaded : undefined
  }

  /** The day whose entries stand below the month. */
  get listed(): Date | undefined {
    const today = toDay(new Date())
    return this.chosen ?? (isSameMonth(today, this.day) ? today : undefined)
  }

  /** Entries and new ones go by the plan of the month in which they begin. */
  planOf = (date: Date): MonthPlan | undefined => this.loaded?.plans.find(({ period }) => period === periodOf(date))

  onTabSelected(view: CalendarView): void {
    if (view === this.view) return
    if (view === 'MONTHLY') this.chosen = undefined
    else this.day = (this.view === 'MONTHLY' ? this.listed : this.chosen) ?? this.day
    this.view = view
    void this.refreshCalendar()
  }

  /** -1 goes back, 1 goes on, 0 leads to today. */
  shiftPeriod(by: number): void {
    this.chosen = undefined
    this.day = by ? moveDay(this.view, this.day, by) : toDay(new Date())
    void this.refreshCalendar()
  }

  showDay(day: Date): void {
    this.day = toDay(day)
    this.chosen = this.day
    void this.refreshCalendar()
  }

  showMonth(month: Date): void {
    const today = toDay(new Date())
    this.view = 'MONTHLY'
    this.chosen = undefined
    this.day = isSameMonth(today, month) ? today : firstOfMonth(month)
    void this.refreshCalendar()
  }

  /** Of a month only its own days can be chosen; what stands in the period is known already. */
  selectDay(day: Date): void {
    if ((this.view === 'MONTHLY' && !isSameMonth(day, this.day)) || isSameDay(day, this.chosen)) return
    this.chosen = toDay(day)
    this.manner.changed()
  }

  narrow(args: CalendarArguments): void {
    this.args = args
    this.period = { kind: 'loading' }
    void this.refreshCalendar()
  }

  /** Nothing can be shown before its user has said what. */
  waitForArguments(message: string): void {
    this.period = { kind: 'none', isRefused: true, message, errors: [] }
    this.manner.changed()
  }

  /** Asks for the entries of the period. Only the last request counts; what is known of these very days can be seen until it is answered. */
  async refreshCalendar(): Promise<void> {
    this.#asking.abort()
    const asking = new AbortController()
    this.#asking = asking
    if (this.manner.until.aborted) return
    const { request, days, loaded } = this
    const isKnown = loaded && covers(loaded, days)
    if (!isKnown) this.period = { kind: 'loading' }
    this.manner.changed()
    const outcome = await this.manner.load(request, days, asking.signal)
    if (asking.signal.aborted || this.manner.until.aborted) return
    if (outcome.kind === 'dropped') this.period = { kind: 'none', isRefused: false, message: '', errors: [] }
    else this.period = outcome
    this.manner.changed()
  }
}
