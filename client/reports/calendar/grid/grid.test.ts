/*
 * Checks the calculations behind the calendar grid without drawing it: which days a view has, how
 * entries are cut into days, where they are placed, and which style names a day gets. Most entries
 * are written as the server's text and go through readEntries first, so reading the dates is
 * tested along the way. Expected minutes count from midnight of the day in question. The cases
 * share one week, from Monday 4 to Sunday 10 January 2027.
 */
import { beforeEach, expect, test } from 'vitest'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import type { WrittenEntry } from '../../../../wire/calendar/calendarEntries.ts'
import type { CalendarSetup, CalendarView } from '../../../../wire/calendar/calendarSetup.ts'
import { session } from '../../../core/session.ts'
import { CalendarState } from '../CalendarState.ts'
import { readEntries, writeTimes } from '../entries/CalendarEntry.ts'
import { normaliseDateTime } from '../entries/normaliseDateTime.ts'
import { timesOf } from './dateWords.ts'
import { partsOfDays, spansOf } from './dayParts.ts'
import { daysOf, moveDay } from './days.ts'
import { dayStyles } from './drawMonth.ts'
import { placeParts } from './placeParts.ts'

beforeEach(openStartPage)

/**
 * With a time but no zone the text is read as local time. A bare date would be read as UTC and
 * could fall on the day before.
 */
const date = (text: string): Date => new Date(`${text}T00:00`)
const short = (day: Date): string => `${day.getMonth() + 1}/${day.getDate()}`

// February 2021 fills exactly four weeks from a Monday, and still gets a fifth. May 2021 begins on
// a Saturday and needs six.
test.each([
  ['2021-02-10', 35, '2/1', '3/7'],
  ['2021-05-31', 42, '4/26', '6/6'],
  ['2024-02-29', 35, '1/29', '3/3'],
  ['2026-12-31', 35, '11/30', '1/3'],
  // The clocks change.
  ['2027-03-28', 35, '3/1', '4/4'],
  ['2027-10-31', 35, '9/27', '10/31'],
] as const)('the month of %s has %i days, each once, from a Monday on', (day, count, first, last) => {
  const days = daysOf('MONTHLY', date(day))
  expect([days.length, short(days[0]!), short(days.at(-1)!)]).toEqual([count, first, last])
  expect(days[0]!.getDay()).toBe(1)
  // Adding 24 hours at a time would repeat a day or leave midnight where clocks change. This line
  // and the next notice that, provided the tests run in a zone that changes its clocks on those
  // dates.
  expect(new Set(days.map((one) => one.toDateString())).size).toBe(count)
  expect(days.every((one) => one.getHours() === 0)).toBe(true)
})

// A step by months lands on the first: the 31st of January plus one month would otherwise run over
// the end of February into March.
test.each<[CalendarView, string, number, string]>([
  ['MONTHLY', '2027-01-31', 1, '2/1'],
  ['MONTHLY', '2027-01-31', -1, '12/1'],
  ['WEEKLY', '2026-12-30', 1, '1/6'],
  ['DAILY', '2028-02-28', 1, '2/29'],
])('%s: from %s by %i to %s', (view, day, by, expected) => expect(short(moveDay(view, date(day), by))).toBe(expected))

test('a week in two months is asked for with its Monday: the plan of that month is handed in', () => {
  const manner = { load: async () => ({ kind: 'dropped' }) as const, changed: () => {}, until: new AbortController().signal }
  // 2 April 2027 is a Friday, and its week begins on 29 March, so the request names a day in
  // March.
  const state = new CalendarState('my_plan', { view: 'WEEKLY' } as CalendarSetup, manner, date('2027-04-02'))
  expect(short(state.request.day)).toBe('3/29')
})

// An hour without minutes is dropped, and the time becomes midnight. A single-digit hour gets a
// zero in front, a single-digit minute doesn't. Text of another form comes back as it was.
test.each([
  ['12-Jan-2024', '12-Jan-2024 00:00:00'],
  ['12-Jan-2024 9', '12-Jan-2024 00:00:00'],
  ['12-Jan-2024 9:5', '12-Jan-2024 09:5:00'],
  ['12-Jan-2024 9:30:15', '12-Jan-2024 09:30:15'],
  ['12-Jan-2024 :30', '12-Jan-2024 00:30:00'],
  ['12 Jan 2024 9:30', '12 Jan 2024 9:30'],
])('"%s" is completed to "%s"', (text, expected) => expect(normaliseDateTime(text)).toBe(expected))

/**
 * The key is made from the title, so entries of one test need different titles to be told apart.
 */
const written = (title: string, start: string, end = ''): WrittenEntry => ({
  key: `${title}~visit~SEP~`,
  keys: '',
  title,
  start,
  end,
  color: '',
  isEditable: true,
  isReadOnly: false,
})
/**
 * 5 January is a Tuesday; daysOf goes back to the Monday before it.
 */
const week = daysOf('WEEKLY', date('2027-01-05'))
/** Of each day of the first week of 2027, from its Monday: what stands there, and when. */
const inWeek = (...entries: WrittenEntry[]): string[] =>
  partsOfDays(week, readEntries(entries)).map((parts) =>
    parts.map(({ entry, from, to, isWhole }) => (isWhole ? entry.title : `${entry.title} ${from}-${to}`)).join(', '),
  )

// Leave ends at midnight of the 6th and still fills that day, since whole days include their last
// one. Evening has a time at its start, so the same midnight ends it at 1440 and the 11th isn't
// touched. Open, Back and Unknown have no usable end and get 30 minutes: 9:30 is 570, so Open
// reaches to 600. Fair covers all of the 8th and counts as whole there. Lost has no readable start
// and is left out.
test('an entry stands in each of its days, as far as it reaches there; what has no date that can be read hides no other', () => {
  expect(
    inWeek(
      written('Night', '05-Jan-2027 22:00:00', '06-Jan-2027 02:00:00'),
      written('Leave', '04-Jan-2027 00:00:00', '06-Jan-2027 00:00:00'),
      written('Lost', '35-Foo-2027', '06-Jan-2027'),
      written('Fair', '07-Jan-2027 15:00:00', '09-Jan-2027 12:00:00'),
      written('Open', '10-Jan-2027 9:30'),
      written('Back', '10-Jan-2027 12:00:00', '10-Jan-2027 11:00:00'),
      written('Unknown', '10-Jan-2027 14:00:00', 'later'),
      written('Evening', '10-Jan-2027 20:00:00', '11-Jan-2027 00:00:00'),
      written('Old', '28-Dec-2026 00:00:00', '03-Jan-2027 00:00:00'),
    ),
  ).toEqual([
    'Leave',
    'Leave, Night 1320-1440',
    'Leave, Night 0-120',
    'Fair 900-1440',
    'Fair',
    'Fair 0-720',
    'Open 570-600, Back 720-750, Unknown 840-870, Evening 1200-1440',
  ])
})

// Call begins ten minutes before midnight, yet the room of half an hour that it would get doesn't
// carry it into the 6th.
test('what has no length says only when it begins, and gets no end by being moved', () => {
  const entries = readEntries([written('Call', '05-Jan-2027 23:50:00'), written('Back', '06-Jan-2027 12:00:00', '06-Jan-2027 11:00:00')])
  expect(partsOfDays(week, entries).map((parts) => parts.map((part) => timesOf(part).join('–')))).toEqual([
    [],
    ['23:50'],
    ['12:00'],
    [],
    [],
    [],
    [],
  ])
  // The end is written equal to the start, even for Back, which came with an end before it.
  expect(entries.map(writeTimes)).toEqual(['05-Jan-2027 23:50:00', '06-Jan-2027 12:00:00'].map((time) => ({ start: time, end: time })))
})

// Long comes second in the list but began earlier, so it is first on each day that it shares with
// Short.
test('bars keep their line from day to day, and are one in the head of a week', () => {
  const entries = readEntries([
    written('Short', '05-Jan-2027 00:00:00', '06-Jan-2027 00:00:00'),
    written('Long', '28-Dec-2026 00:00:00', '07-Jan-2027 00:00:00'),
  ])
  const parts = partsOfDays(week, entries)
  expect(parts.map((day) => day[0]?.entry.title)).toEqual(['Long', 'Long', 'Long', 'Long', undefined, undefined, undefined])
  // The numbers are places in the week, not dates. Long began in December and is cut to 0, its
  // Monday; 3 is Thursday the 7th.
  expect(spansOf(parts).map(({ entry, from, to }) => [entry.title, from, to])).toEqual([
    ['Long', 0, 3],
    ['Short', 1, 2],
  ])
  // Written out again, the ends are the same last days that were read, so saving doesn't make an
  // entry a day longer or shorter.
  expect(entries.map((one) => writeTimes(one).end)).toEqual(['06-Jan-2027 00:00:00', '07-Jan-2027 00:00:00'])
})

test('what overlaps can be seen: side by side in a day, one over the other in a week', () => {
  const at = (title: string, from: string, to: string): WrittenEntry => written(title, `05-Jan-2027 ${from}:00`, `05-Jan-2027 ${to}:00`)
  const entries = [
    at('a', '09:00', '10:00'),
    at('b', '09:30', '11:00'),
    at('c', '09:45', '10:30'),
    at('d', '10:00', '10:30'),
    at('e', '12:00', '12:05'),
  ]
  const parts = partsOfDays([date('2027-01-05')], readEntries(entries))[0]!
  const place = (isWeek: boolean) =>
    placeParts(parts, isWeek).map(({ part, left, width, seen }) => [part.entry.title, Math.round(left), Math.round(width), seen])
  // Three columns are enough for four entries: d begins at 10:00, just as a ends, and takes over
  // its column. Nothing overlaps e, so it has the full width.
  expect(place(false)).toEqual([
    ['a', 0, 33, undefined],
    ['b', 33, 33, undefined],
    ['c', 67, 33, undefined],
    ['d', 0, 33, undefined],
    ['e', 0, 100, undefined],
  ])
  // Here a keeps the full width and the others lie over it, from 16 on with 28 each, which makes
  // 100. The first of them begins 30 minutes after a, so 30 pixels of a stay in view.
  expect(place(true)).toEqual([
    ['a', 0, 100, 30],
    ['b', 16, 28, undefined],
    ['c', 44, 28, undefined],
    ['d', 72, 28, undefined],
    ['e', 0, 100, undefined],
  ])
})

// A row names just the facts that are true. The third shows that a holiday goes before an entry
// and before Android's own style, the last that a browser doesn't mark entries.
test.each([
  ['MOBILE', 'ANDROID', { isToday: true }, 'dayCellMobile-today', 'dayCellLabel-android'],
  ['MOBILE', 'IOS', { isToday: true, hasEntry: true }, 'dayCellMobile-appointment-mob-today', 'dayCellLabel-today'],
  ['MOBILE', 'ANDROID', { isHoliday: true, hasEntry: true }, 'dayCellMobile-holiday-mob', 'dayCellLabel-holiday'],
  ['BROWSER', undefined, { isElsewhere: true, hasEntry: true }, 'dayCell', 'dayCellLabel-disabled'],
] as const)('%s, %s: %o has the styles %s and %s', (callerInterface, platform, look, cell, label) => {
  // dayStyles takes these two from the session and not as arguments, so they are set before it is
  // called.
  session.page.callerInterface = callerInterface
  session.device.platform = platform
  const all = { isToday: false, isHoliday: false, isElsewhere: false, hasEntry: false }
  expect(dayStyles({ ...all, ...look })).toEqual({ cell, label })
  session.device.platform = undefined
})
