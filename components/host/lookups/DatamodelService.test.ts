/*
 * Checks what a subscriber of a data model hears, in order, with a stub in place of the page's
 * function. The stub keeps the callbacks of each request in `asked`, so that a test answers when
 * and in which order it likes. The second test goes on using the stub of the first and removes it
 * itself.
 */
import { expect, test, vi } from 'vitest'
import { DatamodelService } from './DatamodelService.ts'

type Done = (name: string, reply: unknown) => void
const asked: { done: Done; failed: () => void }[] = []

function ask(name: string): unknown[] {
  const heard: unknown[] = []
  DatamodelService.getDataModelData(name).subscribe((value) => heard.push(value))
  return heard
}

const waiting = { reponse: 'loading' }
const failed = { ...waiting, error: 'The list could not be loaded.' }

test('each reply goes to whoever has asked for it, as text or as an object', () => {
  vi.stubGlobal('callDataModel', (_: unknown, done: Done, fail: () => void) => asked.push({ done, failed: fail }))
  const [first, second, third] = [ask('items'), ask('items'), ask('items')]
  // The second request is answered before the first, though both have the same name.
  asked[1]!.done('items', '{"DETAILS":[2]}')
  asked[0]!.done('items', { DETAILS: [1] })
  asked[2]!.failed()
  expect([first, second, third]).toEqual([
    [waiting, { DETAILS: [1] }],
    [waiting, { DETAILS: [2] }],
    [waiting, failed],
  ])
})

test('a list that can’t be read, is late or has nobody to bring it is told; a late reply still counts', () => {
  vi.useFakeTimers()
  asked.length = 0
  const [broken, empty, late] = [ask('items'), ask('items'), ask('items')]
  asked[0]!.done('items', 'Session Expired')
  asked[1]!.done('items', 'null')
  // Twice the service's patience of 30 seconds, so only the unanswered request runs late; the two
  // failed ones have cleared their timers.
  vi.advanceTimersByTime(60_000)
  asked[2]!.done('items', '[]')
  vi.useRealTimers()
  vi.unstubAllGlobals()
  // The last request is made with the stub gone. It fails before anybody subscribes, so its
  // listener hears the failure without the waiting before it.
  expect([broken, empty, late, ask('items')]).toEqual([[waiting, failed], [waiting, failed], [waiting, failed, []], [failed]])
})
