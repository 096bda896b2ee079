/*
 * Checks which days the kinds of periods cover, how they are written, read and stepped, and what
 * they refuse. Ranges and refusals both become text, so one table can expect either. The tables
 * share an accounting year from July to June; the last test builds its own. Nothing can be typed
 * for a week, so its functions are called directly.
 */
import { expect, test } from 'vitest'
import { writeDate } from '../kit/texts/dates.ts'
import { getFirstAndLastDateOfWeek, getLastTwoMonthsRange, getWeekNo, type PeriodCode, periodKinds, type Range } from './periods.ts'
import { Refusal } from './Refusal.ts'

const kinds = periodKinds({ yearStart: '2026-07-01 00:00:00.0', yearEnd: '2027-06-30 00:00:00.0' }, 'dd-MMM-yyyy')
const shown = (range: Range | Refusal): string =>
  range instanceof Refusal ? range.code : range.map((day) => writeDate(day, 'dd-MM-yyyy')).join(' ')
const today = new Date(2027, 0, 3) // a Sunday

test.each([
  ['D', '03-Jan-2027', '03-01-2027 03-01-2027', '02-01-2027 02-01-2027'],
  ['M', '202701', '01-01-2027 31-01-2027', '01-12-2026 31-12-2026'],
  ['Y', '2027', '01-01-2027 31-12-2027', '01-01-2026 31-12-2026'],
  ['A', '2026-2027', '01-07-2026 30-06-2027', '01-07-2025 30-06-2026'],
  ['P', '202701', '01-11-2026 31-12-2026', '01-10-2026 30-11-2026'],
] as [PeriodCode, string, string, string][])('%s begins with %s, and "<" goes one back', (code, text, range, before) => {
  const kind = kinds[code]
  const first = kind.begin(today)
  // What `write` gives must be read back as the same range. For "P" it names the month after the
  // range: 31-12-2026 plus one day gives 202701.
  expect([kind.write(first), shown(first), shown(kind.step(first, -1)), shown(kind.read!(text))]).toEqual([text, range, before, range])
  expect(shown(kind.step(kind.step(first, -1), 1))).toBe(range)
})

test('this week is the one that has begun, also on its last day', () => {
  expect(shown(getFirstAndLastDateOfWeek(today, 1))).toBe('28-12-2026 03-01-2027')
  expect(shown(getFirstAndLastDateOfWeek(today, 7))).toBe('03-01-2027 09-01-2027')
  // Days count from 31 December: 1 January is day 1, so floor(1 / 7) + 1 = 1; 1 July is day 182,
  // so 26 + 1 = 27.
  expect([getWeekNo(new Date(2027, 0, 1)), getWeekNo(new Date(2027, 0, 8)), getWeekNo(new Date(2027, 6, 1))]).toEqual([1, 2, 27])
})

// Length is checked before digits, and digits before bounds: "2027ab" has six characters and so
// gets as far as "digitsOnly".
test.each([
  ['D', '05-Jan-1899', 'dayOutside'],
  ['D', '32-Jan-2027', 'noDay'],
  ['M', '202713', 'monthOutside'],
  ['M', '2027', 'monthLength'],
  ['M', '2027ab', 'digitsOnly'],
  ['Y', '1899', 'yearOutside'],
  ['A', '20262027', 'monthLength'],
  ['P', '202402', '01-12-2023 31-01-2024'],
  ['M', '202402', '01-02-2024 29-02-2024'],
  ['A', '2023-2024', '01-07-2023 30-06-2024'],
] as [PeriodCode, string, string][])('%s: "%s" is %s', (code, typed, said) => {
  expect(shown(kinds[code].read!(typed))).toBe(said)
})

test('some count what lies before January and February to the year after', () => {
  // With flag 1, January 2024 counts from 2025, where month index -2 is November 2024. From March
  // on the flag changes nothing.
  const both = (month: number) => [shown(getLastTwoMonthsRange(month, 2024)), shown(getLastTwoMonthsRange(month, 2024, 1))]
  expect([both(1), both(2), both(3)]).toEqual([
    ['01-11-2023 31-12-2023', '01-11-2024 31-12-2024'],
    ['01-12-2023 31-01-2024', '01-12-2024 31-01-2025'],
    ['01-01-2024 29-02-2024', '01-01-2024 29-02-2024'],
  ])
})

test('an accounting year that ends with a February ends with it in leap years, too', () => {
  const { A } = periodKinds({ yearStart: '2026-03-01 00:00:00.0', yearEnd: '2027-02-28 00:00:00.0' }, 'dd-MMM-yyyy')
  expect(shown(A.read!('2023-2024'))).toBe('01-03-2023 29-02-2024')
  // It still runs in the afternoon of its last day.
  expect(A.write(A.begin(new Date(2027, 1, 28, 15)))).toBe('2026-2027')
})
