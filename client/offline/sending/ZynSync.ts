import { isOnline } from '../../../bridges/phone/network.ts'
import { debug, logged } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import type { Booked } from '../../../wire/records/finishTransaction.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { enterServer } from '../../core/requests/serverSession.ts'
import { session } from '../../core/session.ts'
import { isOpen } from '../opened/editing.ts'
import { lookElsewhere } from '../opened/marks.ts'
import { navigateToEditor } from '../opened/navigateToEditor.ts'
import { findAttachments, referAttachments } from '../queue/attachments.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { currentOwner } from '../queue/owner.ts'
import { isRefused, toSend } from '../queue/queue.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import { canBeSent, waitingNow } from '../queue/whyWaiting.ts'
import { text } from '../texts.ts'
import { isServerThere } from './isServerThere.ts'
import { progress } from './progress.ts'
import { replayOf } from './replays.ts'
import { sendStored } from './sendStored.ts'
import { setAutoSyncStarted } from './setAutoSyncStarted.ts'
import { type AttachmentsEnd, syncAttachment } from './syncAttachment.ts'
import { keepTurn, takeTurn } from './takeTurn.ts'

/**
 * How a run ended; `processed` counts what the server accepted. `undecided`: transactions that it has neither booked nor refused, though it
 * was there.
 */
export type RunEnd =
  /** `booked`: the last transaction that was booked. `filesWait`: attachments are left that may arrive with the next run. */
  | { kind: 'done'; processed: number; booked?: Booked; filesWait?: boolean; undecided: readonly string[] }
  /** Another run is under way, in this page or elsewhere: this one hasn't begun. */
  | { kind: 'running'; isElsewhere: boolean }
  /** The server has refused this transaction; those behind it wait. */
  | { kind: 'refused'; processed: number; id: string; message: string; undecided: readonly string[] }
  /** The network, the server, the session or the user has gone. `isSilent`: the next run may get further. */
  | { kind: 'broken off'; processed: number; isSilent: boolean }

export interface RunOptions {
  container?: WallToWallPanel
  /** The editor of a refused transaction opens. */
  openOnFailure?: boolean
  /** Nothing covers the page: its user works on. */
  quiet?: boolean
  /** What this run leaves out. */
  except?: (entry: StoredTransaction) => boolean
  /** Sends attachments again that the server has refused before. */
  refusedFiles?: boolean
  /** Its user waits for the answer to a transaction, and not for any files: those go with the next run. */
  filesLater?: boolean
}

/** What a run would send now. */
export const sendable = ({ except }: RunOptions = {}): StoredTransaction[] =>
  toSend(offlineStore.queue, currentOwner()).filter((one) => canBeSent(one) && !except?.(one))

/** How many a run would send of which its user needn't correct anything first. */
export const getOfflineTransCnt = (): number => sendable({ except: isRefused }).length

/** Ends when the user leaves this page, or goes to another application or site. */
export const stay = ofUser(
  () => new AbortController(),
  (visit) => visit.abort(),
)

/** Sends the transactions one after another: each leaves when the one before it has been answered. */
async function sendAll(options: RunOptions, over: AbortSignal): Promise<RunEnd> {
  await lookElsewhere()
  const all = sendable(options)
  let processed = 0
  let booked: Booked | undefined
  const undecided: string[] = []
  for (const [index, { id }] of all.entries()) {
    // While other transactions were sent, this one may have been opened or deleted.
    const entry = sendable(options).find((one) => one.id === id)
    const replay = entry && replayOf(entry.objectType)
    if (!replay) continue
    // A transaction that has been sent can't be changed before it is answered: don't begin where nothing can arrive.
    if (!isOnline()) return { kind: 'broken off', processed, isSilent: false }
    if (over.aborted || !(await keepTurn())) return { kind: 'broken off', processed, isSilent: true }
    progress.report({ at: index + 1, of: all.length, status: '' })
    const verdict = await sendStored(entry, replay, !options.quiet && text.sending)
    // Another page has opened, sent or deleted the transaction just now.
    if (verdict.kind === 'not sent' && (isOpen(id) || !offlineStore.find(id))) continue
    // One that the server never answers, or never begins, though it is there, would keep all others here for good.
    const isStuck = verdict.kind === 'unknown' ? entry.state.kind === 'sent' : verdict.kind === 'not sent' && verdict.isSilent
    if ((verdict.kind === 'unknown' && verdict.isReached) || (isStuck && (await isServerThere()))) {
      undecided.push(id)
      continue
    }
    if (verdict.kind === 'refused') return { kind: 'refused', processed, id, message: verdict.message, undecided }
    if (verdict.kind !== 'booked')
      return { kind: 'broken off', processed, isSilent: verdict.kind === 'unknown' || verdict.isSilent === true }
    processed++
    booked = verdict
    progress.report({ status: text.dataSent })
  }
  return { kind: 'done', processed, booked, undecided }
}

/**
 * Sends what waits for the user who is signed in when the run begins, and ends when he leaves. What waits for other users is theirs to
 * send.
 */
async function run(options: RunOptions): Promise<RunEnd> {
  const over = stay().signal
  await offlineStore.load()
  // The user is signed in at the server first: a transaction that is sent without a session isn't answered, and can't be changed until it
  // is.
  const standing = isOnline() ? await enterServer({ unattended: true, patient: true }) : 'known'
  if (standing !== 'known') {
    debug(() => `ZynSync: nobody is signed in at the server: ${standing}`)
    return { kind: 'broken off', processed: 0, isSilent: true }
  }
  const end = await sendAll(options, over)
  progress.report({ at: 0, of: 0 })
  // Those behind a refused transaction go with the next run, and all files after them.
  if (end.kind !== 'done' || options.filesLater || !isOnline()) return end
  // What is booked stays booked, whatever becomes of its files.
  const files = await logged('ZynSync', 'sendAttachments', () => sendAttachments(options, over))
  return { ...end, filesWait: files === 'silent' || over.aborted }
}

/** Uploads what waits, and also the files of records that are booked meanwhile. */
async function sendAttachments(options: RunOptions, over: AbortSignal): Promise<AttachmentsEnd> {
  const { quiet, refusedFiles } = options
  const left = sendable(options).length
  const givesWay = (): boolean => sendable(options).length > left
  const tried = new Set<string>()
  let end: AttachmentsEnd = 'done'
  while (end !== 'CANCEL' && end !== 'silent' && !over.aborted) {
    const files = (await findAttachments()).map(({ local_id }) => local_id).filter((file) => !tried.has(file))
    if (!files.length) break
    for (const file of files) tried.add(file)
    progress.report({ status: text.sendingAttachment })
    await referAttachments()
    end = await syncAttachment(files, { hideBusy: quiet, withSyncLater: true, again: refusedFiles, until: over, givesWay })
  }
  return end
}

/** Two runs at once would send every transaction twice, also from two pages of the client. */
async function alone(work: () => Promise<RunEnd>): Promise<RunEnd> {
  if (session.autoSyncStarted) return { kind: 'running', isElsewhere: false }
  setAutoSyncStarted(true)
  try {
    return (await takeTurn(work)) ?? { kind: 'running', isElsewhere: true }
  } finally {
    progress.report({ at: 0, of: 0, status: '' })
    setAutoSyncStarted(false)
  }
}

/** Sends what the signed-in user has stored, one after another, and then the attachments of all that was booked. */
export const ZynSync = {
  /** One run at a time. A run ends in any case, whatever goes wrong in it. */
  async sync(options: RunOptions = {}): Promise<RunEnd> {
    const say = (error: string): void => void ZynAlert.showAlert(`Exception :: sync : [${error}]`)
    const end = await logged('ZynSync', 'sync', () => alone(() => run(options)), say)
    debug(() => `ZynSync: ${JSON.stringify(end)}, still here: ${waitingNow() || 'nothing'}`)
    if (!end) return { kind: 'broken off', processed: 0, isSilent: false }
    const refused = end.kind === 'refused' && options.openOnFailure ? offlineStore.find(end.id) : undefined
    if (refused) await navigateToEditor(refused, options.container)
    return end
  },
  syncAttachment,
}
