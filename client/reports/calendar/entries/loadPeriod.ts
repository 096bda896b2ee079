import { oneByOne } from '../../../../kit/oneByOne.ts'
import { queryText } from '../../../../kit/requests/queryText.ts'
import { periodOf, readDate } from '../../../../kit/texts/dates.ts'
import { type CalendarPeriod, type CalendarRequest, calendarEntries, type MonthPlan } from '../../../../wire/calendar/calendarEntries.ts'
import type { ServerError } from '../../../../wire/refusal.ts'
import { ask, forgetReply } from '../../../core/requests/ask.ts'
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
const keyOf = ({ calendar, args, day }: CalendarRequest): string => `${placeOf(calendar)}?${queryText(args)}&${periodOf(day)}`
/** Under which key that is: the phone keeps only the last month of each calendar. */
const placeOf = (calendar: string): string => `${calendar}_CALENDAR_MONTH`
const monthLength = 'yyyyMM'.length

const nothing: CalendarPeriod = { plans: [], entries: [], holidays: [], files: [] }

/** Asks for a period. Where the server has no answer, or nothing to say, the month that the phone has may hold its days. */
export async function loadPeriod(request: CalendarRequest, days: readonly Date[], signal: AbortSignal): Promise<Outcome> {
  const keep = keyOf(request)
  const isWhole = request.view === 'MONTHLY'
  const answer = await ask(calendarEntries, request, { busy: false, signal, ...(isWhole && { keep, fresh: true, dated: true }) })
  const isNew = answer.kind === 'reply' && !answer.stored
  if (isNew && isWhole && answer.reply) void notePlace(request.calendar, keep)
  if (signal.aborted || answer.kind === 'signed out' || answer.kind === 'not sent') return { kind: 'dropped' }
  if (answer.kind === 'refused') return { kind: 'none', isRefused: true, message: answer.message, errors: answer.errors }
  if (isNew && answer.reply) return { kind: 'entries', loaded: toLoaded(answer.reply, days) }
  const stored = await findStored(request, signal)
  if (signal.aborted) return { kind: 'dropped' }
  if (stored && covers(stored, days)) return { kind: 'entries', loaded: stored }
  if (isNew) return { kind: 'entries', loaded: toLoaded(nothing, days) }
  return { kind: 'none', isRefused: false, message: answer.kind === 'failed' ? answer.message : whyNoAnswer(), errors: [], stored }
}

/** For the time without a network, where its user looks at single weeks or days. */
export async function keepMonth(request: CalendarRequest, signal: AbortSignal): Promise<void> {
  await loadPeriod({ ...request, view: 'MONTHLY' }, daysOf('MONTHLY', request.day), signal)
}

/** The month that the phone has under the same arguments. */
async function findStored(request: CalendarRequest, signal: AbortSignal): Promise<Loaded | undefined> {
  const keep = await ZynStorage.getItem(placeOf(request.calendar))
  const day = readDate(keep.slice(-monthLength), 'yyyyMM')
  const asked = day && ({ ...request, view: 'MONTHLY', day } as const)
  if (!asked || keep !== keyOf(asked) || !(await ZynStorage.getItem(keep))) return undefined
  const answer = await ask(calendarEntries, asked, { keep, dated: true, busy: false, signal })
  if (answer.kind !== 'reply' || !answer.reply) return undefined
  return { ...toLoaded(answer.reply, daysOf('MONTHLY', day)), storedAt: answer.at ?? 0 }
}

/** The month before goes: two at once would leave one of them for ever. */
const inTurn = oneByOne()
const notePlace = (calendar: string, keep: string): Promise<void> =>
  inTurn(async () => {
    const before = await ZynStorage.getItem(placeOf(calendar))
    if (before === keep) return
    await ZynStorage.setItem(placeOf(calendar), keep)
    if (before) await forgetReply(before)
  })

/** What the server has changed must not come back from the phone. */
export async function forgetPeriod(calendar: string): Promise<void> {
  const keep = await ZynStorage.getItem(placeOf(calendar))
  if (keep) await forgetReply(keep)
}

/** What was said of these days. */
export function toLoaded({ plans, entries, holidays, files }: CalendarPeriod, days: readonly Date[]): Loaded {
  const read = timeReader()
  const known = readEntries(entries)
  return {
    from: days[0]!,
    to: days.at(-1)!,
    plans,
    files,
    entries: known,
    undated: entries.length - known.length,
    holidays: new Set(holidays.map((date) => read(date)?.toDateString() ?? '')),
  }
}
