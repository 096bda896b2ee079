/*
 * Passes made-up replies with status 200 through readEnd and the calendar's exchanges, asking no
 * server. Sparse replies must still give usable values, whereas text from elsewhere must end as
 * 'unknown' and not as an empty calendar.
 */
import { expect, test } from 'vitest'
import type { Exchange } from '../exchange.ts'
import { readEnd } from '../readEnd.ts'
import { calendarArguments } from './calendarArguments.ts'
import { moveEntry } from './calendarChanges.ts'
import { calendarEntries } from './calendarEntries.ts'
import { phoneEvents } from './calendarFiles.ts'
import { calendarRights } from './calendarRights.ts'
import { calendarSetup } from './calendarSetup.ts'

const reply = (text: string) => ({ status: 200, text })
/**
 * Well-formed XML, so parsing alone does not refuse it; the readers have to notice that the
 * elements they know are missing.
 */
const guestPage = '<?xml version="1.0"?><!DOCTYPE html><html xmlns="http://www.w3.org/1999/xhtml"><body>Wi-Fi</body></html>'

// Ids of actions are trimmed and put in capitals: " a " becomes "A", and the action with an empty
// id is dropped.
test.each<[object, string, object]>([
  [calendarRights, '<action id="e"/>', [{ id: 'E' }]],
  [calendarRights, '<ROOT><list><action id=" a "/><action id=""/></list></ROOT>', [{ id: 'A' }]],
  [calendarRights, 'null', []],
  [calendarEntries, '<ENTRY KEY="A-1~visit~SEP~" START="05-Jan-2027"/>', { entries: [{ start: '05-Jan-2027', isEditable: true }] }],
  [calendarEntries, '<CALENDAR FROM="28-Dec-2026"><PLAN PERIOD="202701"/></CALENDAR>', { plans: [{ period: '202701' }], entries: [] }],
  [calendarSetup, '', { views: ['MONTHLY', 'WEEKLY', 'DAILY'], object: '', providers: [] }],
  [phoneEvents, '<Reply/>', []],
  [calendarArguments, '', { ColumnObject: [] }],
])('a calendar needs no more than this: %o, %s', (calendar, text, expected) => {
  const exchange = calendar as Exchange<never, unknown>
  expect(readEnd(exchange, reply(text))).toMatchObject({ kind: 'reply', reply: expected })
  for (const other of [guestPage, '<Reply>Please wait</Reply>', 'Stocktaking until 14:00'])
    expect(readEnd(exchange, reply(other)).kind).toBe('unknown')
})

// For '' and 'null' readOwn answers false; for the other two it gives undefined, and read returns
// true.
test.each([
  ['', false],
  ['null', false],
  ['true', true],
  ['<Reply/>', true],
])('an entry that was to be moved: %j says %j', (text, isMoved) =>
  expect(readEnd(moveEntry, reply(text))).toEqual({ kind: 'reply', reply: isMoved }),
)
