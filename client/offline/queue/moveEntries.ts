import { offlineStore } from './offlineStore.ts'
import { moveTo } from './queue.ts'
import type { Owner } from './StoredTransaction.ts'

/**
 * The server of a connection has another address now: what its user has waiting for it goes there. `before`: as he was known at the old
 * address. False: the phone couldn't note it, and all waits as it was.
 */
export async function moveEntries(before: Owner, server: string): Promise<boolean> {
  // What pages were sending when they ended is taken in first.
  await offlineStore.load()
  return offlineStore.change((queue) => moveTo(queue, before, server))
}
