/*
 * Opens the offline client several times in iframes of one test page, so that the copies have the
 * phone's storage and the server's session in common but no module memory. Tests put entries in
 * through one copy, then compare what each copy holds in its queue with the bookings that have
 * arrived at the server. News travels between copies with a delay, so a test polls where it waits
 * for the other side to follow. The queue is emptied through the tab opened last, so a test has to
 * open at least one.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { arrivals, enter, letFail, startAfresh } from '../../standin/server/instructions.ts'
import { waitingVisit } from '../../tools/waitingVisit.ts'
import { remove, store } from './queue/queue.ts'

type Work = typeof import('../../tools/workInTab.ts')

type Device = Window & typeof globalThis

/** As on a page that isn't secure. */
const withoutLocks = ({ navigator }: Device): void => void Object.defineProperty(navigator, 'locks', { value: undefined })

/**
 * Set by openTab and used after each test, while the iframe of that tab still stands in the
 * document.
 */
let lastTab: Awaited<ReturnType<Work['workInTab']>>['offlineStore']

/** The client as another tab has it: memory of its own, the device and the server's session in common. */
async function openTab(prepare?: (device: Device) => void) {
  // An iframe without an address has the origin of this page, and so the same IndexedDB and the
  // same locks.
  const frame = document.body.appendChild(document.createElement('iframe'))
  const inside = frame.contentWindow as Device & { eval(text: string): (path: string) => Promise<unknown> }
  // Has to come before the import: code that looks at navigator or indexedDB while it loads must
  // find them changed already.
  prepare?.(inside)
  // The import runs through the eval of the frame, which gives it module instances of its own. A
  // plain import here would hand every tab the same queue in memory, and the tests would prove
  // nothing. The path is made absolute first, as it is meant relative to this module.
  const { workInTab } = (await inside.eval('(path) => import(path)')(new URL('../../tools/workInTab.ts', import.meta.url).href)) as Work
  const tab = await workInTab()
  const { offlineStore } = tab
  lastTab = offlineStore
  await offlineStore.load()
  return {
    ...tab,
    page: frame.contentDocument!,
    keep: (result: string) => offlineStore.change((all) => store(all, visit(result))),
    // Sorted, so that tests compare what waits and not in which order it came.
    waiting: () => offlineStore.queue.map(({ finish }) => finish.editorId).sort(),
    toSend: () => tab.sendable().map(({ finish }) => finish.editorId),
  }
}

const details = (result: string): string =>
  `<Detail1 dbID="" domID="1"><attribute updateFlag="A" IS_CHANGE="Y"/><visit_date>04-Jan-2027</visit_date><cust_code>C1008</cust_code><result>${result}</result></Detail1>`
/** Its editor goes by what was agreed. */
const visit = (result: string) => {
  // The result serves as editorId too, so that a queue reads as ['capers', 'olives']. The entry
  // itself is addressed with "visit" before it, as in 'visitcapers'.
  const { finish, ...about } = waitingVisit('DEMO')
  return { ...about, finish: { ...finish, editorId: result, details: details(result) } }
}
const agreed = async (): Promise<(string | undefined)[]> => (await arrivals()).bookings.map(({ row }) => row.result)

beforeEach(() => enter('DEMO'))
// The order matters: the queue is emptied by code that lives in an iframe, so the frames may go
// only afterwards.
afterEach(async () => {
  // Another tab only for this would load the whole client once more.
  await lastTab.change(() => [])
  for (const frame of document.querySelectorAll('iframe')) frame.remove()
  await startAfresh()
})

test('what a tab still knows of an emptied store is written into the new one, and what was deleted since stays away', async () => {
  const one = await openTab()
  await one.keep('capers')
  await one.keep('olives')
  await new Promise((done) => {
    // The browser reports success only when all connections to the database are closed, so this
    // also waits until the first tab has let go of its own.
    indexedDB.deleteDatabase('OfflineTransactions').onsuccess = done
  })
  const other = await openTab()
  expect(other.waiting()).toEqual([])
  // After the deletion, capers and olives live only in the memory of the first tab. This change
  // makes it meet the new store, and both tabs must end up with all three.
  await other.keep('anchovies')
  await expect.poll(() => one.waiting()).toEqual(['anchovies', 'capers', 'olives'])
  await expect.poll(() => other.waiting()).toEqual(['anchovies', 'capers', 'olives'])
  await other.offlineStore.change((all) => remove(all, 'visitolives'))
  await expect.poll(() => one.waiting()).toEqual(['anchovies', 'capers'])
  await one.keep('salt')
  // A third tab has no memory of its own yet, so it shows what was really written: the first tab
  // must not have brought olives back when it added salt.
  expect((await openTab()).waiting()).not.toContain('olives')
})

test('a store that does not answer at first is asked again, and what waits is known then, also without a network', async () => {
  await (await openTab()).keep('capers')
  let isSilent = true
  const later: TimerHandler[] = []
  const tab = await openTab((device) => {
    const { indexedDB, navigator, setTimeout } = device
    const open = indexedDB.open.bind(indexedDB)
    // No event ever fires on an empty object, so whoever opened the store waits until his own time
    // limit.
    indexedDB.open = (...given) => (isSilent ? ({} as IDBOpenDBRequest) : open(...given))
    Object.defineProperty(navigator, 'onLine', { value: false })
    // The next try begins when this test wants it to; nobody waits for the silent store.
    device.setTimeout = ((run: TimerHandler, wait = 0) =>
      wait === 60_000 ? later.push(run) : setTimeout(run, isSilent ? 0 : wait)) as never
  })
  await tab.autoSync()
  expect([tab.waiting(), later.length]).toEqual([[], 1])
  isSilent = false
  ;(later[0] as () => void)()
  // With onLine false nothing can be sent, so the entry has to show up as waiting.
  await expect.poll(tab.waiting).toEqual(['capers'])
})

test('what stands open in one tab is neither sent nor taken in another, until that tab lets go of it', async () => {
  const one = await openTab()
  await one.keep('capers')
  const other = await openTab()
  const left = new AbortController()
  expect(await one.editing.claim('visitcapers')).toBe(true)
  one.editing.beginEditing('visitcapers', left.signal)
  await expect.poll(other.toSend).toEqual([])
  // The entry is in the queue of the other tab as well, so a count of 0 means that it was passed
  // over, not that it was unknown.
  expect([await other.editing.claim('visitcapers'), await other.ZynSync.sync()]).toMatchObject([false, { processed: 0 }])
  left.abort()
  await expect.poll(other.toSend).toEqual(['capers'])
})

test('what a tab sends is left to it, and sent by another as soon as that tab has ended', async () => {
  const one = await openTab()
  await one.noteFinish({ finish: visit('capers').finish, objectType: 'T', title: 'Visits' })
  const other = await openTab()
  await other.autoSync()
  // The entry is neither shown as waiting in the other tab nor booked yet: it belongs to the first
  // one for now.
  expect([other.waiting(), await agreed()]).toEqual([[], []])
  // Taking the iframe away ends its page as closing a tab would, and the browser frees the locks
  // it held.
  one.page.defaultView?.frameElement?.remove()
  await expect.poll(agreed).toEqual(['capers'])
  await expect.poll(other.waiting).toEqual([])
})

test.each([
  ['with locks', undefined],
  ['without locks', withoutLocks],
])('two tabs that send at once send everything once, %s', async (_, prepare) => {
  const one = await openTab(prepare)
  for (const result of ['capers', 'olives']) await one.keep(result)
  const other = await openTab(prepare)
  const ends = await Promise.all([one.ZynSync.sync(), other.ZynSync.sync()])
  // Either tab may win the turn, hence the sorting: the winner ends with 'done', the other is told
  // that somebody is sending.
  expect(ends.map((end) => end.kind).sort()).toEqual(['done', 'running'])
  // A transaction sent by both would stand here twice.
  expect(await agreed()).toEqual(['capers', 'olives'])
  // The turn has been given back.
  expect(await other.ZynSync.sync()).toMatchObject({ kind: 'done' })
})

test('a tab that has lost its session, and whose user is elsewhere, leaves the sending to the others', async () => {
  const forgotten = await openTab()
  await forgotten.keep('capers')
  await letFail({ what: 'session over', action: 'finish' })
  expect(await forgotten.ZynSync.sync()).toMatchObject({ kind: 'broken off' })
  expect(forgotten.page.querySelector('[role=alertdialog]')).not.toBeNull()
  await enter('DEMO')
  // The first tab still shows its dialog, yet must have given up its turn, or this one could not
  // send.
  expect(await (await openTab()).ZynSync.sync()).toMatchObject({ kind: 'done', processed: 1 })
})

test('what another tab has sent while it stood open here is not stored again: its user is led to the booked record', async () => {
  const one = await openTab(withoutLocks)
  await one.keep('capers')
  const left = new AbortController()
  one.editing.beginEditing('visitcapers', left.signal)
  // Without locks the other tab sends the entry although it stands open here. With them it would
  // leave it alone.
  await (await openTab(withoutLocks)).ZynSync.sync()
  const { finish } = visit('capers')
  // Not awaited yet: it ends only when the dialog has been answered, which happens below.
  const kept = one.writeOfflineDataToFile({ finish: { ...finish, details: details('nothing') }, objectType: 'T', title: 'Visits' })
  const dialog = () => one.page.querySelector('[role=alertdialog]')
  const { bookings } = await arrivals()
  await expect.poll(() => dialog()?.textContent).toContain(bookings[0]?.key)
  dialog()?.querySelector<HTMLElement>('.popup_ok')?.click()
  // False means that nothing was stored. The booking still says capers, so the later "nothing" has
  // not overwritten it.
  expect([await kept, one.waiting(), await agreed()]).toEqual([false, [], ['capers']])
  left.abort()
})
