import { queryText } from '../../../../kit/requests/queryText.ts'
import { type CalendarPeriod, type CalendarRequest, calendarEntries, type MonthPlan } from '../../../../wire/calendar/calendarEntries.ts'
import type { ServerError } from '../../../../wire/refusal.ts'
import { ask } from '../../../core/requests/ask.ts'
import { whyNoAnswer } from '../../../core/requests/refusalMessage.ts'
import { ZynStorage } from '../../../core/storage/ZynStorage.ts'
import { covers, daysOf } from '../grid/days.ts'
import { type CalendarEntry, readEntries } from './CalendarEntry.ts'
import { timeReader } from './entryTimes.ts'

/** What the server says of some days. */
export interface Loaded {
  from: Date
  /** The last of them. */
  to: Date
  plans: readonly MonthPlan[]
  entries: readonly CalendarEntry[]
  /** So many more have no date that can be read, and stand nowhere. */
  undated: number
  /** As `toDateString` writes them. */
  holidays: ReadonlySet<string>
  files: CalendarPeriod['files']
  /** When the server gave this, where it comes from the phone now. */
  storedAt?: number
}

export type Outcome =
  | { kind: 'entries'; loaded: Loaded }
  /** `isRefused`: the server has said no. `stored`: what the phone has instead, of other days. */
  | { kind: 'none'; isRefused: boolean; message: string; errors: readonly ServerError[]; stored?: Loaded }
  /** Nobody waits for it any more, or the user knows why. */
  | { kind: 'dropped' }

/** The reply for a whole month, under the arguments with which it was asked for. */
const keyOf = ({ calendar, args }: Pick<CalendarRequest, 'calendar' | 'args'>): string => `${placeOf(calendar)}?${queryText(args)}`
/** Under which key that is: the phone keeps only the last month of each calendar. */
const placeOf = (calendar: string): string => `${calendar}_CALENDAR_MONTH`

/** Asks for a period. Without an answer the month that the phone has may hold its days. */
export async function loadPeriod(request: CalendarRequest, days: readonly Date[], signal: AbortSignal): Promise<Outcome> {
  const keep = keyOf(request)
  const isWhole = request.view === 'MONTHLY'
  const manner = { busy: false, signal, ...(isWhole && { keep, fresh: true, dated: true, keepLater: true }) } as const
  const answer = await ask(calendarEntries, request, manner)
  if (signal.aborted || answer.kind === 'signed out' || answer.kind === 'not sent') return { kind: 'dropped' }
  if (answer.kind === 'refused') return { kind: 'none', isRefused: true, message: answer.message, errors: answer.errors }
  if (answer.kind === 'reply' && !answer.stored) {
    if (isWhole) void notePlace(request.calendar, keep)
    return { kind: 'entries', loaded: toLoaded(answer.reply) }
  }
  const known = answer.kind === 'reply' ? answer : await findStored(request, signal)
  if (signal.aborted) return { kind: 'dropped' }
  const stored = known && { ...toLoaded(known.reply), storedAt: known.at ?? 0 }
  if (stored && covers(stored, days)) return { kind: 'entries', loaded: stored }
  return { kind: 'none', isRefused: false, message: answer.kind === 'failed' ? answer.message : whyNoAnswer(), errors: [], stored }
}

/** For the time without a network, where its user looks at single weeks or days. */
export async function keepMonth(request: CalendarRequest, signal: AbortSignal): Promise<void> {
  await loadPeriod({ ...request, view: 'MONTHLY' }, daysOf('MONTHLY', request.day), signal)
}

async function findStored(request: CalendarRequest, signal: AbortSignal) {
  const keep = keyOf(request)
  if (!(await ZynStorage.getItem(keep))) return undefined
  const answer = await ask(calendarEntries, { ...request, view: 'MONTHLY' }, { keep, dated: true, busy: false, signal })
  return answer.kind === 'reply' ? answer : undefined
}

async function notePlace(calendar: string, keep: string): Promise<void> {
  const before = await ZynStorage.getItem(placeOf(calendar))
  if (before === keep) return
  await ZynStorage.setItem(placeOf(calendar), keep)
  if (before) await ZynStorage.removeItem(before)
}

/** What the server has changed must not come back from the phone. */
export async function forgetPeriod(calendar: string): Promise<void> {
  const keep = await ZynStorage.getItem(placeOf(calendar))
  if (keep) await ZynStorage.removeItem(keep)
}

export function toLoaded({ from, to, plans, entries, holidays, files }: CalendarPeriod): Loaded {
  const read = timeReader()
  // An invalid date is neither before nor after any day, so such a period covers none.
  const dayOf = (text: string): Date => read(text) ?? new Date(Number.NaN)
  const known = readEntries(entries)
  return {
    from: dayOf(from),
    to: dayOf(to),
    plans,
    files,
    entries: known,
    undated: entries.length - known.length,
    holidays: new Set(holidays.map((date) => dayOf(date).toDateString())),
  }
}
