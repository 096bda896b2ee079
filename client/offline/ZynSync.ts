import { isOnline } from '../../bridges/phone/network.ts'
import { logged } from '../../kit/log.ts'
import { session } from '../core/session.ts'
import type { WallToWallPanel } from '../core/WallToWallPanel.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { bookedAttachments, keepAttachments, referAttachments } from './attachments.ts'
import { isBeingEdited } from './editing.ts'
import { navigateToEditor } from './navigateToEditor.ts'
import { offlineStore } from './offlineStore.ts'
import { currentOwner } from './owner.ts'
import { progress } from './progress.ts'
import { toSend } from './queue.ts'
import { replayOf } from './replays.ts'
import type { StoredTransaction } from './StoredTransaction.ts'
import { sendStored } from './sendStored.ts'
import { setAutoSyncStarted } from './setAutoSyncStarted.ts'
import { syncAttachment } from './syncAttachment.ts'
import { text } from './texts.ts'

/** How a run ended; `processed` counts what the server accepted. */
export type RunEnd =
  | { kind: 'done'; processed: number }
  /** Another run is under way: this one hasn't begun. */
  | { kind: 'running' }
  /** The rest waits. */
  | { kind: 'refused'; processed: number; id: string; message: string }
  /** The network, the server or the session has gone. */
  | { kind: 'broken off'; processed: number }

export interface RunOptions {
  container?: WallToWallPanel
  /** The editor of a refused transaction opens. */
  openOnFailure?: boolean
  /** Whoever works on in the meantime isn't covered. */
  quiet?: boolean
  /** Leaves these out. */
  except?: (entry: StoredTransaction) => boolean
}

/** What a run would begin with, or go on with. */
const waiting = ({ except }: RunOptions): StoredTransaction[] =>
  toSend(offlineStore.queue, currentOwner()).filter((one) => !isBeingEdited(one.id) && replayOf(one.objectType) && !except?.(one))

async function sendAll(options: RunOptions): Promise<RunEnd> {
  await offlineStore.load()
  const { quiet = false, container, openOnFailure } = options
  const all = waiting(options)
  let processed = 0
  for (const { id } of all) {
    // It may have been changed or deleted while the others were on their way, or its user may have gone.
    const entry = waiting(options).find((one) => one.id === id)
    const replay = entry && replayOf(entry.objectType)
    if (!replay) continue
    // What leaves without a network can't be changed any more until it has been answered.
    if (!isOnline()) return { kind: 'broken off', processed }
    progress.report({ at: processed + 1, of: all.length, status: '' })
    const verdict = await sendStored(entry, replay, !quiet && text.sending)
    if (verdict.kind === 'booked') {
      processed++
      progress.report({ status: text.dataSent })
    } else if (verdict.kind === 'refused') {
      if (openOnFailure) await navigateToEditor(offlineStore.find(id) ?? entry, container)
      return { kind: 'refused', processed, id, message: verdict.message }
    } else return { kind: 'broken off', processed }
  }
  return { kind: 'done', processed }
}

async function run(options: RunOptions): Promise<RunEnd> {
  const end = await sendAll(options)
  if (end.kind !== 'broken off') await uploadAll(options.quiet)
  return end
}

async function uploadAll(quiet = false): Promise<void> {
  const ids = await referAttachments()
  if (!ids.length) return
  progress.report({ status: text.sendingAttachments })
  await syncAttachment(ids, { hideBusy: quiet, withSyncLater: true })
}

/** Two runs would send the same twice, also from two pages of the client. */
async function alone(work: () => Promise<RunEnd>): Promise<RunEnd> {
  if (session.autoSyncStarted) return { kind: 'running' }
  setAutoSyncStarted(true)
  try {
    const { locks } = navigator as { locks?: LockManager } // only secure pages have them
    if (!locks) return await work()
    return await locks.request('ZynSync', { ifAvailable: true }, (lock) => (lock ? work() : { kind: 'running' as const }))
  } finally {
    setAutoSyncStarted(false)
  }
}
