/*
 * Builds a calendar from the rows of an object's list instead of asking for a period. The rows are
 * fetched, wrapped into one document, turned into markup by a style sheet, and read from there as
 * standing entries. The result has the same shape as a loaded period, so callers treat both alike.
 */
import { keyValueStore } from '../../../../kit/stores/keyValueStore.ts'
import { readSheet } from '../../../../kit/texts/xslt.ts'
import { readStanding } from '../../../../wire/calendar/calendarEntries.ts'
import type { CalendarSetup } from '../../../../wire/calendar/calendarSetup.ts'
import { everything } from '../../../../wire/search/feedSearch.ts'
import { text as frame } from '../../../core/texts.ts'
import { fetchRows } from '../../../feeds/list/fetchRows.ts'
import { ObjDetails } from '../../../objects/details/ObjDetails.ts'
import { type Outcome, toLoaded } from './loadPeriod.ts'

const all = [1, 100_000] as const
/**
 * The first and last of these become the period's bounds: from 1970 to the latest moment a Date
 * can hold, so later views find their days covered.
 */
const allTimes = [new Date(0), new Date(8.64e15)]

/** Entries that are the rows of the object's list, of all times: a style sheet of the set-up turns them into entries. */
export async function getCalendarDataFromDB(calendar: string, { sheet }: CalendarSetup, signal: AbortSignal): Promise<Outcome> {
  const key = `${calendar}_CAL_XSL`
  // A set-up that brings no sheet falls back below on the one kept here before, under the
  // calendar's own key.
  if (sheet) keyValueStore.set(key, sheet)
  const answer = await fetchRows(ObjDetails.getObjDetails(calendar), everything, all, signal)
  if (signal.aborted || answer.kind === 'signed out' || answer.kind === 'not sent') return { kind: 'dropped' }
  const failed = (message: string): Outcome => ({ kind: 'none', isRefused: false, message, errors: [] })
  if (answer.kind !== 'reply') return failed(answer.message)
  try {
    const transform = await readSheet(sheet || (keyValueStore.get(key) ?? ''))
    // The rows are siblings, and a document needs a single root; a reply without rows still gives
    // an empty one.
    const markup = await transform(`<Root>${answer.reply?.rows.join('') ?? ''}</Root>`)
    const root = new DOMParser().parseFromString(markup, 'text/html').documentElement
    return { kind: 'entries', loaded: toLoaded({ ...readStanding(root), files: [] }, allTimes) }
  } catch (error) {
    console.error(`The rows of the calendar "${calendar}" can't be turned into entries: ${error}`)
    return failed(frame.dataError)
  }
}
