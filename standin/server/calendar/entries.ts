/*
 * Finds the records that fall into a stretch of days and turns them into calendar entries.
 * `findEntries` reads the rows of one source, works out when each begins and ends, and keeps those
 * of the planner that touch the stretch; `toWritten` then makes the form that is sent. Moments are
 * written and read with the company's one date and time format, so a moment sent out can be read
 * when it comes back.
 */
import { readDate, writeDate } from '../../../kit/texts/dates.ts'
import type { WrittenEntry } from '../../../wire/calendar/calendarEntries.ts'
import { writeEntryKey } from '../../../wire/calendar/entryKey.ts'
import { days, recordsFor } from '../businessData.ts'
import { company } from '../readCompany.ts'
import type { Row } from '../records/recipes.ts'
import type { Visitor } from '../visitors.ts'
import type { CalendarSource } from './OwnCalendar.ts'
import type { Planner } from './people.ts'

export interface Found {
  source: CalendarSource
  /** The key of its record. */
  record: string
  row: Row
  start: Date
  end: Date
}

export const writeMoment = (date: Date): string => writeDate(date, company.company.dateTimeFormat)
export const readMoment = (text = ''): Date | undefined => readDate(text, company.company.dateTimeFormat)

/**
 * Puts columns into a template: "Visit {city}" takes the row's `city`, and a column that the row
 * lacks leaves nothing.
 */
const fill = (template: string, row: Row): string => template.replace(/\{(\w+)\}/g, (_, name: string) => row[name] ?? '')

function at(day: string, time = ''): Date | undefined {
  const date = readDate(day, days.format)
  // Without a time both parts become 0, so the entry stands at midnight; "09:30" gives 9 and 30.
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return date && new Date(date.getFullYear(), date.getMonth(), date.getDate(), hours, minutes)
}

/** The records of an object that somebody has in his calendar between two days, both of them included. */
export function findEntries(visitor: Visitor, source: CalendarSource, { employee, owner }: Planner, from: Date, to: Date): Found[] {
  const { object, day, until = day, from: begins, to: ends, owner: whose } = source
  const records = recordsFor(visitor, object)
  // The bound is the midnight after the last day, so that an entry at 23:30 on that day still
  // counts.
  const past = new Date(to.getFullYear(), to.getMonth(), to.getDate() + 1)
  return records.rows().flatMap((row) => {
    if (whose && ![employee, owner].includes(row[whose] ?? '')) return []
    const start = at(row[day] ?? '', begins && row[begins])
    // An empty `until` falls back to the first day too, which is why this is `||` and not `??`.
    const last = at(row[until] || (row[day] ?? ''), ends && row[ends])
    if (!start || !last) return []
    // What ends earlier than it begins goes on into the night.
    const end = last < start ? new Date(last.getFullYear(), last.getMonth(), last.getDate() + 1, last.getHours(), last.getMinutes()) : last
    return start < past && end >= from ? [{ source, record: records.company.keyOf(row), row, start, end }] : []
  })
}

export function toWritten({ source, record, row, start, end }: Found): WrittenEntry {
  const { object, title, color, isReadOnly = false } = source
  // A record that is known by its day and its user comes without its key.
  const keys = record.includes(':') ? '' : `${record}:`
  return {
    key: writeEntryKey({ record, object }),
    keys,
    title: fill(title, row),
    color: fill(color, row),
    start: writeMoment(start),
    end: writeMoment(end),
    isEditable: true,
    isReadOnly,
  }
}
