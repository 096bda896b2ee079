/*
 * Hands calendar entries to other programs, as a spreadsheet or as events for a phone, and shows
 * one report figure as a small page. Both exports go through `entriesIn`, which reads owner and
 * month from a file name and has `findPlanner` decide whether the user may see that calendar. The
 * report doesn't touch the calendar and counts its figure from the dashboards' data.
 */
import { writeText } from '../../../kit/texts/xml.ts'
import { type PhoneEvent, writePhoneEvents } from '../../../wire/calendar/calendarFiles.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { days, findObject } from '../businessData.ts'
import { errorReply } from '../errors.ts'
import { countFigures } from '../figures/countFigures.ts'
import { company } from '../readCompany.ts'
import type { Session } from '../visitors.ts'
import { type Found, findEntries, toWritten } from './entries.ts'
import { findPlanner } from './people.ts'

/** "PLAN_202701_DEMO.dat" has the entries of a month, "LEAVE_DEMO.dat" those of leave. */
const fileName = /^(?:PLAN_(\d{4})(\d{2})|LEAVE)_(.+)\.dat$/

/** What a file of the calendar has in it, or all around the present day. */
function entriesIn({ visitor, values }: Asked, session: Session, isAll: boolean): Found[] | undefined {
  // A name that doesn't fit leaves all four undefined, and without an owner there is no planner,
  // so the callers answer with an error. "LEAVE_DEMO.dat" gives an owner but no year.
  const [, year, month, owner] = fileName.exec(values.filePath ?? '') ?? []
  const planner = owner && findPlanner(visitor, session, owner)
  if (!planner) return undefined
  const now = new Date()
  const isMonth = year !== undefined && !isAll
  // Day 0 is the last day of the month before. "202701" gives 1 to 31 January, as its "01" already
  // points to February when Date counts from 0. Otherwise the stretch runs from the first of last
  // month to the end of next month: in May, from 1 April to 30 June.
  const [from, to] = isMonth
    ? [new Date(Number(year), Number(month) - 1, 1), new Date(Number(year), Number(month), 0)]
    : [new Date(now.getFullYear(), now.getMonth() - 1, 1), new Date(now.getFullYear(), now.getMonth() + 2, 0)]
  // An unknown object has no sources, which gives an empty export and not an error.
  const sources = findObject(values.calObjName ?? values.objName)?.calendar?.sources ?? []
  return sources
    .filter(({ object }) => year !== undefined || object === 'leave_request')
    .flatMap((source) => findEntries(visitor, source, planner, from, to))
}

function sendSpreadsheet(asked: Asked, session: Session): string | Response {
  const found = entriesIn(asked, session, false)
  if (!found) return errorReply.named('E', 'There is no such file.')
  const rows = found
    .map(toWritten)
    .map(({ title, start, end }) => [start, end, title].map((value) => `<td>${writeText(value)}</td>`).join(''))
  const table = `<table><tr><th>From</th><th>To</th><th>What</th></tr>${rows.map((row) => `<tr>${row}</tr>`).join('')}</table>`
  const headers = { 'Content-Type': 'application/vnd.ms-excel; charset=utf-8', 'Content-Disposition': 'attachment' }
  // The character set is repeated in the markup because a saved file no longer has its headers.
  return new Response(`<meta charset="utf-8">${table}`, { headers })
}

function sendEvents(asked: Asked, session: Session): string {
  const found = entriesIn(asked, session, true)
  if (!found) return errorReply.named('E', 'There is no such file.')
  return writePhoneEvents(
    found.map((one): PhoneEvent => {
      // The key of the entry serves as the event's id. Events carry days only, so the times of an
      // entry are lost here.
      const { key, title } = toWritten(one)
      return { id: key, title, place: one.row.city ?? '', start: days.write(days.of(one.start)), end: days.write(days.of(one.end)) }
    }),
  )
}

/** The first figure of a report of the dashboards, for one month. */
function sendMonthReport({ visitor, values: { report = '', period = '' } }: Asked): string {
  const { reports, sources } = company.dashboards
  const own = reports.find(({ code }) => code === report)
  // Takes the first component of the report's first view. Each step falls back to nothing, so an
  // unknown report, one without views and one without a known source all end in the same error.
  const [component] = Object.values(own?.views ?? {})[0] ?? []
  const source = sources.find(({ code }) => code === component?.source)
  if (!own || !source) return errorReply.named('E', `There is no report "${report}".`)
  // Only the first value of the first counted row is shown.
  const [figure] = Object.values(countFigures(source, visitor, { period })[0] ?? {})
  const style = 'margin: 0; color: #121a2b; font: 14px/45px Roboto, Arial, sans-serif; text-align: center'
  return `<!doctype html><title>${writeText(own.title)}</title><body style="${style}">${writeText(own.title)} <b>${writeText(String(figure))}</b>`
}

export const transfers: SessionAnswers = {
  CalendarExportServlet: sendSpreadsheet,
  'SynchronizeCalendarDataServlet GET_DATA': sendEvents,
  PeriodReportServlet: sendMonthReport,
}
