/*
 * Shows the waiting records by kind and is the place to which signing returns. Entering fetches
 * the list the first time; later entries draw what `pendingWorkflows` holds, which is shared with
 * the filter, the record pages and `actionPerformed`. A change there is announced as 'inbox
 * changed' and leads to a new drawing. `path` names a record to open and waits until a list can
 * answer for it. When the network returns, `#clearUp` replaces a kept list and settles signatures
 * in doubt.
 */
import { html } from 'lit'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import funnel from 'lucide-static/icons/funnel.svg?raw'
import inboxDrawing from 'lucide-static/icons/inbox.svg?raw'
import refreshDrawing from 'lucide-static/icons/refresh-cw.svg?raw'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { SignStatus, WorkflowEntry } from '../../../wire/workflow/inbox.ts'
import { noteOpened, pageBelow } from '../../core/frame/besideMenu.ts'
import { drawFailure, drawWaiting } from '../../core/frame/lists/drawEmpty.ts'
import { openPages } from '../../core/frame/pages.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { showMenu } from '../../core/frame/showMenu.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { hear } from '../../core/news.ts'
import type { Screens } from '../../core/screens.ts'
import { onTablet, session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { text } from '../texts.ts'
import { actionPerformed, type Inbox } from './actionPerformed.ts'
import { drawEntry } from './drawEntry.ts'
import { fetchPending, groupPending, isGone, isUnclear, pendingWorkflows, shownGroups } from './pendingWorkflows.ts'
import type { Remark } from './Remark.ts'
import { WorkflowRemarksPopup } from './WorkflowRemarksPopup.ts'
import { ZynSignDetail } from './ZynSignDetail.ts'
import { ZynWorkflowFilter } from './ZynWorkflowFilter.ts'

/** All records that wait for the user's signature, by kind. */
export class ZynWorkflowPanel extends WallToWallPanel implements Inbox {
  /** The id of a record to open as soon as the list has come. */
  path = ''
  #isAsked = false
  /**
   * A redraw takes the same element again for the same entry object. The map is weak, so rows go
   * when their entries are no longer held.
   */
  readonly #rows = new WeakMap<WorkflowEntry, HTMLElement>()

  constructor(from?: WallToWallPanel) {
    super(frame.workflow, from)
    if (!from && !onTablet()) showMenu(this)
    hear('inbox changed', () => this.refresh(), this.left)
    watchNetwork(() => void this.#clearUp(), this.left)
  }

  override enter(): void {
    session.currentContext = 'Workflow'
    super.enter()
    // `showList` comes through here after a signature too, and then the list in memory is up to
    // date without asking again.
    if (!this.#isAsked || pendingWorkflows().list.kind === 'waiting') void this.getTree()
  }

  /** Asks the server for the list. */
  async getTree(): Promise<void> {
    // Set before waiting, so that entering again meanwhile asks anew only if no list has come at
    // all.
    this.#isAsked = true
    await fetchPending()
    // The user may have left during the request; no record or alert should then open over what he
    // does now.
    if (this.left.aborted) return
    // Read after the wait, because `open` may have named another record in the meantime. A failed
    // list leaves `path` for the next attempt.
    const { path } = this
    const { list } = pendingWorkflows()
    if (!path || list.kind !== 'entries') return
    const entry = list.entries.find(({ ref_id }) => ref_id === path)
    // It may be newer than a list of last time: then it opens with the next one that its user asks for.
    if (!entry && list.isKept) return
    // Cleared before opening, or each later refresh would open the record again.
    this.path = ''
    if (entry) this.openEntry(entry)
    else await ZynAlert.showAlert(fillIn(text.notWaiting, path))
  }

  openEntry(entry: WorkflowEntry): void {
    new ZynSignDetail(this, entry).enter()
  }

  showList(): void {
    this.enter()
  }

  /** Without a network the list was an old one, and nobody knew whether the last signature counts: whoever still looks at what he has signed goes back to the list. */
  async #clearUp(): Promise<void> {
    const { list, unclear } = pendingWorkflows()
    // Goes on if there is a network and something to settle: a signature in doubt or a kept list.
    // Losing the network also calls this, and ends here.
    if (!isOnline() || !(unclear.length || (list.kind === 'entries' && list.isKept))) return
    const details = openPages().filter((page) => page instanceof ZynSignDetail)
    // Looked up before fetching, since the new list may end the doubt and the page could then no
    // longer be told from the others.
    const doubted = details.find(({ entry }) => isUnclear(entry))
    await fetchPending({ unasked: true })
    // Asked again after the wait: the user may have closed the page himself, and a record that
    // still waits stays open.
    if (doubted && openPages().includes(doubted) && isGone(doubted.entry)) this.showList()
  }

  protected draw(): Content {
    const { list } = pendingWorkflows()
    // While waiting or after a failure there is no count to show; the failure has its own way to
    // try again.
    this.setFooter(list.kind === 'entries' ? this.getFooterPanel(list.entries.length) : null)
    if (list.kind === 'waiting') return drawWaiting(8, { mark: 'mark square' })
    if (list.kind === 'failed') return drawFailure(list.message, () => this.getTree())
    const notice = list.isKept ? html`<p class="banner unsent" role="status">${icon(cloudOff)}<span>${text.keptInbox}</span></p>` : null
    if (!list.entries.length)
      return html`${notice}<div class="empty">${icon(inboxDrawing)}<strong class="wfpanel-Footer">${text.noWorkflow}</strong></div>`
    return html`${notice}<div class="list inbox">${shownGroups().map(
      ({ title, entries }) =>
        html`<h2 class="list-head">${title} <span>${entries.length}</span></h2>${entries.map((entry) => this.#rowOf(entry))}`,
    )}</div>`
  }

  private getFooterPanel(count: number): Content {
    // The number of kinds shown if some are hidden, else 0: 1 of 3 gives 1, 3 of 3 gives 0, which
    // removes the badge and the label for a filter in use.
    const chosen = groupPending().length - shownGroups().length ? shownGroups().length : 0
    const refresh = (): void => void this.getTree()
    return html`<div class="three-columns spaced">
      <button class="button" id="refreshIcon" aria-label=${text.refresh} @click=${refresh}>${icon(refreshDrawing)}</button>
      <span id="countWorkflow" class="countWorkflow-label" title=${text.workflows} @click=${refresh}><strong>${count}</strong> ${text.toSign}</span>
      <button class="button filterIconMarginRight" id="filterIcon" aria-label=${chosen ? fillIn(text.filterInUse, chosen) : text.filterInbox}
        ?disabled=${!count} @click=${this.showFilterPopup}>${icon(funnel)}${chosen ? html`<span class="smartFilterCountLbl">${chosen}</span>` : null}</button>
    </div>`
  }

  /**
   * A field with an arrow function, because it is handed over as a listener and needs this panel
   * as `this`.
   */
  private readonly showFilterPopup = (): void => {
    new ZynWorkflowFilter((keys) => this.selectFeeds(keys), this.left)
  }

  /** Shows only records of these kinds; without any, all. */
  private selectFeeds(keys: readonly string[]): void {
    // Kept in the shared state and not in the panel, which is where the filter finds its first
    // ticks.
    pendingWorkflows().chosen = new Set(keys)
    this.refresh()
    // After the new drawing, as the old position means nothing in a list of other records.
    this.scroller().scrollTop = 0
  }

  #rowOf(entry: WorkflowEntry): HTMLElement {
    // An entry in doubt is drawn anew, for a row from before the signature would still look as if
    // it could be signed.
    const row =
      (!isUnclear(entry) && this.#rows.get(entry)) ||
      drawEntry(entry, { open: () => this.openEntry(entry), sign: (status) => this.#sign(entry, status) })
    this.#rows.set(entry, row)
    return row
  }

  #sign(entry: WorkflowEntry, status: SignStatus): void {
    // From the list there are no inputs to change and no remark for a consent, so it goes out at
    // once. A rejection first asks for its remark.
    if (status !== 'R') return void actionPerformed(this, { entry, status, remark: '', changes: {} })
    // `text` here is the remark's and hides the imported texts within this function.
    const reject = ({ text, predefined }: Remark) => void actionPerformed(this, { entry, status, remark: text, predefined, changes: {} })
    new WorkflowRemarksPopup(entry, reject, this.left).show()
  }
}

/** The list that is in sight is asked for anew; else it stands over what the user is doing. */
export function open(from: WallToWallPanel | undefined, { path = '' }: Screens['workflow']): ZynWorkflowPanel {
  const shown = openPages().find((page) => page instanceof ZynWorkflowPanel)
  // The menu is no page to go back to, so the one below it takes its place.
  const page = shown ?? new ZynWorkflowPanel(from?.isMenu ? pageBelow(from) : from)
  noteOpened(page, 'Workflow')
  // Set before the list is asked for, as `getTree` looks for it. Without a path the default ''
  // also drops one that is still waiting.
  page.path = path
  // A new panel asks by itself when it is entered.
  if (shown) void shown.getTree()
  return page
}
