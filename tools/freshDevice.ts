/** Each file of tests finds a device on which nobody has been: what the file before it has left there is gone. */
type Done<Value> = (value: Value) => void
type Entry = { remove(done: Done<void>, failed: Done<unknown>): void; removeRecursively?: Entry['remove'] }
type Folder = { createReader(): { readEntries(done: Done<Entry[]>, failed: Done<unknown>): void } }
declare const webkitRequestFileSystem: (kind: number, size: number, done: Done<{ root: Folder }>, failed: Done<unknown>) => void

/** What can't be emptied, or doesn't answer, must not keep the tests from running. */
const within = <Value>(work: (done: Done<Value>, failed: Done<unknown>) => void): Promise<Value | undefined> =>
  new Promise((done) => {
    const giveUp = (): void => done(undefined)
    setTimeout(giveUp, 1000)
    work(done, giveUp)
  })

localStorage.clear()
sessionStorage.clear()
for (const { name = '' } of await indexedDB.databases())
  await within<Event>((done) => {
    const request = indexedDB.deleteDatabase(name)
    request.onsuccess = request.onerror = request.onblocked = done
  })
// The stand-in phone's files, short-lived ones and others.
for (const kind of [0, 1]) {
  const files = await within<{ root: Folder }>((done, failed) => webkitRequestFileSystem(kind, 0, done, failed))
  const entries = files && (await within<Entry[]>((done, failed) => files.root.createReader().readEntries(done, failed)))
  for (const entry of entries ?? [])
    await within<void>((done, failed) => (entry.removeRecursively ? entry.removeRecursively(done, failed) : entry.remove(done, failed)))
}

export {}
