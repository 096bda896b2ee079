/*
 * Checks that entry times survive the trip from the server's text to a Date and back, for several
 * pairs of day and time formats. The formats live in the shared session, so each case sets them
 * before it reads anything. Entries then go through readEntries, and writeTimes must give the very
 * text they came from.
 */
import { expect, test } from 'vitest'
import type { WrittenEntry } from '../../../../wire/calendar/calendarEntries.ts'
import { session } from '../../../core/session.ts'
import { readEntries, writeTimes } from './CalendarEntry.ts'

const written = (start: string, end = start): WrittenEntry => ({
  key: 'V-1~visit~SEP~',
  keys: '',
  title: 'Visit',
  start,
  end,
  color: '',
  isEditable: true,
  isReadOnly: false,
})

// The last column is the day alone, as a server might cut it: in its format for days, or in the
// day half of its format for times.
test.each([
  ['dd-MMM-yyyy', 'dd-MMM-yyyy HH:mm:ss', '05-Jan-2027 13:30:00', '05-Jan-2027 00:00:00', '05-Jan-2027'],
  ['', '', '05-Jan-2027 13:30:00', '05-Jan-2027 00:00:00', '05-Jan-2027'],
  ['dd/MM/yyyy', 'dd/MM/yyyy hh:mm a', '05/01/2027 01:30 PM', '05/01/2027 12:00 AM', '05/01/2027'],
  ['dd-MMM-yyyy', 'yyyy-MM-dd HH:mm:ss', '2027-01-05 13:30:00', '2027-01-05 00:00:00', '05-Jan-2027'],
  ['dd-MMM-yyyy', 'yyyy-MM-dd HH:mm:ss', '2027-01-05 13:30:00', '2027-01-05 00:00:00', '2027-01-05'],
  ['dd/MM/yyyy', 'dd MMM yyyy HH.mm', '05 Jan 2027 13.30', '05 Jan 2027 00.00', '05/01/2027'],
])('days as "%s", times as "%s": an entry is written as it is read, and may be cut short', (days, times, visit, leave, day) => {
  Object.assign(session.server, { applDateTime: days, applDateTimeFormat: times })
  const read = (...starts: string[]) => readEntries(starts.map((start) => written(start)))
  const entries = read(visit, leave)
  // The slice drops the weekday, the seconds and the zone. An entry that begins and ends at
  // midnight counts as a whole day.
  expect(entries.map(({ start, isWholeDays }) => [start.toString().slice(4, 21), isWholeDays])).toEqual([
    ['Jan 05 2027 13:30', false],
    ['Jan 05 2027 00:00', true],
  ])
  expect(entries.map(writeTimes)).toEqual([visit, leave].map((time) => ({ start: time, end: time })))
  // "9:5" only reads once it is completed, and ".0" once it is cut off; the last text tests the
  // fixed dd-MMM-yyyy, whatever formats the session has.
  const shortened = read(day, `${day} 9:5`, `${day} 09:05:00.0`, '05-Jan-2027 9:5')
  expect(shortened.map(({ start }) => start.toTimeString().slice(0, 5))).toEqual(['00:00', '09:05', '09:05', '09:05'])
})

// "24:00:00" is the midnight after, so 20:00 to 24:00 ends on the 6th, while a whole day is
// written back with its own date as its end. An end that can't be read falls back to the start and
// locks the entry.
test.each([
  ['20:00:00', '24:00:00', '06-Jan-2027 00:00:00', false],
  ['00:00:00', '24:00:00', '05-Jan-2027 00:00:00', false],
  ['20:00:00', '11:00:00 PM', '05-Jan-2027 20:00:00', true],
])('an entry from %s to "%s" keeps its length, or its place where nobody can read that', (from, to, end, isReadOnly) => {
  Object.assign(session.server, { applDateTime: 'dd-MMM-yyyy', applDateTimeFormat: 'dd-MMM-yyyy HH:mm:ss' })
  const [entry] = readEntries([written(`05-Jan-2027 ${from}`, `05-Jan-2027 ${to}`)])
  expect([writeTimes(entry!).end, entry!.isReadOnly]).toEqual([end, isReadOnly])
})
