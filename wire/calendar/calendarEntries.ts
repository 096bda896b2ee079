import { elementsOf, writeText, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { isNo, isYes } from '../flags.ts'
import { readReplyXml } from '../xmlReply.ts'
import { calendarPath } from './calendarRights.ts'
import type { CalendarView } from './calendarSetup.ts'

/** The values of the calendar's arguments, by name; "user" says whose calendar it is. */
export type CalendarArguments = Readonly<Record<string, string>>

export interface CalendarRequest {
  calendar: string
  view: CalendarView
  /** Any day of the period. */
  day: Date
  args: CalendarArguments
}

/** An entry as the server writes it: times as texts, which may be cut short or unreadable. */
export interface WrittenEntry {
  key: string
  /** The values of its record's key, each followed by ":". */
  keys: string
  title: string
  start: string
  end: string
  color: string
  isEditable: boolean
  isReadOnly: boolean
}

/** The plan of a month: whose it is, and how far it is settled. */
export interface MonthPlan {
  /** "202701" */
  period: string
  /** "Y" confirmed, "F" submitted; anything else is open. */
  status: string
  owner: string
  /** "V": it can only be looked at. Empty where nobody has said. */
  mode: string
}

/** Whose plan a month has that has none. */
export const nobody = 'OREL@1131'

/** What stands in a calendar. */
interface Standing {
  plans: readonly MonthPlan[]
  entries: readonly WrittenEntry[]
  holidays: readonly string[]
}

export interface CalendarPeriod extends Standing {
  /** What can be taken along, each with its name. */
  files: readonly { name: string; path: string }[]
}

/** The parameters of whoever asks for a period, also where they name files of it. */
export const periodParameters = ({ calendar, view, day, args }: CalendarRequest, userCode: string): Record<string, string> => ({
  // An argument may be called like one of the request's own parameters.
  ...args,
  calObjName: calendar,
  ACTION: 'GET_DATA',
  VIEW_MODE: 'G',
  TARGET_VIEW: view,
  year: String(day.getFullYear()),
  month: String(day.getMonth() + 1),
  day: String(day.getDate()),
  user: args.user || userCode,
})

/** Nothing: the server has nothing to say of these days. */
export const calendarEntries: Exchange<CalendarRequest, CalendarPeriod | undefined> = {
  needs: 'proof',
  method: 'POST',
  path: calendarPath,
  parameters: (request, { userCode }) => periodParameters(request, userCode),
  read(text) {
    const root = readReplyXml(text, 'PLAN', 'ENTRY', 'HOLIDAY', 'FILE')
    if (!root) return undefined
    const files = elementsOf(root, 'FILE').flatMap((file) => {
      const path = file.textContent?.trim()
      return path ? [{ name: attribute(file, 'NAME'), path }] : []
    })
    return { ...readStanding(root), files }
  },
}

const attribute = (element: Element, name: string): string => element.getAttribute(name)?.trim() ?? ''

/** Whether it is read as XML, or as HTML, where names may have small letters. */
export function readStanding(root: Element): Standing {
  return {
    plans: elementsOf(root, 'PLAN').map((plan) => ({
      period: attribute(plan, 'PERIOD'),
      status: attribute(plan, 'STATUS').toUpperCase(),
      owner: attribute(plan, 'OWNER'),
      mode: attribute(plan, 'MODE').toUpperCase(),
    })),
    entries: elementsOf(root, 'ENTRY').map(readEntry),
    holidays: elementsOf(root, 'HOLIDAY').map((holiday) => attribute(holiday, 'DATE')),
  }
}

const readEntry = (element: Element): WrittenEntry => ({
  key: attribute(element, 'KEY'),
  keys: attribute(element, 'PK'),
  title: attribute(element, 'TITLE'),
  start: attribute(element, 'START'),
  end: attribute(element, 'END'),
  color: attribute(element, 'COLOR'),
  isEditable: !isNo(attribute(element, 'EDITABLE')),
  isReadOnly: isYes(attribute(element, 'READONLY')),
})

const flag = (on: boolean): string => (on ? 'Y' : 'N')

const writeEntry = ({ key, keys, title, start, end, color, isEditable, isReadOnly }: WrittenEntry): string =>
  writeXml('ENTRY', '', {
    KEY: key,
    PK: keys,
    TITLE: title,
    START: start,
    END: end,
    COLOR: color,
    EDITABLE: flag(isEditable),
    READONLY: flag(isReadOnly),
  })

export function writeCalendarPeriod({ plans, entries, holidays, files }: CalendarPeriod): string {
  const parts = [
    ...plans.map(({ period, status, owner, mode }) => writeXml('PLAN', '', { PERIOD: period, STATUS: status, OWNER: owner, MODE: mode })),
    ...entries.map(writeEntry),
    ...holidays.map((date) => writeXml('HOLIDAY', '', { DATE: date })),
    ...files.map(({ name, path }) => writeXml('FILE', writeText(path), { NAME: name })),
  ]
  return writeXml('Reply', parts.join(''))
}
