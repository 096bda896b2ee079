import { expect, test } from 'vitest'
import type { WrittenEntry } from '../../../../wire/calendar/calendarEntries.ts'
import { session } from '../../../core/session.ts'
import { readEntries, writeTimes } from './CalendarEntry.ts'

const written = (start: string): WrittenEntry => ({
  key: 'V-1~visit~SEP~',
  keys: '',
  title: 'Visit',
  start,
  end: start,
  color: '',
  isEditable: true,
  isReadOnly: false,
})

test.each([
  ['dd-MMM-yyyy', 'dd-MMM-yyyy HH:mm:ss', '05-Jan-2027 13:30:00', '05-Jan-2027 00:00:00', '05-Jan-2027'],
  ['', '', '05-Jan-2027 13:30:00', '05-Jan-2027 00:00:00', '05-Jan-2027'],
  ['dd/MM/yyyy', 'dd/MM/yyyy hh:mm a', '05/01/2027 01:30 PM', '05/01/2027 12:00 AM', '05/01/2027'],
  ['dd-MMM-yyyy', 'yyyy-MM-dd HH:mm:ss', '2027-01-05 13:30:00', '2027-01-05 00:00:00', '05-Jan-2027'],
  ['dd-MMM-yyyy', 'yyyy-MM-dd HH:mm:ss', '2027-01-05 13:30:00', '2027-01-05 00:00:00', '2027-01-05'],
  ['dd/MM/yyyy', 'dd MMM yyyy HH.mm', '05 Jan 2027 13.30', '05 Jan 2027 00.00', '05/01/2027'],
])('days as "%s", times as "%s": an entry is written as it is read, and may be cut short', (days, times, visit, leave, day) => {
  Object.assign(session.server, { applDateTime: days, applDateTimeFormat: times })
  const read = (...starts: string[]) => readEntries(starts.map(written))
  const entries = read(visit, leave)
  expect(entries.map(({ start, isWholeDays }) => [start.toString().slice(4, 21), isWholeDays])).toEqual([
    ['Jan 05 2027 13:30', false],
    ['Jan 05 2027 00:00', true],
  ])
  expect(entries.map(writeTimes)).toEqual([visit, leave].map((time) => ({ start: time, end: time })))
  const shortened = read(day, `${day} 9:5`, `${day} 09:05:00.0`, '05-Jan-2027 9:5')
  expect(shortened.map(({ start }) => start.toTimeString().slice(0, 5))).toEqual(['00:00', '09:05', '09:05', '09:05'])
})
