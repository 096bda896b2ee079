import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { openEditor, workInEachTest } from '../../../tools/openEditor.ts'
import { waitingVisit } from '../../../tools/waitingVisit.ts'
import { answerRecords } from '../../core/requests/records.ts'
import { session } from '../../core/session.ts'
import { toEditorEntry } from '../../objects/record/EditorEntry.ts'
import { answerStep } from '../../offline/entry/answerStep.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { send, store } from '../../offline/queue/queue.ts'
import { openStored } from './findStored.ts'

const work = workInEachTest()
answerRecords(answerStep)
const [object, id] = [{ name: 'visit', type: 'T', title: 'Visits', id: '1' }, 'visitDEMO5']

beforeEach(async () => {
  session.connectionMode = 'AUTO'
  keyValueStore.set('OFFLINE-OBJ-DEMO', 'VISIT')
  const { finish, ...about } = waitingVisit('DEMO')
  const edit = { ...about, finish: { ...finish, mode: 'E', keys: 'V-1:', details: '<Detail1 domID="1"/>' } } as const
  await offlineStore.load()
  await offlineStore.change(() => store([], edit))
})
afterEach(async () => {
  vi.restoreAllMocks()
  await offlineStore.change(() => [])
})

test.each([
  ['E', 'V-1', true, id],
  ['V', 'V-1:', true, undefined],
  ['V', 'V-1:', false, id],
  ['E', 'V-10:', true, undefined],
] as const)('an edit of V-1 waits here; "%s" of %s with a network (%s) opens %s', async (mode, keys, isOnline, found) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  expect(await openStored(toEditorEntry({ object, mode, keys }))).toEqual(found ? expect.objectContaining({ id: found }) : undefined)
})

test('what the server may have booked opens only to be looked at', async () => {
  await offlineStore.change((queue) => send(queue, id))
  const opening = openStored(toEditorEntry({ object, mode: 'E', keys: 'V-1:' }))
  await page.getByRole('alertdialog').getByRole('button').click()
  const stored = await opening
  expect(stored).toMatchObject({ id })
  if (stored === 'closed') return
  expect(await openEditor({ left: work.left, name: 'visit', keys: 'V-1:', stored })).toMatchObject({ mode: 'V', place: { kind: 'form' } })
})
