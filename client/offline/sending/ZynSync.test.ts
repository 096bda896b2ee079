import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { DatabaseError } from '../../../kit/stores/database.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { arrivals, enter, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { writeOfflineDataToFile } from '../entry/writeOfflineDataToFile.ts'
import { addAttachCachingId, takeOutPhoto } from '../files/entryFiles.ts'
import { performOfflineDelete } from '../list/performOfflineDelete.ts'
import { beginEditing } from '../opened/editing.ts'
import { mayChange, takeStored } from '../opened/mayChange.ts'
import { waitingAttachments } from '../queue/attachments.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { canChange, store } from '../queue/queue.ts'
import { queueDatabase } from '../queue/queueDatabase.ts'
import type { Owner } from '../queue/StoredTransaction.ts'
import { autoSync, syncAll } from './autoSync.ts'
import { keepAttachments, noteAttachments } from './keepAttachments.ts'
import { sendAtOnce } from './sendAtOnce.ts'
import { settleRefusedFiles } from './settleRefusedFiles.ts'
import { ZynSync } from './ZynSync.ts'

const me: Owner = { user: 'DEMO', server: '', application: '' }
/**
 * The object's name followed by the editor's id, so `id(2)` is `leave_requestDEMO2`. It finds
 * entries of DEMO alone; those kept for another user have other ids.
 */
const id = (number: number): string => `leave_requestDEMO${number}`

/** Requests for leave, told apart by their reasons; a blank one is refused by the server. */
async function keep(reasons: readonly string[], owner = me, first = 1): Promise<void> {
  // `first` moves the numbering: `keep(['b'], me, 2)` makes DEMO2. Without it a second call would
  // begin at DEMO1 again and meet the entry that is already there.
  for (const [index, reason] of reasons.entries()) {
    // An empty reason makes `dates` empty too, so the row goes out without its dates. That is what
    // the server refuses, and why the tests look for "From" in its message.
    const dates = reason && '<from_date>01-Mar-2027</from_date><to_date>02-Mar-2027</to_date>'
    const details =
      '<Detail1 dbID="" domID="1" objName="leave_request" objContext="1">' +
      `<attribute selected="N" updateFlag="A" status="N" pkNames="" IS_CHANGE="Y"/>${dates}<reason>${reason}</reason></Detail1>`
    const finish = { object: 'leave_request', form: 1, formType: '', mode: 'A', keys: '', details, forced: false } as const
    const about = { objectType: 'T', title: 'Leave requests', key: '', objectKey: '', savedAt: 1, attachments: [], owner }
    const editorId = `${owner.user}${first + index}`
    // Awaited one by one, so that the entries stand in the queue in the order of the reasons; the
    // tests compare that order with the bookings.
    await offlineStore.change((queue) => store(queue, { finish: { ...finish, editorId }, ...about }))
  }
}
/**
 * In the order of the server's bookings. A transaction that was booked twice would show its reason
 * twice.
 */
const booked = async (): Promise<(string | undefined)[]> => (await arrivals()).bookings.map(({ row }) => row.reason)
/**
 * Shows the whole queue, entries of other users included, for example `DEMO1 sent`.
 */
const left = (): string[] => offlineStore.queue.map((one) => `${one.finish.editorId} ${one.state.kind}`)
const finishFails = (fault: Fault): Promise<void> => letFail({ action: 'finish', ...fault })

beforeEach(async () => {
  openStartPage()
  session.sessionCheckBypassed = true // where a lost session leads is tried elsewhere
  session.user.userID = 'DEMO'
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  await offlineStore.load()
  // Empties what an earlier test may have left in the stored queue, since a run would send it
  // along with this test's entries.
  await offlineStore.change(() => [])
  await enter('DEMO')
})
afterEach(() => startAfresh())

test('Stored transactions are sent once and in their order, however many runs begin', async () => {
  await keep(['a', 'b', 'c'])
  const [first, second] = await Promise.all([ZynSync.sync(), ZynSync.sync()])
  // The second call finds the first under way and returns at once, without a count of its own. All
  // three entries belong to the first run.
  expect([first, second]).toMatchObject([{ kind: 'done', processed: 3 }, { kind: 'running' }])
  expect(await booked()).toEqual(['a', 'b', 'c'])
  // The flag is kept twice, in the session and as text in `localStorage`, and both must be down
  // when the run is over.
  expect([left(), session.autoSyncStarted, localStorage.getItem('isAutoSyncStarted')]).toEqual([[], false, 'false'])
})

test('What its user has just left here goes at once, though another transaction stands open', async () => {
  await keep(['a', 'b'])
  const open = new AbortController()
  // The entry counts as open until the signal is aborted, so `abort` plays the closing of the
  // editor.
  beginEditing(id(1), open.signal)
  expect(await sendAtOnce(id(2))).toMatchObject({ kind: 'booked' })
  open.abort()
  expect([await booked(), left()]).toEqual([['b'], ['DEMO1 waiting']])
})

test('What is finished while a run is under way follows at once', async () => {
  await keep(['a'])
  await finishFails({ what: 'late', ms: 300 })
  const run = autoSync()
  // The entry is marked as sent before the answer is in. Waiting for that mark makes sure that the
  // next one is stored while the run is already under way.
  await expect.poll(left).toEqual(['DEMO1 sent'])
  await keep(['b'], me, 2)
  await Promise.all([run, autoSync()])
  expect(await booked()).toEqual(['a', 'b'])
})

test('A refused one stays with its message and holds up nobody; by itself no run tries it again', async () => {
  await keep(['a', '', 'c'])
  // This run stops at the refusal: "a" is booked, the second is refused and "c" has not been
  // tried.
  expect(await ZynSync.sync()).toMatchObject({ kind: 'refused', processed: 1, id: id(2) })
  expect(left()).toEqual(['DEMO2 refused', 'DEMO3 waiting'])
  expect(offlineStore.find(id(2))?.state).toMatchObject({ message: expect.stringContaining('From') })

  // `syncAll` goes on behind the refused entry, so the one it processes is "c".
  expect(await syncAll()).toMatchObject({ kind: 'done', processed: 1 })
  // A trap: if the automatic run sent the refused entry again, this fault would replace its
  // message. The old one, with "From" in it, shows that nothing was sent.
  await letFail({ what: 'refused', action: 'finish' })
  await autoSync()
  expect(offlineStore.find(id(2))?.state).toMatchObject({ message: expect.stringContaining('From') })
  expect(await booked()).toEqual(['a', 'c'])
})

// The second value is the state of the entry that met the fault. After an unclear answer it stays
// "sent", because the server may have booked it; a lost session leaves it "waiting", so it can
// still be changed.
test.each<[Fault, string]>([
  [{ what: 'lost answer' }, 'sent'],
  [{ what: 'empty' }, 'sent'],
  [{ what: 'error page' }, 'sent'],
  [{ what: 'text', message: '<h1>Welcome to the guest network</h1>' }, 'sent'],
  [{ what: 'text', message: 'Stocktaking until 14:00' }, 'sent'],
  [{ what: 'session over' }, 'waiting'],
])('%o ends the run: the transaction stays, and is booked once when the next run sends it', async (fault, state) => {
  await keep(['a', 'b', 'c'])
  // `after: 1` lets the first finish through, so "a" is booked and the fault meets "b".
  await finishFails({ ...fault, after: 1 })
  expect(await ZynSync.sync()).toMatchObject({ kind: 'broken off', processed: 1 })
  expect(left()).toEqual([`DEMO2 ${state}`, 'DEMO3 waiting'])
  // What the server may have booked is not changed any more.
  expect(canChange(offlineStore.find(id(2))!)).toBe(state === 'waiting')

  // The row with the lost session needs a new sign-in before the next run can get through.
  await enter('DEMO')
  expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 2 })
  expect(await booked()).toEqual(['a', 'b', 'c'])
})

test('A photo that was taken out of a record without a network is deleted at the server once that has booked the record', async () => {
  const remove = vi.fn(async () => {})
  await keep(['a'])
  // `remove` is handed over now but has to wait: until the record is booked there is nothing at
  // the server to delete the photo from.
  takeOutPhoto(id(1), 'gate.jpg', remove)
  await finishFails({ what: 'lost answer' })
  await ZynSync.sync()
  expect(remove).not.toHaveBeenCalled()
  await ZynSync.sync()
  // Polled, because the run does not promise to have called `remove` by the time it returns.
  await expect.poll(() => remove.mock.calls.length).toBe(1)
})

test('Any yes takes a transaction off the phone; other words are told, and hold up the others once only', async () => {
  await keep(['a', 'b', 'c'])
  // This reply counts as a yes although it isn't the usual one, so "a" leaves the queue. The next
  // fault skips that finish and meets "b" in both runs.
  await finishFails({ what: 'text', message: '<Root><Detail1>Saved</Detail1></Root>' })
  await finishFails({ what: 'text', message: 'Ask accounting', after: 1, times: 2 })
  expect(await ZynSync.sync()).toMatchObject({ kind: 'broken off', processed: 1 })
  // At the second try the same words no longer stop the run: "b" is reported as undecided and "c"
  // is the one processed.
  expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 1, undecided: [id(2)] })
  expect(offlineStore.queue).toMatchObject([{ id: id(2), state: { kind: 'sent', says: 'Ask accounting' } }])
})

test('One to which the server has only an error page holds up the others once; in a guest network they stay as they are', async () => {
  await keep(['a', 'b'])
  // The three pages meet DEMO1 once in each of the three runs, while the request for server
  // information fails a single time. Once that is answered, the error page is known to come from
  // the server itself, and DEMO2 may pass.
  await finishFails({ what: 'error page', times: 3 })
  await letFail({ what: 'error page', action: 'GET_SERVER_INFO' })
  for (const _ of ['first', 'guest network']) {
    expect(await ZynSync.sync()).toMatchObject({ kind: 'broken off' })
    expect(left()).toEqual(['DEMO1 sent', 'DEMO2 waiting'])
  }
  expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 1, undecided: [id(1)] })
})

test('A lost session says nothing of what was sent before it', async () => {
  await keep(['a'])
  await finishFails({ what: 'lost answer' })
  await ZynSync.sync()
  // On a fresh entry this fault would leave "waiting". Here the earlier attempt may have been
  // booked, and falling back to "waiting" would allow changes to it.
  await finishFails({ what: 'session over' })
  await ZynSync.sync()
  expect(left()).toEqual(['DEMO1 sent'])
})

test('What belongs to others, or stands open in an editor, is left alone', async () => {
  const [editor, hasty] = [new AbortController(), new AbortController()]
  await keep(['a', 'b'])
  await keep(['x'], { ...me, user: 'ANN' })
  // Tapped twice: the first editor has gone when the second stands there.
  for (const { signal } of [hasty, editor]) beginEditing(id(1), signal)
  hasty.abort()
  expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 1 })
  editor.abort()
  expect(left()).toEqual(['DEMO1 waiting', 'ANN1 waiting'])
})

// Each row gives the fault, then the state if an earlier answer was lost, then the state if this
// is the first answer. An error with a message of its own refuses in both cases; the others can't
// settle what became of the lost attempt, so the entry stays "sent".
test.each<[Fault, string, string]>([
  [{ what: 'status 500' }, 'DEMO1 sent', 'DEMO1 refused'],
  [{ what: 'refused' }, 'DEMO1 sent', 'DEMO1 refused'],
  [{ what: 'exception' }, 'DEMO1 sent', 'DEMO1 refused'],
  [{ what: 'error', message: 'Credit limit' }, 'DEMO1 refused', 'DEMO1 refused'],
])(
  '%o after a lost answer leaves the transaction %s, where the first answer leaves it %s; others go out behind it',
  async (fault, later, first) => {
    await keep(['a', 'b'])
    await finishFails({ what: 'lost answer' })
    await ZynSync.sync()
    await finishFails(fault)
    await syncAll()
    // "a" is among the bookings because the server had booked it before its answer was lost.
    expect([left(), await booked()]).toEqual([[later], ['a', 'b']])

    // Emptied on the phone alone, so that "c" begins as a new entry with no earlier attempt behind
    // it.
    await offlineStore.change(() => [])
    await keep(['c'])
    await finishFails(fault)
    await syncAll()
    expect(left()).toEqual([first])
  },
)

test('One is deleted when its user says so, and he is told where the server may have booked it', async () => {
  await keep(['a', 'b'])
  await finishFails({ what: 'lost answer' })
  await ZynSync.sync()
  const dialog = page.getByRole('alertdialog')
  // The broken-off run has sent the first entry and not reached the second, so the warning belongs
  // to the first dialog alone.
  for (const [number, mayBeBooked] of [
    [1, true],
    [2, false],
  ] as const) {
    // Not awaited here: the promise settles only after the dialog has been answered below.
    const deleted = performOfflineDelete(id(number))
    await expect.element(dialog).toBeVisible()
    expect(dialog.element().textContent?.includes('may have booked it')).toBe(mayBeBooked)
    await dialog.getByRole('button', { name: 'Delete' }).click()
    expect(await deleted).toBe(true)
  }
  expect(left()).toEqual([])
})

test('What was entered for another site waits until its user is there; elsewhere it can be deleted, but not opened', async () => {
  const at = (siteCode: string): void => void Object.assign(session.application, { conApplNm: 'SFA', siteCode })
  await keep(['a', 'b'], { ...me, application: 'SFA', site: 'AAR02', workplace: 'Sales, Århus' })
  at('CPH01')
  // The run ends as "done" with nothing processed: entries of another site are passed over and do
  // not count as a failure.
  expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 0 })
  const dialog = page.getByRole('alertdialog')
  const taken = takeStored(id(1))
  await expect.element(dialog).toHaveTextContent('Sales, Århus')
  await dialog.getByRole('button').click()
  const deleted = performOfflineDelete(id(2))
  await dialog.getByRole('button', { name: 'Delete' }).click()
  expect([await taken, await deleted, left()]).toEqual([undefined, true, ['DEMO1 waiting']])
  at('AAR02')
  expect(await ZynSync.sync()).toMatchObject({ kind: 'done', processed: 1 })
  // The session is shared with the tests that follow, so the site is cleared again.
  at('')
})

test.each([
  ['56.1, 10.2', '56.1, 10.2'],
  ['', null],
])('A record that was finished at %j is sent with that place, also if it was corrected later', async (then, told) => {
  Object.assign(session.position, { GEO_POS_OPTION: '1', geoPosStatus: true })
  const about = { object: 'leave_request', form: 1, formType: '', mode: 'A', keys: '', details: '', forced: false } as const
  const finish = { ...about, editorId: 'DEMO1' }
  // Both rounds write under the editor id DEMO1, so the second is a correction made at another
  // place. The place of the first round must survive, and where there was none the correction must
  // not add one.
  for (const place of [then, '55.6, 12.5']) {
    session.position.currentGeoPos = place
    await writeOfflineDataToFile({ finish, objectType: 'T', title: 'Leave requests' })
  }
  // The spy lets the requests through and just records them, so that the address of the finish can
  // be read afterwards.
  const sent = vi.spyOn(globalThis, 'fetch')
  await ZynSync.sync()
  session.position.GEO_POS_OPTION = '0'
  const [url] = sent.mock.calls.find(([, how]) => String(how?.body).includes('ACTION=finish'))!
  sent.mockRestore()
  // `get` gives null for a parameter that is absent, which is what the row with the empty place
  // expects.
  expect(new URL(String(url), location.href).searchParams.get('CURRENT_GEO_POS')).toBe(told)
})

const takePhoto = (key: string): Promise<string> =>
  ContentCache.addFileRecord({ file_name: `${key}.png`, obj_name: 'leave_request', file_type: 'image/png', content: new Blob(['shelf']) })
/** A photo of a request for leave that has just been booked. */
async function keepPhoto(editorId: string, key: string): Promise<void> {
  // The photo is first noted under the open entry. `keepAttachments` is given no file id and has
  // to find it there, so this order matters.
  await addAttachCachingId(`leave_request${editorId}`, await takePhoto(key))
  await keepAttachments('leave_request', editorId, key)
  await autoSync() // nobody who books a record waits for it
}
const uploadFails = (fault: Fault): Promise<void> => letFail({ action: 'UPLOAD_FILE_BYTES', ...fault })

test('A photo whose answer was lost goes to its record once more, a little later, and is there once', async () => {
  await uploadFails({ what: 'lost answer' })
  // Watched to get hold of the callback that is set for a minute later. Calling it by hand spares
  // the test the wait.
  const timers = vi.spyOn(globalThis, 'setTimeout')
  await keepPhoto('DEMO7', 'L-007')
  const later = timers.mock.calls.find(([, wait]) => wait === 60_000)?.[0]
  timers.mockRestore()
  expect(left()).toEqual(['DEMO7 booked'])
  localStorage.removeItem('ATTACH_CACHING_IDS') // the copy for page scripts, which may find no room
  later?.()
  await expect.poll(left).toEqual([])
  await ZynSync.sync()
  expect(localStorage.getItem('ATTACH_CACHING_IDS')).toBe('')
  // One upload with `times: 2` means that the photo arrived twice and was stored once.
  expect((await arrivals()).uploads).toMatchObject([{ name: 'L-007.png', key: 'L-007', times: 2 }])
})

test('A photo that the server never answers, though it is there, holds up no others', async () => {
  await uploadFails({ what: 'error page' })
  await keepPhoto('DEMO7', 'L-007')
  // Ordered again because the next run tries the first photo once more. That one meets the error
  // page, and L-008 goes out behind it.
  await uploadFails({ what: 'error page' })
  await keepPhoto('DEMO8', 'L-008')
  expect([left(), (await arrivals()).uploads]).toMatchObject([['DEMO7 booked'], [{ name: 'L-008.png' }]])
})

test('A photo that is taken while another is on its way follows at once', async () => {
  await uploadFails({ what: 'late', ms: 300 })
  const first = keepPhoto('DEMO7', 'L-007')
  // Makes sure that the first run has begun before the second photo is kept; otherwise both might
  // go in one run from the start.
  await expect.poll(() => session.autoSyncStarted).toBe(true)
  await Promise.all([first, keepPhoto('DEMO8', 'L-008')])
  expect(left()).toEqual([])
})

test('While photos are on their way, what waits can be corrected and deleted, and what is finished goes before the next photo', async () => {
  await keep([''])
  await ZynSync.sync()
  await uploadFails({ what: 'late', ms: 500, times: 2 })
  const photos = ['7', '8'].map((number) => keepPhoto(`DEMO${number}`, `L-00${number}`))
  await expect.poll(left).toEqual(['DEMO1 refused', 'DEMO7 booked', 'DEMO8 booked'])
  // From here one photo is on its way and the other still has to start, which is the moment at
  // which a change and a new entry are tried.
  await expect.poll(async () => (await arrivals()).uploads.length).toBe(1)
  expect(await mayChange(id(1), 'delete')).toBe(true)
  await keep(['b'], me, 2)
  const all = [autoSync(), ...photos]
  await expect.poll(booked).toEqual(['b'])
  // DEMO8 is still in the queue when "b" is booked, so the new entry went ahead of the second
  // photo.
  expect(left()).toContain('DEMO8 booked')
  await Promise.all(all)
  expect(left()).toEqual(['DEMO1 refused'])
})

test('What its user has just left here is booked without a wait for its photo, which follows by itself', async () => {
  await keep(['a'])
  const attachments = [await takePhoto('a')]
  // Puts the photo straight on the waiting entry, as if it had been finished with it.
  await offlineStore.change((queue) => queue.map((one) => ({ ...one, attachments })))
  await uploadFails({ what: 'late', ms: 300 })
  // The queue is read after `sendAtOnce` has returned, since the items of an array are evaluated
  // in order. The entry is still there as booked, because its photo is on the way.
  expect([await sendAtOnce(id(1)), left()]).toMatchObject([{ kind: 'booked' }, ['DEMO1 booked']])
  await expect.poll(left).toEqual([])
})

test('What waits behind a refused transaction goes before all photos', async () => {
  await keep(['', 'b'])
  // Notes a booked record with its photo without starting a run, so that `syncAll` finds the
  // refused entry, "b" and the photo together.
  await noteAttachments('leave_request', 'DEMO7', 'L-007', [await takePhoto('L-007')])
  await uploadFails({ what: 'late', ms: 500 })
  const run = syncAll()
  await expect.poll(booked).toEqual(['b'])
  expect(left()).toContain('DEMO7 booked')
  await run
  expect(left()).toEqual(['DEMO1 refused'])
})

test('A phone that can not read its files sends transactions all the same', async () => {
  await keep(['a'])
  const files = vi.spyOn(ContentCache, 'recordsOf').mockRejectedValue(new Error('Unable to get data'))
  await autoSync()
  files.mockRestore()
  expect(await booked()).toEqual(['a'])
})

test('A photo whose user moves to another site just before it leaves waits for him', async () => {
  const file = await takePhoto('L-007')
  // The signal is already aborted when the upload begins, so the call must give up before anything
  // is sent.
  expect(await ZynSync.syncAttachment([file], { until: AbortSignal.abort() })).toBe('CANCEL')
  // A cancelled upload is no answer from the server, so no refusal may be noted on the file.
  expect((await ContentCache.recordsOf([file]))[0]).not.toHaveProperty('refusal')
})

test('Where a browser has no database to note it in, a photo goes at once', async () => {
  const database = vi.spyOn(queueDatabase, 'run').mockRejectedValue(new DatabaseError('open', 'There is none.'))
  await keepPhoto('DEMO7', 'L-007')
  database.mockRestore()
  expect((await arrivals()).uploads).toMatchObject([{ name: 'L-007.png', key: 'L-007' }])
})

test('A phone without room to note the photo of a booked record says so, and notes it once there is some', async () => {
  // Aborting the transaction makes the write fail as it would on a full disk. It has to be a
  // `function`, since an arrow function would not get the store as `this`.
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore) {
    this.transaction.abort()
    return undefined as never
  })
  await addAttachCachingId('leave_requestDEMO7', 'shelf')
  const kept = keepAttachments('leave_request', 'DEMO7', 'L-007')
  const dialog = page.getByRole('alertdialog')
  await expect.element(dialog).toHaveTextContent('The photos are not sent yet.')
  // Room is back before the button is pressed, so the second try can store the note.
  full.mockRestore()
  await dialog.getByRole('button', { name: 'Try again' }).click()
  await kept
  expect(left()).toEqual(['DEMO7 booked'])
})

test('Photos are uploaded by whoever has taken them; those that have gone begin no run, and can be taken off the list', async () => {
  const file = { file_name: 'shelf.png', obj_name: 'leave_request', file_type: 'image/png', ref_id: 'L-007', content: new Blob(['shelf']) }
  await ZynStorage.setItem('userName', 'ANN')
  // Stored while ANN is the user, so the file belongs to her although DEMO signs in next.
  localStorage.ATTACH_CACHING_IDS = await ContentCache.addFileRecord(file) // where an older client has noted it
  await ZynStorage.setItem('userName', 'DEMO')
  // No cached file has the id "gone", so this note stands for a photo that has disappeared from
  // the phone.
  await addAttachCachingId('leave_requestDEMO7', 'gone')
  await keepAttachments('leave_request', 'DEMO7', 'L-008')
  await autoSync()
  // ANN's photo is neither listed nor sent while DEMO is the user, and the missing one stays
  // listed without an upload.
  expect([waitingAttachments(), (await arrivals()).uploads]).toEqual([['gone'], []])
  const settled = settleRefusedFiles()
  const dialog = page.getByRole('alertdialog')
  await expect.element(dialog).toHaveTextContent('L-008')
  await dialog.getByRole('button', { name: 'Take off' }).click()
  await settled
  expect(left()).toEqual([])

  await ZynStorage.setItem('userName', 'ANN')
  await autoSync()
  expect((await arrivals()).uploads).toMatchObject([{ name: 'shelf.png' }])
  expect(localStorage.ATTACH_CACHING_IDS).toBe('')
})

test('An attachment that the server does not take is not sent again and again, and its user may delete it', async () => {
  await uploadFails({ what: 'error', message: 'Too large' })
  await keepPhoto('DEMO7', 'L-007')
  await autoSync()
  // The fault was ordered once. A second attempt would have got through and shown up among the
  // uploads, so the empty list proves that there was none.
  expect([left(), (await arrivals()).uploads]).toEqual([['DEMO7 booked'], []])

  const settled = settleRefusedFiles()
  const dialog = page.getByRole('alertdialog')
  await expect.element(dialog).toHaveTextContent('Too large')
  // One that comes meanwhile isn't said to be missing.
  await uploadFails({ what: 'lost answer' })
  // Its answer is lost, which keeps DEMO8 in the queue while the dialog is open. The delete must
  // then take DEMO7 and leave this one.
  await keepPhoto('DEMO8', 'L-008')
  await dialog.getByRole('button', { name: 'Delete' }).click()
  await settled
  expect(left()).toEqual(['DEMO8 booked'])
})
