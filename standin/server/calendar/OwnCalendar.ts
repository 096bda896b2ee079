import { CompanyMistake, checkEntries, checkEntry, type Fields } from '../checkEntry.ts'

/** What a page of type "C" shows. */
export interface OwnCalendar {
  /** What is entered on a day. */
  enters?: string
  /** The object whose entries are only looked at. */
  readOnly?: string
  /** A report of the dashboards, about each month. */
  report?: string
  /** The object's own records, turned into entries by the style sheet `<object>_calendar.xsl`. */
  isList?: boolean
  sources?: CalendarSource[]
}

/** An object whose records stand in a calendar. Texts are templates: "{cust_name}". */
export interface CalendarSource {
  object: string
  /** What users know them by; the title of the object, when left out. */
  called?: string
  title: string
  color: string
  /** The columns with the first day and the last, and with the times. */
  day: string
  until?: string
  from?: string
  to?: string
  /** The column with the employee whose record it is; everybody has the others. */
  owner?: string
  /** What may be done with its entries: "AEVD". */
  rights: string
  /** Nobody is asked whether to show it. */
  isFixed?: boolean
  /** Shown only once its user says so. */
  isHidden?: boolean
  /** Its days are marked. */
  isHoliday?: boolean
  /** Its entries can be opened, but not be moved. */
  isReadOnly?: boolean
}

const calendar: Fields<OwnCalendar> = { enters: 'text?', readOnly: 'text?', report: 'text?', isList: 'true or false?', sources: 'list?' }
const source: Fields<CalendarSource> = {
  object: 'text',
  called: 'text?',
  title: 'text',
  color: 'text',
  day: 'text',
  until: 'text?',
  from: 'text?',
  to: 'text?',
  owner: 'text?',
  rights: 'value',
  isFixed: 'true or false?',
  isHidden: 'true or false?',
  isHoliday: 'true or false?',
  isReadOnly: 'true or false?',
}

export function checkCalendar(file: string, given: unknown): asserts given is OwnCalendar {
  checkEntry(file, given, 'the calendar', calendar)
  checkEntries(file, given.sources ?? [], source)
}

/** Objects may name each other in any order, so that is looked at when all are there. */
export function checkSources(file: string, { sources = [], enters }: OwnCalendar, codes: readonly string[]): void {
  const lost = [...sources.map(({ object }) => object), ...(enters ? [enters] : [])].find((object) => !codes.includes(object))
  if (lost) throw new CompanyMistake(`${file}.json: the calendar shows "${lost}", which is no object.`)
}
