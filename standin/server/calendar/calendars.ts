/*
 * Answers what a calendar asks of the server: the actions, the setup and first arguments of an
 * object's calendar, the entries of a day, week or month, moves and deletions of entries, and the
 * settling of month plans. The table at the end ties each request to its handler. Most handlers
 * get the business object through `about` and read its `calendar.sources`, while `settle` works on
 * the user's own plan without an object. Whose calendar is meant comes from `findPlanner`, and
 * entries come from `findEntries`. Changes go to the visitor's records and plans.
 */
import { periodOf, writeDate } from '../../../kit/texts/dates.ts'
import { type CalendarPeriod, nobody, writeCalendarPeriod } from '../../../wire/calendar/calendarEntries.ts'
import { type CalendarView, calendarViews, writeCalendarSetup } from '../../../wire/calendar/calendarSetup.ts'
import { isNo } from '../../../wire/flags.ts'
import { writeListXml } from '../../../wire/xmlReply.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { days, findObject, recordsFor } from '../businessData.ts'
import type { BusinessObject } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { writeAction, writeLayout } from '../details/descriptions.ts'
import { readSheet } from '../details/sheets.ts'
import { errorReply } from '../errors.ts'
import type { Session } from '../visitors.ts'
import { type Found, findEntries, readMoment, toWritten } from './entries.ts'
import type { CalendarSource } from './OwnCalendar.ts'
import { findPlanner, type Planner } from './people.ts'
import { planOf, settlePlan } from './plans.ts'

const refuse = (why: string, field?: string): string => errorReply.named('E', why, field ? { field } : undefined)

const sourcesOf = ({ calendar }: BusinessObject): CalendarSource[] => calendar?.sources ?? []
const findSource = (object: BusinessObject, code = ''): CalendarSource | undefined => sourcesOf(object).find((one) => one.object === code)

function sendRights(object: BusinessObject, { values: { editorObjName } }: Asked): string {
  if (!editorObjName) return writeListXml((object.actions ?? []).map(writeAction))
  // The rights of the calendar's source win over those of the object itself. They are a string in
  // which each letter is one action, so "CD" gives two actions whose title and id are "C" and "D".
  // An unknown object gives an empty list.
  const letters = findSource(object, editorObjName)?.rights ?? findObject(editorObjName)?.rights ?? ''
  return writeListXml([...letters].map((id) => writeAction({ title: id, id })))
}

function sendSetup(object: BusinessObject): string {
  const { enters = '', readOnly = '', report = '', isList = false } = object.calendar ?? {}
  // Fixed sources are left out of the choice only. `sendEntries` doesn't look at `isFixed`, so
  // their entries still go through its own filter.
  const offered = sourcesOf(object).filter(({ isFixed }) => !isFixed)
  return writeCalendarSetup({
    views: calendarViews,
    view: 'MONTHLY',
    canMove: true,
    object: enters,
    readOnlyObject: readOnly,
    report,
    footer: '',
    isList,
    sheet: isList ? (readSheet(`${object.code}_calendar.xsl`) ?? '') : '',
    providers: offered.map((source) => {
      // The object of each source has to exist: destructuring throws when `findObject` has none
      // for the code.
      const { title, type } = findObject(source.object)!
      return { object: source.object, title: source.called ?? title, isActive: !source.isHidden, type, dateColumn: source.day }
    }),
  })
}

/** The signed-in user is the first whose calendar is shown. */
function sendArguments({ forms, calendar }: BusinessObject, _: Asked, { user }: Session): string {
  // The form of a list is that of its records.
  if (calendar?.isList) return writeLayout({ columns: [] })
  // An initial value of "me" stands for the employee code of the signed-in user. The column is
  // copied, because the form is shared and must keep its "me" for the next user.
  const columns = forms[0]!.columns.map((column) => (column.initial === 'me' ? { ...column, initial: user.employee } : column))
  return writeLayout({ columns })
}

/** The days that a view has: a month has whole weeks. */
function daysOf(view: CalendarView, day: Date): readonly [from: Date, to: Date] {
  // The Date constructor carries days below 1 or past the end of a month into the neighbouring
  // month, and the result stays at local midnight even where the clocks change in between.
  const move = (date: Date, by: number): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate() + by)
  // `getDay` has Sunday as 0, so the shift counts the days since Monday: 0 for a Monday, 2 for a
  // Wednesday, 6 for a Sunday.
  const monday = (date: Date): Date => move(date, -((date.getDay() + 6) % 7))
  if (view === 'DAILY') return [day, day]
  if (view === 'WEEKLY') return [monday(day), move(monday(day), 6)]
  // Day 0 of the next month is the last day of this one. January 2027 begins on a Friday and ends
  // on a Sunday, so its view goes from Monday 28 December 2026 to Sunday 31 January.
  const [first, last] = [new Date(day.getFullYear(), day.getMonth(), 1), new Date(day.getFullYear(), day.getMonth() + 1, 0)]
  return [monday(first), move(monday(last), 6)]
}

/**
 * The file names at the end of these paths have the shape that `fileName` in transfers.ts takes
 * apart, so the two must change together.
 */
const filesOf = (day: Date, { owner }: Planner): CalendarPeriod['files'] => [
  { name: `Plan ${day.toLocaleString('en', { month: 'long' })}`, path: `/vetra/ZynRIA/HeaderDataFiles/PLAN_${periodOf(day)}_${owner}.dat` },
  { name: 'Leave', path: `/vetra/ZynRIA/HeaderDataFiles/LEAVE_${owner}.dat` },
]

function sendEntries(object: BusinessObject, { visitor, values }: Asked, session: Session): string {
  const planner = findPlanner(visitor, session, values.user)
  if (!planner) return refuse('You may not see this plan. Choose another colleague.', 'user')
  // A view that isn't in the list is shown as a month. The request counts months from 1 and Date
  // from 0, hence the subtraction below.
  const view = calendarViews.find((one) => one === values.TARGET_VIEW) ?? 'MONTHLY'
  const day = new Date(Number(values.year), Number(values.month) - 1, Number(values.day))
  const [from, to] = daysOf(view, day)
  // Each source has a switch of its own in the request, named after its object, such as
  // "appointment_DS_ACTIVE".
  const shown = sourcesOf(object).filter(({ object: code }) => !isNo(values[`${code}_DS_ACTIVE`] ?? ''))
  const found = shown.flatMap((source) => findEntries(visitor, source, planner, from, to))
  // `planOf` names nobody as the owner of the plan two months ahead, and then there are no files
  // to offer.
  const hasPlan = planOf(visitor, planner, periodOf(day)).owner !== nobody
  // Plans are sent for each month that is touched: by the edges of the view, by the day itself and
  // by the start of each entry, which may lie before the view. The set drops repeated months;
  // January 2027 needs at least December and January.
  const periods = new Set([...found.map(({ start }) => start), from, day, to].map(periodOf))
  return writeCalendarPeriod({
    plans: [...periods].sort().map((period) => planOf(visitor, planner, period)),
    entries: found.map(toWritten),
    holidays: found.filter(({ source }) => source.isHoliday).map(({ start }) => days.write(days.of(start))),
    files: hasPlan ? filesOf(day, planner) : [],
  })
}

/** "appointment_A-0412" */
function readId(object: BusinessObject, id = ''): { source: CalendarSource; record: string } | undefined {
  // The id is compared with the known codes instead of being cut at its first underscore, as a
  // code may have underscores itself: "leave_request_7" is record "7" of "leave_request". The
  // first source that fits is taken.
  const source = sourcesOf(object).find((one) => id.startsWith(`${one.object}_`))
  return source && { source, record: id.slice(source.object.length + 1) }
}

function holidayOn(object: BusinessObject, { visitor }: Asked, planner: Planner, moment: Date): Found | undefined {
  // The time is cut off because `findEntries` compares with midnight. With the same day as both
  // bounds it finds what touches that day, including a holiday that began earlier.
  const day = new Date(moment.getFullYear(), moment.getMonth(), moment.getDate())
  return sourcesOf(object)
    .filter(({ isHoliday }) => isHoliday)
    .flatMap((source) => findEntries(visitor, source, planner, day, day))[0]
}

function moveEntry(object: BusinessObject, asked: Asked, session: Session): string {
  const { visitor, values } = asked
  // Nothing is written until all checks have passed: the input must be readable, the record must
  // exist, the plan must be open, and a holiday must be accepted.
  const [meant, planner] = [readId(object, values.id), findPlanner(visitor, session, values.user)]
  const [start, end] = [readMoment(values.eventStartDate), readMoment(values.eventEndDate)]
  if (!meant || !planner || !start || !end) return refuse('There is no such entry.')
  const { source, record } = meant
  const records = recordsFor(visitor, source.object)
  const whole = records.whole(record)
  if (!whole) return refuse('This entry is gone.')
  // An open month has an empty status, which the pattern doesn't match. This refusal comes before
  // the holiday warning and can't be overridden by `forcedSave`.
  if (/^[YF]$/.test(planOf(visitor, planner, periodOf(start)).status)) return refuse('The plan of that month is settled.')
  const holiday = holidayOn(object, asked, planner, start)
  // A holiday gives a warning, not an error: a request with `forcedSave` set to "true" gets past
  // it.
  if (holiday && values.forcedSave !== 'true')
    return errorReply.named('W', `${days.write(days.of(start))} is a holiday. Move it there all the same?`)
  const time = (date: Date): string => writeDate(date, 'HH:mm')
  // Only columns that the source names are written. A source without `from` and `to` has entries
  // of whole days, and their times are dropped.
  const moved = {
    [source.day]: days.write(days.of(start)),
    ...(source.until && { [source.until]: days.write(days.of(end)) }),
    ...(source.from && { [source.from]: time(start) }),
    ...(source.to && { [source.to]: time(end) }),
  }
  // `whole` has the lines of each form. The first line of the first form takes the new dates, and
  // the other forms are handed back as they were.
  const [[row = {}] = [], ...lines] = whole
  records.change([[{ ...row, ...moved }], ...lines])
  return done
}

function deleteEntry(object: BusinessObject, { visitor, values }: Asked): string {
  const meant = readId(object, values.id)
  const records = meant && recordsFor(visitor, meant.source.object)
  // An id that fits no source and a record that no longer exists get the same answer. The right to
  // delete, the letter "D", is looked at only after that.
  if (!meant || !records?.find(meant.record)) return refuse('This entry is gone.')
  if (!meant.source.rights.includes('D')) return refuse('Entries of this kind stay.')
  records.delete(meant.record)
  return done
}

function sendObjectForDay(object: BusinessObject, asked: Asked, session: Session): string {
  const planner = findPlanner(asked.visitor, session, asked.values.user)
  const day = readMoment(asked.values.eventDate)
  // The answer is empty when the planner, the date or the holiday is missing, and also when the
  // holiday's row has nothing in `enters`.
  return (planner && day && holidayOn(object, asked, planner, day)?.row.enters) || ''
}

function settle({ visitor, values: { ACTION, Period = '' } }: Asked, session: Session): string {
  // Without a wanted code `findPlanner` settles on the signed-in user, whose own calendar it never
  // withholds, so the result is there.
  const planner = findPlanner(visitor, session)!
  const { status, owner } = planOf(visitor, planner, Period)
  // The owner differs for the plan two months ahead, where `planOf` puts nobody.
  if (owner !== planner.owner) return refuse('There is no plan for this month.')
  // Only "Y" is final here. A plan with "F" can still be confirmed, which turns it into "Y".
  if (status === 'Y') return refuse('This plan is confirmed already.')
  settlePlan(visitor, owner, Period, ACTION === 'SUBMIT' ? 'F' : 'Y')
  return done
}

/**
 * The keys are the servlet and, after a space, its action. Both plan requests share one handler,
 * which tells them apart by `ACTION`.
 */
export const calendars: SessionAnswers = {
  'CalenderContolServlet GET_ACTIONS': about(sendRights, 'calObjName'),
  'CalenderContolServlet DATA_PROVIDER_DOC': about(sendSetup, 'calObjName'),
  'CalenderContolServlet GET_BROW_DATA_DEF': about(sendArguments, 'calObjName'),
  'CalenderContolServlet GET_DATA': about(sendEntries, 'calObjName'),
  'CalenderContolServlet SAVE_DATA': about(moveEntry, 'calObjName'),
  'CalenderContolServlet DEL_TRAN': about(deleteEntry, 'calObjName'),
  'CalenderContolServlet GET_OBJNAME': about(sendObjectForDay, 'calObjName'),
  'PlannerProcessServlet CONFIRM': settle,
  'PlannerProcessServlet SUBMIT': settle,
}
