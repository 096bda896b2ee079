import { isOnline } from '../../../bridges/phone/network.ts'
import { debug, logged } from '../../../kit/log.ts'
import { shared } from '../../../kit/shared.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import { session } from '../../core/session.ts'
import { lookElsewhere, marks } from '../opened/marks.ts'
import { findAttachments } from '../queue/attachments.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { currentOwner } from '../queue/owner.ts'
import { isRefused, listed } from '../queue/queue.ts'
import { mayBeSentLater, waitingNow } from '../queue/whyWaiting.ts'
import { type RunEnd, type RunOptions, sendable, ZynSync } from './ZynSync.ts'

/**
 * Sends until nothing is left. A refusal ends a run; the next begins at once and leaves out what the server doesn't take now, so that it
 * holds up no other. One more run follows when the user has finished something in the meantime.
 */
export async function syncAll(options: RunOptions = {}): Promise<RunEnd> {
  const [refused, undecided] = [new Set<string>(), new Set<string>()]
  const given: RunOptions = { ...options, except: (one) => refused.has(one.id) || undecided.has(one.id) || options.except?.(one) === true }
  let processed = 0
  for (;;) {
    const end = await ZynSync.sync(given)
    if (end.kind === 'running') return end
    processed += end.processed
    if (end.kind === 'broken off') return { ...end, processed }
    for (const id of end.undecided) undecided.add(id)
    if (end.kind === 'refused') refused.add(end.id)
    else if (!sendable(given).length) return { ...end, processed, undecided: [...undecided] }
  }
}

/** Nobody has asked for this run: what was refused waits for its user. */
const byItself: RunOptions = { quiet: true, except: isRefused }
const nextTry = 60_000
let timer: ReturnType<typeof setTimeout> | undefined

let isWanted = false

/** Begins when the network is back and after a sign-in, where there is something to send. */
export function autoSync(): Promise<void> {
  isWanted = true
  return run()
}

const run = shared(async (): Promise<void> => {
  clearTimeout(timer)
  let isDone: boolean
  do {
    isWanted = false
    isDone = await sendByItself()
    // Whoever has asked meanwhile may have kept a photo, or found a network, after the run has looked for them.
  } while (isWanted && isDone)
  // A phone that has just found a network has a poor one. Nobody tells when it gets better, nor when the server or the device answers again.
  if (!isDone) timer = setTimeout(() => void autoSync(), nextTry)
})

/** A tab was closed while it sent something: its user would miss that in the others. */
marks.onFreed = async () => {
  if (await offlineStore.takeForgotten()) void autoSync()
}

/** False: another try may get further. */
async function sendByItself(): Promise<boolean> {
  // The queue is read also without a network: then the menus can say what waits on this phone.
  if (!(await offlineStore.load())) return false
  // Where the phone can't read its files, transactions go all the same.
  const files = (await logged('ZynSync', 'findAttachments', findAttachments)) ?? []
  // For a user who has signed out meanwhile a run begins when he comes back.
  if (!session.user.userID || !isOnline()) return true
  await offlineStore.takeForgotten()
  await lookElsewhere()
  const isSomeOpen = listed(offlineStore.queue, currentOwner()).some(mayBeSentLater)
  if (!sendable(byItself).length && !files.some(({ refusal }) => refusal === undefined)) return !isSomeOpen
  const problem = await findNetworkProblem()
  if (problem) debug(() => `autoSync: ${problem}, still here: ${waitingNow() || 'only files'}`)
  return !problem && !mayEndBetter(await syncAll(byItself)) && !isSomeOpen
}

const mayEndBetter = (end: RunEnd): boolean =>
  end.kind === 'running' ||
  (end.kind === 'broken off' && end.isSilent) ||
  (end.kind === 'done' && (end.filesWait === true || end.undecided.length > 0))
