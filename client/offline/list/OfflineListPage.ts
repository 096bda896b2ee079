/*
 * Shows what waits on this phone, lets the user open, delete or send it, and says how far a run
 * has come. The queue has to be loaded before the page is made, so pages are opened through the
 * function at the end. Drawing reads the queue and the progress anew each time; news of either
 * leads to a redraw by way of reading the time of the last sending. A run started here reports its
 * outcome once, after any message about a lost session.
 */
import { html } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import checks from 'lucide-static/icons/check-check.svg?raw'
import paperclip from 'lucide-static/icons/paperclip.svg?raw'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { hear } from '../../core/news.ts'
import { sessionTold } from '../../core/requests/sessionCheck.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { lookElsewhere } from '../opened/marks.ts'
import { mayChange } from '../opened/mayChange.ts'
import { navigateToEditor } from '../opened/navigateToEditor.ts'
import { waitingAttachments } from '../queue/attachments.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { currentOwner } from '../queue/owner.ts'
import { listed, listedHere, type Queue } from '../queue/queue.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import { waitingElsewhere } from '../queue/waitingElsewhere.ts'
import { autoSync, syncAll } from '../sending/autoSync.ts'
import { progress } from '../sending/progress.ts'
import { settleRefusedFiles } from '../sending/settleRefusedFiles.ts'
import { text } from '../texts.ts'
import { drawOfflineRow, makeParts, type RowParts } from './drawOfflineRow.ts'
import { writeMoment } from './entryText.ts'
import { findTitle } from './offlineTitle.ts'
import { performOfflineDelete } from './performOfflineDelete.ts'

/** Files of booked records that the server doesn't have yet. */
const drawFiles = (count: number, hint = text.attachmentsHint): Content =>
  html`<div class="row">
    <span class="mark unsent">${icon(paperclip)}</span>
    <span><strong>${text.attachments}: ${count}</strong><small>${hint}</small></span>
  </div>`

/** What the user has finished without a network, until the server has it. */
export class OfflineListPage extends WallToWallPanel {
  #lastSent = ''
  /**
   * Kept between redraws, by entry and time of storing, so that a redraw doesn't make titles and
   * pictures anew.
   */
  readonly #parts = new Map<string, RowParts>()

  constructor(from?: WallToWallPanel) {
    super(text.waitingEntries, from)
    const follow = (): void => void this.#readLastSent()
    // Listening ends with the signal of leaving the page, as it does for the other two watchers.
    hear('offline list changed', follow, this.left)
    // The time of the last sending is noted after its transaction has left the list.
    hear('sending changed', follow, this.left)
    watchNetwork(() => this.refresh(), this.left)
    follow()
    void lookElsewhere()
    void this.#findTitles()
  }

  protected draw(): Content {
    const entries = listed(offlineStore.queue, currentOwner())
    const files = waitingAttachments().length
    const elsewhere = waitingElsewhere().filter((place) => place.files)
    this.addSubHeader(this.#drawState(entries))
    // The button is drawn only for entries of this owner or files that wait here. What waits for
    // another workplace alone doesn't bring it up.
    this.setFooter(listedHere(entries, currentOwner()).length || files ? this.#drawFooter() : null)
    // Files that wait elsewhere also keep the page from saying that there is nothing left, though
    // they have no button.
    if (!entries.length && !files && !elsewhere.length)
      return html`<div class="empty" id="syncFeed_noFeedData">${icon(checks)}<strong>${text.none}</strong><span>${text.noneHint}</span></div>`
    const actions = {
      open: (entry: StoredTransaction) => void this.#open(entry),
      remove: ({ id }: StoredTransaction) => void performOfflineDelete(id),
    }
    return html`<div class="list">
      ${repeat(
        entries,
        ({ id }) => id,
        (entry) => drawOfflineRow(entry, this.#partsOf(entry), actions),
      )}
      ${files ? drawFiles(files) : null} ${elsewhere.map((place) => drawFiles(place.files, fillIn(text.filesElsewhere, place.workplace)))}
    </div>`
  }

  /**
   * While a run is on, "at" is the entry under way, so the bar shows those before it: at 3 of 5 it
   * stands at 2 of 5. Without a total, the maximum is 1, because a progress element needs one
   * above zero.
   */
  #drawState(entries: Queue): Content {
    const { at, of, status } = progress.current
    const small = status || (this.#lastSent ? `${text.lastSent} ${this.#lastSent}` : text.noneSent)
    const { isSending } = progress
    const words = isSending ? text.sendingOf.replace('{at}', String(at)).replace('{of}', String(of)) : `${text.entries}: ${entries.length}`
    return html`<div class="totals" role="status"><span>${small}<strong>${words}</strong></span></div>
      <progress class=${isSending ? '' : 'idle'} max=${of || 1} .value=${isSending ? at - 1 : 0} aria-label=${text.sendingNow}></progress>`
  }

  /**
   * The button is disabled as long as the session has a run, also one that was not started from
   * this page.
   */
  #drawFooter(): Content {
    const isRunning = session.autoSyncStarted
    return html`<div class="three-columns">
      <span></span>
      <button class="button primary" aria-busy=${isRunning} ?disabled=${isRunning} @click=${() => void this.#send()}>
        <span class="sync-img ${isRunning ? 'sync-img-rotate' : ''}">${icon(refresh)}</span>${isRunning ? text.sendingNow : text.send}
      </button>
      <span></span>
    </div>`
  }

  /** A title and a picture stay the same elements until the transaction is stored anew. */
  #partsOf(entry: StoredTransaction): RowParts {
    // An entry that is stored again has a new savedAt, and so gets new parts with its present
    // title.
    const key = `${entry.id} ${entry.savedAt}`
    const parts = this.#parts.get(key) ?? makeParts(entry)
    this.#parts.set(key, parts)
    return parts
  }

  async #findTitles(): Promise<void> {
    const entries = listed(offlineStore.queue, currentOwner()).filter(({ survey }) => !survey)
    // Each object is looked up once, however many entries it has: three entries of two objects
    // make two searches. Surveys are left out before.
    const found = await Promise.all([...new Set(entries.map(({ finish }) => finish.object))].map(findTitle))
    if (!found.includes(true)) return
    // The parts hold the titles they were made with, so without clearing them the redraw would
    // show the old ones.
    this.#parts.clear()
    this.refresh()
  }

  async #open({ id }: StoredTransaction): Promise<void> {
    // The entry is looked up only after the permission, for it may have been changed or sent while
    // that was awaited. If it is gone by then, nothing opens.
    const entry = (await mayChange(id, 'open')) && offlineStore.find(id)
    if (entry) await navigateToEditor(entry, this)
  }

  async #send(): Promise<void> {
    if (!isOnline()) return ZynAlert.showAlert(text.noNetwork)
    const end = await syncAll({ container: this, quiet: true, refusedFiles: true })
    // A run elsewhere can't be followed from here, so the user is told about it and this page's
    // own attempt is left to autoSync.
    if (end.kind === 'running' && end.isElsewhere) {
      void autoSync()
      return ZynAlert.showAlert(text.sendsElsewhere)
    }
    if (end.kind === 'done') await settleRefusedFiles()
    // A run that is already going on here counts as fine, since its end isn't known yet. A
    // finished one does so only if no files wait and no entry is undecided; every other end leads
    // to the message below.
    const isAllThere = end.kind === 'running' || (end.kind === 'done' && !end.filesWait && !end.undecided.length)
    // Whoever has lost his session reads that first, and stands before the login then.
    await sessionTold()
    // The run may have taken long enough for the user to leave the page, and then the message
    // would turn up over another one.
    if (!isAllThere && this.element.isConnected) await ZynAlert.showAlert(text.notSent)
  }

  async #readLastSent(): Promise<void> {
    // A time that was never noted becomes 0, and the page then says that nothing has been sent.
    const at = Number(await ZynStorage.getItem('LAST_SENT_AT'))
    this.#lastSent = at ? writeMoment(at) : ''
    // The refresh comes even if the time is the same, because this is also how changes of the
    // queue and of the progress reach the screen. Reading takes a moment, in which the page may
    // have been left.
    if (!this.left.aborted) this.refresh()
  }
}

export async function open(from: WallToWallPanel | undefined): Promise<OfflineListPage | undefined> {
  if (await offlineStore.load()) return new OfflineListPage(from)
  // An empty list would say that everything has been sent.
  await ZynAlert.showAlert(text.notRead)
  return undefined
}
