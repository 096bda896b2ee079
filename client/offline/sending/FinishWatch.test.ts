import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { writeFinishMessage } from '../../../wire/records/finishMessage.ts'
import { watchFinish } from './FinishWatch.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** What happens after the reply has named transaction 7: a message of the server, or seconds that pass. */
type Event = [transaction: string, summary: string] | number
const cases: [what: string, before: Event[], after: Event[], summary: string][] = [
  ['the message of the server', [], [1, ['7', 'pushed']], 'pushed'],
  ['a message that comes before the reply', [['7', 'pushed']], [], 'pushed'],
  ['what the editor holds, when no message comes', [], [5], 'held'],
  ['what the editor holds, when the message has no summary', [], [['7', '']], 'held'],
  ['no other transaction', [['6', 'other']], [['8', 'other'], 5, ['7', 'late']], 'held'],
  ['the first of two messages', [['7', 'first']], [['7', 'second']], 'first'],
]

test.each(cases)('the summary is %s', async (_, before, after, summary) => {
  let hear: ((data: unknown) => void) | undefined
  const watch = watchFinish((handler) => {
    hear = handler
    return () => {
      hear = undefined
    }
  })
  const happen = async (event: Event): Promise<void> => {
    if (typeof event === 'number') await vi.advanceTimersByTimeAsync(event * 1000)
    else hear?.(writeFinishMessage({ object: 'order', transaction: event[0], key: 'SO1', summary: event[1] }, 'An order'))
  }
  for (const event of before) await happen(event)
  const found = watch.summaryOf({ transaction: '7', key: 'SO1' }, () => 'held')
  for (const event of after) await happen(event)
  expect(await found).toBe(summary)
  expect(hear).toBeUndefined()
})
