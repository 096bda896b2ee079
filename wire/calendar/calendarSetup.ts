import { elementsOf, textOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { isNo } from '../flags.ts'
import { readReplyXml } from '../xmlReply.ts'
import { calendarPath } from './calendarRights.ts'

export const calendarViews = ['MONTHLY', 'WEEKLY', 'DAILY'] as const
export type CalendarView = (typeof calendarViews)[number]

/** An object whose records the calendar shows. */
export interface DataProvider {
  object: string
  title: string
  /** Whether its entries are shown at first. */
  isActive: boolean
  /** What kind of object it is, for those that no menu has. */
  type: string
  /** The column that takes the day of a new entry. */
  dateColumn: string
}

export interface CalendarSetup {
  /** Those that are offered, in their order. */
  views: readonly CalendarView[]
  view: CalendarView
  canMove: boolean
  /** What a new entry is. */
  object: string
  /** The object whose entries can only be looked at. */
  readOnlyObject: string
  /** The report about each month; empty without one. */
  report: string
  /** "baseline": only a button to refresh. */
  footer: string
  /** The entries are the rows of the object's list, turned into entries by the style sheet. */
  isList: boolean
  sheet: string
  providers: readonly DataProvider[]
}

/** How the calendar of an object is set up. A map, or a calendar that is only looked at, needs nothing of it. */
export const calendarSetup: Exchange<{ calendar: string }, CalendarSetup> = {
  needs: 'proof',
  method: 'GET',
  path: calendarPath,
  mayLack: true,
  parameters: ({ calendar }, { userCode }) => ({
    calObjName: calendar,
    user: userCode.trim(),
    ACTION: 'DATA_PROVIDER_DOC',
    VIEW_MODE: 'G',
  }),
  read(text) {
    const root = readReplyXml(text, 'DATA_PROVIDER', 'SHEET')
    const value = (name: string): string => root?.getAttribute(name)?.trim() ?? ''
    const letters = value('TABBAR_CONFIG').toUpperCase()
    const offered = calendarViews.filter((view) => letters.includes(view[0]!))
    const views = offered.length ? offered : [...calendarViews]
    return {
      views,
      view: views.find((view) => view === value('TARGET_VIEW').toUpperCase()) ?? views[0]!,
      canMove: !isNo(value('DRAGNDROP_ALLOWED')),
      object: value('OBJ_NAME'),
      readOnlyObject: value('READONLY_OBJ'),
      report: value('FLOATING_DB'),
      footer: value('FOOTER'),
      isList: value('SOURCE').toUpperCase() === 'LIST',
      sheet: root ? textOf(root, 'SHEET') : '',
      providers: elementsOf(root, 'DATA_PROVIDER')
        .map(readProvider)
        .filter(({ object }) => object),
    }
  },
}

function readProvider(element: Element): DataProvider {
  const value = (name: string): string => element.getAttribute(name)?.trim() ?? ''
  const object = value('PROVIDER_ID')
  return {
    object,
    title: value('DISPLAY_NAME') || object,
    isActive: !isNo(value('ACTIVE')),
    type: value('plan_objType') || 'T',
    dateColumn: value('DEF_COL_NAME'),
  }
}

const flag = (on: boolean): string => (on ? 'Y' : 'N')

export function writeCalendarSetup(setup: CalendarSetup): string {
  const providers = setup.providers.map(({ object, title, isActive, type, dateColumn }) =>
    writeXml('DATA_PROVIDER', '', {
      PROVIDER_ID: object,
      DISPLAY_NAME: title,
      ACTIVE: flag(isActive),
      plan_objType: type,
      DEF_COL_NAME: dateColumn,
    }),
  )
  return writeXml('Reply', providers.join('') + (setup.sheet && writeXml('SHEET', writeData(setup.sheet))), {
    TABBAR_CONFIG: setup.views.map(([letter]) => letter).join(''),
    TARGET_VIEW: setup.view,
    DRAGNDROP_ALLOWED: flag(setup.canMove),
    FLOATING_DB: setup.report,
    OBJ_NAME: setup.object,
    READONLY_OBJ: setup.readOnlyObject,
    FOOTER: setup.footer,
    ...(setup.isList && { SOURCE: 'LIST' }),
  })
}
