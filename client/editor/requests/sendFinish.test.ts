/*
 * Finishes orders in a real editor in the browser, with server faults set by `letFail`, and checks
 * what then remains on the phone. `sendFinish` notes an order in `onTheWay` before it sends it,
 * and `offlineStore.queue` gets the order only if its page was left without a final booking. The
 * tests therefore steer two things: what the server answers, and whether `leave` is aborted before
 * that answer. They share the session, the queue and the server, which the hooks set up and clear
 * around each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { arrivals, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, openEditor, press } from '../../../tools/openEditor.ts'
import { ZynPushChannel } from '../../core/push/ZynPushChannel.ts'
import { session } from '../../core/session.ts'
import { addAttachCachingId } from '../../offline/files/entryFiles.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { onTheWay } from '../../offline/queue/onTheWay.ts'
import { idOf } from '../../offline/queue/queue.ts'
import { queueDatabase } from '../../offline/queue/queueDatabase.ts'
import { autoSync } from '../../offline/sending/autoSync.ts'
import { ZynSync } from '../../offline/sending/ZynSync.ts'
import type { Editor } from '../Editor.ts'

/**
 * The page's life as the editor sees it. An aborted signal stays aborted, so each test needs a new
 * controller.
 */
let leave: AbortController
const dialog = page.getByRole('alertdialog')

/**
 * Leaves the first form with its preset values, so the order stands at its rows, from where it can
 * be finished.
 */
async function openOrder(): Promise<Editor> {
  const editor = await openEditor({ left: leave.signal, preset: { cust_code: 'C1008', delivery_date: '07-Jan-2099' } })
  await press(editor, 'next')
  return editor
}

beforeEach(async () => {
  session.connectionMode = 'AUTO'
  session.loginMode = 'MZ'
  keyValueStore.set('OFFLINE-OBJ-DEMO', 'sales_order')
  leave = new AbortController()
  await beginWork()
  ZynPushChannel.open(location.origin, 'DEMO')
  await offlineStore.load()
})
afterEach(async () => {
  leave.abort()
  ZynPushChannel.close()
  await offlineStore.change(() => [])
  await startAfresh()
})

test.each<[string, Fault[], string]>([
  ['booked', [], 'summary'],
  ['refused', [{ what: 'error', action: 'finish', message: 'Stocktaking' }], 'rows'],
  ['warned of', [{ what: 'warning', action: 'finish', message: 'Credit limit' }], 'rows'],
])('an order that the server has %s is not sent again by the next start', async (_, faults, place) => {
  const editor = await openOrder()
  const id = idOf('sales_order', editor.editorId)
  await letFail(faults)
  const done = press(editor, 'finish')
  // The finish waits for its dialog to be answered, so `done` may be awaited only after the click.
  if (faults.length) await dialog.getByRole('button', { name: /OK|Check/ }).click()
  await done
  expect(editor.place.kind).toBe(place)
  await onTheWay.leave(id) // as when the client ends
  expect([await offlineStore.takeForgotten(), offlineStore.queue]).toEqual([false, []])
})

test('an order whose page is left while it is sent waits for its own user, with its photo, whoever is signed in by then', async () => {
  const editor = await openOrder()
  const id = idOf('sales_order', editor.editorId)
  await addAttachCachingId(id, 'shelf')
  // The delay of 500 ms leaves time to abort while the request is under way. The error page then
  // tells nobody whether the order was booked, so it is queued as `sent`.
  await letFail([
    { what: 'late', ms: 500, action: 'finish' },
    { what: 'error page', action: 'finish' },
  ])
  const done = press(editor, 'finish')
  await expect.poll(() => onTheWay.has(id)).toBe(true)
  expect(offlineStore.queue).toEqual([])
  // Switched before the page is left: the run that `leaveToRun` starts then belongs to another
  // user, and the order must keep its owner.
  session.user.userID = 'SINGLE'
  leave.abort()
  await done
  expect(offlineStore.queue).toMatchObject([{ id, owner: { user: 'DEMO' }, attachments: ['shelf'], state: { kind: 'sent' } }])
  session.user.userID = 'DEMO'
  await ZynSync.sync()
  expect((await arrivals()).bookings).toHaveLength(1)
})

test('an order that is refused after its page was left waits to be corrected, with its photo', async () => {
  const editor = await openOrder()
  const id = idOf('sales_order', editor.editorId)
  await addAttachCachingId(id, 'shelf')
  await letFail([
    { what: 'late', ms: 500, action: 'finish' },
    { what: 'refused', action: 'finish', times: 2 },
  ])
  const done = press(editor, 'finish')
  await expect.poll(() => onTheWay.has(id)).toBe(true)
  // With the page gone no dialog can show the refusal, so `leaveToRun` writes it into the queue
  // entry.
  leave.abort()
  await done
  await autoSync()
  expect(offlineStore.queue).toMatchObject([{ id, attachments: ['shelf'], state: { kind: 'refused' } }])
  expect(await offlineStore.takeForgotten()).toBe(false)
})

test('an order that is refused before a slow phone has noted it is not sent again by the next start', async () => {
  const editor = await openOrder()
  // Taken before the spy replaces it, or the mock would call itself.
  const { run } = queueDatabase
  // 300 ms is longer than the 50 ms that `sendFinish` waits for its note, so the order is sent
  // while the note is still being written.
  const slow = vi.spyOn(queueDatabase, 'run').mockImplementation(async (...args) => {
    await new Promise((resolve) => setTimeout(resolve, 300))
    return run(...args)
  })
  void onTheWay.forget('the one before')
  await letFail({ what: 'error', action: 'finish', message: 'Stocktaking' })
  const done = press(editor, 'finish')
  await dialog.getByRole('button', { name: 'OK' }).click()
  await done
  slow.mockRestore()
  await onTheWay.leave(idOf('sales_order', editor.editorId)) // as when the client ends
  expect(await offlineStore.takeForgotten()).toBe(false)
})

test('a phone without room holds up no order', async () => {
  const editor = await openOrder()
  // A plain function, since `this` must be the store whose transaction is aborted.
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore) {
    this.transaction.abort()
    return undefined as never
  })
  await press(editor, 'finish')
  full.mockRestore()
  expect([editor.place.kind, dialog.query()]).toEqual(['summary', null])
})
