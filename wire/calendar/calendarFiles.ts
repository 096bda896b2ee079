import { queryText } from '../../kit/requests/queryText.ts'
import { elementsOf, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readReplyXml } from '../xmlReply.ts'
import { type CalendarRequest, periodParameters } from './calendarEntries.ts'

const folder = 'HeaderDataFiles/'

/** The part of a file's path that the server wants to hear: what stands behind its folder. */
const pathInFolder = (path: string): string => path.split(folder).at(-1)!

/** Where the server has a file of the calendar as a spreadsheet. */
export const spreadsheetPath = (calendar: string, path: string, name: string): string =>
  `/vetra/CalendarExportServlet?${queryText({ filePath: pathInFolder(path), objName: calendar, fileName: name })}`

/** A small page with a month ("202701") in figures. */
export const monthReportPath = (report: string, period: string): string => `/vetra/PeriodReportServlet?${queryText({ period, report })}`

/** What the calendar of a phone is to hold. Days are texts in the server's format. */
export interface PhoneEvent {
  id: string
  title: string
  place: string
  start: string
  end: string
}

/** What the phone's calendar gets of a file, whatever is shown just now. Nothing: the server has nothing to say of it. */
export const phoneEvents: Exchange<CalendarRequest & { path: string }, PhoneEvent[] | undefined> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/SynchronizeCalendarDataServlet',
  parameters: ({ path, ...request }, { userCode }) => ({ ...periodParameters(request, userCode), filePath: pathInFolder(path) }),
  read(text) {
    const root = readReplyXml(text, 'EVENT')
    if (!root) return undefined
    return elementsOf(root, 'EVENT').map((event) => {
      const value = (name: string): string => event.getAttribute(name) ?? ''
      return { id: value('ID'), title: value('TITLE'), place: value('PLACE'), start: value('START'), end: value('END') }
    })
  },
}

export const writePhoneEvents = (events: readonly PhoneEvent[]): string =>
  writeXml(
    'Reply',
    events
      .map(({ id, title, place, start, end }) => writeXml('EVENT', '', { ID: id, TITLE: title, PLACE: place, START: start, END: end }))
      .join(''),
  )
