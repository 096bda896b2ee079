/** Each file of tests finds a device on which nobody has been: what the file before it has left there is gone. */
type Entry = { remove(done: () => void): void; removeRecursively?(done: () => void): void }
type Folder = { createReader(): { readEntries(done: (entries: Entry[]) => void): void } }
declare const webkitRequestFileSystem: (kind: number, size: number, done: (files: { root: Folder }) => void) => void

localStorage.clear()
sessionStorage.clear()
for (const { name = '' } of await indexedDB.databases())
  await new Promise((gone) => {
    const request = indexedDB.deleteDatabase(name)
    request.onsuccess = request.onerror = request.onblocked = gone
  })
// The stand-in phone's files, short-lived ones and others.
for (const kind of [0, 1]) {
  const { root } = await new Promise<{ root: Folder }>((done) => webkitRequestFileSystem(kind, 0, done))
  const entries = await new Promise<Entry[]>((done) => root.createReader().readEntries(done))
  for (const entry of entries)
    await new Promise<void>((done) => (entry.removeRecursively ? entry.removeRecursively(done) : entry.remove(done)))
}

export {}
