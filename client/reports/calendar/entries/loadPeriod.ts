import { queryText } from '../../../../kit/requests/queryText.ts'
import { periodOf, readDate } from '../../../../kit/texts/dates.ts'
import { readObject } from '../../../../kit/texts/readObject.ts'
import { type CalendarPeriod, type CalendarRequest, calendarEntries, type MonthPlan } from '../../../../wire/calendar/calendarEntries.ts'
import type { ServerError } from '../../../../wire/refusal.ts'
import { ask } from '../../../core/requests/ask.ts'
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
  /** How many entries stand nowhere, for their dates can't be read. */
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

/** The month that the phone has of a calendar: the last one that was seen. */
interface KeptMonth {
  /** The arguments with which it was asked for. */
  args: string
  /** "202701" */
  period: string
  at: number
  reply: CalendarPeriod
}
const placeOf = (calendar: string): string => `${calendar}_CALENDAR_MONTH`

const nothing: CalendarPeriod = { plans: [], entries: [], holidays: [], files: [] }

/** Asks for a period. Where the server has no answer, or nothing to say, the month that the phone has may hold its days. */
export async function loadPeriod(request: CalendarRequest, days: readonly Date[], signal: AbortSignal): Promise<Outcome> {
  const answer = await ask(calendarEntries, request, { busy: false, signal })
  if (signal.aborted || answer.kind === 'signed out' || answer.kind === 'not sent') return { kind: 'dropped' }
  if (answer.kind === 'refused') return { kind: 'none', isRefused: true, message: answer.message, errors: answer.errors }
  if (answer.kind === 'reply' && answer.reply) {
    // Nobody waits until it is written down: on a busy phone that takes seconds.
    if (request.view === 'MONTHLY') void keep(request, answer.reply)
    return { kind: 'entries', loaded: toLoaded(answer.reply, days) }
  }
  const isGone = answer.kind === 'reply' && ZynStorage.isOutdated(placeOf(request.calendar))
  const stored = isGone ? undefined : await findStored(request)
  if (signal.aborted) return { kind: 'dropped' }
  if (stored && covers(stored, days)) return { kind: 'entries', loaded: stored }
  if (answer.kind === 'reply') return { kind: 'entries', loaded: toLoaded(nothing, days) }
  return { kind: 'none', isRefused: false, message: answer.message, errors: [], stored }
}

function keep({ calendar, args, day }: CalendarRequest, reply: CalendarPeriod): Promise<unknown> {
  const month: KeptMonth = { args: queryText(args), period: periodOf(day), at: Date.now(), reply }
  return ZynStorage.setItem(placeOf(calendar), JSON.stringify(month))
}

/** For the time without a network, where its user looks at single weeks or days. */
export async function keepMonth(request: CalendarRequest, signal: AbortSignal): Promise<void> {
  await loadPeriod({ ...request, view: 'MONTHLY' }, daysOf('MONTHLY', request.day), signal)
}

/** The month that the phone has under the same arguments. */
async function findStored({ calendar, args }: CalendarRequest): Promise<Loaded | undefined> {
  const month = readObject(await ZynStorage.getItem(placeOf(calendar))) as KeptMonth | undefined
  const day = month?.args === queryText(args) ? readDate(month.period, 'yyyyMM') : undefined
  return day && { ...toLoaded(month!.reply, daysOf('MONTHLY', day)), storedAt: month!.at }
}

/** Something has been changed that may stand in the calendar: until a newer month comes, the one of before serves where there is no answer. */
export const outdatePeriod = (calendar: string): void => ZynStorage.setOutdated(placeOf(calendar))

/** What the server has changed must not come back from the phone. */
export const forgetPeriod = (calendar: string): Promise<unknown> => ZynStorage.removeItem(placeOf(calendar))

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
