/*
 * Checks which summary the wait for a finished record yields, given the messages heard before and
 * after the reply and the seconds that pass. One table drives `watchFinish` through a hand-made
 * listener and a faked clock; a smaller one asks `isAbout` alone when a message names a
 * transaction.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isAbout } from '../../../wire/records/finishMessage.ts'
import { watchFinish } from './FinishWatch.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * The attribute text goes straight behind the tag name and so brings its own blank: `order('7', '
 * dbID="K-1"')` opens with `<Detail1 dbID="K-1">`.
 */
const order = (key: string, id = ''): string => `<Root><Detail1${id}><order_no>${key}</order_no><boxes>7</boxes></Detail1></Root>`

/** What happens before and after the reply has named transaction SO-1, whose record is called K-1: a message of the server, or seconds that pass. */
type Event = string | number
const cases: [what: string, before: Event[], after: Event[], summary: string][] = [
  ['the message of the server', [], [1, `New Notification~sales_order~SO-1~~~${order('2~3')}`], order('2~3')],
  ['a message that comes before the reply', [`New Notification~~~~Order SO-1 is booked.~${order('')}`], [], order('')],
  ['one that names the transaction in the summary alone', [], [`A New Notification~~~~~${order('SO-1')}`], order('SO-1')],
  ['one that names only its record', [], [`New Notification~~~~~${order('7', ' dbID="K-1"')}`], order('7', ' dbID="K-1"')],
  ['what the editor holds, when no message comes', [], ['SO-1 is booked', 5], 'held'],
  ['what the editor holds, when the message has no summary', [], ['New Notification~SO-1'], 'held'],
  [
    'no other transaction',
    [`New Notification~~~~SO-10, SO-1-A~${order('SO-10')}`],
    // An invoice for the order.
    [`New Notification~~~~~${order('SO-1', ' dbID="I-1"')}`, 5, `New Notification~SO-1~~~~${order('late')}`],
    'held',
  ],
  ['the first of two messages', [`New Notification~SO-1~~~~${order('1')}`], [`New Notification~SO-1~~~~${order('2')}`], order('1')],
]

test.each([
  ['Order of 42 boxes', '42', false],
  ['sales_order~42', '42', true],
  ['', '', false],
])('"%s" names transaction "%s": %s', (about, transaction, isMeant) => {
  // The 42 in `boxes` must not count as a mention, so the first row expects false although the
  // number stands in both texts.
  const summary = '<Root><Detail1><boxes>42</boxes></Detail1></Root>'
  expect(isAbout({ about: `New Notification~${about}`, summary }, { transaction, key: transaction })).toBe(isMeant)
})

test.each(cases)('the summary is %s', async (_, before, after, summary) => {
  let hear: ((data: unknown) => void) | undefined
  const watch = watchFinish((handler) => {
    hear = handler
    // This becomes the watch's `end`. Clearing `hear` lets the last check see that the watch has
    // stopped listening.
    return () => {
      hear = undefined
    }
  })
  const happen = async (event: Event): Promise<void> => {
    if (typeof event === 'number') await vi.advanceTimersByTimeAsync(event * 1000)
    else hear?.(event)
  }
  for (const event of before) await happen(event)
  // Not awaited yet: the later events must still happen, and with a faked clock the wait would not
  // run out by itself.
  const found = watch.summaryOf({ transaction: 'SO-1', key: 'K-1' }, () => 'held')
  for (const event of after) await happen(event)
  expect(await found).toBe(summary)
  expect(hear).toBeUndefined()
})
