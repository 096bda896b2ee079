/*
 * Decides what a tap in the calendar leads to: a record opened to edit or to view, a new one for
 * that day, or a message why not. Plan and set-up are looked at first, then the user's rights for
 * the object, and what passes ends in openEditor. Holidays take a path of their own, since the
 * server names the object to enter there.
 */
import { writeDate } from '../../../../kit/texts/dates.ts'
import { isSameName } from '../../../../kit/texts/isSameName.ts'
import { objectForDay } from '../../../../wire/calendar/calendarChanges.ts'
import type { CalendarSetup } from '../../../../wire/calendar/calendarSetup.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../../core/requests/ask.ts'
import { openScreen, type Screens } from '../../../core/screens.ts'
import { session } from '../../../core/session.ts'
import { shortDate } from '../../../fields/values/dateText.ts'
import { entryOf, findKnown } from '../../../objects/details/entryOf.ts'
import { text as objects } from '../../../objects/texts.ts'
import { text } from '../../texts.ts'
import type { OpenCalendar } from '../OpenCalendar.ts'
import { tellWhyNot } from '../whyNot.ts'
import { type CalendarEntry, isHoliday } from './CalendarEntry.ts'
import type { Letters } from './EntryRights.ts'
import { writeTime } from './entryTimes.ts'
import { canAdd, isOpenFor, isReadOnlyObject, isViewOnly, ownerOf } from './planRules.ts'

const writeDay = (day: Date): string => writeDate(day, shortDate().pattern)

/** By these a record is known that comes without its key: its day, as the start page has days shown, and whose calendar it stands in. */
export const dayAndOwner = ({ state }: OpenCalendar, { start }: CalendarEntry): string[] => [
  session.server.dispDate ? writeDate(start, session.server.dispDate) : writeDay(start),
  ownerOf(state.planOf(start)) || state.args.user || session.user.userID,
]

async function openEditor(calendar: OpenCalendar, object: string, how: Omit<Screens['editor'], 'object'>): Promise<void> {
  // The cheapest source wins: an object already known, then the calendar's own set-up, and only
  // then entryOf, which is waited for. When that yields nothing, no editor opens.
  const provider = findProvider(calendar.state.setup, object)
  const known = findKnown(object)
  const entry = known ?? (provider ? { name: object, type: provider.type, title: provider.title, id: '' } : await entryOf(object))
  if (entry) await openScreen('editor', { object: entry, ...how }, calendar.page)
}

const findProvider = ({ providers }: CalendarSetup, object: string) => providers.find((one) => isSameName(one.object, object))

function openRecord(calendar: OpenCalendar, entry: CalendarEntry, mode: 'E' | 'V'): Promise<void> {
  // Without keys, day and owner stand in for them, each closed by a colon, such as
  // "05-Jan-2027:U7:".
  const keys = entry.keys || `${dayAndOwner(calendar, entry).join(':')}:`
  return openEditor(calendar, entry.object, { mode, keys })
}

/** Whatever was tapped of an entry: it is opened as its user's rights and the plan allow. */
export async function onEntrySelected(calendar: OpenCalendar, entry: CalendarEntry): Promise<void> {
  const { state, rights } = calendar
  if (!entry.isEditable) return
  // This comes before the holiday check, so a holiday in a plan that is view-only is opened to
  // look at and never leads to a new entry.
  if (isReadOnlyObject(state.setup, entry.object) || isViewOnly(state.planOf(entry.start))) return openRecord(calendar, entry, 'V')
  if (isHoliday(entry)) return enterOnHoliday(calendar, entry)
  const letters = await rights.getRightsChars(entry.object)
  if (letters) await actOnEntry(calendar, entry, letters)
}

function actOnEntry(calendar: OpenCalendar, entry: CalendarEntry, letters: Letters): Promise<void> {
  const status = calendar.state.planOf(entry.start)?.status
  // Who may not do anything with it still has a look: the server decides what is shown.
  if (!letters.has('E')) return openRecord(calendar, entry, 'V')
  // Only those with the right to edit get this far, so the messages on the plan's status never
  // reach a user who could merely view. With 'Y' or 'F' the record isn't opened at all.
  if (status === 'Y') return ZynAlert.showAlert(text.confirmedNotEditable)
  if (status === 'F') return ZynAlert.showAlert(text.submittedNotEditable)
  return openRecord(calendar, entry, 'E')
}

/** Another entry may have taken the holiday's place already. */
async function enterOnHoliday(calendar: OpenCalendar, holiday: CalendarEntry): Promise<void> {
  const { loaded } = calendar.state
  // Dates are objects, so they are compared by their numbers. An entry counts only when it begins
  // at the very moment of the holiday and belongs to another object.
  const isTaken = loaded?.entries.some(
    ({ start, object }) => Number(start) === Number(holiday.start) && !isSameName(object, holiday.object),
  )
  if (isTaken) return
  if (!isOpenFor(calendar, holiday.start)) return ZynAlert.showAlert(text.confirmedNotEditable)
  const object = await getObjNameForDate(calendar, holiday.start)
  // An empty name is the server's answer that there is nothing to enter, and is told here;
  // undefined means there was no answer, which has been told already.
  if (object) await enterNew(calendar, holiday.start, object)
  else if (object === '') await ZynAlert.showAlert(text.nothingToEnter)
}

/** What is entered on that day; nothing when there was no answer, and the user knows. */
async function getObjNameForDate({ state, page }: OpenCalendar, date: Date): Promise<string | undefined> {
  const { calendar, view, args } = state
  // Both moments go out in the server's own format for times, the first by the phone's clock.
  const asked = { calendar, view, args, now: writeTime(new Date()), day: writeTime(date) }
  const answer = await ask(objectForDay, asked, { signal: page.left })
  if (answer.kind === 'reply') return answer.reply
  await tellWhyNot(answer)
  return undefined
}

export async function addEntry(calendar: OpenCalendar, day: Date): Promise<void> {
  // A plan with status 'F' still passes canAdd, which stops at 'Y', at view-only plans and where
  // the set-up names no object.
  if (canAdd(calendar, day)) await enterNew(calendar, day, calendar.state.setup.object)
}

async function enterNew(calendar: OpenCalendar, day: Date, object: string): Promise<void> {
  const letters = await calendar.rights.getRightsChars(object)
  // Without letters nothing is known of the rights, so it ends quietly; letters that lack 'A' are
  // a real no, and are told.
  if (!letters) return
  if (!letters.has('A')) return ZynAlert.showAlert(objects.notAddable)
  // The tapped day is filled in under the provider's date column, as in { column: "05-Jan-2027" }.
  // An object without a provider or such a column opens with nothing chosen.
  const column = findProvider(calendar.state.setup, object)?.dateColumn
  await openEditor(calendar, object, { mode: 'A', chosen: column ? { [column]: writeDay(day) } : {} })
}
