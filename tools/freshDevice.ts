/** Each file of tests finds a device on which nobody has been: what the file before it has left there is gone. */
localStorage.clear()
sessionStorage.clear()
for (const { name = '' } of await indexedDB.databases())
  await new Promise((gone) => {
    const request = indexedDB.deleteDatabase(name)
    request.onsuccess = request.onerror = request.onblocked = gone
  })
const files = (await navigator.storage.getDirectory()) as FileSystemDirectoryHandle & { keys(): AsyncIterable<string> }
for await (const name of files.keys()) await files.removeEntry(name, { recursive: true })

export {}
