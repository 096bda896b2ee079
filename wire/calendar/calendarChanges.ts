import { checkNull } from '../../kit/texts/checkNull.ts'
import type { Change, Exchange } from '../exchange.ts'
import { isNothing } from '../xmlReply.ts'
import { readYes, readYesOrNothing } from '../yesOrNo.ts'
import type { CalendarArguments } from './calendarEntries.ts'
import { calendarPath } from './calendarRights.ts'
import type { CalendarView } from './calendarSetup.ts'
import { entryId, readEntryKey } from './entryKey.ts'

interface Settled {
  view: CalendarView
  /** The user has read the server's warning and goes on. */
  isForced?: boolean
}
interface EntryChange extends Settled {
  calendar: string
  /** Of the entry. */
  key: string
}

const force = ({ isForced }: Settled): { forcedSave?: string } => (isForced ? { forcedSave: 'true' } : {})

/** False is only for an entry that hasn't been moved. */
function isDone(text: string): boolean {
  readYes(text)
  return true
}

/** Moves an entry, or makes it longer or shorter. Times are written in the server's format. */
export const moveEntry: Change<EntryChange & { start: string; end: string; args: CalendarArguments }, boolean> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path: calendarPath,
  parameters: ({ calendar, view, key, start, end, args, ...change }) => ({
    ...args,
    calObjName: calendar,
    ACTION: 'SAVE_DATA',
    VIEW_MODE: 'G',
    TARGET_VIEW: view,
    id: entryId(key),
    eventStartDate: start,
    eventEndDate: end,
    ...force({ view, ...change }),
  }),
  /** False: an empty reply says that the entry has not been moved. */
  readOwn: (text) => (checkNull(text.trim()) ? undefined : false),
  read: isDone,
}

export const deleteEntry: Change<EntryChange & { keys: string }, boolean> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path: calendarPath,
  parameters: ({ calendar, view, key, keys, ...change }) => ({
    calObjName: calendar,
    OBJ_NAME: readEntryKey(key).object,
    ACTION: 'DEL_TRAN',
    VIEW_MODE: 'G',
    TARGET_VIEW: view,
    id: entryId(key),
    pkValues: keys,
    ...force({ view, ...change }),
  }),
  read(text) {
    readYesOrNothing(text) // the calendar is asked what has become of it
    return true
  },
}

/** What is entered on a day that is a holiday; empty where nothing is. */
export const objectForDay: Exchange<{ calendar: string; view: CalendarView; now: string; day: string; args: CalendarArguments }, string> = {
  needs: 'proof',
  method: 'POST',
  path: calendarPath,
  parameters: ({ calendar, view, now, day, args }) => ({
    ...args,
    calObjName: calendar,
    ACTION: 'GET_OBJNAME',
    VIEW_MODE: 'G',
    TARGET_VIEW: view,
    currDate: now,
    eventDate: day,
  }),
  read(text) {
    const object = isNothing(text) ? '' : text.trim()
    if (!/^(?:[a-z][\w.-]*)?$/i.test(object)) throw new Error('No name of an object.')
    return object
  },
}

/** Hands in the plan of a month ("202701"). */
export const settlePlan: Change<Settled & { action: 'CONFIRM' | 'SUBMIT'; period: string }, boolean> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path: '/vetra/PlannerProcessServlet',
  parameters: ({ action, period, view, ...change }) => ({
    ACTION: action,
    Period: period,
    TARGET_VIEW: view,
    ...force({ view, ...change }),
  }),
  read: isDone,
}
