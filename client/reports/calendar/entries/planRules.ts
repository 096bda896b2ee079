import { isOnline } from '../../../../bridges/phone/network.ts'
import { isSameName } from '../../../../kit/texts/isSameName.ts'
import { type MonthPlan, nobody } from '../../../../wire/calendar/calendarEntries.ts'
import type { CalendarSetup } from '../../../../wire/calendar/calendarSetup.ts'
import type { OpenCalendar } from '../OpenCalendar.ts'
import { type CalendarEntry, isHoliday } from './CalendarEntry.ts'

/** A plan that can only be looked at, such as that of a colleague. */
export const isViewOnly = (plan: MonthPlan | undefined): boolean => plan?.mode.includes('V') ?? false

/** Whose plan it is; empty where there is none. */
export function ownerOf(plan: MonthPlan | undefined): string {
  const owner = plan?.owner.trim() ?? ''
  return owner === nobody || /^undefined$/i.test(owner) ? '' : owner
}

export const isReadOnlyObject = ({ readOnlyObject }: CalendarSetup, object: string): boolean => isSameName(object, readOnlyObject)

/** Until the entries are there, nobody knows how far the plan is. */
export const isOpenFor = ({ state }: OpenCalendar, day: Date): boolean =>
  state.loaded !== undefined && !isViewOnly(state.planOf(day)) && state.planOf(day)?.status !== 'Y'

export const canAdd = (calendar: OpenCalendar, day: Date): boolean => isOpenFor(calendar, day) && calendar.state.setup.object !== ''

/** Nothing is moved without the server, nor in a plan that is settled. */
export function canMove({ state }: OpenCalendar, { start, isReadOnly, object }: CalendarEntry): boolean {
  const plan = state.planOf(start)
  const isOpen = plan !== undefined && !isViewOnly(plan) && !/^[YF]$/.test(plan.status)
  return isOnline() && state.setup.canMove && isOpen && !isReadOnly && !isReadOnlyObject(state.setup, object)
}

/** A list may have plans for some months only; elsewhere the server says why there is none. */
export const hasPlan = ({ state }: OpenCalendar, day: Date): boolean => !state.setup.isList || state.planOf(day) !== undefined

/** Holidays are nobody's records, and those of one object are only looked at. */
export const canDelete = (calendar: OpenCalendar, entry: CalendarEntry): boolean =>
  entry.isEditable && !isHoliday(entry) && !isReadOnlyObject(calendar.state.setup, entry.object) && hasPlan(calendar, entry.start)
