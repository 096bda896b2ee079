/*
 * Reports viewings of the documents asked for, joining those the visitor has sent with a fixed set
 * of earlier ones. Both are brought into the same shape first, so that one function can write
 * them. Times are in milliseconds throughout.
 */
import { writeReplyJson } from '../../../wire/jsonReply.ts'
import type { Asked } from '../answers.ts'
import { findUser } from '../signIn/users.ts'
import { documentName } from './documentName.ts'

type Event = readonly [name: string, at: number]

interface Viewing {
  document: string
  /** Where it is called otherwise than in the library. */
  name?: string
  user: string
  /**
   * In order of time: the first and last are taken as start and end of the viewing.
   */
  events: readonly Event[]
}

/**
 * Takes a day of one digit, as a zero is put before it; the time is local, for no zone is given.
 */
const at = (day: number, clock: string): number => new Date(`2027-01-0${day}T${clock}`).getTime()

/** What colleagues have looked at before anybody came. */
const earlier: readonly Viewing[] = [
  {
    document: 'ROAST',
    name: 'From bean to cup.mp4',
    user: 'DEMO',
    events: [
      ['start', at(5, '09:12:05')],
      ['pause', at(5, '09:12:48')],
      ['backward', at(5, '09:12:51')],
      ['START', at(5, '09:13:20')],
      ['buffering', at(5, '09:13:44')],
      ['end', at(5, '09:14:10')],
    ],
  },
  {
    document: 'PRICES',
    user: 'SINGLE',
    events: [
      ['start', at(5, '08:55:31')],
      ['end', at(5, '08:56:12')],
    ],
  },
  {
    document: 'TOUR',
    user: 'SINGLE',
    events: [
      ['start', at(4, '16:20:00')],
      ['forward', at(4, '16:24:30')],
      ['end', at(4, '16:31:08')],
    ],
  },
]

/** As the viewers of phones have noted it: an event and its time under each number. */
const readEvents = (log: string): Event[] =>
  Object.values(JSON.parse(log) as Record<string, Record<string, unknown>>)
    .flatMap((event) => Object.entries(event))
    .map(([name, time]) => [name, Number(time)])

/** Who has looked at some documents, the last one first. */
export function sendUsageLog({ visitor, values: { DOC_IDS = '' } }: Asked): string {
  const ids = DOC_IDS.split(',')
  // Viewings without a log of events are left out.
  const told = visitor.viewings.flatMap(({ DOC_ID: document = '', USER_ID: user = '', USAGE_DETAIL_DATA: log }) =>
    log ? [{ document, user, events: readEvents(log) }] : [],
  )
  const write = ({ document, name = documentName(visitor, document), user, events }: Viewing) => {
    // The total runs from first to last event, pauses included: 09:12:05 to 09:14:10 gives
    // 125,000. Without events both are 0.
    const [start, end] = [events[0]?.[1] ?? 0, events.at(-1)?.[1] ?? 0]
    return {
      USER_ID: user,
      USER_NAME: findUser(user)?.name ?? user,
      DOC_NAME: name,
      FILE_TYPE: name.split('.').at(-1)!.toUpperCase(),
      START_TIME: start,
      END_TIME: end,
      TOTAL_TIME: end - start,
      DETAIL_USAGE_DATA: Object.fromEntries(events.map(([event, time], index) => [index + 1, { [event]: time }])),
    }
  }
  // Reversing is harmless to the visitor's own list, because flatMap has built a new one. The
  // earlier viewings follow in the order written above.
  const meant = [...told.reverse(), ...earlier].filter(({ document }) => ids.includes(document))
  return writeReplyJson(meant, { DATA: meant.map(write) })
}
