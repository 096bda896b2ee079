import { checkNull } from '../../kit/texts/checkNull.ts'
import { readAction } from '../details/ActionInfoBean.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, readListXml } from '../xmlReply.ts'

/** The server's own spelling. */
export const calendarPath = '/vetra/CalenderContolServlet'

/** What the user may do, by its letter. */
export interface CalendarAction {
  /** "C" confirm and "F" submit the plan, "B" export, "A" add, "E" edit, "V" view, "D" delete. */
  id: string
  title: string
  /** "S" marks what brings the buttons below the calendar. */
  record: string
}

/** Asks for the rights on a calendar, or on the object of an entry in it. */
export const calendarRights: Exchange<{ calendar: string; entries?: string }, CalendarAction[]> = {
  needs: 'proof',
  method: 'GET',
  path: calendarPath,
  parameters: ({ calendar, entries }) => ({
    ACTION: 'GET_ACTIONS',
    ...(entries && { CalledFrm: 'CompHandler' }),
    calObjName: calendar,
    editorObjName: entries,
  }),
  read: (text) =>
    readListXml(checkNull(text.trim()), 'action')
      .map(readAction)
      .map(({ id, title, recordSpecific }) => ({ id: id.trim().toUpperCase(), title, record: recordSpecific.trim().toUpperCase() }))
      .filter(({ id }) => id),
  nothing: emptyList,
}
